namespace CoachHop.Engine;

/// <summary>Plays one clip at a time; a new clip cuts the old one off.</summary>
public sealed class Voice
{
    /// <summary>A clip that is cut off fades for this long, as a sudden end would click.</summary>
    const float FadeSeconds = 0.004f;

    readonly Mixer mixer;
    Track track, fadingTrack;
    bool removed;

    internal Voice(Mixer mixer) => this.mixer = mixer;

    /// <summary>How loud clips are played. 1 is the volume of the clip itself.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>How fast clips are played, which also changes their pitch. 2 is twice as fast and an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    public bool IsLooping { get; set; }

    /// <summary>Whether this voice also plays while the game waits for something in front of it, such as an ad.</summary>
    public bool PlaysWhileWaiting { get; set; }

    /// <summary>The clip that was played last. Null before the first one.</summary>
    public SoundClip? Clip => track.Clip;

    public bool IsPlaying => track.Playing;

    /// <summary>Seconds of the clip that have been played.</summary>
    public double Time => track.Position / Mixer.SampleRate;

    /// <param name="clip">The clip, which is played from its beginning.</param>
    /// <param name="volume">The volume of this clip. It's multiplied by that of the voice.</param>
    public void Play(SoundClip clip, float volume = 1)
    {
        lock (mixer.Gate)
        {
            Cut();
            track = new() { Clip = clip, Playing = true, Volume = volume, Fade = 1 };
        }
    }

    public void Stop()
    {
        lock (mixer.Gate)
        {
            Cut();
            track.Playing = false;
        }
    }

    /// <summary>Stops the voice, and removes it from the mixer.</summary>
    public void Remove()
    {
        Stop();
        removed = true;
    }

    internal bool IsDone => removed && !fadingTrack.Playing;

    void Cut()
    {
        if (track.Playing && mixer.HasDevice)
            fadingTrack = track;
    }

    internal void PassTime(double seconds) => track.Advance(seconds * Mixer.SampleRate * Pitch, IsLooping);

    internal void AddTo(Span<float> stereo)
    {
        Add(ref track, stereo, 0);
        Add(ref fadingTrack, stereo, 1 / (FadeSeconds * Mixer.SampleRate));
    }

    void Add(ref Track from, Span<float> stereo, float fadeStep)
    {
        if (!from.Playing || from.Clip!.SamplesWhenReady is not { } samples)
            return;
        for (var i = 0; i < stereo.Length && from.Playing; i += 2)
        {
            var at = (int)from.Position;
            var next = at + 1 < samples.Length ? samples[at + 1]
                : IsLooping ? samples[0]
                : 0;
            var part = (float)(from.Position - at);
            var interpolated = samples[at] + (next - samples[at]) * part;
            var sample = interpolated * Volume * from.Volume * from.Fade;
            stereo[i] += sample;
            stereo[i + 1] += sample;
            from.Advance(Pitch, IsLooping);
            from.Fade -= fadeStep;
            if (from.Fade <= 0)
                from.Playing = false;
        }
    }

    /// <summary>A clip that is being played, and how far it has got.</summary>
    struct Track
    {
        public SoundClip? Clip;
        public double Position;
        public float Volume, Fade;
        public bool Playing;

        public void Advance(double samples, bool loop)
        {
            if (!Playing)
                return;
            Position += samples;
            if (Position < Clip!.SampleCount)
                return;
            if (loop)
                Position %= Clip.SampleCount;
            else
                Playing = false;
        }
    }
}
