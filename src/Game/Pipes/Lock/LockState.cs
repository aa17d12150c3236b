namespace CoachHop.Game.Pipes;

/// <summary>
/// The state of the flood, the gate and the boat in the lock. <see cref="StageEnd"/> makes most of the changes, and the drawings follow
/// them.
/// </summary>
sealed class LockState
{
    /// <summary>Number of bolts that earlier stages have opened on the way to the same chest.</summary>
    public int OpenBolts { get; init; }

    /// <summary>How far the water has spread over the floor, from 0 to 1.</summary>
    public float Flood { get; set; }

    /// <summary>How high the water is in the pipe to the gate, from 0 to 1.</summary>
    public float Pipe { get; set; }

    /// <summary>How high the water is in the towers: at 1 it has reached the first bolt, at 2 the second, and at 3 the third.</summary>
    public float Towers { get; set; }

    /// <summary>
    /// How far the bolt of this stage is open, from 0 to 1. For a moment it's a little more than 1, because the bolt slides too far and
    /// back.
    /// </summary>
    public float Bolt { get; set; }

    /// <summary>How far the gate is open, from 0 to 1.</summary>
    public float Gate { get; set; }

    /// <summary>
    /// How far the boat has come from behind the gate to the player, from 0 to 1. For a moment it's a little more than 1, because the boat
    /// comes too far and drifts back.
    /// </summary>
    public float Boat { get; set; }

    /// <summary>Whether the player has collected the prizes of the chest.</summary>
    public bool IsCollected { get; set; }

    /// <summary>Game time in seconds until which everybody on the wall cheers.</summary>
    public double CheersUntil { get; set; }
}
