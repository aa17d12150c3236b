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

    readonly HashSet<ulong> seen = [];
    readonly List<Drop> drops = [];
    readonly List<Step> steps = [];

    /// <summary>Each way to the next boarding by its last drop, and how many people sit then.</summary>
    readonly List<(int People, Step Last)> found = [];
    List<BoardState> positions = [], next = [];

    /// <summary>The last search ended because it looked everywhere, not because it gave up.</summary>
    public bool SawEverything { get; private set; }

    /// <summary>Plays a board until it is won or it sees no way on.</summary>
    public List<Boarding> Play(BoardState board)
    {
        board.Settle();
        var boardings = new List<Boarding>();
        while (!board.IsWon && NextBoarding(board) is { } way)
        {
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
        seen.Clear();
        seen.Add(board.Fingerprint());
        steps.Clear();
        steps.Add(default);
        Keep(positions, 0, board);
        SawEverything = false;
        var trial = board.Copy();
        for (var (layer, left) = (0, ahead); layer < steps.Count && left > 0; left--)
        {
            var end = steps.Count;
            for (var parent = layer; parent < end; parent++)
            {
                Drop.Find(positions[parent - layer], drops);
                foreach (var drop in drops)
                {
                    drop.Play(positions[parent - layer], trial);
                    if (trial.SeatedCount > board.SeatedCount)
                        found.Add((trial.SeatedCount, new(parent, drop)));
                    if (found.Count > 0 || left == 1 || !seen.Add(trial.Fingerprint()) || steps.Count == patience)
                        continue;
                    Keep(next, steps.Count - end, trial);
                    steps.Add(new(parent, drop));
                }
            }
            if (found.Count > 0 || steps.Count == patience)
                return;
            (positions, next, layer) = (next, positions, end);
        }
        SawEverything = ahead == int.MaxValue;
    }

    static void Keep(List<BoardState> positions, int index, BoardState board)
    {
        if (index < positions.Count && positions[index].Design == board.Design)
            positions[index].CopyFrom(board);
        else if (index < positions.Count)
            positions[index] = board.Copy();
        else
            positions.Add(board.Copy());
    }
}
