using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>Says how often simulated people win each level within its time limit, with all of its vehicles.</summary>
sealed class Outcomes(string content, IReadOnlyDictionary<int, Rating> ratings)
{
    readonly List<StagedLevel> levels = EndGame.ReadStages(content).stagedLevelList;

    public StagedLevel this[int level] => levels[level - 1];

    public IEnumerable<int> Designs(int level) => this[level].childId.Prepend(this[level].mainId);

    /// <summary>The first level with a design, or null if no level has it.</summary>
    public int? FirstLevelOf(int id)
    {
        var row = levels.FindIndex(level => level.mainId == id || level.childId.Contains(id));
        return row < 0 ? null : row + 1;
    }

    public IEnumerable<Rating> Ratings(int level) => Designs(level).Select(id => ratings[id]);

    /// <summary>
    /// The tries that a level takes on average, at most 2.5. People who seldom win learn from their first tries, so they don't need as many
    /// as the share of their wins suggests.
    /// </summary>
    public double Attempts(int level, Func<Rating, SimulatedPlayer.Game[]> games) => 1 / Math.Max(WinShare(level, games), 0.4);

    /// <summary>The share of simulated games in which a level is won in time.</summary>
    public double WinShare(int level, Func<Rating, SimulatedPlayer.Game[]> games)
    {
        var vehicles = Ratings(level).Select(games).ToList();
        var wins = Enumerable.Range(0, Rating.GameCount).Count(game => TotalSeconds(game) <= this[level].gameTime);
        return wins / (double)Rating.GameCount;

        // The vehicles of a level share one clock, so the times of their games are added. The games for each vehicle are sorted by time.
        // They are mixed here, as otherwise quick games would be added only to quick ones.
        double TotalSeconds(int game) =>
            vehicles.Select((games, place) => games[((game << place) + place) % Rating.GameCount].Seconds).Sum();
    }
}
