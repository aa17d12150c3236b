namespace CoachHop.Services;

/// <summary>A contest that is held again and again, as `Contests.json` describes it.</summary>
/// <param name="Id">
/// The number by which the game knows the contest: 3 is the Weekly Contest, 11 and 13 are the Drivers Cup, 6 is the Cruise.
/// </param>
/// <param name="First">When the contest's first run began.</param>
/// <param name="Every">Hours from the start of one contest run to the start of the next.</param>
/// <param name="Lasts">Hours that a contest run lasts.</param>
/// <param name="Level">The lowest level that a rival can have. Players can take part from this level on.</param>
/// <param name="WinsADay">Levels that a typical rival wins a day: half of the rivals win more, half win less.</param>
/// <param name="Points">
/// Points for an ordinary, a hard and a very hard level, the same as the game gives the player. If there are fewer numbers, the last one
/// also applies to harder levels.
/// </param>
/// <param name="Multipliers">
/// Factors for the points of the first, second, third … win in a row. The last one applies to all further wins.
/// </param>
sealed record Contest(int Id, DateTime First, double Every, double Lasts, int Level, double WinsADay, int[] Points, int[] Multipliers)
{
    /// <summary>`GroupSize`: Number of players in a group, of whom the computer plays all but one.</summary>
    const int GroupSize = 30, CompatriotCount = 2;

    /// <summary>How much rivals differ in the levels they win a day: the standard deviation of the logarithm.</summary>
    const double Spread = 0.7;

    /// <summary>Rivals lose about one in this many attempts at a level.</summary>
    const int AttemptsPerLoss = 7;

    /// <summary>The contest run that is under way at the given time, or the next one if there is none.</summary>
    public ContestRun GetRunAt(DateTime time)
    {
        var run = GetRun(1 + (int)Math.Floor((time - First).TotalHours / Every));
        return time < run.End ? run : GetRun(run.Number + 1);
    }

    /// <param name="number">1 for the first run.</param>
    public ContestRun GetRun(int number)
    {
        var start = First.AddHours((number - 1) * Every);
        return new(this, number, start, start.AddHours(Lasts));
    }

    /// <summary>The rivals in a player's group, with the points they have won since the player joined.</summary>
    public IEnumerable<Row> Rivals(People people, string seed, string country, DateTime joined, DateTime time)
    {
        var joinedDay = (joined - First).TotalDays;
        foreach (var person in people.CreateCrowd(seed, GroupSize - 1, country, CompatriotCount))
        {
            var random = person.Random;
            var winsADay = WinsADay * Math.Exp(Spread * Normal(random));
            var habit = new Habit(random.NextDouble());
            var level = Level + random.Next(100);
            var played = habit.Played(joinedDay, joinedDay + Math.Max(0, (time - joined).TotalDays));
            // Rounds up or down at random. If it always rounded down, the rivals would win too little on average.
            var wins = (int)(random.NextDouble() + winsADay * played);
            yield return Row.Of(person, level + wins, Score(random, level, wins));
        }
    }

    int Score(Random random, int level, int wins)
    {
        var (score, inARow) = (0, 0);
        for (var won = 0; won < wins; won++)
        {
            while (random.Next(AttemptsPerLoss) == 0)
                inARow = 0;
            var difficulty = ((level + won) % 10) switch { 5 => 1, 9 => 2, _ => 0 };
            var points = Points[Math.Min(difficulty, Points.Length - 1)];
            var multiplier = Multipliers[Math.Min(inARow, Multipliers.Length - 1)];
            score += points * multiplier;
            inARow++;
        }
        return score;
    }

    static double Normal(Random random) => Math.Sqrt(-2 * Math.Log(1 - random.NextDouble())) * Math.Cos(2 * Math.PI * random.NextDouble());
}

/// <summary>One edition of a contest.</summary>
sealed record ContestRun(Contest Contest, int Number, DateTime Start, DateTime End);
