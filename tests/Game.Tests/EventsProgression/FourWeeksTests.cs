/*
 * Plays four weeks of events in one world, so that leftovers of one day meet the next. Each day
 * opens the menu twice, joins what is offered and reports ten wins, which the next day's menu has
 * to settle.
 */
using CoachHop.Game.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.EventsCompetitive;
using CoachHop.Game.EventsProgression;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.EventsProgression;

/// <summary>A player wins ten levels a day and closes the game on whatever page is open.</summary>
public sealed class FourWeeksTests
{
    [Theory]
    [InlineData(0, 0)]
    [InlineData(7, 0)] // A week away.
    [InlineData(0, 30)] // For a day the clock is a month ahead.
    public void Nothing_is_paid_twice_and_the_menu_can_be_touched(int away, int ahead)
    {
        using var game = new MenuWorld();
        game.OpenMenu(level: 30);
        // With away = 7, day 9 is followed by day 17. With ahead = 30, day 12 shows April 13, and
        // day 13 is back at March 15.
        for (var day = 0; day < 28; day += day == 9 ? 1 + away : 1)
        {
            game.MoveTo(new DateTime(2026, 3, 2, 12, 0, 0).AddDays(day + (day == 12 ? ahead : 0)).ToString("yyyy-MM-dd HH:mm"));
            game.Test.Open("Main");
            game.Test.Run(2);
            // The first visit may pay what is due. The second, at the same time of day, must add
            // nothing.
            var coins = IAPController.Instance!.Money;
            game.Test.Open("Main");
            game.Test.Run(2);
            Assert.Equal(coins, IAPController.Instance.Money);
            if (Race.State == RaceState.Offered)
                Race.Join();
            if (Turbulence.State == TurbulenceState.Offered)
                Turbulence.Join();
            if (CanoeClash.State == CanoeState.Offered)
                CanoeClash.Join();
            for (var level = 0; level < 10; level++)
            {
                WinStreak.FirstMove();
                WinStreak.Won();
                Race.Won();
                Turbulence.Won();
                CanoeClash.Won();
            }
        }
        Ui.ClosePages();
        game.Test.Run(3);
        Ui.ClosePages();
        game.WaitForTouch();
    }
}
