using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Events;

/// <summary>Shows the wheels of fortune in the menu: the sign that opens them, and the page on which the player turns them.</summary>
public static class SpinPage
{
    static readonly (WheelType Type, string Name)[] wheels = [(WheelType.Daily, "Lucky wheel"), (WheelType.Bundle, "Treasure wheel")];

    /// <summary>Whether the player can watch an ad for an extra turn now.</summary>
    static bool IsExtraReady => SpinWheel.ExtraTurns > 0 && AdManager.instance?.RwReady() == true;

    static IEnumerable<WheelType> RunningWheels => wheels.Select(wheel => wheel.Type).Where(SpinWheel.IsOn);

    public static void OnMenuBuilt()
    {
        SpinWheel.RefillIfDue();
        if (!RunningWheels.Any())
            return;
        MenuSigns.Add("spin", Icon.Wheel, Tone.Purple, OpenFirst).WithTitle("Lucky wheel")
            .WithCount(() => RunningWheels.Sum(SpinWheel.FreeTurns)).Introduce("SpinWheelTutorial", "Spin the wheel every day!");
    }

    /// <summary>How many of the treasures are won, from 0 for none to 1 for all.</summary>
    static float PartWon
    {
        get
        {
            var (won, all) = SpinWheel.Treasures;
            return won / (float)all;
        }
    }

    static void OpenFirst()
    {
        // The menu may have been open for so long that it's time to fill the treasure wheel again.
        SpinWheel.RefillIfDue();
        Open(RunningWheels.FirstOrDefault(wheel => SpinWheel.FreeTurns(wheel) > 0, RunningWheels.First()));
    }

    static void Open(WheelType wheel)
    {
        var page = Ui.Page(wheels[(int)wheel].Name, Tone.Purple, Tone.Orange);
        if (RunningWheels.Count() > 1)
            Ui.Tabs(page.Body, Switch, 700, "Daily", "Treasure").Chosen = (int)wheel;
        var look = WheelLook.Build(page.Body, SpinWheel.Slices(wheel));
        var treasures = wheel == WheelType.Bundle ? ShowTreasures(page.Body) : null;
        // For the daily wheel, the row of buttons is higher: it also shows the time until the next free turn.
        var row = Ui.Element(page.Body, "Turns", 780, wheel == WheelType.Daily ? 256 : 168);
        Button spin = null!;
        spin = Ui.Button(row, "Spin", Tone.Green, () => Spin(), 560, 160).At(0, -84, 0.5f, 1)
            .ShowWhile(() => look.IsTurning || SpinWheel.FreeTurns(wheel) > 0);
        spin.Get<ButtonLook>()!.Text!.BindText(() => look.IsTurning ? "Spinning..." : "Spin");
        if (wheel == WheelType.Daily)
            AddExtra(row, look, WatchAndSpin);
        AddWait(row, look, wheel);
        page.Open();

        void Switch(int tab)
        {
            page.Close();
            Open((WheelType)tab);
        }

        void WatchAndSpin() => AdManager.instance!.Event(watched =>
        {
            if (watched && look.IsAlive)
                Spin(isRewarded: true);
        }, "SpinWheel", LevelManager.CurrentLevel);

        void Spin(bool isRewarded = false)
        {
            if (look.IsTurning)
                return;
            if (SpinWheel.Spin(wheel, isRewarded) is not { } won)
                return;
            spin.IsInteractable = false;
            look.Spin(won, () =>
            {
                treasures?.GoTo(PartWon, 1);
                if (wheel == WheelType.Bundle)
                    look.Remove(won, () => Show(won));
                else
                    Show(won);
            });
        }

        void Show(WheelSlice won)
        {
            spin.IsInteractable = true;
            RewardPage.Open(won.Prize);
        }
    }

    /// <summary>Adds the button for further turns of the daily wheel. For each of them, the player has to watch an ad.</summary>
    static void AddExtra(SceneObject row, WheelLook look, Action watch)
    {
        var extra = Ui.Button(row, "Spin again", Tone.Blue, watch, 620, 160, Icon.Video).At(0, -84, 0.5f, 1)
            .ShowWhile(() => !look.IsTurning && IsExtraReady);
        extra.NeedsDeliberateTap = true;
        Ui.Badge(extra.Owner, " ").BindText(() => $"{SpinWheel.ExtraTurns}");
    }

    /// <summary>
    /// Shows the time until the wheel can be turned for free again. If the row still has a button, the time is below it. Otherwise, the
    /// time takes the button's place.
    /// </summary>
    static void AddWait(SceneObject row, WheelLook look, WheelType wheel)
    {
        Show(Ui.Column(row, 12).At(0, 0).ShowWhile(() => SpinWheel.FreeTurns(wheel) == 0 && !HasButton()));
        if (wheel == WheelType.Bundle)
            return;
        Show(Ui.Row(row, 24).At(0, 42, 0.5f, 0).ShowWhile(() => SpinWheel.FreeTurns(wheel) == 0 && HasButton()));
        Ui.Label(row, "Today's spin is free!").At(0, 42, 0.5f, 0).ShowWhile(() => SpinWheel.FreeTurns(wheel) > 0);

        bool HasButton() => look.IsTurning || (wheel == WheelType.Daily && IsExtraReady);

        void Show(SceneObject wait)
        {
            Ui.Label(wait, wheel == WheelType.Daily ? "Next free spin" : "New treasures");
            Ui.Countdown(wait, () => SpinWheel.WaitTimeLeft(wheel));
        }
    }

    static Bar ShowTreasures(SceneObject parent)
    {
        var bar = Ui.Bar(parent, 560, PartWon, Tone.Orange, 56);
        var total = SpinWheel.Treasures.All;
        Ui.Label(bar).BindText(() => $"{MathF.Round(bar.Value * total)} of {total} free prizes won");
        return bar;
    }
}
