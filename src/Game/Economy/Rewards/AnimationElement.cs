namespace CoachHop.Game.Economy;

/// <summary>The amount of each kind of reward in a prize or a product. Also used for rewards that are shown flying in.</summary>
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
