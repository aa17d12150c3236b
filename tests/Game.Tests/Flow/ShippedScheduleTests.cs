using CoachHop.Game.Board;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Flow;

/// <summary>The tables and settings that ship with the game, as the menu plays them.</summary>
public sealed class ShippedScheduleTests
{
    [Theory]
    [InlineData(35, 1)]
    [InlineData(36, 3)]
    [InlineData(37, 1)]
    public void Some_levels_send_three_vehicles(int level, int vehicles)
    {
        using var game = new MenuWorld();
        game.OpenMenu(level);
        game.WaitForTouch();
        game.Test.Run(1);

        game.Test.Tap("Play");
        game.Test.RunUntil(() => Manager.instance is { seatPanel: not null }, 5, "The level");

        Assert.Equal(vehicles, 1 + Manager.instance!.WaitingVehicles.Count);
        Assert.True(StagedLevelControl.instance!.levelTime >= 40 * vehicles);
    }
}
