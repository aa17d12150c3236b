namespace CoachHop.Services;

/// <summary>A contest that comes again and again. "Contests" says when, and what a won level counts in it.</summary>
/// <param name="Id">By which the game knows it: 3 is the week, 11 and 13 are the drivers cup, 6 is the cruise.</param>
/// <param name="First">When it was held for the first time.</param>
/// <param name="Every">Hours from one beginning to the next.</param>
/// <param name="Lasts">Hours until its end.</param>
/// <param name="Level">From which level on it is open.</param>
/// <param name="WinsADay">What its rivals win: half of them more, half of them less.</param>
/// <param name="Points">For an ordinary level, a hard one and a very hard one: as many as the game counts for the player.</param>
/// <param name="Multipliers">How the points of the second, third … win in a row are multiplied.</param>
sealed record Contest(int Id, DateTime First, double Every, double Lasts, int Level, double WinsADay, int[] Points, int[] Multipliers)
{
    /// <summary>Players in a group. All but one are played by the computer.</summary>
    const int Group = 30, Compatriots = 2;

    /// <summary>How far rivals differ in what they win a day, as the spread of its logarithm.</summary>
    const double Spread = 0.7;

    /// <summary>Everybody loses one of so many levels.</summary>
    const int Losses = 7;

    /// <summary>The run at a time, or else the next one.</summary>
    public Run At(DateTime time)
    {
        var run = Run(1 + (int)Math.Floor((time - First).TotalHours / Every));
        return time < run.End ? run : Run(run.Number + 1);
    }

    /// <param name="number">1 for the first time that it was held.</param>
    public Run Run(int number)
    {
        var start = First.AddHours((number - 1) * Every);
        return new(this, number, start, start.AddHours(Lasts));
    }

    /// <summary>Those against whom a player plays: they have joined when he did, and won what they can have won since.</summary>
    public IEnumerable<Row> Rivals(People people, string seed, string country, DateTime joined, DateTime time)
    {
        var days = (joined - First).TotalDays;
        foreach (var person in people.Crowd(seed, Group - 1, country, Compatriots))
        {
            var draw = person.Draw;
            var winsADay = WinsADay * Math.Exp(Spread * Normal(draw));
            var habit = new Habit(draw.NextDouble());
            var level = Level + draw.Next(100);
            var wins = (int)(draw.NextDouble() + winsADay * habit.Played(days, days + Math.Max(0, (time - joined).TotalDays)));
            yield return Row.Of(person, level + wins, Score(draw, level, wins));
        }
    }

    int Score(Random draw, int level, int wins)
    {
        var (score, inARow) = (0, 0);
        for (var won = 0; won < wins; won++)
        {
            while (draw.Next(Losses) == 0)
                inARow = 0;
            var difficulty = ((level + won) % 10) switch { 5 => 1, 9 => 2, _ => 0 };
            score += Points[Math.Min(difficulty, Points.Length - 1)] * Multipliers[Math.Min(inARow++, Multipliers.Length - 1)];
        }
        return score;
    }

    static double Normal(Random draw) => Math.Sqrt(-2 * Math.Log(1 - draw.NextDouble())) * Math.Cos(2 * Math.PI * draw.NextDouble());
}

/// <summary>One time that a contest is held.</summary>
sealed record Run(Contest Contest, int Number, DateTime Start, DateTime End);
