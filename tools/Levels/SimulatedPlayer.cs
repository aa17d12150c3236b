using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>
/// A simulated player, who looks <paramref name="Ahead"/> moves ahead. If several ways let passengers board equally soon, one of them is
/// chosen at random. If no such way is found, the player makes a random move.
/// </summary>
/// <param name="DropTime">Seconds that this person takes for one move.</param>
public sealed record SimulatedPlayer(string Name, int Ahead, double DropTime)
{
    public static readonly SimulatedPlayer Greedy = new("greedy", 1, 3), TwoAhead = new("two-ahead", 2, 6),
        Thinker = new("thinker", int.MaxValue, Planner.DropTime);

    /// <summary>Seconds after which a simulated person gives up. No design gets more time than this.</summary>
    public const int Patience = 300;

    /// <summary>
    /// The result of a simulated game without a time limit. If the person gave up, <paramref name="Seconds"/> is infinite.
    /// </summary>
    /// <param name="Preparation">The largest number of moves that the person had to make until the next passengers could board.</param>
    public readonly record struct Game(double Seconds, int Drops, int Preparation);

    /// <summary>Plays some games, and returns their results with the quickest first.</summary>
    public Game[] Play(BoardState start, int games)
    {
        var chance = new Random(1);
        var planner = new Planner(ahead: Ahead);
        var known = new Dictionary<ulong, List<List<Move>>>();
        return [.. Enumerable.Range(0, games).Select(_ => Play(start.Copy(), Next)).OrderBy(game => game.Seconds)];

        List<Move>? Next(BoardState board)
        {
            var position = board.Fingerprint();
            if (!known.TryGetValue(position, out var ways))
            {
                ways = planner.NextBoardings(board);
                known.Add(position, ways);
            }
            if (ways.Count > 0)
                return ways[chance.Next(ways.Count)];
            var drops = new List<Drop>();
            Drop.Find(board, drops);
            return drops.Count == 0 ? null : [drops[chance.Next(drops.Count)].Move];
        }
    }

    Game Play(BoardState board, Func<BoardState, List<Move>?> next)
    {
        var seconds = 0.0;
        var count = 0;
        var preparation = 0;
        var countSinceBoarding = 0;
        board.Settle();
        while (!board.IsWon)
        {
            if (seconds > Patience || next(board) is not { } way)
                return new(double.PositiveInfinity, count, preparation);
            var seated = board.SeatedCount;
            foreach (var move in way)
            {
                var before = board.Time;
                move.Play(board);
                // The person thinks while passengers walk, so only the longer of the two times counts.
                seconds += Math.Max(DropTime, board.Time - before);
            }
            count += way.Count;
            countSinceBoarding += way.Count;
            if (board.SeatedCount > seated)
            {
                preparation = Math.Max(preparation, countSinceBoarding);
                countSinceBoarding = 0;
            }
        }
        return new(seconds, count, preparation);
    }
}
