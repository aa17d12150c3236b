using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// The win streak event runs for five days, from Monday 10:00. The player has reached two of its chests, and hasn't opened the first one
/// yet.
/// </summary>
public sealed class WinStreakTests : IDisposable
{
    readonly MenuWorld game = new();

    public WinStreakTests()
    {
        game.OpenMenu(level: 30);
        Assets.WinStreak._isActive = true;
        game.Stored.SetString("WinStreak_StartDateTime", "2026-03-02 10:00:00");
        game.Stored.SetString("WinStreak_ButtonClaimed", "00100000000");
        game.Stored.SetInt("WinStreak_CheckPoint", 2);
        game.Stored.SetInt("WinStreak_Count", 12);
        game.Test.Open("Main");
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("2026-03-07 09:59", true, 12, 1000)]
    [InlineData("2026-03-07 10:00", false, 0, 1100)]
    [InlineData("2026-03-09 10:00", true, 0, 1100)]
    [InlineData("2026-02-25 12:00", true, 0, 1100)] // The clock was ahead.
    public void A_win_streak_ends_on_its_date_and_pays_its_unopened_chests_once(string moment, bool isOn, int count, float coins)
    {
        game.MoveTo(moment);
        WinStreak.Settle();
        WinStreak.Settle();
        Assert.Equal((isOn, count, coins), (WinStreak.IsOn, WinStreak.Step, IAPController.Instance!.Money));
    }

    /// <summary>
    /// During a level, the stored win streak is one step lower. If another computer loads progress from that time, it doesn't know that a
    /// level had begun, and the streak seems to be below its last chest.
    /// </summary>
    [Fact]
    public void A_win_streak_from_another_computer_is_never_below_its_last_chest()
    {
        game.Stored.SetInt("WinStreak_Count", 9);
        WinStreak.Settle();
        Assert.Equal(10, WinStreak.Step);
    }

    /// <summary>
    /// If the game is killed during a level, the player comes back to the menu without having won the level or given it up.
    /// </summary>
    [Theory]
    [InlineData(12, "won", 13)]
    [InlineData(12, "gave up", 10)]
    [InlineData(12, "killed", 10)]
    [InlineData(12, "won won won", 15)]
    [InlineData(49, "won won", 50)]
    [InlineData(0, "gave up won won", 2)]
    public void The_win_streak_rises_by_a_step_with_a_win_and_falls_to_its_last_chest_with_a_loss(int count, string levels, int left)
    {
        game.Stored.SetInt("WinStreak_Count", count);
        game.Stored.SetInt("WinStreak_CheckPoint", count / 5);
        foreach (var end in levels.Replace("gave up", "lost").Split(' '))
        {
            WinStreak.OnFirstMove();
            if (end == "won")
                WinStreak.OnLevelWon();
            else if (end == "lost")
                WinStreak.OnLevelGivenUp();
        }
        WinStreak.Settle();
        Assert.Equal((left, left / 5), (WinStreak.Step, WinStreak.ChestsReached));
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(10, false)] // A streak that is exactly at a chest can't fall.
    [InlineData(0, false)]
    public void Only_a_win_streak_that_falls_is_reported_as_lost(int count, bool isLost)
    {
        game.Stored.SetInt("WinStreak_Count", count);
        game.Stored.SetInt("WinStreak_CheckPoint", count / 5);
        WinStreak.OnFirstMove();
        WinStreak.OnLevelGivenUp();
        Assert.Equal(isLost, EventSink.Current.RecentEvents.Any(sent => sent.Name == "winstreak_lost"));
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(0, false)]
    public void The_menu_sign_of_the_win_streak_shows_the_wins_in_a_row_if_there_are_any(int count, bool isShown)
    {
        game.Stored.SetInt("WinStreak_Count", count);
        game.Test.Open("Main");
        Assert.Equal(isShown, game.Test.ShowsText($"{count}"));
    }

    /// <summary>The game is closed while the page with the prizes is still open.</summary>
    [Fact]
    public void Unopened_chests_of_a_past_win_streak_are_paid_once_and_shown()
    {
        game.MoveTo("2026-03-09 12:00");
        game.Test.Open("Main");
        game.Test.RunUntil(() => Ui.IsAnyPageOpen, atMost: 2, what: "The page");
        game.Test.Run(2);
        Assert.True(game.Test.Shows("Coins"));
        Assert.Equal((1100, 0), (IAPController.Instance!.Money, WinStreak.Step));

        game.Test.Open("Main");
        game.Test.Run(2);
        Assert.Equal((false, 1100), (Ui.IsAnyPageOpen, IAPController.Instance.Money));
    }

    [Fact]
    public void A_chest_of_the_win_streak_opens_at_a_tap()
    {
        game.WaitForTouch();
        foreach (var name in (string[])["winStreak", "5", "Collect"])
        {
            game.Test.Tap(name);
            game.Test.Run(2);
        }
        Assert.Equal((1100, 0), (IAPController.Instance!.Money, WinStreak.ReadyChestCount));
    }
}
