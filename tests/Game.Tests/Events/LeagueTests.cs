using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tests.PublisherSdk;
using CoachHop.Services;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// The Champions League and its contest, the cruise. The player has to win one more ordinary level to enter the league. A season ends every
/// other Monday at 14:00 UTC, here on 9 March and on 23 March.
/// </summary>
public sealed partial class LeagueTests : IDisposable
{
    readonly Storage storage = new();
    readonly MenuWorld game = new();

    public LeagueTests()
    {
        TestServices.NamePlayer(game.Test);
        TestServices.Connect(game.Test, storage);
        game.MoveTo("2026-03-10 12:00");
        game.Stored.SetInt("NEW_LEVEL", 1350);
        // The weekly contest is switched off. Otherwise, the page about its end would open between the pages of the league.
        game.Test.World.Scenes.Loaded += _ => RemoteConfig.GetInstance().Set("tournament_settings", """{"weekly_tournament_active":false}""");
        game.OpenMenu(level: 1350);
    }

    static StagedLevelControl Queue => StagedLevelControl.instance!;
    static string Next => string.Join(" ", Queue.gameIdList);
    static int Points => Contests.Cruise.Rows.OwnRow?.score ?? 0;

    public void Dispose()
    {
        game.Dispose();
        storage.Dispose();
    }

    /// <summary>Counts won levels for all events, as the game does, and moves on to the next level.</summary>
    void Win(int levels = 1, LevelDifficulty difficulty = LevelDifficulty.Normal)
    {
        for (; levels > 0; levels--)
        {
            EventHooks.OnLevelWon(difficulty);
            LevelSchedule.MoveOn();
            // The services count at most one win a second, so the next win has to wait.
            game.Test.Run(1.1);
        }
    }

    /// <summary>
    /// Opens the menu, and closes the pages that open by themselves, until an object with this name can be seen. Without a name, closes
    /// pages for up to ten seconds.
    /// </summary>
    void Visit(string? lookFor = null)
    {
        game.Test.Open("Main");
        game.Test.RunUntil(() =>
        {
            if (lookFor != null && game.Test.Shows(lookFor) && game.Test.World.Touch.IsEnabled)
                return true;
            if (Ui.TopPage is { } page && page.Owner.Name != lookFor)
                page.Close();
            return lookFor == null && game.Test.World.Clock.FrameCount % 600 == 599;
        }, 60, lookFor ?? "Calm");
    }

    void EnterLeague()
    {
        Win();
        Visit("Gate");
        game.Test.Tap("Gate");
        game.Test.RunUntil(() => game.Test.World.Touch.IsEnabled && !game.Test.Shows("Gate"), 10, "The league");
        game.Test.Run(1);
    }

    /// <summary>Adds new ordinary levels. Their designs are numbered from 3.</summary>
    static void AddLevels(int count)
    {
        Assets.LevelTable.timerDataList.AddRange(Enumerable.Range(3, count).Select(id => new TimerData { orjinalLevelID = id, _time = 90 }));
        Queue.stagedLevelList.InsertRange(1350, Enumerable.Range(3, count).Select(id => new StagedLevel { mainId = id, gameTime = 90 }));
    }

    /// <summary>Reads the result of a contest and takes the prize, if there is one.</summary>
    void TakeEnd(Contest contest)
    {
        game.Test.Run(1);
        var hasPrize = contest.PendingResult!.HasPrize;
        game.Test.Tap(hasPrize ? "Open" : "Continue");
        game.Test.Run(3);
        if (hasPrize)
            game.Test.Tap("Collect");
        game.Test.Run(1);
    }

    /// <summary>Completes those missions of the league for which `which` returns true.</summary>
    static void Finish(Func<MissionTask, bool> which)
    {
        foreach (var task in LeagueMissions.Missions.Tasks.Where(which))
            MissionManager.AddMissionCount(task.ID, task.Target);
    }

