using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>
/// Keeps ads loaded for one kind of full-screen ad. The ad units are sorted from the highest minimum price to the lowest. They are
/// requested one after the other, because a unit with a high price often finds no ad. After a success, the next unit is requested
/// immediately, and after a failure there is a pause first. When the last unit has its ad, the requests stop until the game has shown an
/// ad, or tried to.
/// </summary>
sealed class AdUnits(Component host, IAdService service, IReadOnlyList<string> units, IReadOnlyList<int> pauses)
{
    /// <summary>Seconds after which an unanswered request counts as failed.</summary>
    const double RequestTimeout = 60;

    readonly HashSet<string> loaded = [];
    int failures;

    /// <summary>
    /// The request that has no answer yet, or the pause after a failed one. Null if there is neither. There is only one such step at a
    /// time. Otherwise, each ad that the player watches would start another endless round of requests to units without ads.
    /// </summary>
    Step? step;

    /// <summary>Raised when an ad is requested, with the id of the ad unit and <see cref="Cycle"/>.</summary>
    public event Action<string, int>? Requested;

    public IReadOnlyList<string> All => units;

    /// <summary>Number of rounds of requests so far. Each round begins with the first ad unit.</summary>
    public int Cycle { get; private set; }

    /// <summary>
    /// The unit whose ad is shown next: of the units that have an ad, the one with the highest minimum price. Null if no unit has an ad.
    /// Buttons read this in every frame.
    /// </summary>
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

    /// <summary>The ad that the service has been told to show and that isn't over yet, or null.</summary>
    public AdOnScreen? OnScreen { get; private set; }

    /// <summary>
    /// The ad unit whose request has just failed, and the length of the pause that follows, in seconds. Null if there is no such pause now.
    /// </summary>
    public (string Unit, int Pause)? CurrentPause => step is { Pause: { } pause } ? (step.Unit, pause) : null;

    public bool Has(string unit) => units.Contains(unit);
    public bool IsLoaded(string unit) => loaded.Contains(unit);

    public void Request() => Request(units[0]);

    public void Show(string unit, string ad, AdPrize? prize = null)
    {
        // If the ad service no longer has some of the loaded ads, their units count as empty. New ads can then be requested for them after
        // this ad.
        loaded.RemoveWhere(it => !service.IsReady(it));
        OnScreen = new(unit, ad);
        service.Show(unit, ad, prize);
    }

    /// <summary>Whether news from the ad service comes too late, because its ad is over or counts as over.</summary>
    public bool IsPast(AdNews news) =>
        news.What is AdEvent.Shown or AdEvent.ShowFailed or AdEvent.Rewarded or AdEvent.Hidden && news.Ad != OnScreen?.Id;

    public void HandleNews(AdNews news)
    {
        switch (news.What)
        {
            case AdEvent.Loaded:
                OnLoaded(news.Unit);
                break;
            case AdEvent.LoadFailed:
                loaded.Remove(news.Unit);
                EndStep();
                Pause(news.Unit);
                break;
            case AdEvent.Shown:
                loaded.Remove(news.Unit);
                OnScreen!.IsShown = true;
                break;
            case AdEvent.ShowFailed:
                loaded.Remove(news.Unit);
                OnScreen = null;
                Request(news.Unit == units[0] ? UnitAfter(news.Unit) : units[0]);
                break;
            case AdEvent.Hidden:
                loaded.Remove(news.Unit);
                OnScreen = null;
                Request();
                break;
        }
    }

    void OnLoaded(string unit)
    {
        loaded.Add(unit);
        failures = 0;
        var isAwaited = step is { Pause: null } && step.Unit == unit;
        if (isAwaited)
            EndStep();
        var next = UnitAfter(unit);
        var isRoundOver = next == units[0];
        if (!isRoundOver && next != OnScreen?.Unit && !loaded.Contains(next))
            Request(next);
    }

    void Request(string unit)
    {
        EndStep();
        if (unit == units[0])
            Cycle++;
        Requested?.Invoke(unit, Cycle);
        BeginStep(unit, pause: null, RequestTimeout, () => Pause(unit));
        service.Load(unit);
    }

    /// <summary>Waits after a failure, and then requests the next unit.</summary>
    void Pause(string failed)
    {
        var pause = pauses[failures % pauses.Count];
        failures++;
        BeginStep(failed, pause, pause, () => Request(UnitAfter(failed)));
    }

    void BeginStep(string unit, int? pause, double seconds, Action then) =>
        step = new(unit, pause, host.StartRoutine(Later(seconds, then)));

    void EndStep()
    {
        step?.Timer.Stop();
        step = null;
    }

    static IEnumerator<Wait> Later(double seconds, Action then)
    {
        yield return Wait.RealSeconds(seconds);
        then();
    }

    string UnitAfter(string unit) => units[(units.ToList().IndexOf(unit) + 1) % units.Count];

    /// <param name="Pause">Length of the pause in seconds. Null while a request has no answer yet.</param>
    sealed record Step(string Unit, int? Pause, Routine Timer);
}
