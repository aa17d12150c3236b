using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>
/// Shows the player what is new in the menu: first all gauges fill together, then popups open one after the other, and finally rewards fly
/// in. Each step begins as soon as no page is open. A tap that leads out of the menu cuts this short. In the other tabs of the menu, such
/// as the shop, only rewards fly in.
/// </summary>
/// <example>
/// <code>
/// MainAnimation.instance!.AddFunction(Open, PopupOrder.Result);
/// </code>
/// </example>
public sealed partial class MainAnimation : Component
{
    /// <summary>Seconds before anything is shown, so that the player sees the menu first.</summary>
    const double FirstPause = 0.6;

    /// <summary>Seconds from the opening of a popup until touches work again. By then the popup has reached its place.</summary>
    const double LockSeconds = 0.5;

    /// <summary>Seconds without input after which the player counts as away.</summary>
    const double AbsenceSeconds = 300;

    /// <summary>Seconds for which a rebuilt menu isn't rebuilt again just because the clock shows another hour.</summary>
    const double RebuildPause = 60;

    const string Invitation = "invitation", Lesson = "lesson";

    readonly List<(Action Open, PopupOrder Order)> functionList = [];
    readonly List<Action> animations = [];
    bool hasBegun, isFlying, isOutdated, isPostponing;
    double heldUntil, rebuildPausedUntil;
    (long, long) creationHour;

    static bool IsAnimated => RemoteManager.instance?.AnimationOn() != false;

    public static MainAnimation? instance => World.Current.Instance<MainAnimation>();

    /// <summary>
    /// Called once when the menu has shown everything that is new. A callback that is needed again later must be added again.
    /// </summary>
    public Action? OnAnimationComplete;

    /// <summary>Whether the player has a page or a lesson to read.</summary>
    static bool IsAnythingOpen => Ui.IsAnyPageOpen || TutorialPanel.IsPlaying;

    bool IsFree => !isFlying && flyingIcons.Count == 0 && !IsAnythingOpen && !World.Scenes.IsLeaving && World.Clock.RealTime >= heldUntil
        && MenuTabs.instance?.HoldsBackRewards?.Invoke() != true;

    /// <summary>Whether the player sees the street of the menu, and nothing is open or flying in.</summary>
    public bool IsIdle => IsInStreet && IsFree;

    static MenuTab Tab => MenuTabs.instance?.Current ?? MenuTab.Play;

    static bool IsInStreet => Tab == MenuTab.Play;

    /// <summary>
    /// The current hour in UTC and in local time. Events with fixed dates begin and end on the hour in one of the two. The menu keeps
    /// checking whether the hour has changed, because a timer wouldn't notice that the computer has slept or that its clock was changed.
    /// </summary>
    (long, long) Hour => (World.Clock.UtcNow.Ticks / TimeSpan.TicksPerHour, World.Clock.Now.Ticks / TimeSpan.TicksPerHour);

    /// <summary>
    /// Whether the menu must be rebuilt, because what it shows may be out of date. It isn't rebuilt during a touch, nor while the player is
    /// away: unlimited lives that a new menu grants would run out unseen. When the player is back, the first input rebuilds the menu.
    /// Otherwise a tap could start a level that misses new events.
    /// </summary>
    bool IsRebuildDue => CanRebuild && (isOutdated || HasHourChanged);

    bool IsAway => World.Input.IdleSeconds >= AbsenceSeconds;
    bool CanRebuild => IsAway ? World.Input.HasInput : !World.Input.IsPointerHeld;
    bool HasHourChanged => World.Clock.RealTime >= rebuildPausedUntil && Hour != creationHour;

    bool HasMore => animationElementList.Count > 0
        || (IsInStreet && (animations.Count > 0 || functionList.Count > 0 || OnAnimationComplete != null || IsRebuildDue));

    /// <summary>
    /// Adds a function that opens a popup, or simply returns if there is nothing to show. Functions for the same kind of popup are called
    /// in the order in which they were added. A function that is already waiting isn't added again.
    /// </summary>
    public void AddFunction(Action open, PopupOrder order)
    {
        if (functionList.Exists(waiting => waiting.Open == open) || !MayOpen(order))
            return;
        var place = functionList.FindLastIndex(waiting => waiting.Order <= order) + 1;
        functionList.Insert(place, (open, order));
    }

    /// <summary>
    /// Postpones popups to the next menu, because this menu shows something special, such as the gate of the Champions League. Gifts, news
    /// about the end of an event, and rewards that the player is still owed are shown anyway.
    /// </summary>
    public void PostponePopups()
    {
        isPostponing = true;
        functionList.RemoveAll(waiting => !MayOpen(waiting.Order));
        animations.Clear();
        ShowWithoutFlight();
    }

    /// <summary>
    /// Adds an animation that shows what has changed since the last visit, such as a gauge that fills. All these animations play together.
    /// </summary>
    public void AddAnimation(Action play) => animations.Add(play);

    /// <summary>Delays popups and rewards for some seconds, while an animation plays that doesn't open a page.</summary>
    public void DelayPopups(double seconds) => heldUntil = Math.Max(heldUntil, World.Clock.RealTime + seconds);

    /// <summary>
    /// Whether this is the first call with this name in this visit to the menu. Neither rebuilding the menu nor
    /// <see cref="OpenSideScene"/> begins a new visit.
    /// </summary>
    public static bool TryMarkFirstTime(string name) => World.Current.Shared<Visit>().Add(name);

    /// <summary>Rebuilds the whole menu when everything has been shown, because what it shows is out of date.</summary>
    public void RebuildLater() => isOutdated = true;

