namespace CoachHop.Game.Play;

/// <summary>Whether the player can use a booster now, and what that costs.</summary>
public enum BoosterState
{
    /// <summary>The player's level is too low.</summary>
    Locked,

    /// <summary>The booster has nothing to change in this vehicle, for example because no seat is grey.</summary>
    Useless,

    /// <summary>The next use costs nothing.</summary>
    Free,
    Owned,
    ForSale,
}
