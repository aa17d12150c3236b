using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows the Champions League in the menu: how many wins are left until it opens, its missions, and prizes that the player hadn't
/// claimed in time.
/// </summary>
static class LeaguePage
{
    const int WelcomePoints = 1000;

    public static void OnMenuBuilt()
    {
        if (ChampionsManager.WinsLeft is { } winsLeft)
            AddSignOutside(winsLeft);
        RewardPage.Enqueue(LeagueMissions.Settle(), "Your last league missions earned you this.");
        if (LeagueMissions.HasUnseenBonus)
            MainAnimation.instance!.AddFunction(ShowBonus, PopupOrder.Ending);
        if (ChampionsManager.IsStarted && World.Current.Preferences.TryMarkFirstTime("BadgeOneTimeChampion"))
            Rewards.Grant(new() { badge = WelcomePoints }, LeagueMissions.Source);
        if (!LeagueMissions.IsOn)
            return;
        MissionPage.AddSign("leagueMissions", MakeEvent());
        MissionPage.ShowFinished(MakeEvent(), LeagueMissions.TakeNewlyFinished());
    }

    /// <summary>
    /// Adds the sign for players who aren't in the league yet: a countdown of the last wins before it opens, or a request to update the
    /// game.
    /// </summary>
    static void AddSignOutside(int winsLeft)
    {
        if (winsLeft > 0)
        {
            if (winsLeft <= Cruise.Settings.levelToShowButton)
                AddLockedSign(winsLeft);
        }
        else if (ChampionsManager.NeedsUpdate)
            MenuSigns.Add("cruiseEvent", Icon.Compass, Tone.Teal, AskForUpdate).WithText(() => "Update");
    }

    static void AddLockedSign(int winsLeft)
    {
        MenuSign sign = null!;
        sign = MenuSigns.Add("cruiseEvent", Icon.Compass, Tone.Grey, Explain);
        sign.WithTitle("Cruise").WithText(() => $"{winsLeft}");
        Ui.Icon(sign.IconElement, Icon.Lock, 62).At(-14, -12, 1, 1);

        void Explain()
        {
            var text = $"Win <color=#C25A00>{winsLeft}</color> more {(winsLeft == 1 ? "level" : "levels")} to enter this event!";
            Ui.Bubble(sign.Owner, bubble => Ui.Label(bubble, text, 44, maxWidth: 460));
        }
    }

    static void AskForUpdate()
    {
        var page = Ui.Page("Champions League", Tone.Purple, Tone.Purple);
        Ui.Icon(page.PictureArea, Icon.Compass, 300).At(0, 22);
        Ui.Label(page.Body, "You've won every level! Update the game to enter the league.", 48, maxWidth: 740);
        Ui.Button(page.Body, "Update", Tone.Green, () =>
        {
            Cruise.Report("forceupdate_clicked");
            Links.Open(RemoteConfig.GetInstance().Get("store_address", ""));
        }, 560, 168);
        page.Open();
    }

    static MissionEvent MakeEvent() => new("League missions", Tone.Purple, Tone.Orange, Icon.Star)
    {
        SignIcon = Icon.Tasks,
        ChestRule = "Points open chests. Open all five for a sixth, and a frame.",
        IsOn = () => LeagueMissions.IsOn,
        TimeLeft = () => ChampionsManager.TimeLeft,
        Missions = () => LeagueMissions.Missions,
        Claim = LeagueMissions.Claim,
        BuildScene = BuildScene,
    };

    /// <summary>Builds the scene at the head of the missions' page, and returns a function that adds a stage to it.</summary>
    static Func<MissionStage, bool, SceneObject> BuildScene(Page page)
    {
        var steps = LeagueSteps.Build(page, ChampionsManager.City);
        var last = LeagueSteps.AddLast(steps);
        ShowFrame(last, 92).At(0, -50, 0.5f, 1);
        last.Add<Button>(button => button.Tapped = () => Ui.Bubble(last, bubble =>
            Ui.Label(bubble, "Open all five chests for a sixth, and this frame!", 42, maxWidth: 460)));
        return (stage, isShown) =>
        {
            var (shut, open) = Rewards.ChestIconsOf(stage.Number);
            return LeagueSteps.Add(steps, stage.Number, isShown, stage.State == RewardState.Taken ? open : shut);
        };
    }

    /// <summary>Shows the rewards for opening the chests of all five stages: a bonus chest and the league's portrait frame.</summary>
    static void ShowBonus()
    {
        if (LeagueMissions.TakeBonus() is not { } bonus)
            return;
        const string reason = "All five league chests are open! This frame is for champions only.";
        RewardPage.Make(bonus, chest: 2, reason, AddFrame, otherCellCount: 1).Open();
    }

    static void AddFrame(SceneObject cells)
    {
        var size = cells.Get<Layout>()!.CellSize.X;
        var cell = Ui.Element(cells, "Frame", size, size);
        var face = Ui.Element(cell, "Face", size, size).At(0, 0);
        ShowFrame(face, size * 0.7f).At(0, 0);
    }

    /// <summary>Shows the player's portrait in the league's frame.</summary>
    static SceneObject ShowFrame(SceneObject parent, float size) =>
        Ui.Portrait(parent, UserProfileManager.Portrait, ChampionsManager.currentLeague, -1, size).Owner;
}
