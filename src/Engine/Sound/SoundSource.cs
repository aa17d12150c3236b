namespace CoachHop.Engine;

/// <summary>
/// Plays one clip at a time for a scene object; a new clip cuts the old one off. Falls silent when its object is switched off.
/// </summary>
public sealed class SoundSource : Component
{
    Voice? voice;

    /// <summary>The clip that <see cref="Play()"/> plays.</summary>
    public SoundClip? Clip { get; set; }

    /// <inheritdoc cref="Voice.Volume"/>
    public float Volume { get => Voice.Volume; set => Voice.Volume = value; }

    /// <inheritdoc cref="Voice.Pitch"/>
    public float Pitch { get => Voice.Pitch; set => Voice.Pitch = value; }

    public bool IsLooping { get => Voice.IsLooping; set => Voice.IsLooping = value; }

    /// <inheritdoc cref="Voice.PlaysWhileWaiting"/>
    public bool PlaysWhileWaiting { get => Voice.PlaysWhileWaiting; set => Voice.PlaysWhileWaiting = value; }
    public bool IsPlaying => Voice.IsPlaying;

    Voice Voice => voice ??= World.Sound.AddVoice();

    public void Play()
    {
        if (Clip != null && IsActiveInTree)
            Voice.Play(Clip);
    }

    /// <inheritdoc cref="Voice.Play"/>
    public void Play(SoundClip clip, float volume = 1)
    {
        Clip = clip;
        if (IsActiveInTree)
            Voice.Play(clip, volume);
    }

    public void Stop() => Voice.Stop();

    protected override void OnDeactivated() => Stop();
    protected override void OnDestroy() => Voice.Remove();
}
