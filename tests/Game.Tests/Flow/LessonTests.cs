/*
 * Opens the menu, gives its signs lessons and checks when a lesson opens, which one comes first
 * and what closes it. Introduce offers a lesson under a key that marks it as seen, while Remind
 * offers one that may come back. Whether a lesson is on is read from TutorialPanel's static
 * members, and the queue in Popups decides when it gets its turn. The constructor opens the menu
 * before each test.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tests.Flow;

/// <summary>Lessons about menu signs, the buttons in the menu that lead to events and offers.</summary>
public sealed class LessonTests : IDisposable
{
    readonly MenuWorld game = new();

    public LessonTests() => game.OpenMenu();

    public void Dispose() => game.Dispose();

    static MenuSign Add(string id) => MenuSigns.Add(id, Icon.Bus, Tone.Blue, () => { });

    /// <summary>At each visit to the menu, the player taps Play while gauges are still filling.</summary>
    [Fact]
    public void A_lesson_opens_on_every_third_visit_of_a_player_who_always_taps_Play_early()
    {
        var visits = "";
        for (var visit = 0; visit < 7; visit++)
        {
            game.Test.Open("Main");
            // Nine seconds of delay outlast the one second before the tap, so Play is tapped while
            // the queue is still held up.
            game.Popups.AddAnimation(() => game.Popups.DelayPopups(9));
            game.Popups.AddFunction(() => visits += "nothing to learn, ", PopupOrder.Lesson);
            // The key differs at each visit, so the lesson stays new and only the number of visits
            // decides whether it opens.
            Add("race").Introduce($"Seen {visit}", "Race against others!");
            game.Test.Run(1);
            game.Test.Tap("Play");
            if (TutorialPanel.IsPlaying)
            {
                visits += "a lesson, ";
                game.Test.Run(0.5);
                game.Test.Tap(new Vector2(0, -900));
                game.Test.Run(0.5);
                game.Test.Tap("Play");
            }
            game.Test.RunFrame();
            visits += game.Scene + "\n";
        }
        // Visits count from 0: the lesson comes at visits 2 and 5, each after two visits without
        // one, and the count starts again after it.
        Assert.Equal("Game\nGame\nnothing to learn, a lesson, Game\nGame\nGame\nnothing to learn, a lesson, Game\nGame\n", visits);
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void Enter_and_Space_first_open_a_due_lesson_then_close_it_and_then_start_the_level(Key key)
    {
        // With two missed visits already counted, the lesson is due at the first key press.
        Lessons.MissedVisits = 2;
        game.Popups.AddAnimation(() => game.Popups.DelayPopups(9));
        Add("race").Introduce("RaceSeen", "Race against others!");
        foreach (var (scene, isLesson) in ((string, bool)[])[("Main", true), ("Main", false), ("Game", false)])
        {
            game.Test.Run(0.7);
            game.Test.Hit(key);
            Assert.Equal((scene, isLesson), (game.Scene, TutorialPanel.IsPlaying));
        }
    }

    /// <summary>If reminders came first, players who see the menu only once in each run of the game would never get a new lesson.</summary>
    [Fact]
    public void A_new_lesson_opens_before_a_reminder_that_comes_in_every_run()
    {
        // In the first round the new lesson wins although the reminder was added first; in the
        // second, RaceSeen is stored, so the reminder gets its turn.
        foreach (var text in (string[])["Race against others!", "Keys unlock its prizes!"])
        {
            game.Test.Open("Main");
            Add("pass").Remind("Keys unlock its prizes!");
            Add("race").Introduce("RaceSeen", "Race against others!");
            game.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 1);
            Assert.True(game.Test.ShowsText(text));
            game.Test.Run(0.5);
            game.Test.Tap(new Vector2(0, -900));
            game.Test.RunFrame();
        }
    }

    [Fact]
    public void A_menu_sign_that_a_lesson_points_at_moves_to_its_new_position_when_the_window_changes()
    {
        var sign = Add("race");
        sign.Introduce("RaceSeen", "Race against others!");
        game.Test.RunUntil(() => TutorialPanel.HasLifted, atMost: 1);
        game.Test.World.View.Resize(1600, 700);
        game.Test.Run(0.5);
        // The position is taken while the lesson still holds the sign, then compared with the one
        // the menu gives it afterwards. Without the check of isLifted, a lesson that had ended
        // early would pass unnoticed.
        var during = sign.Owner.Position;
        var isLifted = TutorialPanel.HasLifted;
        TutorialPanel.instance.HideAll();
        game.Test.Run(0.5);
        Assert.Equal((sign.Owner.Position, true), (during, isLifted));
    }
}
