using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>Simulates people who see what a move would change, but don't plan further ahead.</summary>
public sealed class CasualPlayer(int seed)
{
    /// <summary>Seconds that a person who doesn't plan takes for one move.</summary>
    public const double DropTime = 3;

    readonly Random random = new(seed);
    readonly List<Drop> drops = [];
    readonly List<double> weights = [];
    readonly HashSet<ulong> seen = [];

    /// <summary>
    /// Plays a game with random moves. Those that let passengers board or clear their way are more likely, and those that lead back to an
    /// earlier position are less likely. The number of moves says much about how hard a level is for people who play without a plan.
    /// </summary>
    /// <returns>The number of moves until the win, or <paramref name="limit"/> if there was none.</returns>
    public int Wander(BoardState start, int limit)
    {
        var board = start.Copy();
        var trial = start.Copy();
        board.Settle();
        seen.Clear();
        for (var count = 0; count < limit; count++)
        {
            if (board.IsWon)
                return count;
            seen.Add(board.Fingerprint());
            if (PlayMove(board, trial) is null)
                return limit;
        }
        return limit;
    }

    /// <summary>
    /// Looks for moves after which nobody can ever board again. For that it plays many games, and chooses the moves blindly in every other
    /// one.
    /// </summary>
    /// <returns>The moves of a game that got stuck, or null if none did.</returns>
    public List<Move>? FindDeadEnd(BoardState start, int games)
    {
        // `doubt`: After about this many moves without a boarding, a planner checks whether anybody can still board. `limit`: A game ends
        // after this many moves.
        const int doubt = 20, limit = 300;
        var board = start.Copy();
        var trial = start.Copy();
        var planner = new Planner(3000);
        for (var game = 0; game < games; game++)
        {
            board.CopyFrom(start);
            board.Settle();
            seen.Clear();
            var moves = new List<Move>();
            for (var vain = 0; !board.IsWon && moves.Count < limit; vain++)
            {
                if (vain == doubt && planner.NextBoarding(board) is null && planner.SawEverything)
                    return moves;
                var seated = board.SeatedCount;
                var played = game % 2 == 0 ? PlayMove(board, trial) : Blunder(board);
                if (played is not { } move)
                    return moves;
                moves.Add(move);
                if (board.SeatedCount > seated)
                    vain = 0;
            }
        }
        return null;
    }

    Move? Blunder(BoardState board)
    {
        Drop.Find(board, drops);
        if (drops.Count == 0)
            return null;
        var drop = drops[random.Next(drops.Count)];
        drop.Play(board, board);
        return drop.Move;
    }

    Move? PlayMove(BoardState board, BoardState trial)
    {
        Drop.Find(board, drops);
        if (drops.Count == 0)
            return null;
        var blockers = Obstruction.CountBlockers(board);
        weights.Clear();
        foreach (var drop in drops)
        {
            drop.Play(board, trial);
            weights.Add(Weigh(board, trial, blockers));
        }
        var choice = ChooseByWeight();
        choice.Play(board, board);
        return choice.Move;
    }

    /// <summary>Returns how likely a move is, compared with others.</summary>
    /// <param name="after">The state of the level after the move.</param>
    /// <param name="blockers">The result of <see cref="Obstruction.CountBlockers"/> before the move.</param>
    double Weigh(BoardState board, BoardState after, int blockers)
    {
        var boarding = Math.Min(after.SeatedCount - board.SeatedCount, 4);
        var removedBlockers = blockers - Obstruction.CountBlockers(after);
        var weight = Math.Exp((boarding > 0 ? 3 + 0.5 * boarding : 0) + 1.6 * removedBlockers);
        return seen.Contains(after.Fingerprint()) ? weight / 20 : weight;
    }

    Drop ChooseByWeight()
    {
        var pick = random.NextDouble() * weights.Sum();
        for (var i = 0; i < drops.Count; i++)
        {
            pick -= weights[i];
            if (pick <= 0)
                return drops[i];
        }
        // Rounding errors can leave a little of the pick over.
        return drops[^1];
    }
}
