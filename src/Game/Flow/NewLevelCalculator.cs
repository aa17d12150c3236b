using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>
/// Sets the row of the level table that is played next. Below level 1200, it's the row with the number of the player's level. Players
/// beyond level 1200 who have no row yet usually continue at row 1201.
/// </summary>
public static class NewLevelCalculator
{
    const int LastFollowedLevel = 1200;
    const int RowsForEndGame = 1350, RowsForEndGameInLeague = 1250;

    public static void Calculate()
    {
        if (!RemoteConfig.GetInstance().GetBool("loop_level_disabled", true))
        {
            LevelSchedule.Row = -1;
            return;
        }

        var level = LevelManager.CurrentLevel;
        var row = LevelSchedule.Row;
        if (row == -1 && level > LastFollowedLevel)
            EnterEndGame();
        else if (row == -1 || (level < LastFollowedLevel && row != level))
        {
            SetRow(level);
            World.Current.Preferences.Save();
            Hadrix.SaveStorage();
        }
    }

    static void EnterEndGame()
    {
        if (LevelSchedule.IsLooping)
            LevelSchedule.IsLooping = false;
        else
        {
            Log.Info("END GAME ACTIVE");
            var rows = Assets.LevelTable.timerDataList.Count;
            var isInLeague = ChampionsManager.IsStarted;
            var hasRowsForEndGame = isInLeague ? rows == RowsForEndGameInLeague : rows >= RowsForEndGame;
            if (!hasRowsForEndGame)
                return;
        }
        SetRow(LastFollowedLevel + 1);
        LevelSchedule.IsWaiting = true;
    }

    static void SetRow(int row)
    {
        LevelSchedule.Row = row;
        LevelSchedule.PassedCount = row - 1;
    }
}
