using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>Raised when the player's name, portrait, frame or badge has changed, or when there is more to choose from.</summary>
public readonly record struct ProfileChanged : IEvent;

/// <summary>Whether the services accept a new name.</summary>
public enum NameAnswer
{
    Accepted,

    /// <summary>The services refuse the name, and the earlier one applies again.</summary>
    Refused,

    /// <summary>There was no answer yet. The new name applies for now, and is sent again later.</summary>
    Waiting
}

/// <summary>
/// The player's name, portrait, frame and badge, as others see them. A new choice applies immediately, and is reported until the services
/// have answered.
/// </summary>
public static partial class UserProfileManager
{
    const string DefaultName = "Player";

    static readonly string[] categories = ["Ticket", "Headphones", "CaptainBadge", "Seat"];
    static readonly string[] tiers = ["Bronze", "Silver", "Gold", "Colorful"];

    public static string Name => NameOrDefault(Profile.userName);

    /// <summary>
    /// The player's name, or "You" if none was chosen. It's for lists of rivals, where players must find themselves at a glance.
    /// </summary>
    public static string NameOrYou => HasChosenName ? Name : "You";

    public static Portrait Portrait => Portrait.Of(PortraitId);

    /// <summary>The index of the portrait in <see cref="Art.Portrait.All"/>.</summary>
    public static int PortraitId => Profile.ppID;

    public static int Frame => Profile.frameID;

    /// <summary>The badge that the player wears, or <see cref="UserProfile.NoBadge"/>.</summary>
    public static int Badge => Profile.badgeID;

    /// <summary>Whether the player has chosen a name.</summary>
    public static bool HasChosenName => Profile.userNameChanged;

    public static bool AllowsOneNameOnly => RemoteConfig.GetInstance().GetBool("OneTimeNameChange", false);

    public static bool CanChangeName => !AllowsOneNameOnly || !IsNameFinal;

    /// <summary>
    /// The frames that the player can wear, in the order in which they were won. The frame that the player wears now is included, even if
    /// it was won on another computer.
    /// </summary>
    public static IEnumerable<int> OwnedFrames => Profile.unlockedFrames.Append(Frame).Distinct();

    /// <summary>
    /// The badges that the player can wear, in the order in which they were won. The badge that the player wears now is included, even if
    /// it was won on another computer.
    /// </summary>
    public static IEnumerable<int> OwnedBadges =>
        Profile.unlockedBadges.Append(Badge).Where(badge => badge != UserProfile.NoBadge).Distinct();

    public static void ChoosePortrait(int id) => Choose(it => it.ppID = id);

    public static void ChooseFrame(int id)
    {
        if (id == Frame)
            return;
        EventManager.instance?.FrameSelected(id);
        Choose(it => it.frameID = id);
    }

    public static void ChooseBadge(int id)
    {
        if (id == Badge)
            return;
        EventManager.instance?.BadgeEquipped(GetBadgeName(Badge), GetBadgeName(id));
        Choose(it => it.badgeID = id);
    }

    /// <summary>Gives the player a new name, which applies until the services refuse it.</summary>
    public static async Task<NameAnswer> ChangeName(string name)
    {
        IsNameFinal |= AllowsOneNameOnly;
        Choose(it => (it.userName, it.userNameChanged) = (name, true));
        await Sync();
        if (Profile.userName != name)
            return NameAnswer.Refused;
        return IsSynced ? NameAnswer.Accepted : NameAnswer.Waiting;
    }

    /// <summary>Adds a frame to those that the player can wear.</summary>
    public static void SaveNewFrame(int id)
    {
        if (!Profile.unlockedFrames.Contains(id))
            Change(it => it.unlockedFrames.Add(id));
    }

    /// <summary>Adds a badge to those that the player can wear.</summary>
    public static void SaveNewBadge(int id)
    {
        if (Profile.unlockedBadges.Contains(id))
            return;
        Change(it => it.unlockedBadges.Add(id));
        EventManager.instance?.BadgeUnlocked(GetBadgeName(id));
    }

    /// <summary>The name of a badge in reports.</summary>
    public static string GetBadgeName(int id) =>
        id < 0 ? "Ticket-None" : $"{categories.ElementAtOrDefault(id / tiers.Length)}-{tiers[id % tiers.Length]}";

    /// <summary>Writes the player's current name, portrait, frame and badge into the player's own row of a leaderboard.</summary>
    public static void Fill(BoardPlayer row)
    {
        row.playerName = Name;
        row.profilePicture = $"{PortraitId}";
        row.status = Frame;
        row.badge = Badge;
    }

    static string NameOrDefault(string name) => name == "" ? DefaultName : name;

    static void Choose(Action<UserProfile> change)
    {
        Change(change);
        IsSynced = false;
        World.Current.FireAndForget(Sync());
    }
}
