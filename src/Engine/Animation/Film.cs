namespace CoachHop.Engine;

/// <summary>A short film. No file holds it: it is drawn for the moment that is to be seen.</summary>
public sealed record Clip(double Length, Action<Painter, double> Draw);

/// <summary>Plays a clip, as the explanations in panels do.</summary>
public sealed class Film : Drawable
{
    /// <summary>Seconds from one look ahead to the next: nothing is seen for a shorter time.</summary>
    const double Ahead = 0.1;

    public Clip? Clip
    {
        get;
        set
        {
            field = value;
            Time = 0;
        }
    }

    public bool Loop { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>The moment that is seen, in seconds. It can be set to any part of the clip.</summary>
    public double Time { get; set => field = Math.Clamp(value, 0, Clip?.Length ?? 0); }

    /// <summary>Told at the end of the clip, at the end of every round when it loops.</summary>
    public Action? Ended { get; set; }

    /// <summary>Goes on, or begins again after the end.</summary>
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
        if (!painter.IsLooking)
            return;
        // All that will be seen is drawn ahead, not only how it begins.
        for (var time = 0.0; time < Clip?.Length; time += Ahead)
            Clip.Draw(painter, time);
    }

    protected override void OnFrame()
    {
        if (!IsPlaying || Clip is not { Length: > 0 and var length })
            return;
        var next = Time + World.Clock.Delta;
        Time = Loop ? next % length : next;
        if (next < length)
            return;
        IsPlaying = Loop;
        Ended?.Invoke();
    }
}
