using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>
/// Knows which level is next: its designs, the time for them, and how hard it is called. The menu has it chosen, a won level moves it on,
/// and all others ask.
/// </summary>
public static partial class LevelSchedule
{
    /// <summary>Seconds for a level whose table names none.</summary>
    const int FallbackTime = 600;

    /// <summary>The number that the player reads on the Play button.</summary>
    public static int Number => League is { } league && !IsLoopDisabled ? league.CurrentLevel : LevelManager.CurrentLevel;

    public static LevelDifficulty Difficulty => LevelManager.instance?.LevelDifficulty ?? LevelDifficulty.Normal;

    /// <summary>The design that is played first, for the picture of the menu.</summary>
    public static LevelDesign? NextDesign => LevelManager.instance?.GetScheduled(Queue.gameIdList[0]);

    static StagedLevelControl Queue => StagedLevelControl.instance!;
    static List<TimerData> Table => Assets.LevelTable.timerDataList;
    static ChampionsManager? League => ChampionsManager.Instance is { IsStarted: true } league ? league : null;
    static bool IsLoopDisabled => RemoteManager.instance!.LoopLevelDisabled();

    /// <summary>Where staged levels go on when their list is through.</summary>
    static int ReturnRow => Math.Max(1, RemoteConfig.GetInstance().GetInt("ReturnLevelId", 55));

    /// <summary>Each level can be several vehicles in a row. The list has to reach past the row to which it returns.</summary>
    static bool IsStaged => RemoteManager.instance!.StageLevels()
        && Queue.stagedLevelList.Count > ReturnRow && Queue.stagedLevelList.Count <= Table.Count + 1;

    public static LevelDifficulty DifficultyOf(int level) => (level % 10) switch
    {
        5 when League != null || level >= RemoteManager.instance!.HardLevelStart() => LevelDifficulty.Hard,
        9 when League != null || level >= RemoteManager.instance!.VeryHardLevelStart() => LevelDifficulty.VeryHard,
        _ => LevelDifficulty.Normal
    };

    /// <summary>The seconds that the level table gives to a design, or 0 for one that isn't in it.</summary>
    public static int GetChildIdTime(int childId) => Table.Find(row => row.orjinalLevelID == childId)?._time ?? 0;

    /// <summary>Hands the next level over, from the table that the player has reached.</summary>
    public static void Choose()
    {
        var next = NextRow();
        if (IsWaiting && WaitingRow() is { } row)
        {
            Log.Info($"BUFFER LEVEL ACTIVE {Table[row].orjinalLevelID}");
            AnnounceFromTable(row);
            Schedule([Table[row].orjinalLevelID], Table[row]._time);
        }
        else
        {
            IsWaiting = false;
            ChooseFrom(next);
        }
        LevelManager.instance!.SetCurrentLevelDifficulty(DifficultyOf(Number));
    }

    /// <summary>The level is won. Its number and the row of the level table go up together, but not in the league or in the buffer.</summary>
    public static void MoveOn()
    {
        var league = ChampionsManager.Instance;
        if (IsBackup)
            Stored.Count("LevelDataBackCount");
        if (IsLoopDisabled || League == null)
            StoredPreferencesManager.SetLevel(LevelManager.CurrentLevel + 1);
        league?.LevelFinished();
        if (League != null || IsLoopDisabled && IsWaiting)
            return;
        if (IsLoopDisabled)
            Stored.Count("NEW_LEVEL");
        league?.LevelWin();
    }

    /// <summary>Makes this level the next one, for testers.</summary>
    public static void GoTo(int level)
    {
        StoredPreferencesManager.SetLevel(level);
        if (IsLoopDisabled)
            (IsWaiting, Row) = (false, level);
    }

    /// <summary>The row of the ordinary table that the player has reached.</summary>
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
        return Math.Max(0, level - 1);
    }

    /// <summary>Players who wait for more levels get ten rows again and again, with an ordinary one at the start of each round.</summary>
    static int? WaitingRow()
    {
        var place = (LevelManager.CurrentLevel - 1) % 10;
        var rows = RemoteConfig.GetInstance().GetRecord<BufferLevelWrapper>("buffer_level_order").bufferLevels is { Count: > 0 } named
            ? named : [.. Enumerable.Range(1000, 10)];
        return place > 0 && place < rows.Count && rows[place] is var row && row >= 0 && row < Table.Count ? row : null;
    }

    static void ChooseFrom(int next)
    {
        if (IsStaged)
        {
            var rows = Queue.stagedLevelList.Count;
            while (next >= rows - 1)
                next -= rows - ReturnRow;
            PlayRow(next);
        }
        else if (League is { } league && Assets.EndGameTable.timerDataList is { Count: > 0 } leagueRows)
        {
            var row = (league.CurrentLevel - 1) % leagueRows.Count;
            AnnounceFromLoop(leagueRows, row);
            Schedule([.. leagueRows[row].orjinalLevelID], leagueRows[row].Seconds);
        }
        else if (next >= Table.Count && Assets.LoopTable.timerDataList is { Count: > 0 } loop)
        {
            Stored.SetString("LOOP_ACTIVE", "ACTIVE");
            next = (next - Table.Count) % loop.Count;
            AnnounceFromLoop(loop, next);
            Schedule([loop[next].orjinalLevelID[0]], loop[next].Seconds);
        }
        else
            PlayRow(next %= Table.Count);
        Log.Info($"___ yuklenecekId = {next}");
    }

    /// <summary>Plays a row of the ordinary table. When its design is missing, the next of the backup designs takes its place.</summary>
    static void PlayRow(int next)
    {
        var row = Table[next];
        if (IsStaged)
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
                Stored.SetInt("LevelDataBackCount", place = 0);
            Schedule([place], backups[place].moveCount);
            IsBackup = true;
        }
        AnnounceFromTable(next + 1);
    }

    static bool IsKnown(int id) => LevelManager.instance!.GetLevelData(id) != null;

    /// <param name="number">What is stored as the level's design, if not the first of the queue.</param>
    static void Schedule(List<int> ids, int time, int? number = null)
    {
        time = time > 0 ? time : FallbackTime;
        (IsBackup, DesignId, Seconds) = (false, number ?? ids[0], time);
        Queue.SetGameData(ids, time);
    }

    sealed class BufferLevelWrapper
    {
        public List<int> bufferLevels = [];
    }
}
