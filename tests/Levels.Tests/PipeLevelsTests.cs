using CoachHop.Pipes;
using Newtonsoft.Json.Linq;

namespace CoachHop.Levels.Tests;

/// <summary>Four sets of the pipe game's levels take turns. Each has a level for every stage; others may follow that aren't in use yet.</summary>
public class PipeLevelsTests
{
    const int Stages = 15;

    static readonly PipeShelf shelf = new(Shelf.FindContent()!);

    [Fact]
    public void Every_level_can_be_solved_and_is_not_solved_at_the_start()
    {
        Assert.Empty(shelf.Levels.Index().SelectMany(it => PipeShelf.Faults(it.Item).Select(fault => $"{it.Index}: {fault}")));
    }

    /// <summary>Everybody begins a run with five moves.</summary>
    [Fact]
    public void Each_set_begins_with_what_everybody_can_pay_and_gets_harder_up_to_its_end()
    {
        var firsts = JObject.Parse(File.ReadAllText(Path.Combine(Shelf.FindContent()!, "services", "PipeSets.json")))["sets"]!.Select(first => (int)first).ToList();
        Assert.Equal([0, Stages, 2 * Stages, 3 * Stages], firsts);
        foreach (var set in firsts.Select(first => shelf.Levels.Slice(first, Stages)))
        {
            var turns = set.Select(level => PipeSolver.Turns(level, new PipeSolver().Solve(level)!)).ToList();
            Assert.Equal(turns.Order(), turns);
            Assert.Equal((3, 20), (turns[0], turns[^1]));
            Assert.InRange(turns.Sum(), 150, 170);
            Assert.InRange(NearestWay.Turns(set[0]) ?? 99, 3, 5);
            Assert.All(set.Skip(3).Zip(turns.Skip(3)), it => Assert.False(NearestWay.Turns(it.First) < it.Second * 4 / 3, "There is nothing to think about."));
        }
    }
}
