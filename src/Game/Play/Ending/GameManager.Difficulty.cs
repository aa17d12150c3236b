using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>
/// Gives more time to players who needed many attempts for their last levels, and less to those who needed few. How many are many is
/// read from what other players needed for the same levels.
/// </summary>
partial class GameManager
{
    /// <summary>The average of so few levels says nothing yet.</summary>
    const int TooFew = 4;

    /// <summary>More won levels aren't remembered, whatever the settings say.</summary>
    const int MostLevels = 100;

    TryToPassData? tryToPassData;
    TryToPassGlobalDataWrapper tryToPassGlobalData = new();

    /// <summary>What the next level's time is changed by, in percent.</summary>
    public float timeBalancePercentage { get; private set; }

    static LevelSegmentationSettings Segmentation => RemoteManager.instance!.levelSegmentationSettings;

    /// <summary>The player's group, from 1 for those who win at once to 4.</summary>
    public static int Segment
    {
        get => Stored.GetInt("DynamicDifficultySegment", 1);
        private set => Stored.SetInt("DynamicDifficultySegment", value);
    }

    /// <summary>The same, for a change that is to be reported.</summary>
    public int DynamicDifficultySegment
    {
        get => Segment;
        set
        {
            if (value == Segment)
                return;
            EventManager.instance?.DynamicDifficultySegmentChanged(value);
            Segment = value;
        }
    }

    /// <summary>Attempts that the last won levels took on average; 0 while there are too few of them.</summary>
    public static float AttemptsPerWin
    {
        get => Stored.GetFloat("TryToPassAverage");
        private set => Stored.SetFloat("TryToPassAverage", value);
    }

    /// <summary>Whether the time adapts to this player.</summary>
    public bool StoreLevelSegmentation() =>
        RemoteManager.instance != null && Segmentation.isActive && LevelManager.CurrentLevel >= Segmentation.segmentationStartLevel;

    void InitializeTryToPassData()
    {
        tryToPassData = Stored.GetRecord<TryToPassData>("TryToPassData");
        tryToPassData.ValidateAndInitialize(Math.Clamp(Segmentation.segmentationInterval, 0, MostLevels));
    }

    /// <summary>Notes how many attempts the won level took. A level counts once, however often it is played.</summary>
    void TryToPassLevelEndControl()
    {
        if (!StoreLevelSegmentation())
            return;
        InitializeTryToPassData();
        var list = tryToPassData!.list;
        if (list.Exists(won => won?.level == currentLvl))
            return;
        list.Insert(0, new(currentLvl, Attempt.Losses + 1));
        list.RemoveAt(list.Count - 1);
        Stored.SetRecord("TryToPassData", tryToPassData);
    }

    /// <summary>Reads what other players needed.</summary>
    public void InitializeTryToPassGlobalData() =>
        tryToPassGlobalData = RemoteConfig.GetInstance().GetRecord("TryToPassGlobalData", tryToPassGlobalData);

    /// <summary>Puts the player into one of four groups, from those who win at once to those who struggle.</summary>
    public void CalculateAndApplyTimeBonus()
    {
        if (!StoreLevelSegmentation() || tryToPassData == null || WinReward.Time.IsActive
            || Cruise.IsOn)
            return;
        if (RemoteValues.IsDebugActive)
            EventManager.instance?.TBBTest();
        var won = tryToPassData.list.OfType<TryToPass>().Where(level => level.tryToPass > 0).ToList();
        if (won.Count <= TooFew)
        {
            AttemptsPerWin = 0;
            return;
        }
        var average = won.Sum(level => level.tryToPass) / (float)won.Count;
        AttemptsPerWin = average;

        var (first, last) = (won.Min(level => level.level), won.Max(level => level.level));
        var others = tryToPassGlobalData.list.FindAll(row => row.level >= first && row.level <= last);
        var segment = average < Needed(others, row => row.p30, 1.1f) ? 1
            : average < Needed(others, row => row.p50, 1.15f) ? 2
            : average < Needed(others, row => row.p80, 1.2f) ? 3 : 4;
        timeBalancePercentage = Segmentation.timerPercentageSegment.ElementAtOrDefault(segment - 1);
        Segment = segment;
    }

    /// <summary>The time of a level for this player, in steps of five seconds.</summary>
    public int Balance(int seconds)
    {
        var exact = (int)(timeBalancePercentage / 100 * seconds + seconds);
        return Math.Max(30, (exact + 2) / 5 * 5);
    }

    static float Needed(List<TryToPassGlobalData> rows, Func<TryToPassGlobalData, float> part, float least) =>
        rows.Count == 0 ? least : Math.Max(least, rows.Average(part));

    /// <summary>The last won levels, the newest first. Places that no level has taken yet are empty.</summary>
    public sealed class TryToPassData
    {
        public List<TryToPass?> list = [];

        public void ValidateAndInitialize(int length)
        {
            list = [.. (list ?? []).Take(length).Select(won => won is { level: >= 0, tryToPass: >= 0 } ? won : null)];
            while (list.Count < length)
                list.Add(null);
        }
    }

    public readonly record struct TryToPass(int level, int tryToPass);

    public sealed class TryToPassGlobalDataWrapper
    {
        public List<TryToPassGlobalData> list = [];
    }

    /// <summary>Attempts that 30, 50 and 80 percent of all players needed at most for a level.</summary>
    public struct TryToPassGlobalData
    {
        public int level;
        public float p30, p50, p80;
    }
}
