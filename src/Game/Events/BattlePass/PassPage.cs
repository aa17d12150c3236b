using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Events;

/// <summary>Shows the battle pass: a menu sign to which new keys fly, and a page with all stages and their prizes.</summary>
static class PassPage
{
    /// <summary>Number of keys at which the gauge of the bonus bank is full.</summary>
    const int FullBank = 500;

    public static void InMenu()
    {
        BattlePass.Settle();
        if (!BattlePass.IsThere)
            return;
        var (look, animation) = (PassLook.Current, MainAnimation.instance!);
        if (BattlePass.TakeEnd() is { } end)
            animation.AddFunction(() => PassEndPages.Open(end), MenuTurn.Ending);
        var sign = MenuSigns.Add("battlepass", look.Key, look.Frame, Open).Named(look.Name).Counts(() => BattlePass.ReadyPrizes);
        if (!BattlePass.IsIntroduced)
            sign.Remind($"The {look.Name} is this month's pass. Keys unlock its prizes!");
        var gauge = AddGauge(sign);
        animation.Flights[RewardKind.Battle] = new(sign.Picture) { Icon = look.Key, Landed = Land };
        if (BattlePass.WaitingKeys > 0)
            animation.AddElement(new() { battle = BattlePass.WaitingKeys });

        void Land()
        {
            var stage = BattlePass.Level;
            BattlePass.AddBattleKey();
            if (stage == BattlePass.Level)
            {
                gauge.GoTo(BattlePass.IsRoadDone ? Math.Min(BattlePass.Bank, FullBank) : BattlePass.Key, 0.25);
                return;
            }
            gauge.Owner.Destroy();
            gauge = AddGauge(sign);
        }
    }

    static MenuGauge AddGauge(MenuSign sign) => BattlePass.IsRoadDone
        ? sign.Gauge(Math.Min(BattlePass.Bank, FullBank), FullBank) : sign.Gauge(BattlePass.Key, BattlePass.Needed);

    public static void Open()
    {
        var (isFirst, before) = (!BattlePass.IsIntroduced, (BattlePass.Level, BattlePass.Key));
        BattlePass.Introduce();
        var look = PassLook.Current;
        // Buying the pass changes all stages on this page, so the page opens again afterwards.
        var page = Ui.Page(look.Name, look.Frame, look.Banner).ClosesAfterPurchase(Open);
        ShowStage(page.Body, look);
        var road = PassRoad.Build(page, look, () =>
        {
            if (isFirst)
                Explain();
            isFirst = false;
        });
        if (!BattlePass.IsPremium)
            Ui.Button(page.Body, $"Activate the {look.Name}", Tone.Green, OpenOffer, 700, 132).Until(BattlePass.Left).Owner.Name = "Activate";
        Ui.Button(page.Body, Icon.Info, Tone.Blue, Explain, 100).At(-10, -70, 0, 1);

        page.Closed += () =>
        {
            // The menu sign of the battle pass also shows the keys, so the menu has to be rebuilt.
            if (before != (BattlePass.Level, BattlePass.Key))
                MainAnimation.instance!.RebuildLater();
        };
        page.Open();
        road.Begin(isFirst);
    }

    /// <summary>Shows the current stage and its keys or, when all stages are complete, the keys in the bonus bank.</summary>
    static void ShowStage(SceneObject parent, PassLook look)
    {
        var it = Ui.Picture(parent, look.Scenery).Owner;
        Ui.Time(it, BattlePass.Left).At(0, -2, 0.5f, 1);
        var isDone = BattlePass.IsRoadDone;
        Ui.Label(it, isDone ? "Bonus bank" : $"Stage {BattlePass.Level + 1}", style: Letters.On(look.Frame, 56)).In(420, 68).At(0, 17);
        var (count, most) = isDone ? (Math.Min(BattlePass.Bank, FullBank), FullBank) : (BattlePass.Key, BattlePass.Needed);
        var bar = Ui.Bar(it, 380, count / (float)most, look.Banner, 62).At(10, -58);
        Ui.Label(bar, $"{count}/{most}");
        Ui.Icon(bar.Owner, look.Key, 108).At(0, 4, 0);
    }

    static void OpenOffer()
    {
        var look = PassLook.Current;
        var page = Ui.Page(look.Name, look.Frame, look.Banner).ClosesAfterPurchase();
        PassOffer.Show(page.Body, look);
        Ui.Label(page.Body, "It lasts until the season ends:", 40, Letters.Plain(40, Letters.Pale));
        Ui.Time(page.Body, BattlePass.Left);
        Sale.Money(page.Body, PassOffer.Product, PassOffer.Place, 560, 168).Until(BattlePass.Left);
        page.Open();
    }

    static void Explain()
    {
        var look = PassLook.Current;
        Ui.Explain(look.Frame, look.Banner,
            (Icon.Calendar, $"The {look.Name} is this month's pass."),
            (look.Key, "A win earns 1 key, a hard level 3, a very hard one 5."),
            (Icon.Gift, "Keys complete stages, and every stage has a prize."),
            (Icon.Crown, $"Activate the pass for extra prizes and room for {HeartControl.WithPass} lives."),
            (Icon.Coins, "Extra keys fill the bonus bank with coins for pass owners."));
    }
}
