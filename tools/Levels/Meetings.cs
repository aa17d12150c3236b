namespace CoachHop.Levels;

/// <summary>How something comes back after players have met it.</summary>
/// <param name="First">The level on which they meet it first.</param>
/// <param name="Soon">How often it comes back in the next ten levels.</param>
/// <param name="LongestPause">So many levels lie at most between two meetings, or between the last one and the end.</param>
public sealed record Meetings(string Thing, int First, int Soon, int LongestPause)
{
    /// <param name="levels">What there is on each level, beginning with the first.</param>
    public static IEnumerable<Meetings> In(IReadOnlyCollection<IEnumerable<string>> levels) =>
        levels.SelectMany((things, index) => things.Distinct().Select(thing => (Thing: thing, Level: index + 1)))
            .GroupBy(row => row.Thing, row => row.Level).Select(row => Of(row.Key, [.. row], levels.Count + 1));

    static Meetings Of(string thing, List<int> met, int end) => new(thing, met[0], met.Count(level => level > met[0] && level <= met[0] + 10),
        met.Zip(met.Skip(1).Append(end), (from, to) => to - from).Max());
}
