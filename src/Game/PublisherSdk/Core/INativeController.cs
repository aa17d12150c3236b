namespace CoachHop.Game.PublisherSdk;

/// <summary>What the services' game side wants from the system it runs on.</summary>
public partial interface INativeController
{
    string BuildNumber { get; }
    string Locale { get; }

    /// <summary>When the game was put onto this computer, in milliseconds since 1970.</summary>
    long FirstInstallTime { get; }

    /// <summary>In megabytes.</summary>
    int MemoryUsage { get; }

    int MemoryUsagePercentage { get; }

    /// <summary>From 0 to 1; 1 without a battery.</summary>
    float BatteryLevel { get; }
}
