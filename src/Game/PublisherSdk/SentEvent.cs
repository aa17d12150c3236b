namespace CoachHop.Game.PublisherSdk;

public enum EventReceiver
{
    /// <summary>The publisher's own servers.</summary>
    Publisher,

    /// <summary>The analytics service, which gets smaller copies.</summary>
    AnalyticsService,

    /// <summary>Where campaigns look for players.</summary>
    SocialNetwork,

    /// <summary>The firm to which the publisher belongs.</summary>
    ParentFirm
}

/// <summary>An event as it left the game. Copies for the analytics service carry their level as a parameter, or none.</summary>
public sealed record SentEvent(
    EventReceiver Receiver, string Name, int? Level, string? LevelId, IReadOnlyList<(string Name, object Value)> Parameters)
{
    public override string ToString() =>
        $"{Name}, Level: {Level} ({LevelId}), Parameters: {string.Join(", ", Parameters.Select(p => $"{p.Name}: {p.Value}"))}";
}