    /// <summary>Locks the menu for touches. After a moment, gauges, popups and rewards begin to appear.</summary>
    public void Begin()
    {
        EventSystemActivated(false);
        After(FirstPause, BeginToShow);
    }

    /// <summary>
    /// Shows what comes next: all gauges together, a single popup, or the rewards. Does nothing while something else keeps the menu busy.
    /// </summary>
    public void NextFunction()
    {
        if (!IsFree)
            return;
        if (IsInStreet && animations.Count > 0)
        {
            var all = animations.ToArray();
            animations.Clear();
            foreach (var play in all)
                Open(play);
        }
        else if (IsInStreet && functionList.Count > 0)
            OpenNext();
        else if (IsAnimated)
            CalculateElement();
        else
            EndWithoutAnimation();
    }

    /// <summary>
    /// Calls the callbacks that wait until the menu has shown everything, one after the other, for as long as <paramref name="goesOn"/>
    /// returns true. The remaining ones are kept for the next call.
    /// </summary>
    public void RunEndCallbacks(Func<bool> goesOn)
    {
        // If PostponePopups has been called, the callbacks are dropped. The next menu adds those that are still due.
        Delegate[] listeners = isPostponing ? [] : OnAnimationComplete?.GetInvocationList() ?? [];
        OnAnimationComplete = null;
        var called = 0;
        for (; called < listeners.Length && goesOn(); called++)
            World.Guard((Action)listeners[called], this, nameof(OnAnimationComplete));
        OnAnimationComplete = (Action?)Delegate.Combine([.. listeners[called..], OnAnimationComplete]);
    }

    /// <summary>Unlocks the menu for touches, or locks it.</summary>
    public void EventSystemActivated(bool active) => World.Touch.IsEnabled = active;

    /// <summary>
    /// Cancels all animations and popups that the menu was still going to show. Used when something else fills the menu, such as the
    /// opening gate of the Champions League.
    /// </summary>
    public void ResetMainAnim()
    {
        Cancel(BeginToShow);
        Cancel(OpenEventManagerDelayed);
        functionList.Clear();
        animations.Clear();
        hasBegun = false;
        postponedTapAction = null;
        StopFlights();
        Owner.DestroyChildren();
        ShowWithoutFlight();
        EventSystemActivated(true);
    }

    protected override void OnCreate()
    {
        creationHour = Hour;
        creationTime = World.Clock.Time;
        var visit = World.Shared<Visit>();
        // A clock that jumps back and forth must not rebuild the menu again and again.
        if (SceneWipe.IsSceneRebuilt)
            rebuildPausedUntil = World.Clock.RealTime + RebuildPause;
        else if (!visit.IsInterrupted)
            visit.Clear();
        visit.IsInterrupted = false;
    }

    protected override void OnFrame()
    {
        if (hasBegun && HasMore)
            NextFunction();
    }

    void BeginToShow()
    {
        hasBegun = true;
        After(LockSeconds, OpenEventManagerDelayed);
        if (postponedTapAction is { } action)
            LandAndRun(action, PopupOrder.Reminder);
        else
            NextFunction();
    }

    void OpenNext()
    {
        var (open, order) = functionList[0];
        functionList.RemoveAt(0);
        After(LockSeconds, OpenEventManagerDelayed);
        var kind = order switch { PopupOrder.Quest or PopupOrder.Invitation => Invitation, >= PopupOrder.Lesson => Lesson, _ => null };
        var visit = World.Shared<Visit>();
        if (kind != null && visit.Contains(kind))
            return;
        Open(open);
        if (kind == null || !IsAnythingOpen)
            return;
        visit.Add(kind);
        if (kind == Lesson)
            Lessons.MissedVisits = 0;
    }

    void Open(Action function)
    {
        var owner = function.Method.DeclaringType?.Name;
        try
        {
            function();
            VeskoEvent.CrashReportSetKey("NextFnc", owner ?? "");
            Log.Info($"FUNCTION: {function.Target}-{function.Method.Name}");
        }
        catch (Exception e)
        {
            VeskoEvent.CrashReportSetKey("NextFncError", owner ?? "");
            Log.Error($"FUNCTION error: {owner}\n{e}");
        }
    }

    bool MayOpen(PopupOrder order) => !isPostponing || order is PopupOrder.Gift or PopupOrder.Ending or PopupOrder.Owed;

    void OpenEventManagerDelayed() => EventSystemActivated(true);

    void EndWithoutAnimation()
    {
        LandAll();
        Log.Info("NextFunction complete");
        Finish();
    }

    /// <summary>
    /// Drops the rewards that wait to fly in, and shows all coins on the counter. The player already has these rewards, except for keys,
    /// which fly in at the next visit.
    /// </summary>
    void ShowWithoutFlight()
    {
        animationElementList.Clear();
        CountCoins();
    }

    void CountCoins() => Flights.GetValueOrDefault(RewardKind.Money)?.Landed?.Invoke();

    void Finish()
    {
        isFlying = false;
        EventSystemActivated(true);
        if (!IsIdle)
            return;
        // A callback may open a page. The remaining callbacks are called when that page is closed.
        RunEndCallbacks(() => IsFree);
        if (IsRebuildDue && IsFree)
            SceneWipe.RebuildScene();
    }

    /// <summary>
    /// The names of things that come only once a visit, and have already come in this one. Rebuilding the menu doesn't end the visit.
    /// </summary>
    sealed class Visit : HashSet<string>
    {
        /// <summary>Whether the player is in a side scene, so that the next menu belongs to the same visit.</summary>
        public bool IsInterrupted { get; set; }
    }
}
