/*
 * Plays one game through twenty levels, going from level to win to menu and back by Play, and
 * checks the stored progress at each stop. Finger supplies the taps and drags and solves each
 * level from the moves stored beside it. Along the way the loop collects weak references to both
 * scenes and the number of objects in each menu, which are compared at the end to show that
 * nothing piles up.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Play;

namespace CoachHop.Game.Tests.Flow;

public sealed class ManyLevelsTests
{
    const int Levels = 20;

    /// <summary>Plays from the very first start on, with taps and drags only.</summary>
    [Fact]
    public void A_new_player_wins_twenty_levels_in_a_row()
    {
        using var finger = new Finger();
        var test = finger.Test;
        var stored = finger.Test.World.Preferences;
        List<WeakReference> left = [];
        List<int> objects = [];

        for (var level = 1; level <= Levels; level++)
        {
            test.RunUntil(() => Manager.instance is { seatPanel: not null }, atMost: 5, $"Level {level}");
            // A heart is held back while a level is played and returned by the win, so 4 are
            // stored here and 5 after it. Level 1 costs none.
            Assert.Equal((level, level == 1 ? 5 : 4), (LevelManager.CurrentLevel, stored.GetInt("Heart")));
            Assert.Equal(1, stored.GetInt("was_level_ongoing"));
            var coins = stored.GetFloat("Player_Money");
            left.Add(new(Manager.instance));

            finger.Listen();
            test.RunUntil(() => finger.Manager is { gamePaused: false, busMoving: false }, atMost: 10, "A level to play");
            finger.Solve(test.World.Content.ReadText($"Levels/{finger.Manager.levelNumber}", ".moves")!);
            test.RunUntil(() => Ui.IsAnyPageOpen, atMost: 10, $"The win of level {level}");
            // The reward is read while the win page is open, and added to the coins noted before
            // the level.
            var reward = UIManager.instance!.odulParasi;
            Assert.Equal((level + 1, 5, coins + reward), (stored.GetInt("LEVEL"), stored.GetInt("Heart"), stored.GetFloat("Player_Money")));

            test.Run(2);
            test.Tap("Continue");
            test.RunUntil(() => MainControl.instance is { IsStarted: true }, atMost: 8, "The menu");
            test.RunUntil(() => test.World.Touch.IsEnabled, atMost: 3, "A menu that can be touched");
            test.Run(1);
            if (TutorialPanel.IsPlaying)
            {
                // The menu explains a new sign. A tap anywhere closes the explanation.
                test.Tap(new Vector2(0, -700));
                test.Run(1);
            }
            Assert.Equal((level + 1, coins + reward), (LevelSchedule.LevelNumber, IAPController.Instance!.Money));
            Assert.Equal(0, stored.GetInt("was_level_ongoing"));
            left.Add(new(MainControl.instance));
            // Counted after any lesson has closed and before Play leaves the menu, so that each
            // round measures the same state.
            objects.Add(test.World.Scenes.All.SelectMany(scene => scene.Objects).Sum(Count));
            test.Tap("Play");
        }

        Assert.InRange(objects[0], 20, 500);
        Assert.All(objects, count => Assert.Equal(objects[0], count));
        GC.Collect();
        // Two references per level make 40, of which at most 3 may survive the collection. A scene
        // that something still holds on to would raise the number at each level.
        Assert.InRange(left.Count(scene => scene.IsAlive), 0, 3);
    }

    /// <summary>
    /// Counts the objects of a scene. New signs in the menu, and what explains them, aren't counted, as they come with the player's level.
    /// </summary>
    static int Count(SceneObject it) =>
        it.Get<MenuSign>() != null || it.Get<TutorialPanel>() != null ? 0 : 1 + it.Children.Sum(Count);
}
