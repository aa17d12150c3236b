namespace CoachHop.Levels;

/// <summary>How often a thing, such as a kind of seat, comes back after players have first met it.</summary>
/// <param name="FirstLevel">The first level with the thing.</param>
/// <param name="SoonCount">How many of the ten levels after the first one have the thing, too.</param>
/// <param name="LongestPause">
/// The largest number of levels from one level with the thing to the next, or from the last one to the end of the table.
/// </param>
public sealed record Encounters(string Thing, int FirstLevel, int SoonCount, int LongestPause)
{
    /// <param name="levels">The vehicles, kinds of seats and so on that players meet on each level, beginning with the first.</param>
    public static IEnumerable<Encounters> In(IReadOnlyCollection<IEnumerable<string>> levels) =>
        levels.SelectMany((things, index) => things.Distinct().Select(thing => (Thing: thing, Level: index + 1)))
            .GroupBy(row => row.Thing, row => row.Level).Select(row => Of(row.Key, [.. row], levels.Count + 1));

    static Encounters Of(string thing, List<int> met, int end)
    {
        var soonCount = met.Count(level => level > met[0] && level <= met[0] + 10);
        var pauses = met.Zip(met.Skip(1).Append(end), (from, to) => to - from);
        return new(thing, met[0], soonCount, pauses.Max());
    }
}
