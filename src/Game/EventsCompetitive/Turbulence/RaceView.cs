using CoachHop.Engine;

namespace CoachHop.Game.EventsCompetitive;

/// <summary>Shows the field of the turbulence and what has become of it. It knows the end before it begins, and decides nothing.</summary>
abstract class RaceView : Drawn, IVeil
{
    public TurbulenceNews News { get; set; } = null!;

    /// <summary>Told when everything has come to rest.</summary>
    public Action Rested { get; set; } = null!;

    /// <summary>It fills the window.</summary>
    public bool HidesAllBehind => true;

    public void Show() => Start(ShowAll());

    protected override void OnCreate() => Begin();

    /// <summary>Puts everybody where the player has last seen them.</summary>
    protected abstract void Begin();

    /// <summary>Plays what has happened since then.</summary>
    protected abstract IEnumerator<Wait> Play();

    IEnumerator<Wait> ShowAll()
    {
        yield return Wait.For(Play());
        Rested();
    }
}
