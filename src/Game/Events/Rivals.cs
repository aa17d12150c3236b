using CoachHop.Engine;

namespace CoachHop.Game.Events;

/// <summary>Those against whom the player races. They arrive by the clock alone, also while the game is closed.</summary>
public static class Rivals
{
    public const int Count = 4;

    /// <param name="place">From 1.</param>
    public static string NameOf(int place) => place + ((place % 100 / 10, place % 10) switch
    {
        (1, _) => "th",
        (_, 1) => "st",
        (_, 2) => "nd",
        (_, 3) => "rd",
        _ => "th"
    });

    /// <summary>Draws when each of them will have done what the race asks for.</summary>
    /// <param name="bands">From the lowest levels up; where two hold a level, the later one counts.</param>
    public static IReadOnlyList<DateTime> Finishes(List<RivalBand> bands, int level, DateTime now)
    {
        var band = bands.FindLast(it => it.levelStart <= level) ?? bands.FirstOrDefault() ?? new();
        return [.. Enumerable.Range(0, Count)
            .Select(_ => now.AddMinutes(World.Current.Random.Next(band.randomMin, Math.Max(band.randomMin + 1, band.randomMax))))];
    }
}

/// <summary>How long rivals need against players from a level on, in minutes. The longest time is never drawn.</summary>
public sealed class RivalBand
{
    public int levelStart;
    public int randomMin = 45;
    public int randomMax = 436;
}
