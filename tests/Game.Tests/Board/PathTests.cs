/*
 * Tests the search for a way from the door to a seat, in its current form and in the older one
 * that UsesOldPathFinding selects. Fixed examples show where the two differ. On random boards, the
 * results of FindPath are compared with two plain searches written here: Search for the current
 * form and Wander for the older one. Paths are compared cell by cell as text, so among equally
 * short ways the choice must match too.
 */
using CoachHop.Board;

namespace CoachHop.Game.Tests.Board;

public class PathTests
{
    /// <summary>
    /// A path includes both the door and the target, and an empty one means that there is no way.
    /// The two searches go to cell 10 in equally many steps but turn at different cells.
    /// </summary>
    [Theory]
    [InlineData(false, 4, "0,4", "4 red")]
    [InlineData(false, 0, "0", "0 red")]
    [InlineData(false, 10, "", "10 red", "0 blue")]
    [InlineData(false, 10, "0,4,5,6,10", "10 red")]
    [InlineData(true, 10, "0,1,2,6,10", "10 red")]
    [InlineData(false, 18, "", "18 red", "15 blue triple", "17 blue", "19 blue")]
    public void A_path_leads_from_the_door_to_the_seat(bool old, int target, string path, params string[] seats)
    {
        var board = TestBoard.Build("red", seats);
        board.UsesOldPathFinding = old;
        Assert.Equal(path, Find(board, target));
    }

    [Fact]
    public void Only_the_older_path_search_goes_through_walls()
    {
        // The wall stands between cells 1 and 2. The current search goes around it through the
        // second row, while the older one walks straight through.
        var design = TestBoard.Design("red", "2 red t2");
        var board = TestBoard.Build(design, ".|.1", "...");
        Assert.Equal("0,3,4,5,2", Find(board, 2));
        board.UsesOldPathFinding = true;
        Assert.Equal("0,1,2", Find(board, 2));
    }

    /// <summary>
    /// Compares the path search with a simple one on random boards. The simple search always goes on from the cell whose distances to both
    /// ends of the path have the smallest sum. Among equal cells, it takes the one that was found first.
    /// </summary>
    [Fact]
    public void The_path_search_finds_the_same_paths_as_a_simple_search()
    {
        var random = new Random(2);
        for (var round = 0; round < 500; round++)
        {
            var vehicle = Vehicles.Shipped[random.Next(20)];
            var board = new BoardState(vehicle, TestBoard.Random(vehicle, random, random.Next(5, 30)));
            for (var cell = 0; cell < vehicle.CellCount; cell++)
                if (board.SeatAt(cell) >= 0)
                {
                    Assert.Equal(string.Join(',', Search(board, cell)), Find(board, cell));
                    // The flag is set on a copy so that the board keeps using the current search
                    // for the cells that follow.
                    var old = board.Copy();
                    old.UsesOldPathFinding = true;
                    // Without walls, both searches must agree on whether there is a way, even if
                    // they choose different ones. With walls they may not, because the older one
                    // ignores them.
                    if (vehicle.WalledCells == 0)
                        Assert.Equal(Find(board, cell) == "", Find(old, cell) == "");
                }
        }
    }

    /// <summary>
    /// The older path search doesn't return to a cell that turned out to be a dead end. This test compares it with its first version, which
    /// did return to such cells.
    /// </summary>
    [Fact]
    public void The_older_path_search_finds_the_same_paths_as_its_first_version()
    {
        var random = new Random(8);
        var vehicle = Vehicles.Draw("...1", "....", "....", "....");
        for (var round = 0; round < 1000; round++)
        {
            var board = new BoardState(vehicle, TestBoard.Random(vehicle, random, random.Next(1, 8))) { UsesOldPathFinding = true };
            for (var cell = 1; cell < vehicle.CellCount; cell++)
                if (board.SeatAt(cell) is var seat and >= 0)
                {
                    List<int> path = [];
                    var four = board.Seat(seat).Shape == SeatShape.Four;
                    Wander(board, cell, board.Seat(seat).Facing, four, path);
                    // Wander starts at the seat, so its path has to be turned round. AsEnumerable
                    // picks the Reverse that returns a sequence instead of the one that reverses
                    // the list in place.
                    Assert.Equal(string.Join(',', path.AsEnumerable().Reverse()), Find(board, cell));
                }
        }
    }

