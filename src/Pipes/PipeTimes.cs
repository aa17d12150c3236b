namespace CoachHop.Pipes;

/// <summary>How long turns and water take in the pipe game, in seconds.</summary>
public sealed record PipeTimes
{
    public static readonly PipeTimes Default = new();

    /// <summary>Seconds that a quarter turn takes.</summary>
    public double Turn { get; init; } = 0.3;

    /// <summary>Seconds after a turn until the piece can be turned again.</summary>
    public double Rest { get; init; } = 0.2;

    /// <summary>Seconds that water takes to run through a pipe.</summary>
    public double Fill { get; init; } = 0.11;

    /// <summary>Seconds that a pipe takes to run dry after it was cut off.</summary>
    public double Drain { get; init; } = 0.1;
}
