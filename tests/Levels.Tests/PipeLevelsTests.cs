using CoachHop.Pipes;
using Newtonsoft.Json.Linq;

namespace CoachHop.Levels.Tests;

/// <summary>
/// The list of pipe levels begins with four sets, which the event runs use one after the other. Each set has one level for each stage. If
/// there are levels after these sets, they aren't used yet.
/// </summary>
public class PipeLevelsTests
{
    const int Stages = 15;

    static readonly PipeLevelLibrary library = new(LevelLibrary.FindContentFolder()!);

    [Fact]
    public void Every_level_can_be_solved_and_is_not_solved_at_the_start()
    {
        Assert.Empty(library.Levels.Index().SelectMany(it => PipeLevelLibrary.Faults(it.Item).Select(fault => $"{it.Index}: {fault}")));
    }

    /// <summary>Every player has at least five moves when an event run begins, which is enough for the first level.</summary>
    [Fact]
    public void Each_set_begins_with_a_level_of_at_most_five_moves_and_gets_harder()
    {
        var firsts = JObject.Parse(File.ReadAllText(Path.Combine(LevelLibrary.FindContentFolder()!, "services", "PipeSets.json")))["sets"]!.Select(first => (int)first).ToList();
        Assert.Equal([0, Stages, 2 * Stages, 3 * Stages], firsts);
        foreach (var set in firsts.Select(first => library.Levels.Slice(first, Stages)))
        {
            var turns = set.Select(level => PipeSolver.CountTurns(level, new PipeSolver().Solve(level)!)).ToList();
            Assert.Equal(turns.Order(), turns);
            Assert.Equal((3, 20), (turns[0], turns[^1]));
            Assert.InRange(turns.Sum(), 150, 170);
            Assert.InRange(NearestWay.CountTurns(set[0]) ?? 99, 3, 5);
            Assert.All(set.Skip(3).Zip(turns.Skip(3)), it => Assert.False(NearestWay.CountTurns(it.First) < it.Second * 4 / 3, "There is nothing to think about."));
        }
    }
}
