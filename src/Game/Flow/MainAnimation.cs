using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>
/// Shows what waits for the player in the menu: first all gauges fill together, then the popups open in their turns, and at last the rewards
/// fly in. It goes on by itself as soon as no page is open, whoever opened it, and hurries when the player wants to go on. In the other tabs
/// of the menu only rewards fly in.
/// </summary>
/// <example>
/// <code>
/// MainAnimation.instance!.AddFunction(Open, MenuTurn.Result);
/// </code>
/// </example>
public sealed partial class MainAnimation : Component
{
    /// <summary>The first popup opens when the menu has been seen for a moment.</summary>
    const double FirstPause = 0.6;

    /// <summary>A popup can be touched when it stands.</summary>
    const double Lock = 0.5;

    /// <summary>Whoever has touched nothing for so long isn't there.</summary>
    const double Absence = 300;

    /// <summary>Made anew, it stands for so long, whatever the clock says.</summary>
    const double Calm = 60;

    const string Invitation = "invitation", Lesson = "lesson";

    readonly List<(Action Open, MenuTurn Turn)> functionList = [];
    readonly List<Action> gauges = [];
    bool hasBegun, isFlying, isOutdated, isReserved;
    double heldUntil, calmUntil;
    (long, long) madeIn;

    static bool IsAnimated => RemoteManager.instance?.AnimationOn() != false;

    public static MainAnimation? instance => World.Current.Instance<MainAnimation>();

    /// <summary>Called once when everything has been shown. Whoever wants to hear of the next time adds itself again.</summary>
    public Action? OnAnimationComplete;

    /// <summary>The player has something to read.</summary>
    static bool IsAnythingOpen => Ui.IsAnyPageOpen || TutorialPanel.IsPlaying;

    bool IsFree => !isFlying && inAir.Count == 0 && !IsAnythingOpen && !World.Scenes.IsLeaving && World.Clock.RealTime >= heldUntil
        && MenuTabs.instance?.Delays?.Invoke() != true;

    static MenuTab Tab => MenuTabs.instance?.Current ?? MenuTab.Play;

    static bool IsInStreet => Tab == MenuTab.Play;

    /// <summary>
    /// Events begin and end with an hour, of the world or of the player. Asked in every frame: a timer misses sleep and changed clocks.
    /// </summary>
    (long, long) Hour => (World.Clock.UtcNow.Ticks / TimeSpan.TicksPerHour, World.Clock.Now.Ticks / TimeSpan.TicksPerHour);

    /// <summary>
    /// What the menu says may no longer hold. A tap that has begun comes first. While nobody is there it waits, for endless lives that a new
    /// menu pays would run out unseen. The first tap or key after that only brings the new one, or a level would miss events that have begun.
    /// </summary>
    bool IsRenewalDue => (World.Input.Rest >= Absence ? World.Input.IsUsed : !World.Input.IsHeld)
        && (isOutdated || World.Clock.RealTime >= calmUntil && Hour != madeIn);

    bool HasMore => animationElementList.Count > 0
        || IsInStreet && (gauges.Count > 0 || functionList.Count > 0 || OnAnimationComplete != null || IsRenewalDue);

    /// <summary>Puts an opener behind the others of its turn, unless it waits already. One that has nothing to show just returns.</summary>
    public void AddFunction(Action open, MenuTurn turn)
    {
        if (!functionList.Exists(waiting => waiting.Open == open) && MayOpen(turn))
            functionList.Insert(functionList.FindLastIndex(waiting => waiting.Turn <= turn) + 1, (open, turn));
    }

    /// <summary>
    /// Leaves everything but gifts and payments to the next menu, because this one is about something else. What nobody has seen comes again.
    /// </summary>
    public void Reserve()
    {
        isReserved = true;
        functionList.RemoveAll(waiting => !MayOpen(waiting.Turn));
        gauges.Clear();
        ShowWithoutFlight();
    }

    /// <summary>Lets something follow in its place what has changed since the last visit. All that does so plays at once.</summary>
    public void AddGauge(Action play) => gauges.Add(play);

    /// <summary>Lets nothing else open while something plays without a page.</summary>
    public void Hold(double seconds) => heldUntil = Math.Max(heldUntil, World.Clock.RealTime + seconds);

