using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows the cruise contest in the menu: the sign into which won compasses fly, the leaderboard, and the end of the season, after which the
/// player leaves the Champions League.
/// </summary>
static class CruisePage
{
    static Contest Contest => Contests.Cruise;

    public static void OnMenuBuilt()
    {
        if (!ChampionsManager.IsStarted && !Contest.HasUnclaimedResult)
            return;
        var sign = MenuSigns.Add("cruiseEvent", Icon.Compass, Tone.Teal, Open).WithTitle("Cruise");
        if (!ChampionsManager.IsStarted || ChampionsManager.timesUp)
        {
            sign.WithText(() => "Finished").WithCount(() => 1);
            World.Current.FireAndForget(Conclude(sign));
            return;
        }
        sign.WithTimeLeft(ChampionsManager.TimeLeft).WithCount(() => Contest.HasUnclaimedResult ? 1 : 0)
            .WithRank(() => Contest.HasUnclaimedResult ? 0 : Contest.Place);
        // The result of the previous season may arrive only after the next one has begun.
        ContestPage.QueueResult(Contest, Open);
        // The welcome page opens early. Otherwise, pages of other events would come between the welcome and the league's gate, which the
        // player has just opened.
        if (!Cruise.IsInvited)
            MainAnimation.instance!.AddFunction(Invite, PopupOrder.Gift);
        var hasFallen = Cruise.ApplyLoss();
        var compasses = Cruise.UnseenCompasses;
        if (compasses > 0)
            MainAnimation.instance!.AddAnimation(() =>
            {
                Cruise.UnseenCompasses = 0;
                sign.Collect(Icon.Compass, 1, $"+{compasses}", SayMultiplier);
            });
        else if (hasFallen)
            MainAnimation.instance!.AddAnimation(SayMultiplier);

        void SayMultiplier() => sign.SlideOutText($"x{Cruise.Multiplier}");
    }

    /// <summary>
    /// Asks the services for the result of the ended season and shows it. If the services have no result for the player, a simple page
    /// leads out of the league. Without a connection, players who were in the contest stay in the league until a later visit to the menu,
    /// so that they don't miss their result.
    /// </summary>
    static async Task Conclude(MenuSign sign)
    {
        await Contests.Update();
        if (!sign.IsAlive)
            return;
        if (Contest.HasUnclaimedResult)
            ContestPage.QueueResult(Contest, Open);
        else if (!Cruise.IsJoined || World.Current.Web.IsReachable)
            MainAnimation.instance!.AddFunction(SayGoodbye, PopupOrder.Ending);
    }

    static void Invite()
    {
        var page = Ui.Page("Cruise", Tone.Teal, Tone.Purple, canClose: false).AddRays(Tone.Yellow.Light);
        page.Closed += () => Cruise.IsInvited = true;
        Ui.Icon(page.PictureArea, Icon.Compass, 300).At(0, 22);
        Ui.Label(page.Body, "Welcome to the Champions League! From now on, every level you win earns compasses.", 48, maxWidth: 740);
        Ui.Button(page.Body, "Let's go!", Tone.Green, () =>
        {
            page.Close();
            Cruise.ReportPlay();
            Open();
        }, 560, 168);
        page.Open();
    }

