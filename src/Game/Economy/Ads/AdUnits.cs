using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>
/// The units of one kind of ad that fills the screen, the dearest first. A unit asks for a certain price, so that the dear ones often stay
/// empty; when one has its ad or can't get any, it's the turn of the next. After a failure that takes a while, longer each time.
/// </summary>
sealed class AdUnits(Component host, IAdService service, IReadOnlyList<string> units, IReadOnlyList<int> pauses)
{
    /// <summary>Seconds after which a request that wasn't answered has failed.</summary>
    const double Patience = 60;

    readonly HashSet<string> loaded = [];
    int failures;

    /// <summary>
    /// What goes on now: a unit was asked and hasn't answered, or it has failed and there is a pause. There is only one such step, or each
    /// ad that was watched would leave another that goes round among empty units for ever.
    /// </summary>
    Step? step;

    /// <summary>Told of every request, for the reports.</summary>
    public event Action<string, int>? Requested;

    public IReadOnlyList<string> All => units;

    /// <summary>How often the first unit was asked.</summary>
    public int Cycle { get; private set; }

    /// <summary>The unit that is shown next: the dearest that has an ad. Buttons ask in every frame.</summary>
    public string? Best
    {
        get
        {
            for (var i = 0; i < units.Count; i++)
                if (loaded.Contains(units[i]) && service.IsReady(units[i]))
                    return units[i];
            return null;
        }
    }

    /// <summary>The ad that was shown last, as long as it isn't over.</summary>
    public AdOnScreen? OnScreen { get; private set; }

    /// <summary>The last unit that failed, and the seconds until the next is asked.</summary>
    public (string Unit, int Pause)? Waiting => step is { Pause: { } pause } ? (step.Unit, pause) : null;

    public bool Has(string unit) => units.Contains(unit);
    public bool IsLoaded(string unit) => loaded.Contains(unit);

    public void Request() => Request(units[0]);

    public void Show(string unit, string ad, AdPrize? pays = null)
    {
        // What the service has lost in the meantime is fetched anew after this one.
        loaded.RemoveWhere(it => !service.IsReady(it));
        OnScreen = new(unit, ad);
        service.Show(unit, ad, pays);
    }

    /// <summary>The news are of an ad that is over, or counts as such.</summary>
    public bool IsPast(AdNews news) =>
        news.What is AdEvent.Shown or AdEvent.ShowFailed or AdEvent.Rewarded or AdEvent.Hidden && news.Ad != OnScreen?.Id;

    public void Take(AdNews news)
    {
        switch (news.What)
        {
            case AdEvent.Loaded:
                loaded.Add(news.Unit);
                failures = 0;
                if (step is { Pause: null } && step.Unit == news.Unit)
                    Leave();
                if (After(news.Unit) is var next && next != units[0] && next != OnScreen?.Unit && !loaded.Contains(next))
                    Request(next);
                break;
            case AdEvent.Failed:
                loaded.Remove(news.Unit);
                Leave();
                Pause(news.Unit);
                break;
            case AdEvent.Shown:
                loaded.Remove(news.Unit);
                OnScreen!.IsShown = true;
                break;
            case AdEvent.ShowFailed:
                loaded.Remove(news.Unit);
                OnScreen = null;
                Request(news.Unit == units[0] ? After(news.Unit) : units[0]);
                break;
            case AdEvent.Hidden:
                loaded.Remove(news.Unit);
                OnScreen = null;
                Request();
                break;
        }
    }

    void Request(string unit)
    {
        Leave();
        if (unit == units[0])
            Cycle++;
        Requested?.Invoke(unit, Cycle);
        Begin(unit, null, Patience, () => Pause(unit));
        service.Load(unit);
    }

    /// <summary>Lets some time pass after a failure, and asks the next.</summary>
    void Pause(string failed)
    {
        var pause = pauses[failures++ % pauses.Count];
        Begin(failed, pause, pause, () => Request(After(failed)));
    }

    void Begin(string unit, int? pause, double seconds, Action then) => step = new(unit, pause, host.Start(Later(seconds, then)));

    void Leave()
    {
        step?.Timer.Stop();
        step = null;
    }

    static IEnumerator<Wait> Later(double seconds, Action then)
    {
        yield return Wait.RealSeconds(seconds);
        then();
    }

    string After(string unit) => units[(units.ToList().IndexOf(unit) + 1) % units.Count];

    /// <param name="Pause">Seconds, after a failure.</param>
    sealed record Step(string Unit, int? Pause, Routine Timer);
}
