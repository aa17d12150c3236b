/*
 * Changes copies of shipped levels and checks whether Twins.Key still gives the same key as for
 * the unchanged level. Each step hands IsTwin one change, which it applies to a fresh copy. The
 * steps share the variable `shipped`, so their order matters.
 */
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Levels.Tests;

public class TwinsTests
{
    [Fact]
    public void A_changed_level_counts_as_the_same_puzzle_only_if_it_plays_the_same()
    {
        const int WithHatch = 1727, WithTwoDoors = 1021;
        var library = new LevelLibrary();
        var shipped = library.Levels[WithHatch].Design;
        var below = shipped.holeObstacles[0].affectedSeatAreaNumbers[0];

        Assert.False(IsTwin(level => level.holeObstacles[0].blockSettings.colorCounts.Find(color => color.count > 0)!.count++));
        Assert.False(IsTwin(level => Block(level, 0)));
        Assert.True(IsTwin(level => Block(level, below)), "The hatch frees that cell.");
        Assert.False(IsTwin(level => level.seatData.Find(seat => seat.doubleSeat)!.transparentSeat = true));
        Assert.True(IsTwin(level =>
        {
            // Seats, passengers and the hatch's counts must all shift by the same rule, or their
            // colours would no longer match each other.
            level.seatData.ForEach(seat => seat.colorNumber = Next(seat.colorNumber));
            level.customerSiralistesi.ForEach(passenger => passenger.customerSiralistesi = Next(passenger.customerSiralistesi));
            level.holeObstacles[0].blockSettings.colorCounts.ForEach(color => color.colorIndex = Next(color.colorIndex));
        }), "Only its colours are others.");

        Assert.False(IsTwin(level => level.customerSiralistesi[^1].id = CustomerF.Covered));
        Assert.True(IsTwin(level => level.customerSiralistesi[0].id = CustomerF.Covered), "Who heads the line is seen.");

        // IsTwin reads this variable at each call, so from here on it compares with the level that
        // has two doors.
        shipped = library.Levels[WithTwoDoors].Design;
        Assert.False(IsTwin(level =>
        {
            level.customerSiralistesi2.Insert(0, level.customerSiralistesi[^1]);
            level.customerSiralistesi.RemoveAt(level.customerSiralistesi.Count - 1);
        }));

        bool IsTwin(Action<LevelDesign> change)
        {
            // Writing and reading the design as JSON gives a separate copy, so no change reaches
            // the library's level.
            var level = RecordJson.Read<LevelDesign>(RecordJson.Write(shipped))!;
            change(level);
            return Key(level) == Key(shipped);
        }

        string Key(LevelDesign level) => Twins.Key(level, library.Vehicles[level.seatPanelNumber]);

        static void Block(LevelDesign level, int cell) => level.seatAreaSettings.Add(new() { seatAreaNumber = cell, isBlocked = true });
        // Maps 0 to 6 one-to-one, such as 5 to 1, so different colours stay different.
        static int Next(int color) => (color + 3) % 7;
    }
}
