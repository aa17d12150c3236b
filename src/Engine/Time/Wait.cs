namespace CoachHop.Engine;

/// <summary>
/// Yielded by a routine to say when it goes on. A wait for some time holds only its length, not its beginning, so that several routines can
/// share it.
/// </summary>
public readonly struct Wait
{
    internal enum Kind { Frame, EndOfFrame, Physics, Seconds, RealSeconds, Until, Routine, Steps }

    internal Kind What { get; private init; }
    internal double Length { get; private init; }
    internal object? Target { get; private init; }

    /// <summary>Goes on in the next frame.</summary>
    public static Wait Frame => default;

    /// <summary>Goes on when this frame has been drawn.</summary>
    public static Wait EndOfFrame => new() { What = Kind.EndOfFrame };

    /// <summary>Goes on after the next physics step.</summary>
    public static Wait Physics => new() { What = Kind.Physics };

    /// <summary>Goes on after so many seconds of game time.</summary>
    public static Wait Seconds(double seconds) => new() { What = Kind.Seconds, Length = seconds };

    /// <summary>Goes on after so many real seconds, whatever the time scale.</summary>
    public static Wait RealSeconds(double seconds) => new() { What = Kind.RealSeconds, Length = seconds };

    /// <summary>Goes on when the condition holds; it is tested once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new() { What = Kind.Until, Target = condition };

    /// <summary>Goes on as soon as the other routine ends.</summary>
    public static Wait For(Routine routine) => new() { What = Kind.Routine, Target = routine };

    /// <summary>
    /// Carries out other steps first, and goes on after them. Neither their beginning nor their end takes an extra frame.
    /// </summary>
    public static Wait For(IEnumerator<Wait> steps) => new() { What = Kind.Steps, Target = steps };

    /// <summary>Goes on in the first frame after the task has ended, even if the task has failed.</summary>
    public static Wait For(Task task) => Until(() => task.IsCompleted);
}
