using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>How hard a level is, with the figures behind it.</summary>
/// <param name="Drops">Number of moves in the solution.</param>
/// <param name="Effort">
/// Average number of moves that simulated people need if they don't plan ahead. A game that isn't won counts as <see cref="MaxMoves"/>
/// moves.
/// </param>
/// <param name="StuckShare">Share of simulated people without a plan who haven't won after <see cref="MaxMoves"/> moves.</param>
/// <param name="RushShare">
/// The largest share of the passengers who board together, after one move of the solution or before the first.
/// </param>
/// <param name="BoardingSeconds">Seconds that boarding takes if the player waits after every move until nobody is walking.</param>
public sealed record Rating(int Drops, double Effort, double StuckShare, double RushShare, double BoardingSeconds)
{
    public const int MaxMoves = 150;

    /// <summary>Number of simulated people without a plan who play a level to rate it.</summary>
    public const int WandererCount = 60;

    /// <summary>Number of games that each <see cref="SimulatedPlayer"/> plays to rate a level.</summary>
    public const int GameCount = 11;

    public SimulatedPlayer.Game[] GreedyGames { get; init; } = [];
    public SimulatedPlayer.Game[] TwoAheadGames { get; init; } = [];
    public SimulatedPlayer.Game[] ThinkerGames { get; init; } = [];

    /// <summary>Moves that a person who thinks ahead usually needs.</summary>
    public int ThinkerDrops => ThinkerGames[GameCount / 2].Drops;

    /// <summary>
    /// The largest number of moves that a person who thinks ahead usually has to make until the next passengers can board.
    /// </summary>
    public int Preparation => PreparationOf(ThinkerGames);

    /// <summary>Seconds that a person who thinks ahead usually takes. Infinite if the person usually finds no way to win.</summary>
    public double ThinkerSeconds => ThinkerGames[GameCount / 2].Seconds;

    /// <summary>Seconds of the slowest game of a person who thinks ahead. Infinite if any game wasn't won.</summary>
    public double SlowThinkerSeconds => ThinkerGames[^1].Seconds;

    /// <summary>The share of seats that make no difference to the solution, see <see cref="IdleParts.IdleShare"/>.</summary>
    public double IdleShare { get; init; }

    /// <summary>
    /// The special features, such as ice, that make no difference to the solution, see <see cref="IdleParts.IdleKinds"/>.
    /// </summary>
    public string[] IdleKinds { get; init; } = [];

    /// <summary>The share of seats that the solution doesn't move.</summary>
    public double StillShare { get; init; }

    /// <summary>
    /// How hard the level is: about 0 if anybody wins it by trying, and about 8 for the hardest levels. It rises by about 1 if players
    /// waste twice as many moves, and by about half as much if the solution has twice as many.
    /// </summary>
    public double Difficulty => Math.Log2(1 + Math.Max(0, Effort - Drops) / 2) + Math.Log2(1 + Drops) / 2;

    /// <summary>
    /// Returns the median <see cref="SimulatedPlayer.Game.Preparation"/> of some games. The games can differ in it, because there can be
    /// several equally short ways to win.
    /// </summary>
    public static int PreparationOf(SimulatedPlayer.Game[] games) =>
        games.Select(game => game.Preparation).Order().ElementAt(games.Length / 2);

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
        var player = new CasualPlayer(seed);
        var counts = Enumerable.Range(0, games).Select(_ => player.Wander(start, MaxMoves)).ToArray();
        var stuckShare = counts.Count(count => count == MaxMoves) / (double)games;
        var rushShare = rush / (double)board.PlaceCount;
        return new(solution.Count, counts.Average(), stuckShare, rushShare, board.Time);
    }

    /// <summary>The share of seats that a solution doesn't move. The smaller it is, the more there is to do.</summary>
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
