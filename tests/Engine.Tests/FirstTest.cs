/*
 * Shows only that the test runner finds and runs this project's tests.
 */
namespace CoachHop.Engine.Tests;

public class FirstTest
{
    [Fact]
    public void Runs() => Assert.True(true);
}
