using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Events;

/// <summary>Several events have something to show when the player comes back to the menu.</summary>
public sealed class EverythingAtOnceTests : IDisposable
{
    readonly MenuWorld game = new();
    readonly List<string> seen = [];

    public void Dispose() => game.Dispose();

    /// <summary>
    /// On a Sunday evening, the player wins a canoe race, some levels of the turbulence event, and tickets for the ticket hunt, which
    /// hasn't been explained yet. On Monday morning, the player starts the game again.
    /// </summary>
    [Fact]
    public void A_return_to_the_menu_shows_everything_that_waits_one_after_the_other()
    {
        game.MoveTo("2026-03-08 20:00");
        game.OpenMenu(level: 60);
        Turbulence.Join();
        CanoeClash.Join();
        for (var level = 0; level < CanoeClash.Goal; level++)
            EventHooks.OnLevelWon(LevelDifficulty.Normal);
        game.Stored.SetInt("dq_InGameTicket", 6);

        game.MoveTo("2026-03-09 07:30");
        ThisRun.ForgetAll();
        game.Test.Open("Main");
        while (game.Scene == "Main")
            SeeNext();
        Assert.Equal(CanoePage.SceneName, game.Scene);
        game.Test.RunUntil(() => game.Test.Shows("Open the chest"), 10, "The end of the race");
        game.Test.Run(1);
        game.Test.Tap("Open the chest");
        while (game.Scene != "Main" || Ui.IsAnyPageOpen)
            SeeNext();

        string[] wanted = ["For you!", "Ticket hunt", "Race", "For you!"];
        Assert.Equal(wanted, seen.Where(wanted.Contains));
        game.WaitForTouch();
    }

    [Fact]
    public void Each_visit_to_the_menu_brings_one_invitation()
    {
        game.MoveTo("2026-03-12 07:30");
        game.OpenMenu(level: 60);
        ThisRun.ForgetAll();
        string[] invitations = ["Ticket rush", "Sweet missions", "Daily race"];
        foreach (var invitation in invitations)
        {
            seen.Clear();
            game.Test.Open("Main");
            game.Test.RunUntil(() => Ui.IsAnyPageOpen, atMost: 5, invitation);
            while (Ui.IsAnyPageOpen)
            {
                SeeNext();
                game.Test.Run(2);
            }
            Assert.Equal([invitation], seen.Intersect(invitations));
        }
    }

    /// <summary>On this Saturday, the player is in a canoe race, and several events would like to invite the player.</summary>
    [Theory]
    [InlineData("canoe", "Home", false)]
    [InlineData("pipes", "Home", false)]
    [InlineData("Play", "Got it!, Pause, Quit", true)]
    public void A_level_brings_a_second_invitation_but_the_river_and_the_pipe_game_do_not(string way, string back, bool isInvited)
    {
        game.MoveTo("2026-03-14 12:30");
        game.OpenMenu(level: 60);
        ThisRun.ForgetAll();
        CanoeClash.Join();
        game.Test.Open("Main");
        while (!seen.Contains("Sweet missions"))
            SeeNext();
        game.Test.Run(2);
        Assert.False(Ui.IsAnyPageOpen);
        foreach (var tap in (string[])[way, .. back.Split(", ")])
        {
            game.Test.Tap(tap);
            game.Test.Run(3);
        }
        Assert.Equal(("Main", isInvited ? "Daily race" : null), (game.Scene, Ui.TopPage?.Title?.Text));
    }

    /// <summary>
    /// Waits until a page or another scene opens by itself. If it's a page, closes it with its own button, as a player would.
    /// </summary>
    void SeeNext()
    {
        var scene = game.Scene;
        game.Test.RunUntil(() => Ui.TopPage != null || game.Scene != scene, 15, "Something after " + string.Join(", ", seen));
        if (Ui.TopPage is not { } page)
            return;
        seen.Add(page.Title?.Text ?? page.Owner.Name);
        game.Test.RunUntil(() => page.CloseButton is not { Owner.IsActiveInTree: false }, 12, "The way out of " + seen[^1]);
        game.Test.Run(2.5);
        game.Test.Tap((page.CloseButton ?? page.Body.GetAllBelow<Button>().Last()).Owner);
        game.Test.Run(0.5);
        Assert.False(page.IsAlive, $"{seen[^1]} can't be closed.");
    }
}
