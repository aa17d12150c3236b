using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>Points on the way to the next badge of the player's profile.</summary>
public static class BadgePoints
{
    /// <summary>The profile shows what has come since it was last open.</summary>
    public static void Add(int count)
    {
        var stored = World.Current.Preferences;
        var points = stored.GetInt("BadgePoints");
        stored.SetInt("LastBadgePoints", points);
        stored.SetInt("BadgePoints", points + count);
        stored.SetFlag("BadgePointsChanged", true);
    }
}
