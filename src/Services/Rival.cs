namespace CoachHop.Services;

/// <summary>
/// Somebody on the board of all players. How far he has come follows from the time alone: it grows while nobody looks, never falls, and
/// needs no memory.
/// </summary>
/// <param name="Start">The level on the first day. Those below 1 have yet to begin.</param>
/// <param name="WinsADay">Four of five rest.</param>
sealed record Rival(Person Person, double Start, double WinsADay, Habit Habit)
{
    const int Lowest = -200, Highest = 1500, MostWinsADay = 4, Resting = 4;

    public static Rival Of(Person person) => new(person, Lowest + person.Draw.NextDouble() * (Highest - Lowest),
        person.Draw.Next(Resting + 1) < Resting ? 0 : MostWinsADay * person.Draw.NextDouble(), new(person.Draw.NextDouble()));
}

/// <summary>When somebody plays: every day, but not in the night.</summary>
/// <param name="Rises">The part of the day at which he begins.</param>
readonly record struct Habit(double Rises)
{
    /// <summary>The part of a day from the first level to the last.</summary>
    const double Awake = 0.6;

    /// <summary>Days of play between two times, also given in days.</summary>
    public double Played(double from, double to) => Until(to) - Until(from);

    double Until(double day) => Math.Floor(day - Rises) + Math.Min(1, (day - Rises - Math.Floor(day - Rises)) / Awake);
}
