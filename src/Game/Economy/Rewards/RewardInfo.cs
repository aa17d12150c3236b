using CoachHop.Art;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.Play;
using CoachHop.Game.Social;

namespace CoachHop.Game.Economy;

/// <summary>Describes one kind of reward: how the player gets it, what it looks like and what the settings call it.</summary>
/// <param name="AmountIn">Returns the field that holds the amount of this kind of reward.</param>
/// <param name="Give">
/// Gives the player an amount of this kind of reward. The text says in reports where it comes from. Null if players can't get this kind
/// yet.
/// </param>
public sealed record RewardInfo(RewardKind Kind, RewardInfo.Amount AmountIn, Icon Icon, Action<int, string?>? Give = null)
{
    public delegate ref int Amount(AnimationElement contents);

    /// <summary>All kinds of rewards, in the order in which they are shown and fly in.</summary>
    public static IReadOnlyList<RewardInfo> All { get; } =
    [
        new(RewardKind.Money, it => ref it.money, Icon.Coins, (coins, source) => IAPController.Instance!.AddMoney(coins, source: source))
            { ItemId = 4, PassItemId = 5, Name = "coin" },
        new(RewardKind.Heart, it => ref it.heart, Icon.Heart, (lives, _) => Hearts.AddHeart(lives)) { PassItemId = 1 },
        new(RewardKind.HeartTime, it => ref it.heartTime, Icon.EndlessHeart, (minutes, _) => Hearts.AddUnlimitedHeart(0, 0, minutes, 0))
            { ItemId = 0, PassItemId = 0, Name = "heart", IsTime = true },
        new(RewardKind.Battle, it => ref it.battle, Icon.Key, (keys, _) => BattlePass.AddWaitingKeys(keys)),
        OfBooster(RewardKind.Freeze, it => ref it.freeze, Booster.Freeze) with { ItemId = 3, PassItemId = 3, Name = "freeze" },
        OfBooster(RewardKind.Jump, it => ref it.jump, Booster.Jump) with { ItemId = 2, PassItemId = 4, Name = "jump" },
        OfBooster(RewardKind.Area, it => ref it.area, Booster.Area) with { ItemId = 1, PassItemId = 2, Name = "area" },
        OfBooster(RewardKind.Brush, it => ref it.brush, Booster.Brush) with { ItemId = 6, PassItemId = 7, Name = "brush" },
        new(RewardKind.Badge, it => ref it.badge, Icon.Badge, (points, _) => BadgePoints.Add(points))
            { ItemId = 7, PassItemId = 8, Name = "badge", IsAvailable = () => BadgeSettings.IsOn },
        new(RewardKind.ExtraSeconds, it => ref it.extraSeconds, Icon.Clock, (minutes, _) => ExtraSeconds.Add(minutes))
            { ItemId = 5, PassItemId = 6, Name = "extraSeconds", IsTime = true },
        new(RewardKind.SuperBooster, it => ref it.superBooster, Icon.Hourglass),
        new(RewardKind.Cup, it => ref it.cup, Icon.Trophy),
        new(RewardKind.Cruise, it => ref it.cruise, Icon.Compass),
        new(RewardKind.FlowControlTurn, it => ref it.flowControlTurn, Icon.Valve, (moves, _) => PipeEvent.AddMoves(moves))
            { ItemId = 8, Name = "flowControlTurn" },
    ];

    public static IReadOnlyList<RewardInfo> Boosters { get; } = [.. All.Where(reward => reward.Slot >= 0)];

    /// <summary>The number of the booster, as in <see cref="Booster"/>; -1 if this kind of reward isn't a booster.</summary>
    public int Slot { get; init; } = -1;

    /// <summary>The `itemID` of this kind of reward in an <see cref="EventReward"/>; null if it has none.</summary>
    public int? ItemId { get; init; }

    /// <summary>
    /// The number that stands for this kind of reward in the prizes of the battle pass and the daily race; null if it has none.
    /// </summary>
    public int? PassItemId { get; init; }

    /// <summary>
    /// The name of this kind of reward in the prizes of the win streak and the spin wheel, and in offers that the publisher designs; null
    /// if it has none.
    /// </summary>
    public string? Name { get; init; }

    /// <summary>
    /// The colour behind a booster's icon, because some of these icons are white. Null if this kind of reward isn't a booster.
    /// </summary>
    public Tone? PlateTone { get; init; }

    /// <summary>
    /// Returns whether prizes can contain this kind of reward yet. Until then, prizes leave it out, because the player couldn't know what
    /// it is. Null if prizes can always contain it.
    /// </summary>
    public Func<bool>? IsAvailable { get; init; }

    /// <summary>Whether the amount is in minutes.</summary>
    public bool IsTime { get; init; }

    static HeartControl Hearts => NoADSControl.instance!.heartControl;

    /// <summary>Writes an amount for a cell, such as "25,000" coins, "x3" or "1h 30m".</summary>
    public string Text(int count)
    {
        if (IsTime)
            return Helper.ConvertToTime(count);
        return Kind == RewardKind.Money ? Counter.FormatAmount(count) : $"x{count}";
    }

    static RewardInfo OfBooster(RewardKind kind, Amount amount, int slot)
    {
        var info = BoosterInfo.Of(slot);
        return new(kind, amount, info.Icon, (count, source) => NoADSControl.instance!.AddBoosterManuel(slot, count, source))
        {
            PlateTone = info.Tone, Slot = slot
        };
    }
}
