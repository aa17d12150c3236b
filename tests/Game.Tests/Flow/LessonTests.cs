using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tests.Flow;

/// <summary>Lessons for players who don't wait for them.</summary>
public sealed class LessonTests : IDisposable
{
    readonly MenuWorld game = new();

    public LessonTests() => game.OpenMenu();

    public void Dispose() => game.Dispose();

    static MenuSign Add(string id) => MenuSigns.Add(id, Icon.Bus, Tone.Blue, () => { });

    /// <summary>The gauges still fill whenever he taps.</summary>
    [Fact]
    public void Whoever_always_goes_on_before_a_lesson_can_begin_reads_every_third_one()
    {
        var visits = "";
        for (var visit = 0; visit < 7; visit++)
        {
            game.Test.Open("Main");
            game.Popups.AddGauge(() => game.Popups.Hold(9));
            game.Popups.AddFunction(() => visits += "nothing to learn, ", MenuTurn.Lesson);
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
            game.Test.Frame();
            visits += game.Scene + "\n";
        }
        Assert.Equal("Game\nGame\nnothing to learn, a lesson, Game\nGame\nGame\nnothing to learn, a lesson, Game\nGame\n", visits);
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void The_key_that_begins_a_level_leads_past_the_lesson_that_comes_first(Key key)
    {
        Lessons.Missed = 2;
        game.Popups.AddGauge(() => game.Popups.Hold(9));
        Add("race").Introduce("RaceSeen", "Race against others!");
        foreach (var (scene, isLesson) in ((string, bool)[])[("Main", true), ("Main", false), ("Game", false)])
        {
            game.Test.Run(0.7);
            game.Test.Hit(key);
            Assert.Equal((scene, isLesson), (game.Scene, TutorialPanel.IsPlaying));
        }
    }

    /// <summary>Whoever plays one level a run would never get to know anything else.</summary>
    [Fact]
    public void What_comes_in_every_run_leaves_the_first_visit_to_what_is_new()
    {
        foreach (var text in (string[])["Race against others!", "Keys unlock its prizes!"])
        {
            game.Test.Open("Main");
            Add("pass").Remind("Keys unlock its prizes!");
            Add("race").Introduce("RaceSeen", "Race against others!");
            game.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 1);
            Assert.True(game.Test.Reads(text));
            game.Test.Run(0.5);
            game.Test.Tap(new Vector2(0, -900));
            game.Test.Frame();
        }
    }

    [Fact]
    public void A_sign_of_which_a_lesson_speaks_moves_with_the_window()
    {
        var sign = Add("race");
        sign.Introduce("RaceSeen", "Race against others!");
        game.Test.RunUntil(() => TutorialPanel.HasLifted, atMost: 1);
        game.Test.World.View.Resize(1600, 700);
        game.Test.Run(0.5);
        var (during, isLifted) = (sign.Owner.Position, TutorialPanel.HasLifted);
        TutorialPanel.instance.HideAll();
        game.Test.Run(0.5);
        Assert.Equal((sign.Owner.Position, true), (during, isLifted));
    }
}
