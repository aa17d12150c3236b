/*
 * Checks PipeSolver on small random boards against Fewest, which tries all combinations of
 * facings. Both must find the same number of turns, or both no solution. The fixed seed repeats
 * the same boards in each run.
 */
using CoachHop.Pipes;

namespace CoachHop.Game.Tests.Pipes;

public class PipeSolverTests
{
    /// <summary>
    /// Compares the solver with a search that tries every facing of all pieces. That search is slow, so the boards have few pieces. Some of
    /// the boards can't be solved.
    /// </summary>
    [Fact]
    public void The_solver_finds_the_solution_with_the_fewest_turns()
    {
        var random = new Random(5);
        var solved = 0;
        for (var board = 0; board < 40; board++)
        {
            string[] pieces = ["Bb└├.", "Bb└└├─", "Bbb├└├", "BbRr└├"];
            var signs = pieces[board % pieces.Length].ToCharArray();
            random.Shuffle(signs);
            var level = PipeSketch.Read(0, [.. signs.Chunk(3).Select(row => string.Concat(row.Select(sign => $"{sign}{"^>v<"[random.Next(4)]}")))]);
            foreach (var piece in level.pipes)
                piece.desiredDirection = random.Next(4);

            var facings = new PipeSolver().Solve(level);
            Assert.Equal(Fewest(level), facings == null ? null : PipeSolver.CountTurns(level, facings));
            if (facings == null)
                continue;
            Assert.True(new PipeState(level.Turned(facings)).IsSolved);
            solved++;
        }
        // Makes sure that the boards test both outcomes: at least 10 can be solved, and at least
        // one of the 40 can't.
        Assert.InRange(solved, 10, 39);
    }

    static int? Fewest(PipeLevelData level)
    {
        var fewest = default(int?);
        for (var number = 0; number < 1 << 2 * level.pipes.Count; number++)
        {
            // Each piece takes two bits of the number as its facing: 27 is 01 10 11 in binary, so
            // the first three pieces get 3, 2 and 1.
            var facings = level.pipes.Index().ToDictionary(it => it.Item.position, it => number >> 2 * it.Index & 3);
            var turns = PipeSolver.CountTurns(level, facings);
            // While fewest is null, the comparison is false, and its negation lets the first
            // solution through.
            if (!(turns >= fewest) && new PipeState(level.Turned(facings)).IsSolved)
                fewest = turns;
        }
        return fewest;
    }
}