    [Fact]
    public void The_league_opens_for_a_season_and_again_when_there_are_new_levels()
    {
        Assert.Equal(1, ChampionsManager.WinsLeft);
        Visit("cruiseEvent");
        EnterLeague();
        var first = Assets.EndGameTable.timerDataList;
        Assert.Equal((true, $"{first[0].orjinalLevelID[0]}"), (ChampionsManager.IsStarted, Next));

        Win(2);
        Win(difficulty: LevelDifficulty.Hard);
        Assert.Equal(1 + 5 + 3 * 10, Points);
        Visit("leagueMissions");
        Assert.Equal($"{first[3].orjinalLevelID[0]}", Next);
        Win(8);
        Assert.Equal([(0, 10, RewardState.Ready), (1, 11, RewardState.Plain)],
            LeagueMissions.Missions.Tasks.Where(task => task.ID == MissionID.Level).Take(2).Select(task => (task.Stage, task.Progress, task.State)));

        // The Drivers Cup, another contest, runs at the same time. Of the 12 won levels, the hard one brought three points for it, and each
        // other level one.
        Assert.Equal((11, 14), (Contests.Cup.Run!.id, Contests.Cup.Rows.OwnRow!.score));
        game.MoveTo("2026-03-13 12:00");
        Win();
        Visit("Drivers Cup");
        TakeEnd(Contests.Cup);
        Assert.Equal((13, 0, null), (Contests.Cup.Run!.id, Contests.Cup.Rows.OwnRow!.score, Contests.Cup.PendingResult));
        Assert.True(ChampionsManager.IsStarted);

        // The season of the league ends while the player is in a level. The player reads its result days later.
        game.MoveTo("2026-03-25 20:00");
        Win();
        Visit("Cruise");
        Assert.Equal((true, false), (ChampionsManager.timesUp, LeagueMissions.IsOn));
        TakeEnd(Contests.Cruise);
        game.Test.RunUntil(() => game.Test.World.Touch.IsEnabled && !game.Test.Shows("Cruise"), 10, "The old street");
        Assert.Equal((false, null, null), (ChampionsManager.IsStarted, ChampionsManager.WinsLeft, Contests.Cruise.PendingResult));

        // Until there are new levels, the player gets old ones again, but not the same level twice in a row.
        var played = new List<string>();
        for (var i = 0; i < 12; i++)
        {
            Win();
            Visit();
            played.Add(Next);
            Assert.False(game.Test.Shows("Gate") || game.Test.Shows("cruiseEvent"));
        }
        Assert.All(played.Zip(played.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));

        AddLevels(2);
        Visit("cruiseEvent");
        Assert.Equal(("3", 2), (Next, ChampionsManager.WinsLeft));
        Win();
        Visit();
        Assert.Equal("4", Next);
        EnterLeague();
        Assert.Equal((true, 0), (ChampionsManager.IsStarted, LeagueMissions.Missions.Tasks.Sum(task => task.Progress)));
        Win();
        Assert.Equal(1, Points);
    }

    [Theory]
    // Columns: the player's wins, losses and other steps in their order, points that winning a normal level would bring after that.
    [InlineData("win", 5)]
    [InlineData("win win win", 20)]
    [InlineData("win win win win win win", 100)]
    [InlineData("win win lose continue win", 20)]
    [InlineData("win win lose continue lose menu", 1)]
    [InlineData("win win lose give-up win", 5)]
    [InlineData("win win lose win menu", 20)]
    public void The_multiplier_for_league_points_grows_with_wins_in_a_row_and_starts_over_after_a_loss(string course, int next)
    {
        EnterLeague();
        foreach (var step in course.Split(' '))
        {
            Action happen = step switch
            {
                "win" => () => Win(), "lose" => EventHooks.OnTimeUp, "continue" => EventHooks.OnContinued, "give-up" => EventHooks.OnLevelGivenUp, _ => () => Visit()
            };
            happen();
        }
        Assert.Equal((next, next > 1), (Cruise.Multiplier, Cruise.IsAtStake));
        var before = Points;
        Win(difficulty: LevelDifficulty.VeryHard);
        Assert.Equal(before + 5 * next, Points);
    }

