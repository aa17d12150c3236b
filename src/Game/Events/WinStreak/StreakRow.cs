using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Events;

/// <summary>Shows on the page after a won level how close the next chest of the win streak is.</summary>
static class StreakRow
{
    /// <param name="after">Seconds until the bar adds the new win.</param>
    public static void Add(SceneObject parent, double after)
    {
        const int stepsPerChest = WinStreak.StepsPerChest;
        var wins = WinStreak.Step;
        if (!WinStreak.IsOn || wins == 0)
            return;
        // At the end of the road, another win changes nothing, so there is nothing to show.
        if (wins == WinStreak.StepCount && !WinStreak.HasNewChest)
            return;
        var chestIndex = (wins - 1) / stepsPerChest;
        if (WinStreak.AllChests.ElementAtOrDefault(chestIndex) is not { } chest)
            return;
        var done = (wins - 1) % stepsPerChest + 1;
        var row = Ui.Element(parent, "Win streak", 780, 120);
        Ui.Icon(row, Icon.Flag, 104).At(60, 0, 0);
        Ui.Label(row, wins == 1 ? "Win streak: 1 win" : $"Win streak: {wins} wins", 42).In(500, 56).At(0, 34);
        var bar = Ui.Bar(row, 500, (done - 1f) / stepsPerChest, height: 50).At(0, -26);
        Ui.Label(bar, $"{done}/{stepsPerChest}");
        var sign = Ui.Icon(row, Rewards.ChestIconsOf(chest.Kind).Shut, 110).At(-62, 0, 1).Owner;
        Tween.Call(after, () => bar.GoTo((float)done / stepsPerChest), bar).RealTime();
        if (done == stepsPerChest)
            sign.PunchScale(0.25f, 0.6).Delay(after + 0.4).RealTime();
    }
}
