using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Play;

/// <summary>Plays the whole game at random, like a small child: taps buttons anywhere, and drags all over the board.</summary>
public sealed class RandomPlayTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    TestWorld Test => game.Test;

    /// <summary>No error is logged, no level waits without telling the player why, and neither lives nor coins fall below 0.</summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(9, 2)]
    [InlineData(27, 3)]
    [InlineData(36, 4)]
    [InlineData(60, 5)]
    public void The_game_goes_on_whatever_the_player_taps_and_drags(int level, int seed)
    {
        var random = new Random(seed);
        game.OpenMenu(level);
        game.Stored.SetFloat("Player_Money", 4000);
        var held = 0.0;
        for (var step = 0; step < 300; step++)
        {
            if (UIManager.instance is { oyunBasladi: true, totalSeconds: > 5 } clock && random.Next(20) == 0)
                clock.SetTime(5);
            var at = random.Next(2) == 0 ? AnyButton(random) : new Vector2(random.Next(-520, 520), random.Next(-600, 700));
            if (random.Next(2) == 0)
                Test.Drag(at, at + new Vector2(random.Next(-300, 300), random.Next(-300, 300)));
            else
                Test.Tap(at);
            var wait = random.Next(4) * 0.25;
            Test.Run(wait);

            held = IsHeldByNothing ? held + wait : 0;
            Assert.InRange(held, 0, 5);
            Assert.InRange(game.Hearts.Count, 0, 5);
            Assert.True(IAPController.Instance!.Money >= 0);
        }
    }

    Vector2 AnyButton(Random random)
    {
        var touch = Test.World.Touch;
        var buttons = Test.World.FindAll<Button>().Where(it => it.CanBeUsed)
            .Where(it => touch.HitsAt(Test.CentreOf(it.Owner)) is [var top, ..] && top == it).ToList();
        return buttons.Count == 0 ? default : Test.CentreOf(buttons[random.Next(buttons.Count)].Owner);
    }

    /// <summary>Whether the level is stopped although there is no page, lesson or armed booster that the player could finish.</summary>
    bool IsHeldByNothing => Manager.instance is { ArmedBooster: < 0 } level && (level.gamePaused || level.gameEnd)
        && !Test.World.FindAll<Page>().Any(panel => panel.IsOpen) && !TutorialPanel.IsPlaying;
}
