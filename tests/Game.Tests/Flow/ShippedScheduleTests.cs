/*
 * Opens the menu with the shipped content and checks the chosen level: its difficulty, its number
 * of vehicles and the arrival of announced special vehicles. No table is replaced here, so changes
 * to the shipped levels can make these tests fail.
 */
using CoachHop.Board;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Flow;

/// <summary>Which levels the menu chooses with the tables and settings that ship with the game.</summary>
public sealed class ShippedScheduleTests
{
    [Theory]
    [InlineData(LevelDifficulty.Normal, 9, 19, 24)]
    [InlineData(LevelDifficulty.Hard, 25, 35)]
    [InlineData(LevelDifficulty.VeryHard, 29, 39)]
    public void Hard_levels_begin_at_level_25_and_very_hard_ones_at_level_29(LevelDifficulty difficulty, params int[] levels)
    {
        foreach (var level in levels)
        {
            // Each level gets a new world, so nothing stored for one level can influence the next.
            using var game = new MenuWorld();
            game.OpenMenu(level);
            Assert.Equal((level, difficulty), (LevelSchedule.LevelNumber, LevelSchedule.Difficulty));
        }
    }

    [Theory]
    [InlineData(35, 1)]
    [InlineData(36, 3)]
    [InlineData(37, 1)]
    public void Level_36_has_three_vehicles_and_the_levels_around_it_have_one(int level, int vehicles)
    {
        using var game = new MenuWorld();
        game.OpenMenu(level);
        game.WaitForTouch();
        game.Test.Run(1);

        game.Test.Tap("Play");
        game.Test.RunUntil(() => Manager.instance is { seatPanel: not null }, 5, "The level");

        // The vehicle that is being filled isn't among the waiting ones, hence the 1: level 36 has
        // two waiting.
        Assert.Equal(vehicles, 1 + Manager.instance!.WaitingVehicles.Count);
        // Each vehicle adds at least 40 seconds, so level 36 needs 120 or more.
        Assert.True(StagedLevelControl.instance!.levelTime >= 40 * vehicles);
    }

    /// <summary>
    /// Plays the last ordinary levels, then the Champions League, and then the levels that fill the time until new ones are added.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    public void A_special_vehicle_arrives_in_the_level_for_which_it_was_announced(int winsInLeague)
    {
        using var game = new MenuWorld();
        game.Stored.SetInt("NEW_LEVEL", 1331);
        game.OpenMenu(1331);
        var arrived = 0;
        Win(20);
        // Win ends with MoveOn, so the level after it is chosen here, before the league starts.
        LevelSchedule.Choose();
        ChampionsManager.StartMasterLeague();
        Win(winsInLeague);
        ChampionsManager.StopMasterLeague();
        Win(40);
        // The lower limit matters most: without any announcements, the check inside Win would
        // never run and the test would prove nothing.
        Assert.InRange(arrived, 10, 60);

        void Win(int levels)
        {
            // The expectation starts empty in each call, so an announcement isn't carried across
            // the start or end of the league.
            for (int? expected = null; levels > 0; levels--)
            {
                LevelSchedule.Choose();
                var designs = StagedLevelControl.instance!.gameIdList.Select(id => LevelManager.instance!.GetLevelData(id)!);
                if (expected is { } number)
                    Assert.Contains(designs, design => design.seatPanelNumber == number);
                var (vehicle, done, needed) = LevelSchedule.CountVehicleWin();
                // With vehicle 7 and 4 of 4 wins done, the next round must find a design with
                // vehicle 7. With 3 of 4 wins, or vehicle -1, nothing is expected.
                expected = vehicle >= 0 && done >= needed ? vehicle : null;
                arrived += expected == null ? 0 : 1;
                LevelSchedule.MoveOn();
            }
        }
    }
}
