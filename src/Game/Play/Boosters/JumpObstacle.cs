namespace CoachHop.Game.Play;

/// <summary>What keeps the first passenger in line from jumping onto a seat.</summary>
public enum JumpObstacle
{
    None,
    Locked,
    Frozen,

    /// <summary>There is a glass seat, but nobody can jump onto it, because it has no colour yet.</summary>
    Colorless,
}
