namespace CoachHop.Engine;

/// <summary>
/// A routine yields this to say when it will go on. A timed wait contains only its length, not its beginning, so several routines can use
/// the same one.
/// </summary>
public readonly struct Wait
{
    internal enum Kind { Frame, EndOfFrame, Physics, Seconds, RealSeconds, Until, Routine, Steps }

    internal Kind What { get; private init; }
    internal double Length { get; private init; }
    internal object? Target { get; private init; }

    /// <summary>Waits for the next frame.</summary>
    public static Wait Frame => default;

    /// <summary>Waits until this frame has been drawn.</summary>
    public static Wait EndOfFrame => new() { What = Kind.EndOfFrame };

    /// <summary>Waits until the next physics step is over.</summary>
    public static Wait Physics => new() { What = Kind.Physics };

    /// <summary>Waits for this many seconds of game time.</summary>
    public static Wait Seconds(double seconds) => new() { What = Kind.Seconds, Length = seconds };

    /// <summary>Waits for this many real seconds, however fast game time runs.</summary>
    public static Wait RealSeconds(double seconds) => new() { What = Kind.RealSeconds, Length = seconds };

    /// <summary>Waits until the condition is true, and checks it once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new() { What = Kind.Until, Target = condition };

    /// <summary>Waits until another routine ends.</summary>
    public static Wait For(Routine routine) => new() { What = Kind.Routine, Target = routine };

    /// <summary>
    /// Carries out other steps, and waits until they are over. Neither their beginning nor their end takes an extra frame.
    /// </summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { What = Kind.Steps, Target = steps };

    /// <summary>Waits for the first frame after a task has ended, even if the task has failed.</summary>
    public static Wait For(Task task) => Until(() => task.IsCompleted);
}
