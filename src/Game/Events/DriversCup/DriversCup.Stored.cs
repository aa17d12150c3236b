using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

partial class DriversCup
{
    static Preferences Stored => World.Current.Preferences;

    /// <summary>There are cups, and the player has come far enough for them.</summary>
    public static bool IsActive => Assets.DriversCup.isActive && LevelManager.CurrentLevel >= Assets.DriversCup.startLevel;

    /// <summary>
    /// The first win of this cup was paid for. A cup that seemed over or comes back with lost progress begins anew, with its points.
    /// </summary>
    public static bool HasBegun
    {
        get => Stored.GetFlag("cup_event_firstReward") || Contest.Rows.Own is { score: > 0 };
        private set => Stored.SetFlag("cup_event_firstReward", value);
    }

    /// <summary>The player hasn't seen yet what that has brought.</summary>
    static bool HasGift
    {
        get => Stored.GetFlag("cup_event_giftNews");
        set => Stored.SetFlag("cup_event_giftNews", value);
    }

    /// <summary>Cups that have yet to leap into their sign.</summary>
    public static int News
    {
        get => Stored.GetInt("cup_event_cupCount");
        set => Stored.SetInt("cup_event_cupCount", value);
    }

    /// <summary>Levels won in this cup.</summary>
    static int Wins
    {
        get => Stored.GetInt("cup_event_levelCount");
        set => Stored.SetInt("cup_event_levelCount", value);
    }

    /// <summary>Which of the two contests the player is in, or -1.</summary>
    static int Tournament
    {
        set
        {
            Stored.SetInt("active_tournament_id", value);
            Stored.SetFlag("Cup_Event_Started", value >= 0);
            Stored.SetFlag("cup_event_first_join", true);
        }
    }
}
