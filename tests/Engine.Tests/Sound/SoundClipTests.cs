/*
 * Builds sound clips from short text recipes and checks the samples that come out, or the error
 * for a recipe that can't be read.
 */
namespace CoachHop.Engine.Tests;

public class SoundClipTests
{
    [Fact]
    public void A_sound_recipe_becomes_the_tone_that_it_describes()
    {
        var clip = new SoundClip("note", "# concert pitch\nsine A4 at 0.1 for 0.5 curve 0.1\npeak 0.5\nlength 0.7");

        var samples = clip.Samples.ToArray();

        Assert.Equal(0.7, clip.Length, 3);
        Assert.Equal(0.5, samples.Max(Math.Abs), 3);
        Assert.All(samples[..4700], sample => Assert.Equal(0, sample));
        // Each step from below zero to zero or above counts as one wave. A4 is 440 Hz, so half a
        // second holds 440 × 0.5 = 220 of them, give or take one at the ends.
        var rising = samples.Zip(samples.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0);
        Assert.InRange(rising, 219, 221);
    }

    [Theory]
    [InlineData("sine 440\ntrumpet 440", "line 2")]
    [InlineData("sine 440 for", "line 1")]
    [InlineData("sine 440 louder 2", "line 1")]
    [InlineData("peak 1", "neither")]
    public void The_error_for_an_invalid_sound_recipe_names_it_and_says_what_is_wrong(string recipe, string words)
    {
        var failure = Assert.Throws<FormatException>(() => new SoundClip("broken", recipe));

        Assert.Contains("broken", failure.Message);
        Assert.Contains(words, failure.Message);
    }
}
