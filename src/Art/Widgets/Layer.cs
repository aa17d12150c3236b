namespace CoachHop.Art;

/// <summary>The order in which canvases cover each other: each layer is in front of those listed before it.</summary>
public enum Layer
{
    /// <summary>The picture behind the counters and buttons of a scene, such as the menu's street.</summary>
    Street,

    /// <summary>The frost along the edges of the window while a level's clock is frozen.</summary>
    Frost,

    /// <summary>The counters and buttons of a scene.</summary>
    Display,

    /// <summary>Hints in front of the counters and buttons, such as a pointing hand.</summary>
    Hints,
    Pages,

    /// <summary>The counter of the player's coins, which appears in front of pages that are about coins.</summary>
    Coins,

    /// <summary>Flying rewards, and short notices.</summary>
    Flights,
    Lessons,
    Loading,

    /// <summary>Dialogs of the services, which can open in any scene.</summary>
    Dialogs,
    Debug,

    /// <summary>A picture of the old scene, which covers the new scene for a moment and then reveals it.</summary>
    Wipe,

    /// <summary>The banner ad, on a strip along the window's lower edge that scenes leave free for it.</summary>
    Banner,

    /// <summary>
    /// Blocks taps on the game until an interstitial has begun, a rewarded ad has ended, or either has failed. The ad itself is in front
    /// and can still be tapped.
    /// </summary>
    Waiting,

    /// <summary>An ad that fills the window, while everything else waits.</summary>
    Film,
}
