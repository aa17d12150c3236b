namespace CoachHop.Pipes;

/// <summary>How long everything in the pipe game takes, in seconds. Rules and pictures both read this table.</summary>
public sealed record PipeTimes
{
    public static readonly PipeTimes Default = new();

    /// <summary>A quarter turn, and how long the piece rests after it before it can be turned again.</summary>
    public double Turn { get; init; } = 0.3;
    public double Rest { get; init; } = 0.2;

    /// <summary>Water runs through a pipe, or out of it when it's cut off.</summary>
    public double Fill { get; init; } = 0.11;
    public double Drain { get; init; } = 0.1;
}
