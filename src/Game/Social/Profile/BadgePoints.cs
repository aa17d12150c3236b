using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>Points on the way to the next badge of the player's profile. Badges are won in the order of their numbers.</summary>
public static class BadgePoints
{
    static Preferences Stored => World.Current.Preferences;

    /// <summary>Points since the last badge.</summary>
    public static int Count
    {
        get => Stored.GetInt("BadgePoints");
        private set => Stored.SetInt("BadgePoints", value);
    }

    /// <summary>So many of them the player has seen.</summary>
    public static int Seen
    {
        get => Stored.GetInt("LastBadgePoints");
        private set => Stored.SetInt("LastBadgePoints", value);
    }

    /// <summary>The badge that is won next; <see cref="Badges.Count"/> when there is none any more.</summary>
    public static int Next => Enumerable.Range(0, Badges.Count).Except(UserProfileManager.Badges).FirstOrDefault(Badges.Count);

    /// <summary>Points that the next badge takes.</summary>
    public static int Goal => GoalOf(Math.Min(Next, Badges.Count - 1));

    public static int GoalOf(int badge)
    {
        var goals = RemoteConfig.GetInstance().GetRecord<BadgeSliderPoints>("BadgeSliderPoints", it => it.MakesSense).badgeSliderPoints;
        return goals[badge % goals.Count];
    }

    /// <summary>Badges are there, and the next one can be taken.</summary>
    public static bool IsReached => BadgeSettings.IsOn && Next < Badges.Count && Count >= Goal;

    /// <summary>The profile shows what has come since it was last open.</summary>
    public static void Add(int count)
    {
        if (!HasNews)
            Seen = Count;
        (Count, HasNews) = (Count.Plus(count), true);
    }

    /// <summary>Points have come that the player hasn't seen in the profile. Those of the publisher's gifts come without a word.</summary>
    public static bool HasNews
    {
        get => Stored.GetFlag("BadgePointsChanged") || Seen < Count;
        private set => Stored.SetFlag("BadgePointsChanged", value);
    }

    /// <summary>The player has seen all points.</summary>
    public static void MarkSeen() => (Seen, HasNews) = (Count, false);

    /// <summary>
    /// Takes the next badge for its points and puts it on. What is left counts for the one after it, which may be reached as well.
    /// </summary>
    /// <returns>Its number, or none when the points don't suffice.</returns>
    public static int? Take()
    {
        if (!IsReached)
            return null;
        var badge = Next;
        (Count, Seen, HasNews) = (Count - Goal, 0, true);
        UserProfileManager.SaveNewBadge(badge);
        UserProfileManager.ChooseBadge(badge);
        return badge;
    }
}

public sealed class BadgeSliderPoints
{
    public List<int> badgeSliderPoints = [500, 1500, 3000, 5000];

    public bool MakesSense => badgeSliderPoints.Count > 0 && badgeSliderPoints.All(points => points > 0);
}
