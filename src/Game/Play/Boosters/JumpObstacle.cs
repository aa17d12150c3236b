namespace CoachHop.Game.Play;

/// <summary>Why the jump booster finds no seat.</summary>
public enum JumpObstacle
{
    None,
    Locked,
    Frozen,

    /// <summary>Glass seats that have no colour yet.</summary>
    Colorless,
}
