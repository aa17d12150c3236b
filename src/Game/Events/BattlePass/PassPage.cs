/*
 * Connects the rules in BattlePass with the menu and the pass's pages. OnMenuBuilt settles the
 * season, queues the pages about an ended one and adds the sign, whose tap runs Open. Open builds
 * the page around a PassRoad and leads to OpenOffer and Explain. Progress is kept in BattlePass,
 * and most widgets only show the values from when they were built, so changes need a new gauge, a
 * reopened page or a rebuilt menu.
 */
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

    public static void OnMenuBuilt()
    {
        // This comes first because it may finish the season and begin another, which changes the
        // look, the keys and the result that are read below.
        BattlePass.Settle();
        if (!BattlePass.HasStages)
            return;
        var look = PassLook.Current;
        var animation = MainAnimation.instance!;
        if (BattlePass.TakeResult() is { } result)
            animation.AddFunction(() => PassEndPages.Open(result), PopupOrder.Ending);
        var sign = MenuSigns.Add("battlepass", look.KeyIcon, look.FrameTone, Open)
            .WithTitle(look.Name).WithCount(() => BattlePass.ReadyPrizeCount);
        if (!BattlePass.IsIntroduced)
            sign.Remind($"The {look.Name} is this month's pass. Keys unlock its prizes!");
        var gauge = AddGauge(sign);
        animation.Flights[RewardKind.Battle] = new(sign.IconElement) { Icon = look.KeyIcon, Landed = Land };
        if (BattlePass.WaitingKeys > 0)
            animation.AddElement(new() { battle = BattlePass.WaitingKeys });

        // Adds a key and compares the stage before and after. Within a stage, or in the bonus
        // bank, the gauge only moves. A completed stage resets Keys and may change the maximum, so
        // the gauge is replaced. Completing the last stage also raises CurrentStage, which is how
        // the gauge switches to the bank.
        void Land()
        {
            var stage = BattlePass.CurrentStage;
            BattlePass.AddBattleKey();
            if (stage == BattlePass.CurrentStage)
            {
                gauge.GoTo(BattlePass.IsRoadDone ? Math.Min(BattlePass.BankKeys, FullBank) : BattlePass.Keys, 0.25);
                return;
            }
            gauge.Owner.Destroy();
            gauge = AddGauge(sign);
        }
    }

    /// <summary>
    /// Only the display is capped: 620 bank keys show a full gauge of 500, while BankKeys keeps the
    /// real number.
    /// </summary>
    static MenuGauge AddGauge(MenuSign sign) => BattlePass.IsRoadDone
        ? sign.AddGauge(Math.Min(BattlePass.BankKeys, FullBank), FullBank) : sign.AddGauge(BattlePass.Keys, BattlePass.KeysNeeded);

    public static void Open()
    {
        // Both values are read before GiveFirstKey, which sets IsIntroduced and adds a key. Read
        // later, isFirst would be false on the first visit, and the Closed handler would miss the
        // new key.
        var isFirst = !BattlePass.IsIntroduced;
        var before = (BattlePass.CurrentStage, BattlePass.Keys);
        BattlePass.GiveFirstKey();
        var look = PassLook.Current;
        // Buying the pass changes all stages on this page, so the page opens again afterwards.
        var page = Ui.Page(look.Name, look.FrameTone, look.BannerTone).CloseAfterPurchase(Open);
        ShowStage(page.Body, look);
        // The road calls this after each claimed prize. The explanation follows only the first
        // claim of a first visit, because isFirst is then cleared.
        var road = PassRoad.Build(page, look, () =>
        {
            if (isFirst)
                Explain();
            isFirst = false;
        });
        if (!BattlePass.IsPremium)
        {
            var activate = Ui.Button(page.Body, $"Activate the {look.Name}", Tone.Green, OpenOffer, 700, 132);
            activate.DisableAfter(BattlePass.TimeLeft);
            activate.Owner.Name = "Activate";
        }
        Ui.Button(page.Body, Icon.Info, Tone.Blue, Explain, 100).At(-10, -70, 0, 1);

        page.Closed += () =>
        {
            // The menu sign of the battle pass also shows the keys, so the menu has to be rebuilt.
            if (before != (BattlePass.CurrentStage, BattlePass.Keys))
                MainAnimation.instance!.RebuildLater();
        };
        page.Open();
        // Begin stores the new SeenCoachPosition, which Build has to read first. The other way
        // round, the coach would already stand at its target and not drive.
        road.Begin(isFirst);
    }

    /// <summary>Shows the current stage and its keys or, when all stages are complete, the keys in the bonus bank.</summary>
    static void ShowStage(SceneObject parent, PassLook look)
    {
        var it = Ui.Picture(parent, look.Scenery).Owner;
        Ui.Countdown(it, BattlePass.TimeLeft).At(0, -2, 0.5f, 1);
        var isDone = BattlePass.IsRoadDone;
        Ui.Label(it, isDone ? "Bonus bank" : $"Stage {BattlePass.CurrentStage + 1}", style: TextStyles.On(look.FrameTone, 56))
            .In(420, 68).At(0, 17);
        // Keys starts at 0 again in each stage, so the bar shows progress within the stage, not
        // the season's total.
        var (count, most) = isDone ? (Math.Min(BattlePass.BankKeys, FullBank), FullBank) : (BattlePass.Keys, BattlePass.KeysNeeded);
        var bar = Ui.Bar(it, 380, count / (float)most, look.BannerTone, 62).At(10, -58);
        Ui.Label(bar, $"{count}/{most}");
        Ui.Icon(bar.Owner, look.KeyIcon, 108).At(0, 4, 0);
    }

    static void OpenOffer()
    {
        var look = PassLook.Current;
        var page = Ui.Page(look.Name, look.FrameTone, look.BannerTone).CloseAfterPurchase();
        PassOffer.Show(page.Body, look);
        Ui.Label(page.Body, "It lasts until the season ends:", 40, TextStyles.Plain(40, TextStyles.Pale));
        Ui.Countdown(page.Body, BattlePass.TimeLeft);
        // BattlePass.Unlock reports a purchase with this ReportName as "battle_pass".
        Sale.MoneyButton(page.Body, PassOffer.ProductId, PassOffer.ReportName, 560, 168).DisableAfter(BattlePass.TimeLeft);
        page.Open();
    }

    /// <summary>
    /// The key numbers in this text are written out by hand and have to match those in
    /// BattlePass.OnLevelWon.
    /// </summary>
    static void Explain()
    {
        var look = PassLook.Current;
        Ui.Explain(look.FrameTone, look.BannerTone,
            (Icon.Calendar, $"The {look.Name} is this month's pass."),
            (look.KeyIcon, "A win earns 1 key, a hard level 3, a very hard one 5."),
            (Icon.Gift, "Keys complete stages, and every stage has a prize."),
            (Icon.Crown, $"Activate the pass for extra prizes and room for {HeartControl.MaxWithPass} lives."),
            (Icon.Coins, "Extra keys fill the bonus bank with coins for pass owners."));
    }
}
