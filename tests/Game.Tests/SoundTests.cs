/*
 * Checks each sound file in the content folder by loading it through a new mixer and comparing its
 * length, peak and first and last samples with limits.
 */
using CoachHop.Engine;

namespace CoachHop.Game.Tests;

public class SoundTests
{
    /// <summary>
    /// xUnit makes one case per file name.
    /// </summary>
    public static TheoryData<string> Names =>
        [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content/sounds")).Select(f => Path.GetFileNameWithoutExtension(f)!)];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_sound_is_short_and_soft_and_ends_in_silence(string name)
    {
        var clip = new Mixer(new()).GetClip(name);
        var samples = clip.Samples;

        Assert.InRange(clip.Length, 0.02, 2);
        Assert.InRange(samples.ToArray().Max(Math.Abs), 0.1f, 0.6f);
        Assert.InRange(Math.Abs(samples[0]), 0, 0.01);
        Assert.InRange(Math.Abs(samples[^1]), 0, 0.001);
    }
}
