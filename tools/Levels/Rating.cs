using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>How hard a level is, with the figures behind it.</summary>
/// <param name="Drops">Length of the solution.</param>
/// <param name="Effort">Drops that a simulated person needs on average.</param>
/// <param name="Stuck">Share of simulated people who have not won after <see cref="Limit"/> drops.</param>
/// <param name="Rush">The largest share of all passengers who board after one drop of the solution, or before the first.</param>
/// <param name="Boarding">Seconds that the passengers need when every drop waits for them.</param>
public sealed record Rating(int Drops, double Effort, double Stuck, double Rush, double Boarding)
{
    public const int Limit = 150;

    /// <summary>So many people who try this and that tell how hard a level is.</summary>
    public const int Wanderers = 60;

    /// <summary>So many games of each <see cref="Person"/>.</summary>
    public const int Games = 11;

    public Person.Game[] Greedy { get; init; } = [];
    public Person.Game[] TwoAhead { get; init; } = [];
    public Person.Game[] Thinker { get; init; } = [];

    /// <summary>
    /// Drops that a person usually needs who thinks ahead, and the most of them between two boardings, the last one included.
    /// </summary>
    public int Planned => Thinker[Games / 2].Drops;
    public int Preparation => PreparationOf(Thinker);

    /// <summary>Seconds that this person usually takes, and when luck is against him. Endless for a level in which he sees no way on.</summary>
    public double Thinking => Thinker[Games / 2].Seconds;
    public double SlowThinking => Thinker[^1].Seconds;

    /// <summary>See <see cref="Less.Idle"/>.</summary>
    public double Idle { get; init; }

    /// <summary>See <see cref="Less.IdleKinds"/>.</summary>
    public string[] IdleKinds { get; init; } = [];

    /// <summary>See <see cref="ShareOfStill"/>.</summary>
    public double Still { get; init; }

    /// <summary>
    /// From 0 for a level that anybody solves by trying to about 10. A step up is one doubling of the drops that are wasted or,
    /// less important, of those that are needed.
    /// </summary>
    public double Difficulty => Math.Log2(1 + Math.Max(0, Effort - Drops) / 2) + Math.Log2(1 + Drops) / 2;

    /// <summary>What most of these games ask for, whichever of equally short ways somebody took.</summary>
    public static int PreparationOf(Person.Game[] games) => games.Select(game => game.Preparation).Order().ElementAt(games.Length / 2);

    public static Rating Of(BoardState start, IReadOnlyList<Move> solution, int games, int seed = 1)
    {
        var board = start.Copy();
        board.Settle();
        var rush = board.SeatedCount;
        foreach (var move in solution)
        {
            var before = board.SeatedCount;
            if (!move.Play(board))
                throw new ArgumentException($"The solution cannot be played: {move} is no possible drop.");
            rush = Math.Max(rush, board.SeatedCount - before);
        }
        var player = new Player(seed);
        var counts = Enumerable.Range(0, games).Select(_ => player.Wander(start, Limit)).ToArray();
        return new(solution.Count, counts.Average(), counts.Count(count => count == Limit) / (double)games, rush / (double)board.Places, board.Time);
    }

    /// <summary>The share of seats that stay where they are in a solution. The fewer, the more there is to do.</summary>
    public static double ShareOfStill(BoardState start, IReadOnlyList<Move> solution)
    {
        var board = start.Copy();
        board.Settle();
        var moved = new HashSet<int>();
        foreach (var move in solution)
        {
            moved.Add(board.SeatAt(move.From));
            move.Play(board);
        }
        var seats = start.Design.seatData.Count;
        return 1 - Math.Min(moved.Count, seats) / (double)seats;
    }
}
