namespace CoachHop.Game.Economy;

/// <summary>The kinds of rewards, in the same order as in <see cref="RewardInfo.All"/>.</summary>
public enum RewardKind
{
    Money,
    Heart,
    HeartTime,
    Battle,
    Freeze,
    Jump,
    Area,
    Brush,
    Badge,
    ExtraSeconds,
    SuperBooster,
    Cup,
    Cruise,
    FlowControlTurn,
}
