namespace CoachHop.Engine;

/// <summary>How something outside the game may answer.</summary>
public enum Turn
{
    Usual,

    /// <summary>As usual, but after <see cref="Trouble.Lateness"/>.</summary>
    Late,

    /// <summary>It is there and refuses.</summary>
    Fails,

    /// <summary>The player, or the other side, breaks it off before anything has happened.</summary>
    Cancelled,

    /// <summary>Nobody is there.</summary>
    Offline,

    /// <summary>It was done, but the answer never came.</summary>
    Lost
}
