namespace CoachHop.Engine;

/// <summary>
/// Adds up everything a world plays. The audio device fetches the result on a thread of its own; without a device the clips run on in
/// silence, so that whoever asks whether one is still playing gets the same answer.
/// </summary>
public sealed class Mixer
{
    /// <summary>Samples a second, for each of the two ears.</summary>
    public const int SampleRate = 48000;

    /// <summary>What lies above this is pressed together, so that many sounds at once stay clean.</summary>
    const float Ceiling = 0.7f;

    readonly Content content;
    readonly Dictionary<string, SoundClip> clips = [];
    readonly List<Voice> voices = [];
    float lastVolume = 1, lastBehind = 1;

    public Mixer(Content content)
    {
        this.content = content;
        Haptics = new(this);
    }

    public Haptics Haptics { get; }

    /// <summary>The volume of everything; 0 is silence.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Holds everything in its place, as the world does while it is minimised.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Holds everything in its place but the voices that play on.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>Set by the program while a device fetches the sound.</summary>
    public bool HasDevice { get; set; }

    internal Lock Gate { get; } = new();

    /// <summary>The clip whose recipe lies in the content folder as <c>sounds/NAME.sound</c>.</summary>
    public SoundClip Clip(string name)
    {
        if (!clips.TryGetValue(name, out var clip))
        {
            var recipe = content.Text($"sounds/{name}", ".sound") ?? throw new ArgumentException($"There is no sound {name}.");
            clips[name] = clip = new(name, recipe);
        }
        return clip;
    }

    /// <summary>A new voice, which plays one clip at a time until it is removed.</summary>
    public Voice AddVoice()
    {
        var voice = new Voice(this);
        lock (Gate)
            voices.Add(voice);
        return voice;
    }

    /// <summary>Writes the next piece of sound, left and right in turn.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        if (IsPaused && lastVolume == 0)
            return;
        lock (Gate)
        {
            if (!IsWaiting || lastBehind > 0)
                Add(stereo, playsOn: false);
            Glide(stereo, ref lastBehind, IsWaiting ? 0 : 1);
            Add(stereo, playsOn: true);
            voices.RemoveAll(static v => v.IsDone);
        }
        Glide(stereo, ref lastVolume, IsPaused ? 0 : Volume);
        foreach (ref var sample in stereo)
            sample = Soften(sample);
    }

    /// <summary>Lets the clips run on when no device does.</summary>
    public void PassTime(double seconds)
    {
        if (HasDevice)
            return;
        lock (Gate)
        {
            foreach (var voice in voices)
                if (!IsWaiting || voice.PlaysOn)
                    voice.PassTime(seconds);
            voices.RemoveAll(static v => v.IsDone);
        }
    }

    void Add(Span<float> stereo, bool playsOn)
    {
        foreach (var voice in voices)
            if (voice.PlaysOn == playsOn)
                voice.AddTo(stereo);
    }

    /// <summary>The volume glides to a new value: a jump would click.</summary>
    static void Glide(Span<float> stereo, ref float volume, float target)
    {
        if (volume == 1 && target == 1)
            return;
        var step = 2 * (target - volume) / stereo.Length;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            volume += step;
            stereo[i] *= volume;
            stereo[i + 1] *= volume;
        }
        volume = target;
    }

    static float Soften(float sample)
    {
        var above = Math.Abs(sample) - Ceiling;
        return above <= 0 ? sample : MathF.CopySign(Ceiling + (1 - Ceiling) * MathF.Tanh(above / (1 - Ceiling)), sample);
    }
}
