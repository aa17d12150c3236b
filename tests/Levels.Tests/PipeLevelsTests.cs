using CoachHop.Pipes;

namespace CoachHop.Levels.Tests;

/// <summary>The pipe game's levels stand in four sets, which take turns. Each has a level for every stage.</summary>
public class PipeLevelsTests
{
    const int Stages = 15;

    static readonly PipeShelf shelf = new(Shelf.FindContent()!);

    [Fact]
    public void Every_level_can_be_solved_and_is_not_solved_at_the_start()
    {
        Assert.Equal(4 * Stages, shelf.Levels.Count);
        Assert.Empty(shelf.Levels.Index().SelectMany(it => PipeShelf.Faults(it.Item).Select(fault => $"{it.Index}: {fault}")));
    }

    /// <summary>Everybody begins a run with five moves.</summary>
    [Fact]
    public void Each_set_begins_with_what_everybody_can_pay_and_gets_harder_up_to_its_end()
    {
        foreach (var set in shelf.Levels.Chunk(Stages))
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
