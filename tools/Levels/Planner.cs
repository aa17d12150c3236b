using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>How many drops it took until somebody could get in again, and how many people then got in.</summary>
public readonly record struct Boarding(int Drops, int People);

/// <summary>
/// A simulated person who thinks ahead: always takes the shortest way to the next boarding, and of equal ones the one that lets most
/// people in. Not for use by two threads at once.
/// </summary>
/// <param name="patience">How many positions it looks at before it gives up.</param>
/// <param name="ahead">How many drops it sees ahead.</param>
public sealed class Planner(int patience = 20_000, int ahead = int.MaxValue)
{
    /// <summary>Seconds that such a person takes for one drop.</summary>
    public const double DropTime = 8;

    /// <summary>How many people sit after a drop that led to a position. Most drops lead to one that is known.</summary>
    readonly Dictionary<ulong, int> known = [];
    readonly List<Drop> drops = [];
    readonly List<Step> steps = [];

    /// <summary>Each way to the next boarding by its last drop, and how many people sit then.</summary>
    readonly List<(int People, Step Last)> found = [];

    /// <summary>Where the seats stand after each step, one position after the other.</summary>
    ushort[] notes = [];

    /// <summary>The last search ended because it looked everywhere, not because it gave up.</summary>
    public bool SawEverything { get; private set; }

    /// <summary>Plays a board until it is won, it sees no way on or it has made so many drops.</summary>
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

    /// <summary>The drops until somebody gets in, or null when none were found.</summary>
    /// <param name="board">A board at rest. It stays as it is.</param>
    public List<Move>? NextBoarding(BoardState board)
    {
        Search(board);
        return found.Count == 0 ? null : found.MaxBy(way => way.People).Last.Trace(steps);
    }

    /// <summary>All equally short ways to the next boarding.</summary>
    /// <param name="board">A board at rest. It stays as it is.</param>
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
        var (position, trial) = (board.Copy(), board.Copy());
        for (var (layer, left) = (0, ahead); layer < steps.Count && left > 0; left--)
        {
            var end = steps.Count;
            for (var parent = layer; parent < end; parent++)
            {
                position.PlaceSeats(notes.AsSpan(parent * board.SeatCount));
                var print = position.Fingerprint();
                Drop.Find(position, drops);
                foreach (var drop in drops)
                {
                    var after = position.FingerprintWith(drop.Seat, drop.Move.To, print);
                    var isNew = !known.TryGetValue(after, out var people);
                    if (isNew)
                    {
                        drop.Play(position, trial);
                        known.Add(after, people = trial.SeatedCount);
                    }
                    if (people > board.SeatedCount)
                        found.Add((people, new(parent, drop)));
                    if (isNew && found.Count == 0 && left > 1 && steps.Count < patience)
                        Keep(new(parent, drop), trial);
                }
            }
            if (found.Count > 0 || steps.Count == patience)
                return;
            layer = end;
        }
        SawEverything = ahead == int.MaxValue;
    }

    void Keep(Step step, BoardState board)
    {
        var place = steps.Count * board.SeatCount;
        if (notes.Length < place + board.SeatCount)
            Array.Resize(ref notes, Math.Max(2 * notes.Length, place + board.SeatCount));
        board.NoteSeats(notes.AsSpan(place));
        steps.Add(step);
    }
}
