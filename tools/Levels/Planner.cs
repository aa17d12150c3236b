using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>How many moves were needed until more passengers could board, and how many of them boarded then.</summary>
public readonly record struct Boarding(int Drops, int People);

/// <summary>
/// Simulates a person who thinks ahead. This person always makes the fewest moves after which more passengers can board. Of equally short
/// ways, the person takes the one that lets most passengers board. Two threads can't use the same planner at the same time.
/// </summary>
/// <param name="patience">Number of seat arrangements that a search tries before it gives up.</param>
/// <param name="ahead">Number of moves that the person sees ahead.</param>
public sealed class Planner(int patience = 20_000, int ahead = int.MaxValue)
{
    /// <summary>Seconds that a person who thinks ahead takes for one move.</summary>
    public const double DropTime = 8;

    /// <summary>
    /// The seat arrangements that the search has already found, each with the number of seated passengers. Many moves lead to one of these
    /// again, and then the search doesn't go on from there a second time.
    /// </summary>
    readonly Dictionary<ulong, int> known = [];
    readonly List<Drop> drops = [];
    readonly List<Step> steps = [];

    /// <summary>The ways that let more passengers board: the last step of each, and the number of seated passengers after it.</summary>
    readonly List<(int People, Step Last)> found = [];

    /// <summary>The positions of all seats after each step, one step after the other.</summary>
    ushort[] savedSeats = [];

    /// <summary>
    /// Whether the last search found no way although it tried everything. False if it found one, gave up, or only looked some moves ahead.
    /// </summary>
    public bool SawEverything { get; private set; }

    /// <summary>
    /// Plays a level until it is won, the search finds no way to go on, or there have been more than <paramref name="limit"/> moves.
    /// </summary>
    public List<Boarding> Play(BoardState board, int limit = int.MaxValue)
    {
        board.Settle();
        var boardings = new List<Boarding>();
        while (!board.IsWon && limit >= 0 && NextBoarding(board) is { } way)
        {
            limit -= way.Count;
            var seated = board.SeatedCount;
            way.ForEach(move => move.Play(board));
            boardings.Add(new(way.Count, board.SeatedCount - seated));
        }
        return boardings;
    }

    /// <summary>Returns the moves that let the next passenger board, or null if no way was found.</summary>
    /// <param name="board">The current state of a level, in which nobody may be walking. It isn't changed.</param>
    public List<Move>? NextBoarding(BoardState board)
    {
        Search(board);
        return found.Count == 0 ? null : found.MaxBy(way => way.People).Last.Trace(steps);
    }

    /// <summary>Returns equally short series of moves that let the next passenger board, or an empty list if none was found.</summary>
    /// <param name="board">The current state of a level, in which nobody may be walking. It isn't changed.</param>
    public List<List<Move>> NextBoardings(BoardState board)
    {
        Search(board);
        return found.ConvertAll(way => way.Last.Trace(steps));
    }

    void Search(BoardState board)
    {
        found.Clear();
        known.Clear();
        known.Add(board.Fingerprint(), board.SeatedCount);
        steps.Clear();
        Keep(default, board);
        SawEverything = false;
        var position = board.Copy();
        var trial = board.Copy();
        var begin = 0;
        for (var left = ahead; begin < steps.Count && left > 0; left--)
        {
            var end = steps.Count;
            for (var parent = begin; parent < end; parent++)
            {
                position.RestoreSeats(savedSeats.AsSpan(parent * board.SeatCount));
                var print = position.Fingerprint();
                Drop.Find(position, drops);
                foreach (var drop in drops)
                {
                    var after = position.FingerprintWith(drop.Seat, drop.Move.To, print);
                    var isNew = !known.TryGetValue(after, out var people);
                    if (isNew)
                    {
                        drop.Play(position, trial);
                        people = trial.SeatedCount;
                        known.Add(after, people);
                    }
                    if (people > board.SeatedCount)
                        found.Add((people, new(parent, drop)));
                    if (isNew && found.Count == 0 && left > 1 && steps.Count < patience)
                        Keep(new(parent, drop), trial);
                }
            }
            if (found.Count > 0 || steps.Count == patience)
                return;
            begin = end;
        }
        SawEverything = ahead == int.MaxValue;
    }

    void Keep(Step step, BoardState board)
    {
        var place = steps.Count * board.SeatCount;
        if (savedSeats.Length < place + board.SeatCount)
            Array.Resize(ref savedSeats, Math.Max(2 * savedSeats.Length, place + board.SeatCount));
        board.SaveSeats(savedSeats.AsSpan(place));
        steps.Add(step);
    }
}
