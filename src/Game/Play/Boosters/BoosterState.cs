namespace CoachHop.Game.Play;

/// <summary>What a tap on a booster's button would do.</summary>
public enum BoosterState
{
    /// <summary>The player's level is too low.</summary>
    Locked,

    /// <summary>Nothing is left for it to change in this vehicle.</summary>
    Useless,

    /// <summary>The next use costs nothing.</summary>
    Free,
    Owned,
    ForSale,
}
