using System.Runtime.InteropServices;
using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Reads the facts about this computer that the services ask for.</summary>
sealed partial class ComputerFacts : INativeController
{
    const int Megabyte = 1 << 20;

    public static string OSVersion => RuntimeInformation.OSDescription;

    /// <summary>The kind and number of processors. They are sent instead of a model name, because not every desktop has one.</summary>
    public static string Model => $"{RuntimeInformation.OSArchitecture}, {Environment.ProcessorCount} processors";

    public static int MemorySize => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte);

    /// <summary>Identifies the build of the program, so that a report can be traced to it.</summary>
    public string BuildNumber { get; } = typeof(ComputerFacts).Module.ModuleVersionId.ToString("N")[..8];

    public string Locale => World.Current.Culture.Name;

    public long FirstInstallTime { get; } =
        (long)(Directory.GetCreationTimeUtc(AppContext.BaseDirectory) - DateTime.UnixEpoch).TotalMilliseconds;

    public int MemoryUsage => (int)(Environment.WorkingSet / Megabyte);
    public int MemoryUsagePercentage => (int)(100L * MemoryUsage / Math.Max(1, MemorySize));
    public float BatteryLevel => World.Current.BatteryLevel?.Invoke() ?? 1;
}
