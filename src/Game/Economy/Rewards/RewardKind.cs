namespace CoachHop.Game.Economy;

/// <summary>What can fly in, in the order in which it does.</summary>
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
