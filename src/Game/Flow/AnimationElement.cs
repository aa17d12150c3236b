namespace CoachHop.Game.Flow;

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

    public int Count(RewardKind kind) => kind switch
    {
        RewardKind.Money => money,
        RewardKind.Heart => heart,
        RewardKind.HeartTime => heartTime,
        RewardKind.Battle => battle,
        RewardKind.Freeze => freeze,
        RewardKind.Jump => jump,
        RewardKind.Area => area,
        RewardKind.Brush => brush,
        RewardKind.Badge => badge,
        RewardKind.ExtraSeconds => extraSeconds,
        RewardKind.SuperBooster => superBooster,
        RewardKind.Cup => cup,
        RewardKind.Cruise => cruise,
        _ => flowControlTurn
    };
}
