using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>How simulated people fare in the levels as they are played, with their vehicles and clocks.</summary>
sealed class Outcomes(string content, IReadOnlyDictionary<int, Rating> ratings)
{
    readonly List<StagedLevel> levels = EndGame.ReadStages(content).stagedLevelList;

    public StagedLevel this[int level] => levels[level - 1];

    public IEnumerable<int> Designs(int level) => this[level].childId.Prepend(this[level].mainId);

    /// <summary>The level on which players meet a design first, if they ever do.</summary>
    public int? FirstLevelOf(int id) =>
        levels.FindIndex(level => level.mainId == id || level.childId.Contains(id)) is >= 0 and var row ? row + 1 : null;

    public IEnumerable<Rating> Ratings(int level) => Designs(level).Select(id => ratings[id]);

    /// <summary>
    /// The attempts that a level takes on average. Nobody plays on as he began for ever: whoever seldom wins learns from his first games.
    /// </summary>
    public double Attempts(int level, Func<Rating, Person.Game[]> games) => 1 / Math.Max(Wins(level, games), 0.4);

    /// <summary>The share of games in which somebody wins a level in time.</summary>
    public double Wins(int level, Func<Rating, Person.Game[]> games)
    {
        // The vehicles of a convoy have one clock. Games are sorted, and quick ones shouldn't only meet quick ones.
        var vehicles = Ratings(level).Select(games).ToList();
        return Enumerable.Range(0, Rating.Games).Count(game =>
            vehicles.Select((games, place) => games[((game << place) + place) % Rating.Games].Seconds).Sum() <= this[level].gameTime)
            / (double)Rating.Games;
    }
}
