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
                if ((game % 2 == 0 ? PlayMove(board, trial) : Blunder(board)) is not { } move)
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
        var blockers = Obstruction.CountBlockers(board);
        WeighDrops(board, trial, () =>
        {
            var boarding = Math.Min(trial.SeatedCount - board.SeatedCount, 4);
            var weight = Math.Exp((boarding > 0 ? 3 + 0.5 * boarding : 0) + 1.6 * (blockers - Obstruction.CountBlockers(trial)));
            return seen.Contains(trial.Fingerprint()) ? weight / 20 : weight;
        });
        if (drops.Count == 0)
            return null;
        var pick = random.NextDouble() * weights.Sum();
        var choice = weights.FindIndex(weight => (pick -= weight) <= 0);
        var drop = drops[choice < 0 ? ^1 : choice];
        drop.Play(board, board);
        return drop.Move;
    }

    void WeighDrops(BoardState board, BoardState trial, Func<double> weigh)
    {
        Drop.Find(board, drops);
        weights.Clear();
        foreach (var drop in drops)
        {
            drop.Play(board, trial);
            weights.Add(weigh());
        }
    }
}
