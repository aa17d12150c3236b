namespace CoachHop.Art;

/// <summary>What a prize waits for.</summary>
public enum RewardState
{
    /// <summary>For nothing: it only shows what there is.</summary>
    Plain,

    /// <summary>For a tap.</summary>
    Ready,
    Taken,

    /// <summary>For something that the player has still to do.</summary>
    Locked,
}
