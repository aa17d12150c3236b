using CoachHop.Game.EventsProgression;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Economy;

/// <summary>The one way in which prizes, gifts and products reach the player.</summary>
public static partial class Rewards
{
    /// <summary>
    /// Gives all coins, boosters and lives at once; nothing takes the other kinds yet. In the menu they fly in when the popups are through.
    /// </summary>
    /// <param name="source">Where it comes from, as analytics know it.</param>
    public static void Grant(AnimationElement contents, string source)
    {
        var store = NoADSControl.instance!;
        if (contents.money > 0)
            IAPController.Instance!.AddMoney(contents.money, source: source);
        foreach (var (slot, count) in (ReadOnlySpan<(int, int)>)[(Booster.Area, contents.area), (Booster.Jump, contents.jump),
            (Booster.Freeze, contents.freeze), (Booster.Brush, contents.brush)])
            if (count > 0)
                store.AddBoosterManuel(slot, count, source);
        if (contents.heart > 0)
            store.heartControl.AddHeart(contents.heart);
        if (contents.heartTime > 0)
            store.heartControl.AddUnlimitedHeart(0, 0, contents.heartTime, 0);
        MainAnimation.instance?.AddElement(new()
        {
            area = contents.area, jump = contents.jump, freeze = contents.freeze, brush = contents.brush,
            heart = contents.heart, heartTime = contents.heartTime
        });
    }

    /// <summary>The items of an event's prize as one sum.</summary>
    public static AnimationElement Sum(IEnumerable<EventReward> rewards)
    {
        var sum = new AnimationElement();
        foreach (var reward in rewards)
            _ = reward.itemID switch
            {
                0 => sum.heartTime += reward.itemCount,
                1 => sum.area += reward.itemCount,
                2 => sum.jump += reward.itemCount,
                3 => sum.freeze += reward.itemCount,
                4 => sum.money += reward.itemCount,
                5 => sum.extraSeconds += reward.itemCount,
                6 => sum.brush += reward.itemCount,
                7 => sum.badge += reward.itemCount,
                _ => sum.flowControlTurn += reward.itemCount
            };
        return sum;
    }
}
