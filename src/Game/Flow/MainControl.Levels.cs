using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>Chooses what is played next: the designs, the time for them, and how hard the level is called.</summary>
public sealed partial class MainControl
{
    /// <summary>Seconds for a level whose table names none.</summary>
    const int FallbackTime = 600;

    /// <summary>The row of the level table that is played next.</summary>
    int _gameLevel;

    /// <summary>Where staged levels go on when their list is through.</summary>
    int returnLevel;

    /// <summary>The number that the player reads on the Play button.</summary>
    public int LevelNumber { get; private set; } = 1;

    public LevelDifficulty Difficulty => LevelManager.instance?.LevelDifficulty ?? LevelDifficulty.Normal;

    static StagedLevelControl Queue => StagedLevelControl.instance!;
    static List<TimerData> Table => Assets.LevelTable.timerDataList;
    static ChampionsManager? League => ChampionsManager.Instance is { IsStarted: true } league ? league : null;

    /// <summary>Each level can be several vehicles in a row. The list has to reach past the row to which it returns.</summary>
    bool IsStaged => RemoteManager.instance!.StageLevels()
        && Queue.stagedLevelList.Count > returnLevel && Queue.stagedLevelList.Count <= Table.Count + 1;

    void ChooseLevel()
    {
        returnLevel = Math.Max(1, RemoteConfig.GetInstance().GetInt("ReturnLevelId", 55));
        _gameLevel = NextRow();
        if (Stored.GetFlag("buffer_level"))
            GameLevelCalculateBuffer();
        else
            GameLevelCalculate();
    }

    int NextRow()
    {
        var level = LevelManager.CurrentLevel;
        if (RemoteManager.instance!.LoopLevelDisabled())
        {
            if (Stored.GetInt("NEW_LEVEL", -1) < 0)
                NewLevelCalculator.Calculate();
            if (Stored.GetInt("NEW_LEVEL", -1) is >= 0 and var row)
                level = row;
        }
        return Math.Max(0, level - 1);
    }

    /// <summary>Players who wait for more levels get ten rows again and again, with an ordinary one at the start of each round.</summary>
    void GameLevelCalculateBuffer()
    {
        var place = (LevelManager.CurrentLevel - 1) % 10;
        var rows = BufferRows();
        if (place <= 0 || place >= rows.Count || rows[place] < 0 || rows[place] >= Table.Count)
        {
            Stored.SetFlag("buffer_level", false);
            _gameLevel = Math.Max(0, Stored.GetInt("NEW_LEVEL") - 1);
            GameLevelCalculate();
            return;
        }
        _gameLevel = rows[place];
        var row = Table[_gameLevel];
        Log.Info($"BUFFER LEVEL ACTIVE {row.orjinalLevelID}");
        AnnounceFromTable(_gameLevel);
        Schedule([row.orjinalLevelID], row._time);
    }

    static List<int> BufferRows() =>
        RemoteConfig.GetInstance().GetRecord<BufferLevelWrapper>("buffer_level_order").bufferLevels is { Count: > 0 } rows
            ? rows : [.. Enumerable.Range(1000, 10)];

    /// <summary>Hands the next level over, from the table that the player has reached. The league calls it again when it starts.</summary>
    public void GameLevelCalculate()
    {
        if (IsStaged)
        {
            var rows = Queue.stagedLevelList.Count;
            while (_gameLevel >= rows - 1)
                _gameLevel -= rows - returnLevel;
            PlayRow();
        }
        else if (League is { } league && Assets.EndGameTable.timerDataList is { Count: > 0 } leagueRows)
        {
            var row = (league.CurrentLevel - 1) % leagueRows.Count;
            AnnounceFromLoop(leagueRows, row);
            Schedule([.. leagueRows[row].orjinalLevelID], leagueRows[row].Seconds);
        }
        else if (_gameLevel >= Table.Count && Assets.LoopTable.timerDataList is { Count: > 0 } loop)
        {
            Stored.SetString("LOOP_ACTIVE", "ACTIVE");
            _gameLevel = (_gameLevel - Table.Count) % loop.Count;
            AnnounceFromLoop(loop, _gameLevel);
            Schedule([loop[_gameLevel].orjinalLevelID[0]], loop[_gameLevel].Seconds);
        }
        else
        {
            _gameLevel %= Table.Count;
            PlayRow();
        }
        Log.Info($"___ yuklenecekId = {_gameLevel}");
    }

    /// <summary>Plays a row of the ordinary table. When its design is missing, the next of the backup designs takes its place.</summary>
    void PlayRow()
    {
        var row = Table[_gameLevel];
        if (IsStaged)
        {
            var staged = Queue.stagedLevelList[_gameLevel];
            var first = IsKnown(staged.mainId) ? staged.mainId : World.Random.Next(10, 50);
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
            Stored.SetFlag("BackDataActive", true);
        }
        AnnounceFromTable(_gameLevel + 1);
    }

    /// <summary>The seconds that the level table gives to a design, or 0 for one that isn't in it.</summary>
    public static int GetChildIdTime(int childId) => Table.Find(row => row.orjinalLevelID == childId)?._time ?? 0;

    static bool IsKnown(int id) => LevelManager.instance!.GetLevelData(id) != null;

    /// <param name="number">What is stored as the level's design, if not the first of the queue.</param>
    void Schedule(List<int> ids, int time, int? number = null)
    {
        time = time > 0 ? time : FallbackTime;
        Stored.SetFlag("BackDataActive", false);
        Stored.SetInt("GameLevelNumber", number ?? ids[0]);
        Stored.SetInt("GameLevelTime", time);
        Queue.SetGameData(ids, time);
    }

    /// <summary>The level's number and difficulty, which follow from each other.</summary>
    void Create()
    {
        LevelNumber = League is { } league && !RemoteManager.instance!.LoopLevelDisabled() ? league.CurrentLevel : LevelManager.CurrentLevel;
        LevelManager.instance!.SetCurrentLevelDifficulty(DifficultyOf(LevelNumber));
    }

    public static LevelDifficulty DifficultyOf(int level) => (level % 10) switch
    {
        5 when League != null || level >= RemoteManager.instance!.HardLevelStart() => LevelDifficulty.Hard,
        9 when League != null || level >= RemoteManager.instance!.VeryHardLevelStart() => LevelDifficulty.VeryHard,
        _ => LevelDifficulty.Normal
    };

    sealed class BufferLevelWrapper
    {
        public List<int> bufferLevels = [];
    }
}
