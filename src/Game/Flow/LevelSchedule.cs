using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>
/// Decides which level is next, and knows its designs, its time and its difficulty. The menu calls <see cref="Choose"/>, and a won level
/// calls <see cref="MoveOn"/>.
/// </summary>
public static partial class LevelSchedule
{
    /// <summary>Seconds for a level without a time in its table.</summary>
    const int FallbackTime = 600;

    /// <summary>The number of the next level, as the player reads it above the Play button.</summary>
    public static int LevelNumber =>
        ChampionsManager.IsStarted && !IsLoopDisabled ? ChampionsManager.CurrentLevel : LevelManager.CurrentLevel;

    public static LevelDifficulty Difficulty => LevelManager.instance?.LevelDifficulty ?? LevelDifficulty.Normal;

    /// <summary>
    /// The design with which the next level begins, or null if it is missing. The menu shows its vehicle and its first passengers.
    /// </summary>
    public static LevelDesign? NextDesign => LevelManager.instance?.GetScheduled(Queue.gameIdList[0]);

    /// <summary>How many ordinary levels there are.</summary>
    public static int LevelCount => Table.Count;

    /// <summary>Number of ordinary levels that the player hasn't won yet. Negative if the player has gone on beyond the last one.</summary>
    public static int LevelsLeft => LevelCount - PassedCount;

    static StagedLevelControl Queue => StagedLevelControl.instance!;
    static List<TimerData> Table => Assets.LevelTable.timerDataList;
    static bool IsLoopDisabled => RemoteManager.instance!.LoopLevelDisabled();

    /// <summary>The row, counted from 1, from which the list of levels with several vehicles is repeated after its end.</summary>
    static int LoopStartRow => Math.Max(1, RemoteConfig.GetInstance().GetInt("ReturnLevelId", 55));

    /// <summary>
    /// Whether a level can have several vehicles, one after the other. The list of such levels must be longer than
    /// <see cref="LoopStartRow"/>: otherwise <see cref="ChooseFrom"/> would search for the next row forever.
    /// </summary>
    static bool HasStagedLevels => RemoteManager.instance!.StageLevels()
        && Queue.stagedLevelList.Count > LoopStartRow && Queue.stagedLevelList.Count <= Table.Count + 1;

    public static LevelDifficulty DifficultyOf(int level) => (level % 10) switch
    {
        5 when ChampionsManager.IsStarted || level >= RemoteManager.instance!.HardLevelStart() => LevelDifficulty.Hard,
        9 when ChampionsManager.IsStarted || level >= RemoteManager.instance!.VeryHardLevelStart() => LevelDifficulty.VeryHard,
        _ => LevelDifficulty.Normal
    };

    /// <summary>The seconds that the level table gives to a design, or 0 for one that isn't in it.</summary>
    public static int GetChildIdTime(int childId) => Table.Find(row => row.orjinalLevelID == childId)?._time ?? 0;

    /// <summary>Chooses the next level, and queues its designs: one for each of the level's vehicles.</summary>
    public static void Choose()
    {
        var next = NextRow();
        if (IsWaiting && WaitingRow() is { } row)
        {
            Log.Info($"BUFFER LEVEL ACTIVE {Table[row].orjinalLevelID}");
            var nextRows = Enumerable.Range(1, 9).Select(WaitingRow).TakeWhile(ahead => ahead != null).OfType<int>();
            AnnounceFromTable(nextRows);
            Schedule([Table[row].orjinalLevelID], Table[row]._time);
        }
        else
        {
            IsWaiting = false;
            ChooseFrom(next);
        }
        LevelManager.instance!.SetCurrentLevelDifficulty(DifficultyOf(LevelNumber));
    }

    /// <summary>
    /// Moves on to the next level after a win. In the Champions League, and while the player waits for new levels, the row of the level
    /// table stays the same. Otherwise the player would miss the first new levels.
    /// </summary>
    public static void MoveOn()
    {
        if (IsBackup)
            Stored.Increment("LevelDataBackCount");
        if (IsLoopDisabled || !ChampionsManager.IsStarted)
            StoredPreferencesManager.SetLevel(LevelManager.CurrentLevel + 1);
        if (ChampionsManager.IsStarted)
            ChampionsManager.LevelFinished();
        else if (IsLoopDisabled && !IsWaiting && Row <= LevelCount)
            Row++;
    }

    /// <summary>
    /// Moves the player to the row after the last ordinary level, so that the game continues with the first level that is added later.
    /// </summary>
    public static void StopAtEnd()
    {
        if (!IsLoopDisabled)
            return;
        IsWaiting = false;
        Row = LevelCount + 1;
    }

