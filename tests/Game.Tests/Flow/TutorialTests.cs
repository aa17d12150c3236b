/*
 * Checks how lessons guide the player: the panel that lifts buttons, the hand that shows a move,
 * and the pages that introduce new kinds of seats. Most tests play a level through the finger of
 * the base class and compare seats before and after a move. A lesson has to block everything
 * except what it shows, and to leave no trace when it ends, so the tests try a forbidden action
 * first and the permitted one afterwards.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Play;

namespace CoachHop.Game.Tests.Flow;

public sealed class TutorialTests : FingerTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_lesson_lifts_the_buttons_that_it_explains_and_puts_them_back_unchanged(bool isEndedByKey)
    {
        finger.Play(4);
        var taps = new List<string>();
        var canvas = Ui.Canvas("Lesson", Layer.Flights);
        var row = Ui.Row(canvas).At(0, 400);
        // A name in taps proves that the touch reached the button itself and wasn't stopped by the
        // lesson.
        SceneObject Button(string name, SceneObject parent) => Ui.Button(parent, name, Tone.Blue, () => taps.Add(name), 200).Owner;
        SceneObject[] buttons = [Button("One", row), Button("Two", row), Button("Three", row), Button("Hidden", canvas)];
        // Starts inactive, because the lesson has to switch it on for its step and off again
        // afterwards.
        buttons[3].IsActive = false;
        Test.Run(0.1);
        // ToList is needed to read the state now. A lazy query would run only at the comparison,
        // and compare the later state with itself.
        var before = buttons.Select(Describe).ToList();

        var ended = new List<string>();
        TutorialPanel.instance.ShowUITutorial(new()
        {
            TutorialStepDatas =
            {
                new()
                {
                    TutorialObjects = [buttons[3], buttons[1]], HandTarget = buttons[1], PanelTarget = buttons[1], PanelText = "Tap here!",
                    NextStepCondition = () => taps.Contains("Two"), OnStepComplete = () => ended.Add("first")
                },
                new() { ArrowTarget = buttons[0], IsArrowAnim = true }
            },
            OnTutorialComplete = () => ended.Add("all")
        });
        Test.Run(0.5);
        Assert.True(buttons[3].IsActiveInTree);
        // This button isn't among the TutorialObjects of the step, so the tap must be swallowed.
        Test.Tap(buttons[0]);
        Assert.Empty(taps);
        // The tap has two effects: the button reacts, and its name in taps fulfils the
        // NextStepCondition.
        Test.Tap(buttons[1]);
        Test.Run(0.5);
        Assert.Equal(["first"], ended);
        // The second step lifts no buttons, so everything must be back by now, including the place
        // of "Two" between its neighbours.
        Assert.Equal(before, buttons.Select(Describe));

        // The second step has no condition of its own, so Escape or a tap on an empty place ends
        // it, and with it the lesson.
        if (isEndedByKey)
            Test.Hit(Key.Escape);
        else
            Test.Tap(new Vector2(0, -300));
        Test.Run(0.5);
        Assert.Equal(["first", "all"], ended);
        Assert.False(Ui.IsAnyPageOpen);
        Test.Tap(buttons[2]);
        Assert.Equal(["Two", "Three"], taps);
    }

    /// <summary>
    /// Tuples compare by value, so a difference in parent, order, activity, place, scale or size
    /// makes the test fail.
    /// </summary>
    static (SceneObject?, int, bool, Vector3, Vector3, Vector2) Describe(SceneObject it) =>
        (it.Parent, it.SiblingIndex, it.IsActive, it.Position, it.LocalScale, it.Box!.Size);

    [Fact]
    public void Only_the_seat_under_the_hand_can_be_moved_at_the_start_of_the_first_level()
    {
        Test.World.Preferences.SetInt("LEVEL", 1);
        finger.Play(1);
        Assert.Equal((0, 1), HandHint.ReadFirstMove(1));
        var other = finger.Panel.Seats[^1];
        var home = other.seatNumber;
        var beside = other.seatNumber + 1;
        // The same move succeeds at the end of the test, so it is the lesson that stops it here
        // and not an occupied cell.
        finger.Move(home, beside);
        Assert.Equal(home, other.seatNumber);
        Assert.NotNull(TutorialManager.instance);

        // The move that the hand shows, from cell 0 to cell 1, ends the lesson and frees the other
        // seats.
        finger.Move(0, 1);
        Assert.Null(TutorialManager.instance);
        finger.Move(home, beside);
        Assert.Equal(beside, other.seatNumber);
    }

    [Fact]
    public void The_lesson_on_colour_tiles_accepts_only_the_move_that_the_hand_shows()
    {
        Test.World.Preferences.SetInt("LEVEL", 2);
        finger.Play(24);
        HandTutorial.instance!.PlayAnimation();
        var move = Assets.HandTutorial.handTutorialDataList[0];
        var seat = finger.Panel.seatAreaList[move.startTile].activeSeat!;
        // The reachable cells are the bits of one number: cell 3 is reachable if bit 3 is set.
        // Choosing such a cell, other than the target, makes sure that only the lesson can refuse
        // the move.
        var other = Enumerable.Range(0, 30)
            .First(cell => cell != move.endTile && (finger.Board.FindReachableCells(seat.Number) >> cell & 1) != 0);

        finger.Move(move.startTile, other);
        // The seat is back on its first cell, and the lesson goes on.
        Assert.Equal((move.startTile, true), (seat.seatNumber, HandTutorial.instance.isTutorialActive));
        Assert.False(UIManager.instance!.oyunBasladi);
        finger.Move(move.startTile, move.endTile);
        Assert.Equal((move.endTile, false), (seat.seatNumber, HandTutorial.instance.isTutorialActive));
    }

    [Fact]
    public void The_path_that_the_hand_shows_leads_the_seat_past_the_others()
    {
        finger.Play(24);
        HandTutorial.instance!.PlayAnimation();
        var hand = Test.World.Find<HandHint>()!;
        var camera = Test.World.Find<Camera>()!;
        var seat = finger.Panel.seatAreaList[hand.StartTile].activeSeat!;

        Test.Press(hand.PointAt(finger.Panel, camera, 0));
        // Follows the path in steps of a twentieth, because a jump straight to the end would not
        // test the way around the other seats.
        for (var part = 0.05f; part < 1; part += 0.05f)
            Test.MoveTo(hand.PointAt(finger.Panel, camera, part), 0.06);
        Test.Run(0.25);
        Test.Release();
        Assert.Equal(hand.EndTile, seat.seatNumber);
    }

    /// <summary>Opens the shipped levels in which, according to the settings, new kinds of seats are introduced.</summary>
    [Fact]
    public void New_kinds_of_seats_are_introduced_once_while_the_level_is_paused()
    {
        using var game = new MenuWorld();
        game.OpenMenu();
        // Boosters have introductions of their own, which are skipped here.
        for (var slot = 0; slot < 6; slot++)
            game.Stored.SetInt($"Booster_{slot}", 1);
        StoredPreferencesManager.SetRocketBoosterTutorialShown(true);
        // Marked as not yet shown, so that the page about locked seats can appear in its first
        // round.
        StoredPreferencesManager.SetLockedSeatTutorialShown(false);
        var levels = RemoteManager.instance!.obstacleSettings;
        (string, ObstacleTypeData)[] introductions =
        [
            ("Grey seats", levels.greySeat), ("Locked seats", levels.lockedSeat),
            ("Rocket seats", levels.rocketSeat), ("Zipper seats", levels.zipperSeat),
            ("First class", levels.vipSeat), ("Hatches", levels.seatHatch),
            ("Frozen seats", levels.iceSeat), ("Triple seats", levels.tripleSeat),
            ("Colour tiles", levels.coloredTile),
        ];
        foreach (var (title, level) in introductions)
            for (var round = 0; round < 2; round++)
            {
                // The level number and the design are both set before the scene opens, since the
                // introduction belongs to this pair.
                game.Stored.SetInt("LEVEL", level.startLevel);
                StagedLevelControl.instance!.SetGameData([level.originalID], 100);
                game.Test.Open("Game");
                game.Test.Run(1.5);
                var isOpen = Ui.TopPage?.Title!.Text == title;
                // The first round must show the page and the second must not, except for the
                // colour tiles, which are explained each time. The title stands in both tuples so
                // that a failure names the kind of seat.
                Assert.Equal((title, round == 0 || title == "Colour tiles"), (title, isOpen));
                if (!isOpen)
                    continue;
                Assert.True(Manager.instance!.gamePaused);
                game.Test.Tap("Got it!");
                Assert.False(Manager.instance.gamePaused);
            }
        // The colour tiles come last in the list, and closing their page leaves the lesson with
        // the hand running.
        Assert.True(HandTutorial.instance!.isTutorialActive);
    }
}
