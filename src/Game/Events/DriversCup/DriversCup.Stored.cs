using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

partial class DriversCup
{
    static Preferences Stored => World.Current.Preferences;

    /// <summary>Whether the Drivers Cup is switched on, and the player has reached the level from which it's available.</summary>
    public static bool IsUnlocked => Assets.DriversCup.isActive && LevelManager.CurrentLevel >= Assets.DriversCup.startLevel;

    /// <summary>
    /// Whether the player has got the gift for the first win in the current Drivers Cup. Points on the leaderboard prove it, too: after a
    /// wrong clock or lost progress, the same cup can begin a second time, but mustn't give a second gift.
    /// </summary>
    public static bool HasFirstWin
    {
        get => Stored.GetFlag("cup_event_firstReward") || Contest.Rows.OwnRow is { score: > 0 };
        private set => Stored.SetFlag("cup_event_firstReward", value);
    }

    static bool HasUnseenGift
    {
        get => Stored.GetFlag("cup_event_giftNews");
        set => Stored.SetFlag("cup_event_giftNews", value);
    }

    /// <summary>Cups (points of the contest) that the player has won but not yet seen flying into the contest's sign in the menu.</summary>
    public static int UnseenCups
    {
        get => Stored.GetInt("cup_event_cupCount");
        set => Stored.SetInt("cup_event_cupCount", value);
    }

    /// <summary>Levels that the player has won in the current Drivers Cup.</summary>
    static int Wins
    {
        get => Stored.GetInt("cup_event_levelCount");
        set => Stored.SetInt("cup_event_levelCount", value);
    }

    /// <summary>The number of the contest that the player is in, or -1.</summary>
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