    /// <summary>Makes the player wait for new levels after the Champions League, if all ordinary levels are won.</summary>
    public static void UpdateIsWaiting() => IsWaiting = IsLoopDisabled && LevelsLeft <= 0;

    /// <summary>Makes this level the next one, for testers.</summary>
    public static void GoTo(int level)
    {
        StoredPreferencesManager.SetLevel(level);
        if (!IsLoopDisabled)
            return;
        IsWaiting = false;
        Row = level;
    }

    /// <summary>
    /// Index of the player's next row in the ordinary level table. After the end of the table, the index follows the player's level
    /// instead, so that a win still leads to another row.
    /// </summary>
    static int NextRow()
    {
        var level = LevelManager.CurrentLevel;
        if (IsLoopDisabled)
        {
            if (Row < 0)
                NewLevelCalculator.Calculate();
            if (Row >= 0)
                level = Row;
        }
        PassedCount = Math.Max(0, level - 1);
        return LevelsLeft > 0 ? PassedCount : Math.Max(PassedCount, LevelManager.CurrentLevel - 1);
    }

    /// <summary>
    /// The row of a level that the player gets while waiting for new ones. A list, which is repeated every ten levels, names these rows.
    /// Null if the list has no row for the level, as for the first of every ten: this ends the waiting.
    /// </summary>
    /// <param name="wins">0 for the next level, 1 for the level after one more win, and so on.</param>
    static int? WaitingRow(int wins = 0)
    {
        var place = (LevelManager.CurrentLevel - 1 + wins) % 10;
        var named = RemoteConfig.GetInstance().GetRecord<BufferLevelWrapper>("buffer_level_order").bufferLevels;
        var rows = named is { Count: > 0 } ? named : [.. Enumerable.Range(1000, 10)];
        if (place <= 0 || place >= rows.Count)
            return null;
        var row = rows[place];
        return row >= 0 && row < Table.Count ? row : null;
    }

    static void ChooseFrom(int next)
    {
        if (ChampionsManager.IsStarted && Assets.EndGameTable.timerDataList is { Count: > 0 } leagueRows)
        {
            next = (ChampionsManager.CurrentLevel - 1) % leagueRows.Count;
            AnnounceFromLoop(leagueRows, next);
            Schedule([.. leagueRows[next].orjinalLevelID], leagueRows[next].Seconds);
        }
        else if (HasStagedLevels)
        {
            var rows = Queue.stagedLevelList.Count;
            while (next >= rows - 1)
                next -= rows - LoopStartRow;
            ScheduleRow(next);
        }
        else if (next >= Table.Count && Assets.LoopTable.timerDataList is { Count: > 0 } loop)
        {
            IsLooping = true;
            next = (next - Table.Count) % loop.Count;
            AnnounceFromLoop(loop, next);
            Schedule([loop[next].orjinalLevelID[0]], loop[next].Seconds);
        }
        else
        {
            next %= Table.Count;
            ScheduleRow(next);
        }
        Log.Info($"___ yuklenecekId = {next}");
    }

    /// <summary>
    /// Schedules a row of the ordinary table, or of the list for levels with several vehicles. If the design is missing, another one
    /// replaces it where possible.
    /// </summary>
    static void ScheduleRow(int next)
    {
        var row = Table[next];
        if (HasStagedLevels)
        {
            var staged = Queue.stagedLevelList[next];
            var first = IsKnown(staged.mainId) ? staged.mainId : World.Current.Random.Next(10, 50);
            Schedule([first, .. Queue.StagedLevels(first).Where(IsKnown)], staged.gameTime, row.orjinalLevelID);
        }
        else if (IsKnown(row.orjinalLevelID) || Assets.BackupLevels.levelDesignList is not { Count: > 0 } backups)
            Schedule([row.orjinalLevelID], row._time);
        else
        {
            var place = Stored.GetInt("LevelDataBackCount");
            if (place >= backups.Count)
            {
                place = 0;
                Stored.SetInt("LevelDataBackCount", place);
            }
            Schedule([place], backups[place].moveCount);
            IsBackup = true;
        }
        AnnounceFromTable(Enumerable.Range(next + 1, Table.Count - next - 1));
    }

    static bool IsKnown(int id) => LevelManager.instance!.GetLevelData(id) != null;

    /// <param name="number">The design ID to store for the level. By default, it's the first of the queued IDs.</param>
    static void Schedule(List<int> ids, int time, int? number = null)
    {
        if (time <= 0)
            time = FallbackTime;
        var designId = number ?? ids[0];
        IsBackup = false;
        DesignId = designId;
        Seconds = time;
        Queue.SetGameData(ids, time);
    }

    sealed class BufferLevelWrapper
    {
        public List<int> bufferLevels = [];
    }
}
