using CoachHop.Pipes;

namespace CoachHop.Game.Tests.Pipes;

/// <summary>Turns pipes, and checks where the water runs then.</summary>
public class PipeStateTests
{
    /// <summary>
    /// A board on which blue water runs from the upper left corner to the lower right one. One arm of the branch on its way is a dead end.
    /// </summary>
    static PipeState Winding() => new(PipeSketch.Read(0,
        "B>┬ ┐ . . ",
        ". │ └ ─ ┐ ",
        ". ┘ . . │ ",
        ". . . . │ ",
        ". . . . b^"));

    [Fact]
    public void Water_runs_from_pipe_to_pipe_and_at_a_branch_into_both_arms()
    {
        var board = Winding();
        var events = board.Events = new();

        board.Advance(board.Times.Fill * 1.5);

        Assert.Equal(["Blue 1", "Blue 0.5", "Blue 0.5"], new[] { (1, 4), (1, 3), (2, 4) }.Select(cell => Water(board, cell)));
        Assert.Equal((PipeSide.Left, PipeSide.Up, PipeSide.Left), (At(board, 1, 4).Inlet, At(board, 1, 3).Inlet, At(board, 2, 4).Inlet));

        Assert.True(board.IsSolved);
        Assert.False(board.HasArrived);
        board.Advance(board.Times.Fill * 7.49);
        Assert.True(board.HasArrived);
        Assert.Equal([FlowEventKind.EndFull, FlowEventKind.Arrived], events.Select(it => it.Kind).Where(it => it != FlowEventKind.Entered));
    }

    /// <summary>
    /// The player turns the first pipe away and back again. When it is joined again, the gap in the water has just reached the blue
    /// fountain.
    /// </summary>
    [Fact]
    public void A_fountain_that_is_joined_again_before_it_has_run_dry_counts_as_reached()
    {
        var board = new PipeState(PipeSketch.Read(0,
            "B>─ ─ ─ ┐ ",
            "R>│ r<. │ ",
            ". . . . │ ",
            ". . . . b^"));
        board.Settle();
        var events = board.Events = new();

        board.Turn(board.Layout.CellAt(new(1, 3)));
        board.Advance(board.Times.Turn + board.Times.Rest + 0.02);
        board.Turn(board.Layout.CellAt(new(1, 3)));
        board.Turn(board.Layout.CellAt(new(1, 2)));
        board.Settle();

        Assert.Contains(events, it => it.Kind == FlowEventKind.EndLost);
        Assert.True(board.IsSolved && board.HasArrived);
    }

    /// <summary>
    /// Taps quickly all over boards with water of several colours. The result must be the same at 10 and at 144 frames per second.
    /// </summary>
    [Fact]
    public void Joined_pipes_end_up_full_and_cut_off_ones_empty_however_fast_the_player_taps()
    {
        for (var seed = 0; seed < 200; seed++)
        {
            var level = Scatter(new(seed));
            var endings = new[] { 10, 144 }.Select(rate => Play(level, new(seed), 1.0 / rate)).ToList();

            Assert.Equal(endings[0], endings[1]);
        }
    }

    static string Play(PipeLevelData level, Random random, double frame)
    {
        var board = new PipeState(level);
        for (var tap = 0; tap < 60; tap++)
        {
            board.Turn(random.Next(board.Layout.CellCount));
            for (var left = random.Next(6) * 0.07; left > 0; left -= frame)
                board.Advance(Math.Min(left, frame));
        }
        for (var i = 0; i < 20 / frame; i++)
            board.Advance(frame);

        var fed = Fed(board, level.pipes.Where(it => it.type == PipeType.Start).Select(it => board.Layout.CellAt(it.position)));
        for (var cell = 0; cell < board.Layout.CellCount; cell++)
            Assert.Equal((fed[cell], fed[cell], 1), (board[cell].IncomingContent, board[cell].Content, board.FilledPart(cell)));
        return string.Join(' ', fed.Select((color, cell) => $"{color}{board[cell].Facing}")) + board.IsSolved + board.HasArrived;
    }

    /// <summary>
    /// Returns the colour of the water that belongs in each cell, found by following the pipes from one source after the other.
    /// </summary>
    static PipeColor[] Fed(PipeState board, IEnumerable<int> sources)
    {
        var fed = new PipeColor[board.Layout.CellCount];
        foreach (var source in sources)
            fed[source] = board[source].Color;
        foreach (var source in sources)
            Pour(source, board[source].Color);
        return fed;

        void Pour(int cell, PipeColor color)
        {
            fed[cell] = color;
            foreach (var side in PipeSideExtensions.All)
                if (board.JoinedNeighbour(cell, side) is >= 0 and var next && fed[next] == PipeColor.None
                    && (board[next].Kind != PipeType.End || board[next].Color == color) && board[cell].Kind != PipeType.End)
                    Pour(next, color);
        }
    }

    static PipeLevelData Scatter(Random random)
    {
        const string Pieces = "─└─└─└├├├├.BRGbbrg";
        var layout = PipeLayout.All[random.Next(5)];
        return PipeSketch.Read(PipeLayout.All.ToList().IndexOf(layout), [.. Enumerable.Range(0, layout.Rows).Select(_ => string.Concat(
            Enumerable.Range(0, layout.Columns).Select(_ => $"{Pieces[random.Next(Pieces.Length)]}{"^>v<"[random.Next(4)]}")))]);
    }

    static PipeSpot At(PipeState board, int x, int y) => board[board.Layout.CellAt(new(x, y))];

    static string Water(PipeState board, (int X, int Y) position)
    {
        var cell = board.Layout.CellAt(new(position.X, position.Y));
        return $"{board[cell].IncomingContent} {Math.Round(board.FilledPart(cell), 3)}";
    }
}
