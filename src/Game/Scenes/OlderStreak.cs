/*
 * Sets up one page on which testers win or lose by button and watch the streak's bar, buddy and
 * chests react. WinStreak holds the numbers, WinStreakController changes them, and its Changed
 * callback rebuilds the chests. Closing the page loads the menu.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;

namespace CoachHop.Game.Scenes;

/// <summary>
/// Shows testers earlier parts of the win streak that the game no longer shows. Entering this scene resets the player's current streak.
/// </summary>
public static class OlderStreak
{
    public const string Name = "Older streak";

    public static void Build()
    {
        var page = Ui.Page(Name, Tone.Green, Tone.Orange);
        page.Closed += () => World.Current.Scenes.Load("Main");
        page.Owner.Add<StateManager>(it => it.Events.AddRange([new() { name = "WinStreak" }, new() { name = "Battlepass" }]));
        // The event starts on Monday at 10 and lasts 96 hours, so it ends on Friday at 10. The
        // label below reads its countdown.
        var scheduler = page.Owner.Add<EventScheduler>(it => it.events =
            [new() { eventName = "Win streak", startDay = DayOfWeek.Monday, startHour = 10, durationHours = 96 }]);
        Ui.Label(page.Body, " ", 44).In(780, 60).BindText(() => scheduler.CountdownText);

        var stage = Ui.Element(page.Body, "Stage", 800, 260);
        var coach = Ui.Picture(stage, Coaches.Thumbnail(Tone.Blue, 430)).At(-170, 0).Owner;
        var carried = ST_Chest.Build(stage);
        carried.Owner.At(280, -10);

        var bar = Ui.Bar(page.Body, 760, 1f / WinStreak.StepCount, height: 66);
        var buddy = Ui.Picture(bar.Owner, People.Of(Look.Driver, Tone.Green, 2)).At(0, 0).Owner;
        var streak = page.Owner.Add<WinStreakController>(it => (it.Bar, it.Buddy) = (bar, buddy));
        Ui.Label(bar).BindText(() => $"{WinStreak.Step}/{WinStreak.StepCount}");

        var chests = Ui.Grid(page.Body, 5, 146);
        streak.Changed = ShowChests;
        ShowChests();
        var buttons = Ui.Row(page.Body, 24);
        Ui.Button(buttons, "Win", Tone.Green, Win, 360);
        Ui.Button(buttons, "Lose", Tone.Red, streak.ReturnLastCheckPoint, 360);
        page.Open();

        void Win()
        {
            // Ignores the button while the last step is still being shown, so that steps don't
            // overlap.
            if (streak.IsMoving)
                return;
            streak.IncreaseWinStreak();
            // Step is read after the increase, so the passenger's look and the check for a full
            // chest both use the new step.
            var passenger = Ui.Picture(stage, People.Of(Look.Of(WinStreak.Step), Tone.Blue, 1)).At(0, 0).Owner;
            passenger.Position = coach.Position;
            carried.PullCustomer(passenger);
            if (WinStreak.Step % WinStreak.StepsPerChest == 0)
                carried.OpenChest(addEffect: true);
        }

        void ShowChests()
        {
            // Builds all chests anew, because a win, a loss or a claim can change the state of
            // several.
            chests.DestroyChildren();
            foreach (var chest in WinStreak.AllChests)
                Rewards.Chest(chests, chest.Prizes, WinStreakController.StateOf(chest.Number), $"{chest.Number * WinStreak.StepsPerChest}",
                    () => streak.ClaimRewards(chest), chest.Kind);
        }
    }
}
