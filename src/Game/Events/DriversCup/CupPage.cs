using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows the Drivers Cup in the menu: the sign into which won cups fly, the invitation before the first win, the leaderboard, and the
/// result with its chest.
/// </summary>
static class CupPage
{
    static Contest Contest => Contests.Cup;

    public static void InMenu()
    {
        if (!DriversCup.IsActive && !Contest.HasNews)
            return;
        MenuSign? sign = null;
        Follow();
        // The menu may already be open when the services report that the player takes part in a contest, or that a contest is over.
        MenuSigns.instance!.Listen<ContestChanged>(Follow);

        void Follow()
        {
            if (sign == null && (Contest.HasNews || DriversCup.IsOn))
                sign = AddSign();
            ContestPage.ShowEnd(Contest, ShowEnd);
        }
    }

    static MenuSign AddSign()
    {
        var sign = MenuSigns.Add("cup", Icon.Trophy, Tone.Red, Open).Named("Drivers Cup").Counts(() => Contest.HasNews ? 1 : 0);
        RewardPage.InTurn(DriversCup.TakeGift(), "Your first win in the cup earned you endless lives!");
        if (!DriversCup.IsOn)
            return sign.Says(() => "Finished");
        sign.Until(Contest.Left).Ranks(() => DriversCup.HasBegun && !Contest.HasNews ? Contest.Place : 0)
            .Introduce("cup_event_tutorial", "Every level you win earns cups. The top ten win prizes!");
        if (DriversCup.News is > 0 and var cups)
            MainAnimation.instance!.AddAnimation(() =>
            {
                DriversCup.News = 0;
                sign.Collect(Icon.Trophy, cups, $"+{cups}");
            });
        return sign;
    }

    /// <summary>
    /// Opens the result of the Drivers Cup, unless the player has taken it meanwhile, for example on a page that was still open.
    /// </summary>
    static void ShowEnd()
    {
        if (Contest.HasNews)
            Open();
    }

    static void Open()
    {
        if (!Contest.HasNews && !DriversCup.HasBegun)
        {
            Invite();
            return;
        }
        BoardLook look = new(Tone.Red)
        {
            IsChequered = true, Prize = DriversCup.PrizeOf, PlateTop = 824, Head = 24, CoveredHeight = 24, Backdrop = AddScene
        };
        var contestPage = ContestPage.Make(Contest, look, new("The cup is over", "The next one has begun already."), Hour.Noon, Explain);
        contestPage.Board.Done = () =>
        {
            contestPage.Page.Close();
            MainAnimation.instance!.RebuildLater();
        };
        contestPage.Page.Closed += () =>
        {
            // Players without a prize have no chest to open, so closing the page is enough to settle the result. Otherwise, the page would
            // open again after the next level.
            if (Contest is not { HasNews: true, Ended.HasPrize: false })
                return;
            World.Current.Run(Contest.Claim());
            MainAnimation.instance!.RebuildLater();
        };
        contestPage.Page.Open();
    }

    static void AddScene(SceneObject scene)
    {
        Ui.Element(scene, "Crowd", 0, 0).At(0, 0, 0.5f, 0).Add<StreetStrip>(strip => strip.Picture = Grandstand.Crowd);
        // Covers the lower edge of the grandstand, which is only visible in a wide window.
        Ui.Element(scene, "Street", 0, 0).At(0, 150, 0.5f, 0).While(() => BoardView.IsWide).Add<StreetStrip>(strip => strip.Picture = Town.Ground());
        Ui.Figure(scene, Grandstand.Gantry).At(0, 0, 0.5f, 0);
        Ui.Label(scene, "Drivers Cup", style: Letters.On(Tone.Red, 78)).At(0, 642, 0.5f, 0);
    }

    static void Invite()
    {
        var page = Ui.Page("Drivers Cup", Tone.Red, Tone.Orange);
        Ui.Icon(page.Art, Icon.Trophy, 300).At(0, 0);
        Ui.Time(page.Body, () => Contest.Left);
        AddRules(page.Body);
        var play = Ui.Button(page.Body, "Play", Tone.Green, () => MainControl.instance!.PlayFrom(page), 560, 168, Icon.Play);
        Rewards.ShowGift(play, DriversCup.Welcome);
        page.Open();
    }

    static void Explain()
    {
        var page = Ui.Page("Drivers Cup", Tone.Red, Tone.Orange);
        AddRules(page.Body);
        Ui.Button(page.Body, "Got it!", Tone.Green, page.Close, 560, 168);
        page.Open();
    }

    static void AddRules(SceneObject body) => Ui.Rules(body, (Icon.Trophy, "A win earns 1 cup, a hard level 3, a very hard one 5."),
        (Icon.Clock, "You race against 29 drivers until time runs out."), (Icon.Chest, "The top ten win prizes."));
}
