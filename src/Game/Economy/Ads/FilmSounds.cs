using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>
/// Plays the sounds of a film that is shown as an ad: the vehicle, its horn, and passengers who cheer and hop in one after the other.
/// </summary>
sealed class FilmSounds : Component
{
    /// <summary>Number of short sounds that can be heard at the same time.</summary>
    const int SourceCount = 6;

    readonly Queue<(double At, string Clip, float Pitch)> cues = [];
    readonly SoundSource[] sources = new SoundSource[SourceCount];
    SoundSource waiting = null!;
    int playedCount;

    public AdFilm Film { get; set; } = null!;

    /// <summary>Whether the vehicle sways like a ferry or a cable car, and so makes no engine noise.</summary>
    public bool IsFloating { get; set; }

    protected override void OnCreate()
    {
        waiting = Owner.Add<SoundSource>(source => (source.PlaysWhileWaiting, source.IsLooping) = (true, true));
        for (var i = 0; i < SourceCount; i++)
            sources[i] = Owner.Add<SoundSource>(source => source.PlaysWhileWaiting = true);
    }

    protected override void OnStart()
    {
        // The pitch depends on the vehicle, so that two ads in a row sound different.
        var voice = 0.8f + Film.VehicleNumber % 5 * 0.09f;
        cues.Enqueue((0, IsFloating ? "float" : "arrive", voice));
        cues.Enqueue((0.6, "hooray", 1));
        for (var i = 0; i < FilmPeople.Count; i++)
            cues.Enqueue((FilmPeople.HopsAt(i, Film.Length), "pop", 0.8f + 0.1f * i));
        cues.Enqueue((Film.Length - 1.2, "horn", voice));
        cues.Enqueue((Film.Length - FilmCoach.DepartureSeconds, IsFloating ? "float" : "bus", voice));
    }

    protected override void OnFrame()
    {
        var isWaiting = Film.IsPlaying && Film.Time > FilmCoach.ArrivalSeconds && Film.Time < Film.Length - FilmCoach.DepartureSeconds;
        if (isWaiting && !waiting.IsPlaying)
            waiting.Play(World.Sound.GetClip(IsFloating ? "float" : "idle"), IsFloating ? 0.5f : 1);
        else if (!isWaiting)
            waiting.Stop();
        while (cues.TryPeek(out var cue) && Film.Time >= cue.At && Film.IsPlaying)
        {
            cues.Dequeue();
            var source = sources[playedCount % SourceCount];
            playedCount++;
            source.Pitch = cue.Pitch;
            source.Play(World.Sound.GetClip(cue.Clip));
        }
    }
}
