using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>
/// Chooses the order of the passengers for a level whose seats already have their places. Some passengers can reach a seat only after as
/// many moves as the recipe asks for. Others then follow without further moves. If <see cref="FillLines"/> succeeds, the level can be won.
/// Two threads can't use the same composer at the same time.
/// </summary>
sealed class Composer(Recipe recipe, Random random)
{
    /// <summary>Number of seat arrangements that are tried before the search for a passenger's way to a seat gives up.</summary>
    const int Patience = 6000;

    /// <summary>The largest number of equally short ways that are compared for a passenger.</summary>
    const int MaxWays = 6;

    /// <summary>A planner for each number of moves to see ahead. Those that see fewer moves ahead are quicker.</summary>
    readonly Planner[] planners = [.. Enumerable.Range(1, recipe.Preparation + 1).Select(ahead => new Planner(Patience, ahead))];

    readonly Dictionary<int, int> freePlaces = [];
    readonly List<(List<CustomerF> Line, int Color)> people = [];
    readonly List<Move> moves = [];
    Vehicle vehicle = null!;
    LevelDesign design = null!;

    /// <summary>
    /// Fills a design's lines of passengers. Returns whether everybody finds a seat within about as many moves as the recipe allows.
    /// </summary>
    public bool FillLines(LevelDesign design, Vehicle vehicle)
    {
        (this.design, this.vehicle) = (design, vehicle);
        design.customerSiralistesi.Clear();
        design.customerSiralistesi2.Clear();
        people.Clear();
        moves.Clear();
        freePlaces.Clear();
        foreach (var seats in design.seatData.GroupBy(seat => seat.colorNumber))
            freePlaces.Add(seats.Key, seats.Sum(seat => seat.Shape()!.Value.Capacity()));
        var plan = Plan();
        var places = freePlaces.Values.Sum();
        for (var step = 0; people.Count < places; step++)
        {
            // Leave at least two passengers for each later group that is still planned. Otherwise the moves for that group wouldn't be
            // worthwhile.
            var laterGroups = Math.Max(0, plan.Length - 1 - step);
            var crowd = Math.Min(places * 3 / 5, places - people.Count - 2 * laterGroups);
            var drops = step < plan.Length ? plan[step] : 1;
            if (moves.Count > recipe.Drops[^1] + 4 || !BoardPassengers(drops, crowd))
                return false;
        }
        Cover(design.customerSiralistesi);
        return true;
    }

    /// <summary>
    /// Chooses how many moves are needed before each group of passengers can board. For at least one group, it's as many as the recipe asks
    /// for.
    /// </summary>
    int[] Plan()
    {
        var plan = new List<int> { recipe.Preparation };
        var rest = random.Next(recipe.Drops[0], recipe.Drops[^1] + 1) - recipe.Preparation;
        while (rest > 0)
        {
            var drops = Math.Min(rest, random.Next(1, Math.Max(2, recipe.Preparation)));
            plan.Add(drops);
            rest -= drops;
        }
        var order = plan.ToArray();
        random.Shuffle(order);
        return order;
    }

    /// <summary>
    /// Adds a passenger who can sit down after about this many moves, makes these moves, and adds others who can then sit down immediately.
    /// </summary>
    bool BoardPassengers(int drops, int crowd)
    {
        var before = people.Count;
        if (FindPassenger(drops) is var (color, ways))
        {
            var most = 0;
            var best = ways[0];
            foreach (var way in ways)
            {
                Go(way);
                var boarded = people.Count - before;
                if (boarded > most)
                    (most, best) = (boarded, way);
                while (people.Count > before)
                    RemovePassenger();
                moves.RemoveRange(moves.Count - way.Count, way.Count);
            }
            Go(best);
        }
        else
            AddFollowers(crowd);
        return people.Count > before;

        void Go(List<Move> way)
        {
            moves.AddRange(way);
            AddPassenger(color);
            AddFollowers(crowd - 1);
        }
    }

    /// <summary>
    /// Finds a passenger who can sit down after about this many moves, and different series of moves that make this possible. Returns null
    /// if there is no such passenger.
    /// </summary>
    (int Color, List<List<Move>> Ways)? FindPassenger(int drops)
    {
        (int Color, List<List<Move>> Ways)? best = null;
        for (var ahead = drops; ahead <= planners.Length && best is null; ahead++)
            foreach (var color in Colors(-1))
            {
                AddPassenger(color);
                var ways = FindWays(planners[ahead - 1]);
                RemovePassenger();
                if (ways.Count > 0 && (best is null || ways[0].Count > best.Value.Ways[0].Count))
                    best = (color, [.. ways.OrderBy(_ => random.Next()).Take(MaxWays)]);
                if (best?.Ways[0].Count == drops)
                    break;
            }
        return best;
    }

    /// <summary>
    /// Returns equally short series of moves that let the next passenger board. Empty if none was found, or if nobody is waiting.
    /// </summary>
    List<List<Move>> FindWays(Planner planner)
    {
        if (Replay() is not { } board)
            return [];
        var isAnyoneWaiting = Enumerable.Range(0, board.DoorCount).Any(door => board.WaitingCount(door) > 0);
        return isAnyoneWaiting ? planner.NextBoardings(board) : [];
    }

    /// <summary>Adds passengers who can sit down immediately, preferably several of the same colour.</summary>
    void AddFollowers(int crowd)
    {
        var color = -1;
        for (; crowd > 0; crowd--)
        {
            color = Colors(color).FirstOrDefault(TryAddPassenger, -1);
            if (color < 0)
                return;
        }
    }

    bool TryAddPassenger(int color)
    {
        AddPassenger(color);
        if (Replay()?.SeatedCount == people.Count)
            return true;
        RemovePassenger();
        return false;
    }

    /// <summary>The colours that still have free places, in random order. The last passenger's colour usually comes first.</summary>
    List<int> Colors(int last) =>
        [.. freePlaces.Keys.Where(color => freePlaces[color] > 0).OrderBy(color => random.Next(10) + (color == last ? 0 : 4))];

    void AddPassenger(int color)
    {
        var line = design.secondDoor && design.customerSiralistesi2.Count < design.customerSiralistesi.Count
            ? design.customerSiralistesi2
            : design.customerSiralistesi;
        line.Add(new() { customerSiralistesi = color });
        people.Add((line, color));
        freePlaces[color]--;
    }

    void RemovePassenger()
    {
        var (line, color) = people[^1];
        line.RemoveAt(line.Count - 1);
        people.RemoveAt(people.Count - 1);
        freePlaces[color]++;
    }

    BoardState? Replay()
    {
        var board = new BoardState(vehicle, design);
        board.Settle();
        return moves.TrueForAll(move => move.Play(board)) ? board : null;
    }

    /// <summary>Hides the colours of some passengers until they are first in line.</summary>
    void Cover(List<CustomerF> line)
    {
        var count = Sketch.Pick(recipe.Covered, random);
        if (line.Count <= 2)
            return;
        for (; count > 0; count--)
        {
            var index = random.Next(2, line.Count);
            var color = line[index].customerSiralistesi;
            if (color < 7)
                line[index] = new() { customerSiralistesi = color, id = CustomerF.Covered };
        }
    }
}
