namespace CoachHop.Game.Economy;

/// <summary>How much of each kind flies into its counter in the menu. What is shown here has been granted already.</summary>
public sealed class AnimationElement
{
    public int money, heart;

    /// <summary>Minutes of unlimited lives.</summary>
    public int heartTime;

    /// <summary>Keys of the battle pass.</summary>
    public int battle;

    public int freeze, jump, area, extraSeconds, cup, brush, badge, superBooster, cruise;

    /// <summary>Moves of the pipe game.</summary>
    public int flowControlTurn;
}
