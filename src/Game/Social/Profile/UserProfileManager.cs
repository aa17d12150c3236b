using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>Name, portrait, frame or badge of the player have changed, or there is more to choose from.</summary>
public readonly record struct ProfileChanged : IEvent;

/// <summary>How a new name has fared.</summary>
public enum NameAnswer
{
    Accepted,

    /// <summary>The services don't want it, and the name from before holds.</summary>
    Refused,

    /// <summary>Nobody has answered yet. The name holds, and they are asked again.</summary>
    Waiting
}

/// <summary>
/// The player as everybody sees him. What was chosen here holds at once and everywhere, and the services are told until they have answered.
/// </summary>
public static partial class UserProfileManager
{
    const string NewName = "Player";

    static readonly string[] categories = ["Ticket", "Headphones", "CaptainBadge", "Seat"];
    static readonly string[] tiers = ["Bronze", "Silver", "Gold", "Colorful"];

    public static string Name => NameOr(Profile.userName);

    /// <summary>Among rivals, where the player has to find himself at a glance.</summary>
    public static string NameOrYou => HasChosenName ? Name : "You";

    public static Portrait Portrait => Portrait.Of(PortraitId);

    /// <summary>The place of the portrait among all.</summary>
    public static int PortraitId => Profile.ppID;

    public static int Frame => Profile.frameID;

    /// <summary>The badge that the player wears, or <see cref="UserProfile.NoBadge"/>.</summary>
    public static int Badge => Profile.badgeID;

    /// <summary>The player has chosen a name.</summary>
    public static bool HasChosenName => Profile.userNameChanged;

    /// <summary>Some players may choose it only once.</summary>
    public static bool IsNamedOnce => RemoteConfig.GetInstance().GetBool("OneTimeNameChange", false);

    public static bool CanChangeName => !IsNamedOnce || !IsNameFinal;

    /// <summary>What can be worn, in the order in which it was won. What is worn is among it, wherever it comes from.</summary>
    public static IEnumerable<int> Frames => Profile.unlockedFrames.Append(Frame).Distinct();

    /// <inheritdoc cref="Frames"/>
    public static IEnumerable<int> Badges => Profile.unlockedBadges.Append(Badge).Where(badge => badge != UserProfile.NoBadge).Distinct();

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

    /// <summary>Takes a new name, which holds until the services refuse it.</summary>
    public static async Task<NameAnswer> ChangeName(string name)
    {
        IsNameFinal |= IsNamedOnce;
        Choose(it => (it.userName, it.userNameChanged) = (name, true));
        await Tell();
        return Profile.userName != name ? NameAnswer.Refused : IsTold ? NameAnswer.Accepted : NameAnswer.Waiting;
    }

    /// <summary>Gives the player a frame to choose.</summary>
    public static void SaveNewFrame(int id)
    {
        if (!Profile.unlockedFrames.Contains(id))
            Change(it => it.unlockedFrames.Add(id));
    }

    /// <summary>Gives the player a badge to choose.</summary>
    public static void SaveNewBadge(int id)
    {
        if (Profile.unlockedBadges.Contains(id))
            return;
        Change(it => it.unlockedBadges.Add(id));
        EventManager.instance?.BadgeUnlocked(GetBadgeName(id));
    }

    /// <summary>The name by which reports know a badge.</summary>
    public static string GetBadgeName(int id) =>
        id < 0 ? "Ticket-None" : $"{categories.ElementAtOrDefault(id / tiers.Length)}-{tiers[id % tiers.Length]}";

    /// <summary>Lets a row of a board that is the player's own show what was chosen here.</summary>
    public static void Fill(BoardPlayer row) =>
        (row.playerName, row.profilePicture, row.status, row.badge) = (Name, $"{PortraitId}", Frame, Badge);

    static string NameOr(string name) => name == "" ? NewName : name;

    static void Choose(Action<UserProfile> change)
    {
        Change(change);
        IsTold = false;
        World.Current.Run(Tell());
    }
}
