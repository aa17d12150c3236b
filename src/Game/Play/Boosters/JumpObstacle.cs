namespace CoachHop.Game.Play;

/// <summary>What keeps the first passenger in line from jumping onto a seat.</summary>
public enum JumpObstacle
{
    None,
    Locked,
    Frozen,

    /// <summary>A glass seat has no colour yet.</summary>
    Colorless,
}
