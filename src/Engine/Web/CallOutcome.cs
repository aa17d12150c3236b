namespace CoachHop.Engine;

/// <summary>How a call to something outside the game may go.</summary>
public enum CallOutcome
{
    Usual,

    /// <summary>As usual, but later by <see cref="Trouble.Lateness"/>.</summary>
    Late,

    /// <summary>The other side can be reached, but refuses.</summary>
    Fails,

    /// <summary>The player or the other side breaks the call off before anything has happened.</summary>
    Cancelled,

    /// <summary>The other side can't be reached.</summary>
    Offline,

    /// <summary>The other side does what it was asked, but its answer gets lost.</summary>
    Lost
}
