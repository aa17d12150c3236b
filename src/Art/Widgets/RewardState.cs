namespace CoachHop.Art;

/// <summary>Whether the player can take a prize.</summary>
public enum RewardState
{
    /// <summary>The prize is only shown, for example on a page that lists what can be won.</summary>
    Plain,

    /// <summary>The player can take the prize with a tap.</summary>
    Ready,
    Taken,

    /// <summary>The player still has to do something for the prize.</summary>
    Locked,
}
