namespace CoachHop.Game.Pipes;

/// <summary>How far everything that moves in the lock has come. <see cref="StageEnd"/> changes it, and what is seen follows.</summary>
sealed class LockState
{
    /// <summary>Bolts that earlier stages of the same chest have drawn.</summary>
    public int DrawnBefore { get; init; }

    /// <summary>How far the water has spread over the floor, from 0 to 1.</summary>
    public float Flood { get; set; }

    /// <summary>How high it stands in the pipe to the gate, from 0 to 1.</summary>
    public float Pipe { get; set; }

    /// <summary>How high it stands in the towers, counted in bolts.</summary>
    public float Towers { get; set; }

    /// <summary>How far the bolt of this stage is pushed aside; a little more than 1 when it swings.</summary>
    public float Bolt { get; set; }

    /// <summary>How far the gate is open, and how far the boat has come to the player.</summary>
    public float Gate { get; set; }
    public float Boat { get; set; }

    /// <summary>The player has what was in the chest.</summary>
    public bool IsCollected { get; set; }

    /// <summary>For how long everybody on the wall cheers.</summary>
    public double CheersUntil { get; set; }
}
