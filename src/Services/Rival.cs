namespace CoachHop.Services;

/// <summary>
/// A player on the leaderboard whom the computer plays. The rival's level is calculated from the current time, so it rises even while the
/// game is closed and needn't be stored.
/// </summary>
/// <param name="Start">The rival's level on the first day. Rivals below level 1 aren't on the leaderboard yet.</param>
/// <param name="WinsADay">Levels that the rival wins a day; 0 for about four out of five rivals.</param>
sealed record Rival(Person Person, double Start, double WinsADay, Habit Habit)
{
    const int Lowest = -200, Highest = 1500, MostWinsADay = 4, Resting = 4;

    public static Rival Of(Person person) => new(person, Lowest + person.Draw.NextDouble() * (Highest - Lowest),
        person.Draw.Next(Resting + 1) < Resting ? 0 : MostWinsADay * person.Draw.NextDouble(), new(person.Draw.NextDouble()));
}

/// <summary>The time of day at which a rival plays.</summary>
/// <param name="Rises">When the rival starts to play, as a fraction of the day.</param>
readonly record struct Habit(double Rises)
{
    /// <summary>How long a rival plays each day, as a fraction of the day.</summary>
    const double Awake = 0.6;

    /// <summary>How much a rival plays between two times, which are given in days. 1 stands for a whole day's play.</summary>
    public double Played(double from, double to) => Until(to) - Until(from);

    double Until(double day) => Math.Floor(day - Rises) + Math.Min(1, (day - Rises - Math.Floor(day - Rises)) / Awake);
}
