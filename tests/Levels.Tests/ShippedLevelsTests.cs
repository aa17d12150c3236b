/*
 * Checks the shipped levels as puzzles: their solutions, their differences, their least number of
 * drops and their tiles. All tests share one library, which is loaded once, and build a new board
 * from a design wherever they play. The last two tests replay moves on such boards, which they
 * settle first.
 */
using System.Collections.Concurrent;
using System.Numerics;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Levels.Tests;

public class ShippedLevelsTests
{
    static readonly LevelLibrary library = new();

    [Fact]
    public void Every_design_is_free_of_faults_and_its_solution_wins()
    {
        // Several threads add faults at once, which an ordinary list wouldn't allow. Collecting
        // them lets one run report the faults of all levels.
        var faults = new ConcurrentBag<string>();
        Parallel.ForEach(library.Levels.Values, level =>
        {
            foreach (var fault in library.Faults(level))
                faults.Add($"{level.Design.ID}: {fault}");
        });

        Assert.Empty(faults);
        Assert.True(library.Levels.Count >= 400);
    }

    [Fact]
    public void No_two_designs_are_the_same_puzzle()
    {
        // Designs with an equal key are the same puzzle. The failure lists their IDs in groups,
        // such as "12 = 40".
        var twins = library.Levels.Values.GroupBy(level => Twins.Key(level.Design, library.Vehicles[level.Design.seatPanelNumber]))
            .Where(group => group.Count() > 1).Select(group => string.Join(" = ", group.Select(level => level.Design.ID)));

        Assert.Empty(twins);
    }

    /// <summary>A design that one or two drops solve is no puzzle. Only the first level is meant to be that easy.</summary>
    [Fact]
    public void Every_design_except_the_first_takes_at_least_three_drops()
    {
        var solver = new Solver(60);
        // The solver looks for a solution of at most two drops and returns null if there is none.
        // The test also fails if the first level needs more than two.
        Assert.Equal([1], library.Levels.Values.Where(level => solver.Solve(library.Build(level.Design), 2) is not null).Select(level => level.Design.ID));
    }

    /// <summary>
    /// A glass seat takes its colour from coloured tiles. Players can see this only if such a tile isn't covered at the start.
    /// </summary>
    [Fact]
    public void Every_design_with_a_glass_seat_has_a_coloured_tile_that_is_free_at_the_start()
    {
        // Free cells and tiles are compared as bits of one mask. A design is listed if none of its
        // coloured tiles is on a free cell, which includes a design that has no such tile.
        var riddles = library.Levels.Values.Select(level => level.Design).Where(design => design.seatData.Exists(seat => seat.transparentSeat))
            .Where(design => !design.coloredGridDatas.Exists(tile =>
                (library.Build(design).FreeCells & Vehicle.Bit(tile.seatNumber)) != 0));

        Assert.Empty(riddles.Select(design => design.ID));
    }

    [Fact]
    public void Random_games_show_that_a_level_can_become_impossible()
    {
        // In this level, other seats can completely enclose the two locked ones.
        var trap = RecordJson.Read<LevelDesign>("""
            {"seatPanelNumber":5,"customerSiralistesi":[{"customerSiralistesi":5},{"customerSiralistesi":2},{"customerSiralistesi":1},
            {"customerSiralistesi":5},{"customerSiralistesi":2},{"customerSiralistesi":5},{"customerSiralistesi":1},{"customerSiralistesi":1}],
            "seatData":[{"seatNumber":1,"doubleSeat":true,"colorNumber":1},{"seatNumber":18,"doubleSeat":true,"colorNumber":5},
            {"seatNumber":6,"isLocked":true,"colorNumber":2},{"seatNumber":4,"colorNumber":5},
            {"seatNumber":5,"isLocked":true,"colorNumber":1},{"seatNumber":13,"colorNumber":2}]}
            """)!;
        var board = library.Build(trap);
        // The level can be won at the start, so the dead end below comes from the moves alone.
        Assert.NotNull(new Solver().Solve(board));

        var moves = new CasualPlayer(1).FindDeadEnd(board, Maker.DeadEndGames);

        Assert.NotNull(moves);
        board.Settle();
        // The moves are played one after the other on the same board, so their order matters, and
        // each of them must be allowed.
        Assert.All(moves, move => Assert.True(move.Play(board)));
        Assert.False(board.IsWon);
        Assert.Null(new Solver(3000).Solve(board));
        // The counter-check: the same player finds no dead end in level 4 with the same number of
        // games.
        Assert.Null(new CasualPlayer(1).FindDeadEnd(library.Build(library.Levels[4].Design), Maker.DeadEndGames));
    }

    [Fact]
    public void The_first_level_is_won_wherever_the_seat_at_the_door_is_dropped()
    {
        var start = library.Build(library.Levels[1].Design);
        start.Settle();
        Assert.False(start.IsWon);
        var seat = start.SeatAt(0);

        // Visits each reachable cell except the seat's own cell 0. The last step clears the lowest
        // bit: 10100 gives cell 2, then 10000 gives cell 4, then the loop ends.
        for (var targets = start.FindReachableCells(seat) & ~Vehicle.Bit(0); targets != 0; targets &= targets - 1)
        {
            // A move changes the board, so each target starts from a copy.
            var board = start.Copy();
            Assert.True(new Move(0, BitOperations.TrailingZeroCount(targets)).Play(board));
            Assert.True(board.IsWon);
        }
    }
}
