namespace CoachHop.Game.PublisherSdk;

/// <summary>Facts about the computer that the services ask for.</summary>
public partial interface INativeController
{
    string BuildNumber { get; }
    string Locale { get; }

    /// <summary>When the game was installed on this computer, in milliseconds since 1970.</summary>
    long FirstInstallTime { get; }

    /// <summary>The memory that the game uses, in megabytes.</summary>
    int MemoryUsage { get; }

    int MemoryUsagePercentage { get; }

    /// <summary>The charge of the battery, from 0 to 1; 1 without a battery.</summary>
    float BatteryLevel { get; }
}
