namespace CoachHop.Game.Pipes;

/// <summary>
/// The current state of the flood, the gate and the boat in the scene of the pipe game. <see cref="StageEnd"/> makes most of the changes,
/// and the drawings show them.
/// </summary>
sealed class LockState
{
    /// <summary>
    /// Number of the gate's bolts that are already open, because the player has solved earlier stages for the same chest.
    /// </summary>
    public int OpenBolts { get; init; }

    /// <summary>How far the water has spread over the floor of the canal lock, from 0 to 1.</summary>
    public float FloodSpread { get; set; }

    /// <summary>How high the water is in the pipe to the gate, from 0 to 1.</summary>
    public float PipeFill { get; set; }

    /// <summary>
    /// How high the water is in the towers beside the gate: at 1 it has reached the first bolt, at 2 the second, and at 3 the third.
    /// </summary>
    public float TowerFill { get; set; }

    /// <summary>
    /// How far the bolt that belongs to this stage is open, from 0 to 1. The bolt slides a little too far and back, so this is more than 1
    /// for a moment.
    /// </summary>
    public float BoltOpening { get; set; }

    /// <summary>How far the gate is open, from 0 to 1.</summary>
    public float GateOpening { get; set; }

    /// <summary>
    /// How far the boat has come from behind the gate to the player, from 0 to 1. For a moment it's a little more than 1, because the boat
    /// comes too far and drifts back.
    /// </summary>
    public float BoatProgress { get; set; }

    /// <summary>Whether the player has collected the prizes of the chest.</summary>
    public bool IsCollected { get; set; }

    /// <summary>The game time at which the people on the wall stop cheering, in seconds.</summary>
    public double CheersUntil { get; set; }
}