    [Fact]
    public void The_result_of_a_league_season_that_arrives_late_does_not_end_the_next_season()
    {
        EnterLeague();
        Win(2);
        game.Test.World.Web.Trouble.SetAlways(Trouble.Network, CallOutcome.Fails);
        game.MoveTo("2026-03-24 12:00");
        Visit("The season is over");
        game.Test.Run(1);
        game.Test.Tap("Continue");
        game.Test.Run(2);
        AddLevels(1);
        Visit("cruiseEvent");
        EnterLeague();
        Win(2);

        game.Test.World.Web.Trouble.SetAlways(Trouble.Network, CallOutcome.Usual);
        Visit();
        Assert.Equal("1", game.BadgeOf("cruiseEvent"));
        Visit("Cruise");
        TakeEnd(Contests.Cruise);
        game.Test.Run(2);
        Assert.Equal(Rivals.OrdinalOf(Contests.Cruise.Place), game.BadgeOf("cruiseEvent"));
        Assert.Equal((true, 3, null), (ChampionsManager.IsStarted, ChampionsManager.CurrentLevel, Contests.Cruise.PendingResult));
    }

    [Fact]
    public void A_league_that_is_switched_off_still_pays_for_its_missions()
    {
        EnterLeague();
        Finish(_ => true);
        var coins = IAPController.Instance!.Money;
        game.Test.World.Scenes.Loaded += _ => RemoteConfig.GetInstance().Set("EndGame_Settings", """{"isActive":false}""");
        Visit();
        Visit();
        Assert.Equal((false, coins + 200 + 300 + 400 + 600 + 1200), (ChampionsManager.IsStarted, IAPController.Instance!.Money));
        game.Test.World.Scenes.Loaded += _ => RemoteConfig.GetInstance().Set("EndGame_Settings", """{"isActive":true}""");
        Visit();
        Assert.False(ChampionsManager.IsStarted);
    }

    [Fact]
    public void The_league_missions_page_shows_the_points_for_each_stage_and_how_to_win_the_portrait_frame()
    {
        EnterLeague();
        Visit("leagueMissions");
        game.Test.Tap("leagueMissions");
        game.Test.Run(1);
        foreach (var stage in LeagueMissions.Missions.Stages)
        {
            game.Test.Tap($"Stage {stage.Number + 1}");
            game.Test.Run(1);
            Assert.True(game.Test.ShowsText($"0 / {stage.Target}"));
        }
        game.Test.Tap("Frame");
        game.Test.Run(0.5);
        Assert.True(game.Test.ShowsText("Open all five chests for a sixth, and this frame!"));
    }

    [Fact]
    public void A_league_season_goes_on_without_a_connection_and_leads_out_of_the_league_at_its_end()
    {
        game.Test.World.Web.Trouble.SetAlways(Trouble.Network, CallOutcome.Offline);
        EnterLeague();
        Win(10);
        Visit("leagueMissions");
        Assert.Equal(10, LeagueMissions.Missions.Tasks[0].Progress);
        game.MoveTo("2026-03-24 12:00");
        Visit("The season is over");
        game.Test.Run(1);
        game.Test.Tap("Continue");
        game.Test.Run(2);
        Assert.False(ChampionsManager.IsStarted);
    }

    [Theory]
    [InlineData(CallOutcome.Usual)]
    [InlineData(CallOutcome.Late)]
    [InlineData(CallOutcome.Lost)]
    [InlineData(CallOutcome.Fails)]
    [InlineData(CallOutcome.Offline)]
    public void The_prize_of_a_league_season_is_paid_once_whatever_happens_to_the_request_for_it(CallOutcome outcome)
    {
        EnterLeague();
        for (var i = 0; i < 9; i++)
        {
            Contests.Cruise.Add(9000);
            game.Test.Run(1.1);
        }
        game.MoveTo("2026-03-24 12:00");
        Visit("Cruise");
        Assert.Equal(1, Contests.Cruise.PendingResult!.place);
        var coins = IAPController.Instance!.Money;
        game.Test.World.Web.Trouble.SetNext("/proxy/api/v1/tournament/result/claim", outcome);
        game.Test.Run(1);
        game.Test.Tap("Open");
        Assert.False(ChampionsManager.IsStarted);

        // If the request was refused, the player can claim the prize again.
        Visit();
        if (Contests.Cruise.HasUnclaimedResult)
        {
            Visit("Cruise");
            TakeEnd(Contests.Cruise);
        }
        game.Test.Run(40);
        Visit();
        Assert.Equal((coins + 2250, null), (IAPController.Instance!.Money, Contests.Cruise.PendingResult));
    }
}
