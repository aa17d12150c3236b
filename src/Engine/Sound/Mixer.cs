namespace CoachHop.Engine;

/// <summary>
/// Mixes all sounds of a world. The audio device fetches the result on its own thread. Without a device, clips run on in silence, so that
/// <see cref="Voice.IsPlaying"/> gives the same answers.
/// </summary>
public sealed class Mixer
{
    /// <summary>Samples per second, in each of the two channels.</summary>
    public const int SampleRate = 48000;

    /// <summary>The level above which sound is compressed. Otherwise many sounds together would be distorted.</summary>
    const float Ceiling = 0.7f;

    readonly Content content;
    readonly Dictionary<string, SoundClip> clips = [];
    readonly List<Voice> voices = [];
    float lastVolume = 1, lastGameVolume = 1;

    public Mixer(Content content)
    {
        this.content = content;
        Haptics = new(this);
    }

    public Haptics Haptics { get; }

    /// <summary>The volume of everything; 0 is silence.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Whether all voices are paused, as they are while the window is minimised.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Whether all voices are paused except those with <see cref="Voice.PlaysWhileWaiting"/>.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>Whether an audio device fetches the sound. Set by the program.</summary>
    public bool HasDevice { get; set; }

    internal Lock Gate { get; } = new();

    /// <summary>Returns the clip whose recipe is <c>sounds/NAME.sound</c> in the content folder.</summary>
    public SoundClip GetClip(string name)
    {
        if (!clips.TryGetValue(name, out var clip))
        {
            var recipe = content.ReadText($"sounds/{name}", ".sound") ?? throw new ArgumentException($"There is no sound {name}.");
            clips[name] = clip = new(name, recipe);
        }
        return clip;
    }

    /// <summary>Adds a voice, which plays one clip at a time until it's removed.</summary>
    public Voice AddVoice()
    {
        var voice = new Voice(this);
        lock (Gate)
            voices.Add(voice);
        return voice;
    }

    /// <summary>Writes the next samples, alternately for the left and the right channel.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        if (IsPaused && lastVolume == 0)
            return;
        lock (Gate)
        {
            if (!IsWaiting || lastGameVolume > 0)
                Add(stereo, playsWhileWaiting: false);
            Glide(stereo, ref lastGameVolume, IsWaiting ? 0 : 1);
            Add(stereo, playsWhileWaiting: true);
            voices.RemoveAll(static v => v.IsDone);
        }
        Glide(stereo, ref lastVolume, IsPaused ? 0 : Volume);
        foreach (ref var sample in stereo)
            sample = Soften(sample);
    }

    /// <summary>
    /// Moves clips forward by some seconds if there is no audio device that plays them. While the game waits for something in front of it,
    /// such as an ad, only voices with <see cref="Voice.PlaysWhileWaiting"/> go on.
    /// </summary>
    public void PassTime(double seconds)
    {
        if (HasDevice)
            return;
        lock (Gate)
        {
            foreach (var voice in voices)
                if (!IsWaiting || voice.PlaysWhileWaiting)
                    voice.PassTime(seconds);
            voices.RemoveAll(static v => v.IsDone);
        }
    }

    void Add(Span<float> stereo, bool playsWhileWaiting)
    {
        foreach (var voice in voices)
            if (voice.PlaysWhileWaiting == playsWhileWaiting)
                voice.AddTo(stereo);
    }

    /// <summary>Changes the volume gradually, because a jump would click.</summary>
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
        const float room = 1 - Ceiling;
        var above = Math.Abs(sample) - Ceiling;
        if (above <= 0)
            return sample;
        var softened = Ceiling + room * MathF.Tanh(above / room);
        return MathF.CopySign(softened, sample);
    }
}
