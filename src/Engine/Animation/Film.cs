namespace CoachHop.Engine;

/// <summary>
/// A short film that is drawn by code and needs no file. <paramref name="Draw"/> draws the picture for a given second of the film.
/// </summary>
public sealed record Clip(double Length, Action<Painter, double> Draw);

/// <summary>Plays a short film, for example to explain something on a page.</summary>
public sealed class Film : Drawable
{
    /// <summary>
    /// Seconds between the moments of a clip that are checked for pictures to prepare in advance. Pictures that appear for a shorter time
    /// may be missed.
    /// </summary>
    const double PreparationInterval = 0.1;

    public Clip? Clip
    {
        get;
        set
        {
            field = value;
            Time = 0;
        }
    }

    public bool IsLooping { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>The current position in the clip, in seconds from its beginning. Setting it jumps to that position.</summary>
    public double Time { get; set => field = Math.Clamp(value, 0, Clip?.Length ?? 0); }

    /// <summary>Called at the end of the clip, or at the end of every round if the clip loops.</summary>
    public Action? Ended { get; set; }

    /// <summary>Plays the clip from its current position, or from the beginning if it has ended.</summary>
    public void Play()
    {
        if (Clip == null)
            return;
        if (Time >= Clip.Length)
            Time = 0;
        IsPlaying = true;
    }

    public void Pause() => IsPlaying = false;

    public override void Draw(Painter painter)
    {
        Clip?.Draw(painter, Time);
        if (!painter.IsPreparing)
            return;
        // Prepares the pictures of the whole clip, not only those of its beginning.
        for (var time = 0.0; time < Clip?.Length; time += PreparationInterval)
            Clip.Draw(painter, time);
    }

    protected override void OnFrame()
    {
        if (!IsPlaying || Clip is not { Length: > 0 } clip)
            return;
        var next = Time + World.Clock.Delta;
        Time = IsLooping ? next % clip.Length : next;
        if (next < clip.Length)
            return;
        IsPlaying = IsLooping;
        Ended?.Invoke();
    }
}
