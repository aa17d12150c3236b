using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.EventsProgression;

/// <summary>Won levels bring keys, which open the cells of the month's pass.</summary>
public static class BattlePass
{
    public static bool IsOn => RemoteManager.instance is { } remote && remote.BattlePassOn()
        && LevelManager.CurrentLevel >= remote.BattleBassUnlockLevel();

    public static void Won(LevelDifficulty difficulty)
    {
        if (IsOn)
        {
            var keys = difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 3);
            AddKeys(keys);
            MissionManager.AddMissionCount(MissionID.BpKeyCollect, keys);
        }
    }

    /// <summary>They count when they have flown in at a visit to the menu.</summary>
    public static void AddKeys(int count) => World.Current.Preferences.Count("battleWaitingKey", count);
}
