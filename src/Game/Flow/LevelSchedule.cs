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
    public static int Number => ChampionsManager.IsStarted && !IsLoopDisabled ? ChampionsManager.CurrentLevel : LevelManager.CurrentLevel;

    public static LevelDifficulty Difficulty => LevelManager.instance?.LevelDifficulty ?? LevelDifficulty.Normal;

    /// <summary>The design that is played first, for the picture of the menu.</summary>
    public static LevelDesign? NextDesign => LevelManager.instance?.GetScheduled(Queue.gameIdList[0]);

    /// <summary>How many ordinary levels there are.</summary>
    public static int Total => Table.Count;

    /// <summary>The ordinary levels that the player hasn't won yet. Below 0 for who went on when there was nothing to wait for.</summary>
    public static int Left => Total - Passed;

    static StagedLevelControl Queue => StagedLevelControl.instance!;
    static List<TimerData> Table => Assets.LevelTable.timerDataList;
    static bool IsLoopDisabled => RemoteManager.instance!.LoopLevelDisabled();

    /// <summary>Where staged levels go on when their list is through.</summary>
    static int ReturnRow => Math.Max(1, RemoteConfig.GetInstance().GetInt("ReturnLevelId", 55));

    /// <summary>Each level can be several vehicles in a row. The list has to reach past the row to which it returns.</summary>
    static bool IsStaged => RemoteManager.instance!.StageLevels()
        && Queue.stagedLevelList.Count > ReturnRow && Queue.stagedLevelList.Count <= Table.Count + 1;

    public static LevelDifficulty DifficultyOf(int level) => (level % 10) switch
    {
        5 when ChampionsManager.IsStarted || level >= RemoteManager.instance!.HardLevelStart() => LevelDifficulty.Hard,
        9 when ChampionsManager.IsStarted || level >= RemoteManager.instance!.VeryHardLevelStart() => LevelDifficulty.VeryHard,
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
            AnnounceFromTable(Enumerable.Range(1, 9).Select(WaitingRow).TakeWhile(ahead => ahead != null).OfType<int>());
            Schedule([Table[row].orjinalLevelID], Table[row]._time);
        }
        else
        {
            IsWaiting = false;
            ChooseFrom(next);
        }
        LevelManager.instance!.SetCurrentLevelDifficulty(DifficultyOf(Number));
    }

    /// <summary>
    /// The level is won. Its number and the row of the level table go up together, but not in the league, and not while the player waits
    /// for more levels: the first new one has to be the next then.
    /// </summary>
    public static void MoveOn()
    {
        if (IsBackup)
            Stored.Count("LevelDataBackCount");
        if (IsLoopDisabled || !ChampionsManager.IsStarted)
            StoredPreferencesManager.SetLevel(LevelManager.CurrentLevel + 1);
        if (ChampionsManager.IsStarted)
            ChampionsManager.LevelFinished();
        else if (IsLoopDisabled && !IsWaiting && Row <= Total)
            Row++;
    }

    /// <summary>All ordinary levels are won. Whichever comes after them will be the next ordinary one.</summary>
    public static void StopAtEnd()
    {
        if (IsLoopDisabled)
            (IsWaiting, Row) = (false, Total + 1);
    }

    /// <summary>After the league there may be nothing new to play.</summary>
    public static void WaitForLevels() => IsWaiting = IsLoopDisabled && Left <= 0;

    /// <summary>Makes this level the next one, for testers.</summary>
    public static void GoTo(int level)
    {
        StoredPreferencesManager.SetLevel(level);
        if (IsLoopDisabled)
            (IsWaiting, Row) = (false, level);
    }

    /// <summary>The row of the ordinary table that the player has reached. Beyond its end every win leads on, whatever it counts for.</summary>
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
        Passed = Math.Max(0, level - 1);
        return Left > 0 ? Passed : Math.Max(Passed, LevelManager.CurrentLevel - 1);
    }

    /// <summary>Players who wait for more levels get ten rows again and again, with an ordinary one at the start of each round.</summary>
    /// <param name="wins">How many levels later.</param>
    static int? WaitingRow(int wins = 0)
    {
        var place = (LevelManager.CurrentLevel - 1 + wins) % 10;
        var rows = RemoteConfig.GetInstance().GetRecord<BufferLevelWrapper>("buffer_level_order").bufferLevels is { Count: > 0 } named
            ? named : [.. Enumerable.Range(1000, 10)];
        return place > 0 && place < rows.Count && rows[place] is var row && row >= 0 && row < Table.Count ? row : null;
    }

    static void ChooseFrom(int next)
    {
        if (ChampionsManager.IsStarted && Assets.EndGameTable.timerDataList is { Count: > 0 } leagueRows)
        {
            next = (ChampionsManager.CurrentLevel - 1) % leagueRows.Count;
            AnnounceFromLoop(leagueRows, next);
            Schedule([.. leagueRows[next].orjinalLevelID], leagueRows[next].Seconds);
        }
        else if (IsStaged)
        {
            var rows = Queue.stagedLevelList.Count;
            while (next >= rows - 1)
                next -= rows - ReturnRow;
            PlayRow(next);
        }
        else if (next >= Table.Count && Assets.LoopTable.timerDataList is { Count: > 0 } loop)
        {
            IsLooping = true;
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
        AnnounceFromTable(Enumerable.Range(next + 1, Table.Count - next - 1));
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