    /// <summary>
    /// Goes from the seat towards the door, depth first, and keeps the current trail in the path.
    /// At a dead end it takes its own cell off again, so a failed search leaves the path empty,
    /// just as Find gives an empty text.
    /// </summary>
    static bool Wander(BoardState board, int cell, int facing, bool overBack, List<int> path)
    {
        path.Add(cell);
        if (cell == board.DoorCell(0))
            return true;
        var backrestSide = Sides.BackrestSide(facing);
        List<Side> sides = [.. Enum.GetValues<Side>().Where(side => side != backrestSide)];
        // The side of the backrest is tried last. On the first cell it's left out unless the seat
        // is a four-seat piece, and on later cells it's allowed, because only the seat itself has
        // a back in the way.
        if (overBack)
            sides.Add(backrestSide);
        foreach (var next in sides.Select(side => board.Vehicle.Neighbour(cell, side)))
            if (next >= 0 && (board.FreeCells >> next & 1) != 0 && !path.Contains(next) && Wander(board, next, facing, true, path))
                return true;
        path.RemoveAt(path.Count - 1);
        return false;
    }

    static string Find(BoardState board, int cell)
    {
        // FindPath writes the cells into the buffer and returns how many there are, so only that
        // part of it is valid.
        Span<byte> path = stackalloc byte[64];
        return string.Join(',', path[..board.FindPath(0, cell, path)].ToArray());
    }

    static List<int> Search(BoardState board, int end)
    {
        var vehicle = board.Vehicle;
        var start = board.DoorCell(0);
        if (start == end)
            return [start];
        if (board.SeatAt(start) >= 0)
            return [];
        var seat = board.Seat(board.SeatAt(end));
        var previous = new Dictionary<int, int>();
        List<int> open = [start], closed = [];
        while (open.Count > 0)
        {
            // OrderBy is stable, so among equal sums the cell that was added first comes out. The
            // order of the sides in the loop below therefore decides between equally good ways.
            var current = open.OrderBy(cell => vehicle.Distance(start, cell) + vehicle.Distance(end, cell)).First();
            open.Remove(current);
            closed.Add(current);
            foreach (var side in new[] { Side.Right, Side.Left, Side.Front, Side.Behind })
            {
                var next = vehicle.Neighbour(current, side);
                // A wall is stored with the cell on its left. A step to the right looks at the
                // current cell and a step to the left at the next one; steps to the front or back
                // aren't checked.
                var wall = side == Side.Left ? next : current;
                if (next < 0 || side is Side.Left or Side.Right && (vehicle.WalledCells >> wall & 1) != 0)
                    continue;
                if ((board.FreeCells >> next & 1) != 0 && !closed.Contains(next))
                {
                    // The predecessor is replaced even if the cell is already open. On an empty
                    // van with a seat in 10, cell 5 is first reached from 1 and then from 4, and
                    // cell 6 from 2 and then from 5, which gives 0,4,5,6,10.
                    previous[next] = current;
                    if (!open.Contains(next))
                        open.Add(next);
                }
                else if (next == end
                    && (seat.Shape == SeatShape.Four || vehicle.Neighbour(end, Sides.BackrestSide(seat.Facing)) != current))
                {
                    // The target holds a seat and is never free, so it's handled apart from the
                    // open cells. The way back follows the predecessors up to the door, which has
                    // none.
                    List<int> path = [end];
                    for (var cell = current; cell != start; cell = previous[cell])
                        path.Insert(0, cell);
                    return [start, .. path];
                }
            }
        }
        return [];
    }
}
