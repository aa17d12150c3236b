namespace CoachHop.Engine;

/// <summary>A short sound, which is made from its recipe when it's first needed.</summary>
public sealed class SoundClip
{
    readonly Lazy<Task<float[]>> samples;

    /// <summary>Reads the recipe. Throws a <see cref="FormatException"/> if the recipe makes no sense.</summary>
    public SoundClip(string name, string recipe)
    {
        Name = name;
        var parsed = SoundRecipe.Parse(name, recipe);
        SampleCount = parsed.SampleCount;
        samples = new(() => Task.Run(parsed.Render));
    }

    public string Name { get; }

    /// <summary>Seconds that the clip lasts at its normal speed.</summary>
    public double Length => (double)SampleCount / Mixer.SampleRate;

    /// <summary>The samples of the sound, in mono, at <see cref="Mixer.SampleRate"/>. Waits until they are made.</summary>
    public ReadOnlySpan<float> Samples => samples.Value.Result;

    internal int SampleCount { get; }

    /// <summary>
    /// The samples, or null while another thread is still making them. The audio device must not wait for that, because the sound would
    /// stutter.
    /// </summary>
    internal float[]? SamplesWhenReady => samples.Value is { IsCompletedSuccessfully: true } task ? task.Result : null;

    public override string ToString() => Name;
}
