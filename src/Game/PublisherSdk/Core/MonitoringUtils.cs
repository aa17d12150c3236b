using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Measures how smoothly the game runs, and in which level.</summary>
public sealed class MonitoringUtils
{
    const string CurrentLevelKey = "HadrixSDK_CurrentLevel";

    /// <summary>
    /// The lists have room for this many samples from the start, so that they seldom have to grow in the middle of a level.
    /// </summary>
    const int SamplesPerHour = 3600;

    readonly double[] frameRates = new double[60];
    readonly List<double> fpsSessionLog = new(SamplesPerHour);
    readonly List<int> currentLevelLog = new(SamplesPerHour);
    int next;
    double lastUpdated, levelBegan = double.NegativeInfinity;
    int memoryUsage, memoryUsagePercentage;
    float sessionStartBatteryLevel;

    /// <summary>The level that was started last.</summary>
    public HadrixLevel CurrentLevel { get; private set; } = World.Current.Preferences.GetRecord<HadrixLevel>(CurrentLevelKey);

    /// <summary>
    /// Milliseconds since the current level was started. Within a run of the game, changing the computer's date doesn't affect this time.
    /// </summary>
    internal long LevelTime
    {
        get
        {
            var seconds = World.Current.Clock.RealTime - levelBegan;
            return double.IsFinite(seconds) ? (long)(seconds * 1000) : Math.Max(0, Utils.Timestamp() - CurrentLevel.level_time);
        }
    }

    internal void SetCurrentLevel(int level, string levelId)
    {
        levelBegan = World.Current.Clock.RealTime;
        CurrentLevel = new() { level = level, original_level = levelId, level_time = Utils.Timestamp() };
        World.Current.Preferences.SetRecord(CurrentLevelKey, CurrentLevel);
    }

    internal void BeginSession() => sessionStartBatteryLevel = HadrixAndroid.GetBatteryLevel();

    internal void NoteMemory()
    {
        memoryUsage = HadrixAndroid.GameMemoryUsage();
        memoryUsagePercentage = HadrixAndroid.GameMemoryUsagePercentage();
    }

    /// <summary>Notes how long a frame took. Once a second, it adds the average rate of the last 60 frames to the samples.</summary>
    internal void NoteFrame(Clock clock)
    {
        frameRates[next] = clock.RealDelta > 0 ? 1 / clock.RealDelta : 0;
        next = (next + 1) % frameRates.Length;
        if (clock.RealTime < lastUpdated + 1)
            return;
        lastUpdated = clock.RealTime;
        var sum = 0.0;
        foreach (var frame in frameRates)
            sum += frame;
        fpsSessionLog.Add(Math.Round(sum / frameRates.Length));
        currentLevelLog.Add(CurrentLevel.level);
    }

    /// <summary>Returns everything that was measured in this session, and clears the samples for the next one.</summary>
    internal MonitoringData Flush()
    {
        var data = new MonitoringData
        {
            fpsLogs = [.. fpsSessionLog],
            currentLevelLog = [.. currentLevelLog],
            systemMemory = ComputerFacts.MemorySize,
            memoryUsage = memoryUsage,
            memoryUsagePercentage = memoryUsagePercentage,
            sessionStartBatteryLevel = sessionStartBatteryLevel,
            sessionEndBatteryLevel = HadrixAndroid.GetBatteryLevel()
        };
        fpsSessionLog.Clear();
        currentLevelLog.Clear();
        return data;
    }
}

/// <summary>A level that was started.</summary>
public sealed class HadrixLevel
{
    public int level = -1;

    /// <summary>The id of the level's design.</summary>
    public string original_level = "";

    /// <summary>When the level was started, in milliseconds since 1970.</summary>
    public long level_time;
}

/// <summary>The measurements of a session: frame rates, the level in which each was measured, memory, and battery.</summary>
sealed class MonitoringData : BaseData
{
    public double[] fpsLogs = [];
    public int[] currentLevelLog = [];
    public int systemMemory, memoryUsage, memoryUsagePercentage;
    public float sessionStartBatteryLevel, sessionEndBatteryLevel;
}
