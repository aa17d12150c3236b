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

    /// <summary>
    /// Drops that a person needs who thinks ahead, and the most of them between two boardings, the last one included. 0 for a level in
    /// which even he sees no way on.
    /// </summary>
    public int Planned { get; init; }
    public int Preparation { get; init; }

    /// <summary>Seconds that this person takes, who has to wait for nobody but the last ones.</summary>
    public double Thinking => Planned * Planner.DropTime + 4;

    /// <summary>See <see cref="Less.Idle"/>.</summary>
    public double Idle { get; init; }

    /// <summary>
    /// From 0 for a level that anybody solves by trying to about 10. A step up is one doubling of the drops that are wasted or,
    /// less important, of those that are needed.
    /// </summary>
    public double Difficulty => Math.Log2(1 + Math.Max(0, Effort - Drops) / 2) + Math.Log2(1 + Drops) / 2;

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
}
