using CoachHop.Engine;

namespace CoachHop.Game.Events;

/// <summary>
/// The rivals in a race. Their times of arrival are chosen at random when the race starts, so the rivals also go on while the game is
/// closed.
/// </summary>
public static class Rivals
{
    public const int Count = 4;

    /// <param name="place">A place in a race, from 1.</param>
    public static string OrdinalOf(int place) => place + ((place % 100 / 10, place % 10) switch
    {
        (1, _) => "th",
        (_, 1) => "st",
        (_, 2) => "nd",
        (_, 3) => "rd",
        _ => "th"
    });

    /// <summary>Chooses at random roughly when each rival will reach the goal of the race.</summary>
    /// <param name="bands">
    /// The ranges of times, sorted by the player level from which each applies. The last range that applies to the player is used.
    /// </param>
    public static IReadOnlyList<DateTime> ChooseFinishTimes(List<RivalBand> bands, int level, DateTime now)
    {
        var band = bands.FindLast(it => it.levelStart <= level) ?? bands.FirstOrDefault() ?? new();
        var exclusiveMax = Math.Max(band.randomMin + 1, band.randomMax);
        return [.. Enumerable.Range(0, Count).Select(_ => now.AddMinutes(World.Current.Random.Next(band.randomMin, exclusiveMax)))];
    }
}

/// <summary>
/// The range of minutes that rivals take to reach the goal of a race. It applies to players from level `levelStart` on. `randomMax` itself
/// isn't in the range.
/// </summary>
public sealed class RivalBand
{
    public int levelStart;
    public int randomMin = 45;
    public int randomMax = 436;
}
