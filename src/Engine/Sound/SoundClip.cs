namespace CoachHop.Engine;

/// <summary>A short sound, made from its recipe when it is first heard.</summary>
public sealed class SoundClip
{
    readonly Lazy<Task<float[]>> samples;

    /// <summary>Reads the recipe; one that makes no sense throws a <see cref="FormatException"/> that names the line.</summary>
    public SoundClip(string name, string recipe)
    {
        Name = name;
        var parsed = SoundRecipe.Parse(name, recipe);
        SampleCount = parsed.SampleCount;
        samples = new(() => Task.Run(parsed.Render));
    }

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public double Length => (double)SampleCount / Mixer.SampleRate;

    /// <summary>The sound itself, one ear, at <see cref="Mixer.SampleRate"/>. Waits until it is made.</summary>
    public ReadOnlySpan<float> Samples => samples.Value.Result;

    internal int SampleCount { get; }

    /// <summary>Nothing while another thread is still making the sound. The device must never wait for it: that would be heard.</summary>
    internal float[]? SamplesWhenReady => samples.Value is { IsCompletedSuccessfully: true } task ? task.Result : null;

    public override string ToString() => Name;
}
