namespace CoachHop.Game.PublisherSdk;

public enum EventReceiver
{
    /// <summary>The publisher's services.</summary>
    Publisher,

    /// <summary>The analytics service, which gets smaller copies of some events, and a few events of its own.</summary>
    AnalyticsService,

    /// <summary>A social network on which the game could be advertised.</summary>
    SocialNetwork,

    /// <summary>The firm to which the publisher belongs.</summary>
    ParentFirm
}

/// <summary>
/// An event and its receiver. Only events for the publisher have a `Level`. Copies for the analytics service may name the level among their
/// parameters.
/// </summary>
public sealed record SentEvent(
    EventReceiver Receiver, string Name, int? Level, string? LevelId, IReadOnlyList<(string Name, object Value)> Parameters)
{
    public override string ToString() =>
        $"{Name}, Level: {Level} ({LevelId}), Parameters: {string.Join(", ", Parameters.Select(p => $"{p.Name}: {p.Value}"))}";
}
