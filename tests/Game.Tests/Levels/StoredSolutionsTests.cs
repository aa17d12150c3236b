/*
 * Replays the stored moves of all levels on BoardState alone, without a scene or time. A level
 * counts as lost if a drop is impossible or the board is not won after the last one.
 */
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Tests.Board;

namespace CoachHop.Game.Tests.Levels;

/// <summary>Every level that ships can be won: its stored drops are played on the board's rules.</summary>
public class StoredSolutionsTests
{
    [Fact]
    public void Every_stored_solution_wins_its_level()
    {
        var content = new Content();
        var lost = new List<string>();
        var count = 0;
        foreach (var text in content.Texts("Levels"))
        {
            if (content.Text(text.Path, ".moves") is not { } moves)
                continue;
            count++;
            var design = RecordJson.Read<LevelDesign>(text.Text)!;
            var board = new BoardState(Vehicles.Shipped[design.seatPanelNumber], design);
            board.Settle();
            // All stops at the first impossible drop, so later moves are not tried on a wrong
            // board.
            if (!moves.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).All(move => Drop(board, move)) || !board.IsWon)
                lost.Add(text.Path);
        }
        Assert.Empty(lost);
        // Without this minimum, the test would also pass if no moves were found.
        Assert.True(count >= 400, $"Only {count} levels have a stored solution.");
    }

    static bool Drop(BoardState board, string move)
    {
        var cells = move.Split('>');
        var (seat, to) = (board.SeatAt(int.Parse(cells[0])), int.Parse(cells[1]));
        // For "5>12", there must be a movable seat at cell 5, and bit 12 must be set in its reach.
        if (seat < 0 || !board.Seat(seat).CanBePickedUp || (board.Reach(seat) & Vehicle.Bit(to)) == 0)
            return false;
        board.Move(seat, to);
        board.Settle();
        return true;
    }
}
