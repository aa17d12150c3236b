/*
 * Tests the two alternating mission events, from counting progress to paying chests and showing
 * notices in the menu. The constructor sets the clock to a Monday, replaces the stages and chests
 * of the captain's missions with small ones and then opens the menu. MissionManager takes in
 * progress, CaptainMission turns claimed missions into points of the current stage, and a stage
 * with enough points pays its chest and gives way to the next. Settle follows the clock: it ends a
 * run, pays what is still owed and starts the other event. The screen tests tap through the same
 * steps and check order, notices and invitations.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// Two events with missions alternate. The captain's missions run from Monday 10:00 for three days, and the sweet missions from Thursday
/// 10:00 to Saturday 22:00. Both follow a clock that is three hours ahead of UTC.
/// </summary>
public sealed class CaptainMissionTests : IDisposable
{
    readonly MenuWorld game = new();

    public CaptainMissionTests()
    {
        game.MoveTo("2026-03-02 12:00");
        // These values are in place before the menu opens. The four missions of the first stage
        // give 80 points for a target of 50, so two of 30 are enough. The second stage needs both
        // of its missions, or points left over from the first.
        Assets.CaptainMissionsOne.stages =
        [
            new()
            {
                targetCount = 50, missions = Missions((MissionID.Level, 4, 30), (MissionID.RedPassenger, 20, 30), (MissionID.HardLevel, 1, 10),
                    (MissionID.StationRush, 4, 10))
            },
            new() { targetCount = 70, missions = Missions((MissionID.Level, 6, 40), (MissionID.VoriDoreenger, 90, 30)) }
        ];
        Assets.CaptainRewardsOne.eventRewards = [Coins(100), Coins(700)];
        game.OpenMenu(level: 40);
    }

    static float Money => IAPController.Instance!.Money;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Claimed_missions_open_the_chest_of_a_stage_and_lead_to_the_next_stage()
    {
        MissionManager.AddMissionCount(MissionID.Level, 5);
        // Progress counts in both stages at once. It stops at the target of 4 in the first, and
        // reaches 5 of 6 in the second, which is still locked.
        Assert.Equal([(4, RewardState.Ready), (5, RewardState.Locked)], States(MissionID.Level));
        Assert.Null(CaptainMission.Claim(Mission(0, MissionID.Level)));
        // Claiming twice adds no points: the stage ends with 60 below, not 90. Claim returns null
        // as long as no chest opens.
        Assert.Null(CaptainMission.Claim(Mission(0, MissionID.Level)));
        MissionManager.AddMissionCount(MissionID.RedPassenger, 25);
        // The second 30 points pass the target of 50, so this claim returns the chest. The 10
        // points above the target stay with the first stage.
        Assert.Equal(100, CaptainMission.Claim(Mission(0, MissionID.RedPassenger))!.money);
        Assert.Equal((1100, 60, RewardState.Taken, RewardState.Plain),
            (Money, Stage(0).Points, Stage(0).State, Stage(1).State));

        // A mission that is left over from an earlier stage gives its points to the current stage.
        MissionManager.AddMissionCount(MissionID.HardLevel, 1);
        CaptainMission.Claim(Mission(0, MissionID.HardLevel));
        Assert.Equal((10, RewardState.Plain), (Stage(1).Points, Mission(1, MissionID.Level).State));

        MissionManager.AddMissionCount(MissionID.Level, 1);
        MissionManager.AddMissionCount(MissionID.VoriDoreenger, 90);
        // The stage already has 10 points, so 40 and 30 more make 80 of 70. The 700 coins of its
        // chest raise the money to 1800, and after the last stage the event is over for the
        // player.
        CaptainMission.Claim(Mission(1, MissionID.Level));
        CaptainMission.Claim(Mission(1, MissionID.VoriDoreenger));
        Assert.Equal((1800, false), (Money, CaptainMission.IsOn));
    }

    [Theory]
    [InlineData("2026-03-05 06:59", true, 0, 1000)]
    [InlineData("2026-03-05 07:00", true, 1, 1100)]
    [InlineData("2026-03-07 19:00", false, 0, 1100)]
    [InlineData("2026-04-30 12:00", true, 1, 1100)]
    [InlineData("2025-03-03 12:00", true, 0, 1100)] // The clock was a year ahead.
    public void Finished_missions_that_were_not_claimed_are_paid_once_after_the_end(string moment, bool isOn, int version, float coins)
    {
        // These two missions are worth 60 points, enough for the chest of 100 coins, but nobody
        // claims them. Thursday 10:00 on the event's clock is 07:00 UTC, so one minute earlier
        // nothing is paid yet.
        MissionManager.AddMissionCount(MissionID.Level, 4);
        MissionManager.AddMissionCount(MissionID.RedPassenger, 20);
        game.MoveTo(moment);
        CaptainMission.Settle();
        // The second call shows that settling again doesn't pay again.
        CaptainMission.Settle();
        Assert.Equal((isOn, version, coins), (CaptainMission.IsOn, isOn ? CaptainMission.Version : 0, Money));
        // A new run has begun, so no progress of the old one may remain.
        if (coins > 1000 && isOn)
            Assert.DoesNotContain(CaptainMission.Missions.Tasks, mission => mission.Progress > 0);
    }

    [Fact]
    public void Missions_that_are_switched_off_keep_their_progress_and_go_on_later()
    {
        MissionManager.AddMissionCount(MissionID.Level, 3);
        Assets.Captain._isActive = false;
        // These three wins come while the missions are off and must be lost: the progress is still
        // 3 later, not 6.
        MissionManager.AddMissionCount(MissionID.Level, 3);
        game.Test.Open("Main");
        Assert.False(game.Test.Shows("captain"));
        Assets.Captain._isActive = true;
        game.Test.Open("Main");
        Assert.Equal((true, 3), (game.Test.Shows("captain"), Mission(0, MissionID.Level).Progress));
    }

    [Fact]
    public void Each_event_run_invites_the_player_once_even_if_the_game_is_never_closed()
    {
        ThisRun.ForgetAll();
        // The dates fall into a run of the captain's missions, one of the sweet missions and the
        // captain's next one. In each, the first visit brings the invitation and the second
        // doesn't.
        foreach (var moment in (string[])["2026-03-03 12:00", "2026-03-06 12:00", "2026-03-10 12:00"])
        {
            game.MoveTo(moment);
            Assert.Equal((1, 0), (CountInvitations(), CountInvitations()));
        }

        // Opens the menu, closes each page that appears and counts those that are invitations. It
        // stops after about four seconds without a page, since a closed page may be followed by
        // another.
        int CountInvitations()
        {
            var count = 0;
            game.Test.Open("Main");
            for (var calm = 0; calm < 8; calm++)
            {
                game.Test.Run(0.5);
                if (Ui.TopPage is not { } page)
                    continue;
                calm = 0;
                if (game.Test.ShowsText("Let's go!"))
                    count++;
                page.Close();
            }
            return count;
        }
    }

    [Fact]
    public void A_finished_mission_is_announced_once_and_can_be_claimed_with_a_tap()
    {
        MissionManager.AddMissionCount(MissionID.Level, 4);
        MissionManager.AddMissionCount(MissionID.RedPassenger, 20);
        game.Popups.RebuildLater();
        game.Test.RunUntil(() => game.Test.World.Find<MissionToast>() != null, atMost: 20, "The first finished mission");
        // Both missions are taken from the list as soon as the first notice appears, so nothing is
        // left that could be announced again.
        Assert.Empty(CaptainMission.TakeNewlyFinished());
        // Lets the notices pass, so that they aren't in the way of the taps. The two claims then
        // give 30 points each and open the chest, and Collect leads back to the missions page.
        game.Test.Run(8);
        foreach (var name in (string[])["captain", "Claim", "Claim", "Collect"])
        {
            game.Test.Tap(name);
            game.Test.Run(3);
        }
        Assert.Equal(1100, Money);
        Assert.Equal("Captain's missions", Ui.TopPage!.Owner.Name);
    }

    [Fact]
    public void Notices_of_finished_missions_disappear_when_a_page_opens()
    {
        MissionManager.AddMissionCount(MissionID.Level, 4);
        MissionManager.AddMissionCount(MissionID.RedPassenger, 20);
        game.Popups.RebuildLater();
        game.Test.RunUntil(() => game.Test.World.Find<MissionToast>() != null, atMost: 20, "The first finished mission");
        game.Test.Run(1);
        // The second mission still has a notice to come, so the tap must remove the visible one
        // and hold back the next.
        game.Test.Tap("captain");
        game.Test.Run(0.3);
        Assert.Equal((null, "Captain's missions"), (game.Test.World.Find<MissionToast>(), Ui.TopPage?.Owner.Name));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_notice_that_was_missed_comes_again_unless_the_player_has_opened_the_missions(bool looks)
    {
        MissionManager.AddMissionCount(MissionID.Level, 4);
        // In 0.7 seconds, a notice doesn't count as seen, so it comes again in the longer visit.
        // If the player opened the missions in the second visit, it doesn't. Once it has been
        // shown for 2 seconds, it is done in both cases.
        Visit(0.7);
        Visit(0.7, looks);
        Assert.Equal((!looks, false), (Visit(2), Visit(2)));

        bool Visit(double seconds, bool isCurious = false)
        {
            game.Test.Open("Main");
            game.Test.Run(seconds);
            // This is noted before the missions page opens, because opening a page removes the
            // notice.
            var isTold = game.Test.World.Find<MissionToast>() != null;
            if (isCurious)
            {
                game.Test.Tap("captain");
                game.Test.Run(0.5);
                game.Test.Tap("Close");
                game.Test.Run(0.3);
            }
            game.Test.Tap("Play");
            game.Test.RunFrame();
            Assert.Equal("Game", game.Scene);
            return isTold;
        }
    }

    [Fact]
    public void Missions_that_can_be_claimed_are_listed_above_unfinished_ones()
    {
        MissionManager.AddMissionCount(MissionID.RedPassenger, 20);
        game.WaitForTouch();
        game.Test.Tap("captain");
        game.Test.Run(1);
        var first = game.Test.World.FindAll<Label>().Single(label => label.Text == "Win 4 levels");
        // Y grows upwards, so the greater value is higher on the screen.
        Assert.True(game.Test.CentreOf("Claim").Y > first.Owner.Position.Y);
    }

    /// <summary>
    /// The player has claimed a mission of the first stage, and could claim one of the same kind in the second stage. That must not move
    /// the claimed mission to the top of the first stage's list.
    /// </summary>
    [Fact]
    public void Missions_that_can_be_claimed_are_listed_above_claimed_ones()
    {
        // Six wins finish the mission of 4 in the first stage and the one of 6 in the second.
        MissionManager.AddMissionCount(MissionID.Level, 6);
        MissionManager.AddMissionCount(MissionID.RedPassenger, 20);
        CaptainMission.Claim(Mission(0, MissionID.Level));
        CaptainMission.Claim(Mission(0, MissionID.RedPassenger));
        // With the first stage complete, this leaves one mission in it that can still be claimed.
        // Its button is the one that the last line looks for.
        MissionManager.AddMissionCount(MissionID.HardLevel, 1);
        game.WaitForTouch();
        // The page has moved on to the second stage, so a tap has to lead back to the first.
        foreach (var name in (string[])["captain", "Stage 1"])
        {
            game.Test.Tap(name);
            game.Test.Run(1);
        }
        var claimed = game.Test.World.FindAll<Label>().Single(label => label.Text == "Win 4 levels");
        Assert.True(game.Test.CentreOf("Claim").Y > claimed.Owner.Position.Y);
    }

    [Fact]
    public void The_time_of_a_mission_is_shown_only_until_the_mission_is_finished()
    {
        // 7200 seconds are shown as "2h 0m". One of the four missions is finished, which leaves
        // three such labels.
        foreach (var (_, mission) in Assets.CaptainMissionsOne.stages[0].missions)
            mission.time = 7200;
        MissionManager.AddMissionCount(MissionID.RedPassenger, 20);
        game.WaitForTouch();
        game.Test.Tap("captain");
        game.Test.Run(1);
        Assert.Equal(3, game.Test.World.FindAll<Label>().Count(label => label.IsActiveInTree && label.Text == "2h 0m"));
    }

    [Fact]
    public void A_level_with_several_vehicles_counts_once_for_the_mission_about_such_levels()
    {
        foreach (var vehicles in (List<int>[])[[101], [101, 102], [101, 102, 103]])
        {
            StagedLevelControl.instance!.SetGameData(vehicles, 100);
            MissionManager.OnLevelWon(LevelDifficulty.Normal);
        }
        // Three levels are won, but the one with a single vehicle doesn't count for StationRush.
        // The one with three vehicles counts once, not twice.
        Assert.Equal((3, 2), (Mission(0, MissionID.Level).Progress, Mission(0, MissionID.StationRush).Progress));
    }

    /// <summary>
    /// When a stage is complete and the player closes the missions page, the menu sign shows the sweet of the next stage.
    /// </summary>
    [Fact]
    public void Each_stage_has_a_sweet_of_its_own()
    {
        // Each stage has one mission that gives all 10 points, so a single win and a single claim
        // complete the first stage.
        Assets.CaptainMissionsTwo.stages =
            [.. Enumerable.Range(1, 2).Select(count => new QuestStage { targetCount = 10, missions = Missions((MissionID.Level, count, 10)) })];
        game.MoveTo("2026-03-05 12:00");
        game.Test.Open("Main");
        MissionManager.AddMissionCount(MissionID.Level, 1);
        game.WaitForTouch();
        Assert.Equal("Sweet", Sign());
        foreach (var name in (string[])["captain", "Claim", "Collect", "Close"])
        {
            game.Test.Tap(name);
            game.Test.Run(4);
        }
        Assert.Equal("Lollipop", Sign());

        // The pictures are told apart by the name of the icon's owner. Single also makes sure that
        // the sign has just one button look.
        string Sign() => game.Test.Find("captain").GetAllBelow<ButtonLook>().Single().Icon!.Owner.Name;
    }

    [Theory]
    [InlineData("true", 1, 0)]
    [InlineData("false", 0, 1)]
    public void The_last_chest_of_sweets_holds_a_booster_that_the_player_can_use(string hasBrush, int brushes, int areas)
    {
        RemoteConfig.GetInstance().Set("BrushBooster", hasBrush);
        game.MoveTo("2026-03-05 12:00");
        // The setting and the date come first, since the chest depends on both. The constructor
        // replaced only the captain's stages, so the sweet missions have their own chests here.
        CaptainMission.Settle();
        Assert.Equal((brushes, areas), (Stage(2).Chest.brush, Stage(2).Chest.area));
    }

    static List<(int, RewardState)> States(MissionID id) =>
        [.. CaptainMission.Missions.Tasks.Where(mission => mission.ID == id).Select(mission => (mission.Progress, mission.State))];

    static MissionStage Stage(int number) => CaptainMission.Missions.Stages[number];

    /// <summary>
    /// Single throws if the stage has no such mission or two of them. Both parts are needed,
    /// because MissionID.Level occurs in both stages.
    /// </summary>
    static MissionTask Mission(int stage, MissionID id) => CaptainMission.Missions.Tasks.Single(mission => (mission.Stage, mission.ID) == (stage, id));

    static EventRewards Coins(int count) => new() { rewards = [new() { itemID = 4, itemCount = count }] };

    /// <summary>
    /// Keeps the missions in the order given. An ID may appear once per stage, because a second one
    /// would make the dictionary throw.
    /// </summary>
    static OrderedDictionary<MissionID, Mission> Missions(params (MissionID ID, int Count, int Points)[] all) =>
        new(all.Select(it => KeyValuePair.Create(it.ID, new Mission { count = it.Count, reward = it.Points })));
}