    static void Open()
    {
        // When the player has left the Champions League, the menu still shows the button of the cruise contest until the last prizes have
        // flown in. A tap on the button must not open the contest then.
        if (!ChampionsManager.IsStarted && !Contest.HasUnclaimedResult)
            return;
        CruiseSea? sea = null;
        var before = Cruise.Multipliers[Cruise.SeenMultiplierIndex];
        BoardLook look = new(Tone.Blue)
        {
            HasPodium = false, Icon = Icon.Compass, Prize = Cruise.PrizeOf, PlateTop = 860, CoveredHeight = 24,
            AddBackdrop = scene => sea = CruiseSea.Build(scene)
        };
        ContestWords words = new("The cruise is over", "The next one comes with new levels.") { PrizeTitle = place => $"#{place}" };
        var contestPage = ContestPage.Make(Contest, look, words, Hour.Evening, Explain, head => FillHead(head, sea!, before));
        // The title of a result is longer, so it moves to the left, away from the buttons. The remaining time, which is usually on the
        // left, is hidden by then.
        var (title, size, x) = Contest is { HasUnclaimedResult: true, PendingResult.HasPrize: true }
            ? (words.OverText, 68, -80) : ("Cruise", 84, 0);
        Ui.Label(contestPage.Title, title, style: TextStyles.On(Tone.Navy, size)).At(x, -96);
        contestPage.Board.ResultClosed = contestPage.Page.Close;
        contestPage.Page.CloseButton!.Tapped += () => Cruise.Report("leaderboard_close");
        contestPage.Page.Open();
        Cruise.Report("leaderboard_open");
        contestPage.Board.ClaimTapped = Leave;
        if (Contest.HasUnclaimedResult)
            Cruise.Report("results_open", Contest.PendingResult);
        else if (!Cruise.IsIntroduced)
        {
            Cruise.IsIntroduced = true;
            Explain();
        }
    }

    /// <summary>
    /// Takes the player out of the Champions League after the result of the current season. If the result belongs to an earlier season, the
    /// player stays in the league.
    /// </summary>
    static void Leave()
    {
        // If a wrong clock has been corrected while the page was open, the season isn't over after all, and there is no result to report.
        if (Contest.PendingResult is { } result)
            Cruise.Report(result.HasPrize ? "reward_claim" : "continue_clicked", result);
        if (ChampionsManager.timesUp)
            LeaveLeague();
        MainAnimation.instance!.RebuildLater();
    }

    /// <summary>
    /// Takes the player out of the Champions League. "Play" immediately leads to the next level outside the league, but the menu itself
    /// must still be rebuilt, which the caller arranges.
    /// </summary>
    static void LeaveLeague()
    {
        ChampionsManager.StopMasterLeague();
        LevelSchedule.Choose();
    }

    /// <summary>Shows the multiplier of the next win. The number changes when the ferry in the scene has arrived at its buoy.</summary>
    static void FillHead(SceneObject head, CruiseSea sea, int before)
    {
        Ui.Label(head, "Your next win counts", style: TextStyles.On(Tone.Navy, 56)).In(560, 76).At(380, -8, 0);
        var amount = Ui.Label(head, $"x{before}", style: TextStyles.Prize(84)).In(210, 100).At(-170, -4, 1);
        sea.Arrived = () => Tween.Value(before, Cruise.Multiplier, 0.4, value => amount.Text = $"x{value:0}", amount).RealTime();
    }

    static void Explain()
    {
        var page = Ui.Page("Cruise", Tone.Teal, Tone.Purple);
        Ui.AddRules(page.Body, (Icon.Compass, "Win levels to earn compasses. Hard ones give more."),
            (Icon.Trophy, $"Wins in a row multiply them: x{string.Join(", x", Cruise.Multipliers.Skip(1))}."),
            (Icon.Heart, "Lose a level, and the multiplier starts over."),
            (Icon.Chest, "At the end of the season, the top five win prizes."));
        Ui.Button(page.Body, "Got it!", Tone.Green, page.Close, 560, 168);
        page.Open();
    }

    static void SayGoodbye()
    {
        // The player may already have left the league on the page with the leaderboard.
        if (!ChampionsManager.IsStarted)
            return;
        var page = Ui.Page("The season is over", Tone.Teal, Tone.Purple, canClose: false);
        Ui.Icon(page.PictureArea, Icon.Compass, 300).At(0, 22);
        Ui.Label(page.Body, "Well played! The next season comes with new levels.", 48, maxWidth: 740);
        Ui.Button(page.Body, "Continue", Tone.Green, () =>
        {
            LeaveLeague();
            page.Close();
            MainAnimation.instance!.RebuildLater();
        }, 560, 168);
        page.Open();
    }
}
