/*
 * Checks that Options.Read turns command line arguments into an Options value, and answers invalid
 * ones with a FormatException whose message names the problem.
 */
namespace CoachHop.Desktop.Tests;

public class OptionsTests
{
    [Fact]
    public void The_options_on_the_command_line_are_read()
    {
        var options = Options.Read(["--data", "there", "--picture", "a.png", "--frames", "5", "--size", "1080x1920"]);

        // Comparing whole objects also checks that options missing from the command line keep
        // their defaults.
        Assert.Equal(new Options { Data = "there", Picture = "a.png", Frames = 5, Size = (1080, 1920) }, options);
    }

    /// <summary>
    /// Each line is split at single spaces, so the two spaces in "--data  --debug" pass an empty
    /// argument between the two options.
    /// </summary>
    [Theory]
    [InlineData("--colour", "--colour")]
    [InlineData("--data", "lacks")]
    [InlineData("--frames none", "none")]
    [InlineData("--size 10", "540x960")]
    [InlineData("--size 0x10", "above zero")]
    [InlineData("--size 100000x10", "540x960")]
    [InlineData("--scene Garage", "Launch")]
    [InlineData("--scene Main", "Launch")]
    [InlineData("--data  --debug", "lacks")]
    public void The_error_for_an_invalid_command_line_says_what_is_wrong(string line, string words) =>
        Assert.Contains(words, Assert.Throws<FormatException>(() => Options.Read(line.Split(' '))).Message);
}
