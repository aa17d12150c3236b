using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

// Gives players more time for a level if they needed many tries for their last levels, and less time if they needed few. What counts as
// many or few depends on how many tries these levels are expected to take.
partial class GameManager
{
    /// <summary>
    /// With this many won levels or fewer, the average number of tries isn't used, because it would say too little about the player.
    /// </summary>
    const int TooFew = 4;

    /// <summary>
    /// The greatest number of won levels that are remembered, whatever the settings say. It's limited because the whole list is stored
    /// again with every win.
    /// </summary>
    const int MaxRememberedWins = 100;

    TryToPassData? tryToPassData;
    TryToPassGlobalDataWrapper tryToPassGlobalData = new();

    /// <summary>Percent by which the time of a level gets longer, or shorter if negative.</summary>
    public float timeBalancePercentage { get; private set; }

    static LevelSegmentationSettings Segmentation => RemoteManager.instance!.levelSegmentationSettings;

    /// <summary>The player's group, from 1 for players who need few tries to 4 for those who need many.</summary>
    public static int Segment
    {
        get => Stored.GetInt("DynamicDifficultySegment", 1);
        private set => Stored.SetInt("DynamicDifficultySegment", value);
    }

    /// <summary>The player's group, as in <see cref="Segment"/>. Setting a different group here also reports the change.</summary>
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

    /// <summary>Tries that the last won levels took on average, or 0 while too few levels are won.</summary>
    public static float AttemptsPerWin
    {
        get => Stored.GetFloat("TryToPassAverage");
        private set => Stored.SetFloat("TryToPassAverage", value);
    }

    /// <summary>Whether the time for a level depends on how many tries the player needed for earlier levels.</summary>
    public bool StoreLevelSegmentation() =>
        RemoteManager.instance != null && Segmentation.isActive && LevelManager.CurrentLevel >= Segmentation.segmentationStartLevel;

    void InitializeTryToPassData()
    {
        tryToPassData = Stored.GetRecord<TryToPassData>("TryToPassData");
        tryToPassData.ValidateAndInitialize(Math.Clamp(Segmentation.segmentationInterval, 0, MaxRememberedWins));
    }

    /// <summary>Stores how many tries the won level took. Does nothing if the list already has this level.</summary>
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

    /// <summary>Reads how many tries each level is expected to take.</summary>
    public void InitializeTryToPassGlobalData() =>
        tryToPassGlobalData = RemoteConfig.GetInstance().GetRecord("TryToPassGlobalData", tryToPassGlobalData);

    /// <summary>
    /// Puts the player into one of four groups, depending on how many tries the last won levels took. The group decides whether the player
    /// gets more or less time for a level.
    /// </summary>
    public void CalculateAndApplyTimeBonus()
    {
        if (!StoreLevelSegmentation() || tryToPassData == null || WinReward.ExtraTime.IsActive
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

        var first = won.Min(level => level.level);
        var last = won.Max(level => level.level);
        var others = tryToPassGlobalData.list.FindAll(row => row.level >= first && row.level <= last);
        var segment = average < AttemptThreshold(others, row => row.p30, 1.1f) ? 1
            : average < AttemptThreshold(others, row => row.p50, 1.15f) ? 2
            : average < AttemptThreshold(others, row => row.p80, 1.2f) ? 3 : 4;
        timeBalancePercentage = Segmentation.timerPercentageSegment.ElementAtOrDefault(segment - 1);
        Segment = segment;
    }

    /// <summary>Returns the seconds that this player gets for a level: a multiple of five, and at least 30.</summary>
    public int AdjustSeconds(int seconds)
    {
        var exact = (int)(timeBalancePercentage / 100 * seconds + seconds);
        return Math.Max(30, (exact + 2) / 5 * 5);
    }

    static float AttemptThreshold(List<TryToPassGlobalData> rows, Func<TryToPassGlobalData, float> part, float least) =>
        rows.Count == 0 ? least : Math.Max(least, rows.Average(part));

    /// <summary>The last won levels, the newest first. Entries at the end are null until enough levels have been won.</summary>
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

    /// <summary>
    /// How many tries players are expected to need for a level. The best 30 percent of players need at most <see cref="p30"/> tries, and so
    /// on.
    /// </summary>
    public struct TryToPassGlobalData
    {
        public int level;
        public float p30, p50, p80;
    }
}
