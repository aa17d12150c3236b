using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.EventsProgression;

/// <summary>Won levels bring keys, which open the cells of the month's pass.</summary>
public static class BattlePass
{
    /// <summary>The keys fly in at the next visit to the menu, and count from there.</summary>
    public static void Won(LevelDifficulty difficulty)
    {
        var remote = RemoteManager.instance!;
        if (remote.BattlePassOn() && LevelManager.CurrentLevel >= remote.BattleBassUnlockLevel())
            World.Current.Preferences.Count("battleWaitingKey", difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 3));
    }
}
