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

    public static Rival Of(Person person)
    {
        var random = person.Random;
        var startLevel = MinStartLevel + random.NextDouble() * (MaxStartLevel - MinStartLevel);
        var isResting = random.Next(RestingPerActive + 1) < RestingPerActive;
        var winsADay = isResting ? 0 : MaxDailyWins * random.NextDouble();
        return new(person, startLevel, winsADay, new(random.NextDouble()));
    }
}

/// <summary>The time of day at which a rival plays.</summary>
/// <param name="WakeTime">When the rival starts to play, as a fraction of the day.</param>
readonly record struct Habit(double WakeTime)
{
    /// <summary>How long a rival plays each day, as a fraction of the day.</summary>
    const double AwakeShare = 0.6;

    /// <summary>How much a rival plays between two times, which are given in days. 1 stands for a whole day's play.</summary>
    public double Played(double from, double to) => PlayedUntil(to) - PlayedUntil(from);

    double PlayedUntil(double day)
    {
        var sinceFirstWaking = day - WakeTime;
        var wholeDays = Math.Floor(sinceFirstWaking);
        return wholeDays + Math.Min(1, (sinceFirstWaking - wholeDays) / AwakeShare);
    }
}
