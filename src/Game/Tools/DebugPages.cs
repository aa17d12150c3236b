using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tools;

/// <summary>
/// The pages of the debug panel. To give a feature its own page, add a line to this list. The page should use the feature's ordinary
/// methods.
/// </summary>
static class DebugPages
{
    public static readonly IReadOnlyList<(string Name, Action<DebugPage> Fill)> All =
    [
        ("Level", AdminPanelLevelSelectPanel.Fill),
        ("Editors", EditorTools.Fill),
        ("Player", FillPlayer),
        ("Boosters", FillBoosters),
        ("Store", FillStore),
        ("Offers", OfferTools.Fill),
        ("Ads", AdTools.Fill),
        ("Services", ServiceTools.Fill),
        ("Web shop", WebShopTools.Fill),
        ("Follow us", FollowTools.Fill),
        ("Offers from afar", DesignedOfferTools.Fill),
        ("Calendar", FillCalendar),
        ("Tickets", QuestTools.Fill),
        ("Missions", CaptainTools.Fill),
        ("League", LeagueTools.Fill),
        ("Battle pass", PassTools.Fill),
        ("Menu", MenuExamples.Fill),
        ("Win streak", WinStreakTools.Fill),
        ("Race", RaceTools.Fill),
        ("Turbulence", TurbulenceTools.Fill),
        ("Canoes", CanoeTools.Fill),
        ("Pipes", PipeTools.Fill),
        ("Contests", SocialTools.FillContests),
        ("Profile", SocialTools.FillProfile),
        ("Friends", FriendTools.Fill),
        ("Display", DisplayOptions.Fill),
        ("Film", FilmOptions.Fill),
        ("Camera", FilmOptions.FillCamera),
        ("Start", FillStart),
    ];

    static void FillPlayer(DebugPage page)
    {
        page.AddNumber("Coins", "+", count => IAPController.Instance?.AddMoney(count, animActive: false));
        page.AddNumber("Lives", "+", count => Hearts?.AddHeart(count));
        page.AddNumber("Endless lives", "minutes", minutes => Hearts?.AddUnlimitedHeart(0, 0, minutes, 0));
        page.AddButton("End endless lives", () => Hearts?.ClearUnlimitedHeart());
    }

    static void FillBoosters(DebugPage page)
    {
        foreach (var booster in RewardInfo.Boosters)
            page.AddNumber(Booster.NameOf(booster.Slot), "+", count => NoADSControl.instance?.AddBoosterManuel(booster.Slot, count));
        page.AddNumber("Extra seconds", "minutes", ExtraSeconds.Add);
        page.AddButton("Full Super Booster", () => FillSuperBooster(page));
        // The booster bar of a level has no buttons for these actions.
        page.AddButtonToGame("Split a seat", () => Manager.instance?.BoosterApply(Booster.Split));
        page.AddButtonToGame("Reveal the fourth booster", () => BoosterButtonControl.instance?.FourBoosterRevealAnimation());
        page.AddButtonToGame("Launch a rocket", () => EventBus.Instance.Fire(new UseForceRocketBooster()));
    }

    /// <summary>
    /// Gives the player the Super Booster, the reward that adds time to every level. If the player's level is too low for it, also moves
    /// the player on to the first level that has it.
    /// </summary>
    static void FillSuperBooster(DebugPage page)
    {
        var booster = WinReward.ExtraTime;
        booster.Fill();
        if (booster is { IsEnabled: true, IsUnlocked: false })
            AdminPanelLevelSelectPanel.SetNumber(page, booster.FirstLevel);
        else
            page.ShowInMenu();
    }

    static HeartControl? Hearts => NoADSControl.instance?.heartControl;

    /// <summary>Fills the page for the store, where testers can also get a product without payment.</summary>
    static void FillStore(DebugPage page)
    {
        var products = Assets.Products.products;
        var last = "Nothing given yet";
        page.AddText(() => last);
        page.AddNumber("Practice purse", "dollars", dollars => World.Current.Find<PracticeStore>()?.AddDollars(dollars));
        page.AddChoice("Store", PracticeStore.OutcomeKey, Enum.GetNames<CallOutcome>());
        page.AddId("Product", $"1 to {products.Count}", place => products.ElementAtOrDefault(place - 1), product =>
        {
            if (NoADSControl.instance == null)
                return;
            product.Grant();
            last = product.id;
            MainAnimation.instance?.CalculateElement();
        });
    }

    static void FillCalendar(DebugPage page)
    {
        var clock = World.Current.Clock;
        page.AddText(() => clock.Now.ToString("ddd, yyyy-MM-dd HH:mm:ss"));
        page.AddNumber("Days", "+ or -", days => clock.CalendarOffset += TimeSpan.FromDays(days));
        page.AddNumber("Hours", "+ or -", hours => clock.CalendarOffset += TimeSpan.FromHours(hours));
        page.AddNumber("Minutes", "+ or -", minutes => clock.CalendarOffset += TimeSpan.FromMinutes(minutes));
        page.AddButton("Today", () => clock.CalendarOffset = TimeSpan.Zero);
        page.AddSwitch("Don't ask the services", Icon.Clock, VeskoTimeUtil.LocalKey);
    }

    static void FillStart(DebugPage page)
    {
        page.AddText(() => "A reset can't be taken back.");
        page.AddButton("Reset everything", AskForReset, Tone.Red);
    }

    static void AskForReset()
    {
        var page = Ui.Page("Reset everything?");
        Ui.Label(page.Body, "Level, coins, boosters and settings will be gone for good.", maxWidth: 700);
        var unsaved = EditorTools.Unsaved.ToList();
        if (unsaved.Count > 0)
            Ui.Label(page.Body, $"So will {string.Join(" and ", unsaved)}, which you haven't saved.", maxWidth: 700);
        Ui.Button(page.Body, "Reset", Tone.Red, Reset);
        page.Open();
    }

    /// <summary>
    /// Deletes the player's progress and settings and the drafts of the editors, and starts the game like a new installation.
    /// </summary>
    static void Reset()
    {
        var world = World.Current;
        world.Tweens.KillAll();
        EventBus.Instance.Fire(new ReturnPoolObjects());
        HadrixStorageManager.DeleteProgress();
        ThisRun.ForgetAll();
        world.Scenes.Restart("Launch");
    }
}