    /// <summary>True at the first call for this name since the player has come into the menu, however often that is made anew.</summary>
    public static bool IsFirst(string name) => World.Current.Shared<Visit>().Add(name);

    /// <summary>Makes the whole menu anew when everything has been shown, because what it says no longer holds.</summary>
    public void OpenAnew() => isOutdated = true;

    /// <summary>Locks the menu and starts with the first popup a moment later.</summary>
    public void Begin()
    {
        EventSystemActivated(false);
        After(FirstPause, BeginToShow);
    }

    /// <summary>Opens the next popup, unless something is open. When none is left, the rewards fly in.</summary>
    public void NextFunction()
    {
        if (!IsFree)
            return;
        if (IsInStreet && gauges.Count > 0)
        {
            var all = gauges.ToArray();
            gauges.Clear();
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

    /// <summary>Calls those who have waited for the end, one after the other while nothing comes between them.</summary>
    public void TellOfEnd(Func<bool> goesOn)
    {
        // Whatever is still due adds itself again in the next menu.
        Delegate[] listeners = isReserved ? [] : OnAnimationComplete?.GetInvocationList() ?? [];
        OnAnimationComplete = null;
        var called = 0;
        for (; called < listeners.Length && goesOn(); called++)
            World.Guard((Action)listeners[called], this, nameof(OnAnimationComplete));
        OnAnimationComplete = (Action?)Delegate.Combine([.. listeners[called..], OnAnimationComplete]);
    }

    /// <summary>The menu's touch lock.</summary>
    public void EventSystemActivated(bool active) => World.Touch.On = active;

    /// <summary>Forgets all that waits, because something else takes over the menu.</summary>
    public void ResetMainAnim()
    {
        Cancel(BeginToShow);
        Cancel(OpenEventManagerDelayed);
        functionList.Clear();
        gauges.Clear();
        (hasBegun, tapped) = (false, null);
        StopFlights();
        Owner.DestroyChildren();
        ShowWithoutFlight();
        EventSystemActivated(true);
    }

    protected override void OnCreate()
    {
        (madeIn, madeAt) = (Hour, World.Clock.Time);
        // A clock that jumps back and forth must not make it anew again and again.
        if (SceneWipe.IsAgain)
            calmUntil = World.Clock.RealTime + Calm;
        else
            World.Shared<Visit>().Clear();
    }

    protected override void OnFrame()
    {
        if (hasBegun && HasMore)
            NextFunction();
    }

    void BeginToShow()
    {
        hasBegun = true;
        After(Lock, OpenEventManagerDelayed);
        if (tapped is { } action)
            GoOn(action, MenuTurn.Reminder);
        else
            NextFunction();
    }

    void OpenNext()
    {
        var (open, turn) = functionList[0];
        functionList.RemoveAt(0);
        After(Lock, OpenEventManagerDelayed);
        var kind = turn switch { MenuTurn.Quest or MenuTurn.Beginning => Invitation, >= MenuTurn.Lesson => Lesson, _ => null };
        if (kind == null)
            Open(open);
        else if (!World.Shared<Visit>().Contains(kind))
        {
            Open(open);
            if (!IsAnythingOpen)
                return;
            World.Shared<Visit>().Add(kind);
            if (kind == Lesson)
                Lessons.Missed = 0;
        }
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

    bool MayOpen(MenuTurn turn) => !isReserved || turn is MenuTurn.Gift or MenuTurn.Ending or MenuTurn.Owed;

    void OpenEventManagerDelayed() => EventSystemActivated(true);

    void EndWithoutAnimation()
    {
        LandAll();
        Log.Info("NextFunction complete");
        Finish();
    }

    /// <summary>What waits to fly in is the player's already, and the coins are counted where they can be seen.</summary>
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
        if (!IsInStreet || !IsFree)
            return;
        // Each may hold up those behind it, who are called when it is through.
        TellOfEnd(() => IsFree);
        if (IsRenewalDue && IsFree)
            SceneWipe.Renew();
    }

    /// <summary>What comes once a visit and has come. A visit goes on when the menu is made anew.</summary>
    sealed class Visit : HashSet<string>;
}
