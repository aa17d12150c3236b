using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>Points on the way to the next badge of the player's profile. Badges are won in the order of their numbers.</summary>
public static class BadgePoints
{
    static Preferences Stored => World.Current.Preferences;

    /// <summary>Points that count towards the next badge.</summary>
    public static int Count
    {
        get => Stored.GetInt("BadgePoints");
        private set => Stored.SetInt("BadgePoints", value);
    }

    public static int SeenCount
    {
        get => Stored.GetInt("LastBadgePoints");
        private set => Stored.SetInt("LastBadgePoints", value);
    }

    /// <summary>The number of the next badge, or <see cref="Badges.Count"/> if the player has all badges.</summary>
    public static int NextBadge => Enumerable.Range(0, Badges.Count).Except(UserProfileManager.OwnedBadges).FirstOrDefault(Badges.Count);

    /// <summary>Points needed for the next badge.</summary>
    public static int Goal => GoalOf(Math.Min(NextBadge, Badges.Count - 1));

    public static int GoalOf(int badge)
    {
        var goals = RemoteConfig.GetInstance().GetRecord<BadgeSliderPoints>("BadgeSliderPoints", it => it.IsValid).badgeSliderPoints;
        return goals[badge % goals.Count];
    }

    /// <summary>Whether the player has enough points for the next badge. False while badges are switched off or locked.</summary>
    public static bool IsGoalReached => BadgeSettings.IsOn && NextBadge < Badges.Count && Count >= Goal;

    /// <summary>
    /// Adds badge points. When the player next opens the badges in the profile, an animation adds the new points to the others.
    /// </summary>
    public static void Add(int count)
    {
        if (!HasNews)
            SeenCount = Count;
        Count = Count.AddSaturating(count);
        HasNews = true;
    }

    /// <summary>
    /// Whether there are points that the player hasn't seen in the profile yet. When the publisher gives points to the player, only the
    /// stored number of points changes, so that number is compared as well.
    /// </summary>
    public static bool HasNews
    {
        get => Stored.GetFlag("BadgePointsChanged") || SeenCount < Count;
        private set => Stored.SetFlag("BadgePointsChanged", value);
    }

    /// <summary>Notes that the player has seen all points.</summary>
    public static void MarkSeen() => (SeenCount, HasNews) = (Count, false);

    /// <summary>
    /// Exchanges points for the next badge, which the player then wears. The remaining points count towards the badge after it, and may be
    /// enough for that one, too.
    /// </summary>
    /// <returns>The number of the badge, or null if <see cref="IsGoalReached"/> is false.</returns>
    public static int? ClaimBadge()
    {
        if (!IsGoalReached)
            return null;
        var badge = NextBadge;
        Count -= Goal;
        SeenCount = 0;
        HasNews = true;
        UserProfileManager.SaveNewBadge(badge);
        UserProfileManager.ChooseBadge(badge);
        return badge;
    }
}

public sealed class BadgeSliderPoints
{
    public List<int> badgeSliderPoints = [500, 1500, 3000, 5000];

    public bool IsValid => badgeSliderPoints.Count > 0 && badgeSliderPoints.All(points => points > 0);
}
