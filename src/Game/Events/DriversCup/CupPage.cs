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

    public static void OnMenuBuilt()
    {
        if (!DriversCup.IsUnlocked && !Contest.HasUnclaimedResult)
            return;
        MenuSign? sign = null;
        Refresh();
        // The menu may already be open when the services report that the player takes part in a contest, or that a contest is over.
        MenuSigns.instance!.Listen<ContestChanged>(Refresh);

        void Refresh()
        {
            if (sign == null && (Contest.HasUnclaimedResult || DriversCup.IsOn))
                sign = AddSign();
            ContestPage.QueueResult(Contest, ShowResult);
        }
    }

    static MenuSign AddSign()
    {
        var sign = MenuSigns.Add("cup", Icon.Trophy, Tone.Red, Open)
            .WithTitle("Drivers Cup").WithCount(() => Contest.HasUnclaimedResult ? 1 : 0);
        RewardPage.Enqueue(DriversCup.TakeGift(), "Your first win in the cup earned you endless lives!");
        if (!DriversCup.IsOn)
            return sign.WithText(() => "Finished");
        sign.WithTimeLeft(Contest.TimeLeft).WithRank(() => DriversCup.HasFirstWin && !Contest.HasUnclaimedResult ? Contest.Place : 0)
            .Introduce("cup_event_tutorial", "Every level you win earns cups. The top ten win prizes!");
        var cups = DriversCup.UnseenCups;
        if (cups > 0)
            MainAnimation.instance!.AddAnimation(() =>
            {
                DriversCup.UnseenCups = 0;
                sign.Collect(Icon.Trophy, cups, $"+{cups}");
            });
        return sign;
    }

    /// <summary>
    /// Opens the result of the Drivers Cup, unless the player has taken it meanwhile, for example on a page that was still open.
    /// </summary>
    static void ShowResult()
    {
        if (Contest.HasUnclaimedResult)
            Open();
    }

    static void Open()
    {
        if (!Contest.HasUnclaimedResult && !DriversCup.HasFirstWin)
        {
            Invite();
            return;
        }
        BoardLook look = new(Tone.Red)
        {
            IsChequered = true, Prize = DriversCup.PrizeOf, PlateTop = 824, HeaderHeight = 24, CoveredHeight = 24, AddBackdrop = AddScene
        };
        var contestPage = ContestPage.Make(Contest, look, new("The cup is over", "The next one has already begun."), Hour.Noon, Explain);
        contestPage.Board.ResultClosed = () =>
        {
            contestPage.Page.Close();
            MainAnimation.instance!.RebuildLater();
        };
        contestPage.Page.Closed += () =>
        {
            // Players without a prize have no chest to open, so closing the page is enough to settle the result. Otherwise, the page would
            // open again after the next level.
            if (Contest is not { HasUnclaimedResult: true, PendingResult.HasPrize: false })
                return;
            World.Current.FireAndForget(Contest.Claim());
            MainAnimation.instance!.RebuildLater();
        };
        contestPage.Page.Open();
    }

    static void AddScene(SceneObject scene)
    {
        Ui.Element(scene, "Crowd", 0, 0).At(0, 0, 0.5f, 0).Add<StreetStrip>(strip => strip.Picture = Grandstand.Crowd);
        // Covers the lower edge of the grandstand, which is only visible in a wide window.
        var street = Ui.Element(scene, "Street", 0, 0).At(0, 150, 0.5f, 0).ShowWhile(() => BoardView.IsWide);
        street.Add<StreetStrip>(strip => strip.Picture = Town.Ground());
        Ui.UnscaledPicture(scene, Grandstand.Gantry).At(0, 0, 0.5f, 0);
        Ui.Label(scene, "Drivers Cup", style: TextStyles.On(Tone.Red, 78)).At(0, 642, 0.5f, 0);
    }

    static void Invite()
    {
        var page = Ui.Page("Drivers Cup", Tone.Red, Tone.Orange);
        Ui.Icon(page.PictureArea, Icon.Trophy, 300).At(0, 0);
        Ui.Countdown(page.Body, () => Contest.TimeLeft);
        AddRules(page.Body);
        var play = Ui.Button(page.Body, "Play", Tone.Green, () => MainControl.instance!.CloseAndPlay(page), 560, 168, Icon.Play);
        Rewards.ShowGift(play, DriversCup.GiftMinutes);
        page.Open();
    }

    static void Explain()
    {
        var page = Ui.Page("Drivers Cup", Tone.Red, Tone.Orange);
        AddRules(page.Body);
        Ui.Button(page.Body, "Got it!", Tone.Green, page.Close, 560, 168);
        page.Open();
    }

    static void AddRules(SceneObject body) => Ui.AddRules(body, (Icon.Trophy, "A win earns 1 cup, a hard level 3, a very hard one 5."),
        (Icon.Clock, "You race against 29 drivers until time runs out."), (Icon.Chest, "The top ten win prizes."));
}
