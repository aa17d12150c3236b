using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tests.Events;

// How the Champions League begins and ends in the menu, together with everything else that opens there by itself.
partial class LeagueTests
{
    /// <summary>
    /// Two things must wait until the gate to the Champions League is open. The end of a canoe race is shown in another scene, which would
    /// take the player away from the gate. A notice about finished missions would cover the gate's trophy.
    /// </summary>
    [Fact]
    public void A_won_canoe_race_and_finished_missions_are_shown_only_after_the_league_gate_was_opened()
    {
        game.MoveTo("2026-03-14 12:00");
        CanoeClash.Join();
        while (CanoeClash.State == CanoeState.Racing)
            CanoeClash.OnLevelWon();
        Win();
        Visit("Gate");
        game.Popups.OnAnimationComplete += () => MissionToast.Show([(MissionID.RaceWin, 3)], Tone.Blue);
        game.Test.Run(3);
        Assert.Equal(("Main", true, false), (game.Scene, game.Test.Shows("Gate"), game.Test.Shows("Finished missions")));
        game.Test.Tap("Gate");
        game.Test.RunUntil(() => Ui.TopPage != null, 10, "The league");
        Ui.ClosePages();
        game.Test.RunUntil(() => game.Scene == CanoePage.SceneName, 10, "The river");
    }

    /// <summary>
    /// When the season of the Champions League ends, there are already new ordinary levels. The player taps Play as early as possible.
    /// </summary>
    [Theory]
    [InlineData(CallOutcome.Usual, "Cruise")]
    [InlineData(CallOutcome.Offline, "The season is over")]
    public void The_end_of_a_league_season_skips_no_waiting_page_and_leads_to_the_first_new_level(CallOutcome outcome, string end)
    {
        game.Test.World.Web.Trouble.SetAlways(Trouble.Network, outcome);
        EnterLeague();
        Win(2);
        AddLevels(2);
        game.MoveTo("2026-03-24 12:00");
        Visit(end);
        game.Popups.AddFunction(() => Ui.Page("News").Open(), PopupOrder.Ending);
        game.Popups.AddElement(new() { money = 5 });
        game.Test.Run(1);
        game.Test.Tap("Continue");
        game.Test.RunUntil(() => Ui.TopPage?.Owner.Name == "News", 3, "What waits");
        game.Test.Run(1);
        game.Test.Tap("Close");
        game.Test.RunUntil(() => game.Test.Shows("Flying Coins"), 3, "The prizes");
        game.Test.Run(0.3);
        game.Test.Tap("Play");
        game.Test.Run(0.5);
        Assert.Equal(("Game", 3), (game.Scene, game.Stored.GetInt("GameLevelNumber")));
    }

    [Fact]
    public void A_league_season_goes_on_if_the_clock_is_put_right_while_its_end_is_shown()
    {
        EnterLeague();
        Win(2);
        game.MoveTo("2026-04-20 12:00");
        Visit("Cruise");
        game.Test.Run(1);
        game.MoveTo("2026-03-12 12:00");
        game.Test.Tap("Continue");
        game.Test.RunUntil(() => SceneWipe.IsSceneRebuilt && Ui.TopPage == null, 5, "The street of the league");
        Assert.True(ChampionsManager.IsStarted);
    }
}
