/*
 * Passes whenever the tests can be built and run.
 */
namespace CoachHop.Game.Tests;

public class FirstTest
{
    [Fact]
    public void Runs() => Assert.True(true);
}
