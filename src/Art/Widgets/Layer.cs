namespace CoachHop.Art;

/// <summary>Which canvas covers which: each lies in front of those above it in this list.</summary>
public enum Layer
{
    /// <summary>The menu's street.</summary>
    Street,

    /// <summary>What freezes the view of a level.</summary>
    Frost,

    /// <summary>What a scene always shows: its counters and buttons.</summary>
    Display,

    /// <summary>Hands that point at the display.</summary>
    Hints,
    Pages,

    /// <summary>The coins, where a page of a level is about them.</summary>
    Coins,

    /// <summary>Rewards on their way to a counter.</summary>
    Flights,
    Lessons,
    Loading,

    /// <summary>What the publisher asks or tells, whatever scene is below.</summary>
    Dialogs,
    Debug,

    /// <summary>Closes over one scene and opens over the next.</summary>
    Wipe,

    /// <summary>The strip at the lower edge of the window, which no scene reaches.</summary>
    Banner,

    /// <summary>Keeps the finger from the game, but not from the film, until its end is known.</summary>
    Waiting,

    /// <summary>A film, for which everything else waits.</summary>
    Film,
}
