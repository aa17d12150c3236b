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

    public static void InMenu()
    {
        if (!ChampionsManager.IsStarted && !Contest.HasNews)
            return;
        var sign = MenuSigns.Add("cruiseEvent", Icon.Compass, Tone.Teal, Open).Named("Cruise");
        if (!ChampionsManager.IsStarted || ChampionsManager.timesUp)
        {
            sign.Says(() => "Finished").Counts(() => 1);
            World.Current.Run(Conclude(sign));
            return;
        }
        sign.Until(ChampionsManager.Left).Counts(() => Contest.HasNews ? 1 : 0).Ranks(() => Contest.HasNews ? 0 : Contest.Place);
        // The result of the previous season may arrive only after the next one has begun.
        ContestPage.ShowEnd(Contest, Open);
        // The welcome page opens early. Otherwise, pages of other events would come between the welcome and the league's gate, which the
        // player has just opened.
        if (!Cruise.IsInvited)
            MainAnimation.instance!.AddFunction(Invite, MenuTurn.Gift);
        var hasFallen = Cruise.Settle();
        if (Cruise.News is > 0 and var compasses)
            MainAnimation.instance!.AddAnimation(() =>
            {
                Cruise.News = 0;
                sign.Collect(Icon.Compass, 1, $"+{compasses}", SayMultiplier);
            });
        else if (hasFallen)
            MainAnimation.instance!.AddAnimation(SayMultiplier);

        void SayMultiplier() => sign.Whisper($"x{Cruise.Multiplier}");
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
        if (Contest.HasNews)
            ContestPage.ShowEnd(Contest, Open);
        else if (!Cruise.IsJoined || World.Current.Web.IsReachable)
            MainAnimation.instance!.AddFunction(SayGoodbye, MenuTurn.Ending);
    }

    static void Invite()
    {
        var page = Ui.Page("Cruise", Tone.Teal, Tone.Purple, closes: false).Shine(Tone.Yellow.Light);
        page.Closed += () => Cruise.IsInvited = true;
        Ui.Icon(page.Art, Icon.Compass, 300).At(0, 22);
        Ui.Label(page.Body, "Welcome to the Champions League! From now on, every level you win earns compasses.", 48, widest: 740);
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
        if (!ChampionsManager.IsStarted && !Contest.HasNews)
            return;
        var (sea, before) = ((CruiseSea?)null, Cruise.Steps[Cruise.SeenStep]);
        BoardLook look = new(Tone.Blue)
        {
            HasPodium = false, Icon = Icon.Compass, Prize = Cruise.PrizeOf, PlateTop = 860, CoveredHeight = 24,
            Backdrop = scene => sea = CruiseSea.Build(scene)
        };
        ContestWords words = new("The cruise is over", "The next one comes with new levels.") { NameOf = place => $"#{place}" };
        var contestPage = ContestPage.Make(Contest, look, words, Hour.Evening, Explain, head => FillHead(head, sea!, before));
        // The title of a result is longer, so it moves to the left, away from the buttons. The remaining time, which is usually on the
        // left, is hidden by then.
        var (title, size, x) = Contest is { HasNews: true, Ended.HasPrize: true } ? (words.Over, 68, -80) : ("Cruise", 84, 0);
        Ui.Label(contestPage.Title, title, style: Letters.On(Tone.Navy, size)).At(x, -96);
        contestPage.Board.Done = contestPage.Page.Close;
        contestPage.Page.CloseButton!.Tapped += () => Cruise.Report("leaderboard_close");
        contestPage.Page.Open();
        Cruise.Report("leaderboard_open");
        contestPage.Board.Taken = Leave;
        if (Contest.HasNews)
            Cruise.Report("results_open", Contest.Ended);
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
        if (Contest.Ended is { } end)
            Cruise.Report(end.HasPrize ? "reward_claim" : "continue_clicked", end);
        if (ChampionsManager.timesUp)
            LeaveLeague();
        MainAnimation.instance!.RebuildLater();
    }

    /// <summary>
    /// Takes the player out of the Champions League. "Play" leads to the next level outside the league immediately, but the menu is rebuilt
    /// only after everything else has been shown.
    /// </summary>
    static void LeaveLeague()
    {
        ChampionsManager.StopMasterLeague();
        LevelSchedule.Choose();
    }

    /// <summary>Shows the multiplier of the next win. The number changes when the ferry in the scene has arrived at its buoy.</summary>
    static void FillHead(SceneObject head, CruiseSea sea, int before)
    {
        Ui.Label(head, "Your next win counts", style: Letters.On(Tone.Navy, 56)).In(560, 76).At(380, -8, 0);
        var amount = Ui.Label(head, $"x{before}", style: Letters.Prize(84)).In(210, 100).At(-170, -4, 1);
        sea.Arrived = () => Tween.Value(before, Cruise.Multiplier, 0.4, value => amount.Text = $"x{value:0}", amount).RealTime();
    }

    static void Explain()
    {
        var page = Ui.Page("Cruise", Tone.Teal, Tone.Purple);
        Ui.Rules(page.Body, (Icon.Compass, "Win levels to earn compasses. Hard ones give more."),
            (Icon.Trophy, $"Wins in a row multiply them: x{string.Join(", x", Cruise.Steps.Skip(1))}."),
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
        var page = Ui.Page("The season is over", Tone.Teal, Tone.Purple, closes: false);
        Ui.Icon(page.Art, Icon.Compass, 300).At(0, 22);
        Ui.Label(page.Body, "Well played! The next season comes with new levels.", 48, widest: 740);
        Ui.Button(page.Body, "Continue", Tone.Green, () =>
        {
            LeaveLeague();
            page.Close();
            MainAnimation.instance!.RebuildLater();
        }, 560, 168);
        page.Open();
    }
}
