namespace CoachHop.Services;

/// <summary>
/// A player on the leaderboard whom the computer plays. The rival's level is calculated from the current time, so it rises even while the
/// game is closed and needn't be stored.
/// </summary>
/// <param name="StartLevel">The rival's level on the first day. Rivals below level 1 aren't on the leaderboard yet.</param>
/// <param name="WinsADay">Levels that the rival wins a day; 0 for about four out of five rivals.</param>
sealed record Rival(Person Person, double StartLevel, double WinsADay, Habit Habit)
{
    const int MinStartLevel = -200, MaxStartLevel = 1500, MaxDailyWins = 4, RestingPerActive = 4;

    public static Rival Of(Person person) => new(person, MinStartLevel + person.Random.NextDouble() * (MaxStartLevel - MinStartLevel),
        person.Random.Next(RestingPerActive + 1) < RestingPerActive ? 0 : MaxDailyWins * person.Random.NextDouble(),
        new(person.Random.NextDouble()));
}

/// <summary>The time of day at which a rival plays.</summary>
/// <param name="WakeTime">When the rival starts to play, as a fraction of the day.</param>
readonly record struct Habit(double WakeTime)
{
    /// <summary>How long a rival plays each day, as a fraction of the day.</summary>
    const double AwakeShare = 0.6;

    /// <summary>How much a rival plays between two times, which are given in days. 1 stands for a whole day's play.</summary>
    public double Played(double from, double to) => PlayedUntil(to) - PlayedUntil(from);

    double PlayedUntil(double day) => Math.Floor(day - WakeTime) + Math.Min(1, (day - WakeTime - Math.Floor(day - WakeTime)) / AwakeShare);
}
