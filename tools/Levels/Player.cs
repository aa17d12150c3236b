using System.Numerics;
using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>Simulated people. They see what a drop does at once, but don't plan.</summary>
public sealed class Player(int seed)
{
    /// <summary>Seconds that a person takes for one drop.</summary>
    public const double DropTime = 3;

    readonly Random random = new(seed);
    readonly List<(int Seat, int Anchor, double Weight)> drops = [];
    readonly HashSet<ulong> seen = [];

    /// <summary>
    /// Wanders through the positions with a pull towards progress: likes drops that let somebody board or clear the way, and seldom
    /// returns to where it was. Most people play like this, which is why the number of its drops tells so much about a level.
    /// </summary>
    /// <returns>The number of drops until the win, or <paramref name="limit"/>.</returns>
    public int Wander(BoardState start, int limit)
    {
        var (board, trial) = (start.Copy(), start.Copy());
        board.Settle();
        seen.Clear();
        for (var count = 0; count < limit; count++)
        {
            if (board.IsWon)
                return count;
            seen.Add(board.Fingerprint());
            var blockers = Outlook.Blockers(board);
            Look(board, trial, () =>
            {
                var boarding = Math.Min(trial.SeatedCount - board.SeatedCount, 4);
                var weight = Math.Exp((boarding > 0 ? 3 + 0.5 * boarding : 0) + 1.6 * (blockers - Outlook.Blockers(trial)));
                return seen.Contains(trial.Fingerprint()) ? weight / 20 : weight;
            });
            if (drops.Count == 0)
                return limit;
            var pick = random.NextDouble() * drops.Sum(drop => drop.Weight);
            var choice = drops.FindIndex(drop => (pick -= drop.Weight) <= 0);
            Drop(board, drops[choice < 0 ? ^1 : choice]);
        }
        return limit;
    }

    /// <summary>
    /// Always makes the first drop that lets somebody board, and any drop when there is none. Passengers walk while it thinks.
    /// </summary>
    /// <returns>Whether it wins within the seconds.</returns>
    public bool IsGreedyInTime(BoardState start, double seconds)
    {
        var (board, trial) = (start.Copy(), start.Copy());
        board.Settle();
        while (!board.IsWon && seconds > 0)
        {
            Look(board, trial, () => trial.SeatedCount > board.SeatedCount ? 1 : 0);
            if (drops.Count == 0)
                return false;
            var first = drops.FindIndex(drop => drop.Weight > 0);
            var before = board.Time;
            Drop(board, drops[first < 0 ? random.Next(drops.Count) : first]);
            seconds -= Math.Max(DropTime, board.Time - before);
        }
        return board.IsWon && seconds >= 0;
    }

    void Look(BoardState board, BoardState trial, Func<double> weigh)
    {
        drops.Clear();
        for (var seat = 0; seat < board.SeatCount; seat++)
        {
            ref readonly var piece = ref board.Seat(seat);
            if (!piece.CanBePickedUp)
                continue;
            for (var anchors = board.Reach(seat) & ~Vehicle.Bit(piece.Cell); anchors != 0; anchors &= anchors - 1)
            {
                var anchor = BitOperations.TrailingZeroCount(anchors);
                trial.CopyFrom(board);
                Drop(trial, (seat, anchor, 0));
                drops.Add((seat, anchor, weigh()));
            }
        }
    }

    static void Drop(BoardState board, (int Seat, int Anchor, double) drop)
    {
        board.Move(drop.Seat, drop.Anchor);
        board.Settle();
    }
}
