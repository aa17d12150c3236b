using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>
/// Shows what waits for the player in the menu, one thing after the other: first the popups, then the rewards fly in. Features hand in
/// openers; each popup calls <see cref="NextFunction"/> when it closes, and an opener that has nothing to show calls it at once.
/// </summary>
/// <example>
/// <code>
/// panel.Closed += () => MainAnimation.instance?.NextFunction();
/// MainAnimation.instance?.AddFunction(panel.Open);
/// </code>
/// </example>
public sealed partial class MainAnimation : Component
{
    /// <summary>The first popup opens when the menu has been seen for a moment.</summary>
    const double FirstPause = 0.6;

    /// <summary>A popup can be touched when it stands.</summary>
    const double Lock = 0.5;

    readonly List<Action> functionList = [];

    static bool IsAnimated => RemoteManager.instance?.AnimationOn() != false;

    public static MainAnimation? instance => World.Current.Instance<MainAnimation>();

    /// <summary>Called once when everything has been shown. Whoever wants to hear of the next time adds itself again.</summary>
    public Action? OnAnimationComplete;

    /// <summary>Puts an opener behind the others, unless it waits already.</summary>
    public void AddFunction(Action function)
    {
        if (!functionList.Contains(function))
            functionList.Add(function);
    }

    /// <summary>Puts an opener before others; at 0 it is the next.</summary>
    public void InsertFunction(Action function, int priorty) => functionList.Insert(priorty, function);

    /// <summary>Locks the menu and starts with the first popup a moment later.</summary>
    public void Begin()
    {
        EventSystemActivated(false);
        After(FirstPause, NextFunction);
    }

    /// <summary>Opens the next popup. When none is left, the rewards fly in.</summary>
    public void NextFunction()
    {
        if (functionList is [var next, ..])
        {
            functionList.RemoveAt(0);
            After(Lock, OpenEventManagerDelayed);
            Open(next);
        }
        else if (IsAnimated)
            CalculateElement();
        else
            EndWithoutAnimation();
    }

    /// <summary>The menu's touch lock.</summary>
    public void EventSystemActivated(bool active) => World.Touch.On = active;

    /// <summary>Forgets all that waits, because something else takes over the menu.</summary>
    public void ResetMainAnim()
    {
        Cancel(NextFunction);
        Cancel(OpenEventManagerDelayed);
        StopRoutines();
        functionList.Clear();
        steps.Clear();
        foreach (var flying in Owner.Children.ToList())
            flying.Destroy();
        ShowWithoutFlight();
        EventSystemActivated(true);
    }

    void Open(Action function)
    {
        var owner = function.Method.DeclaringType?.Name;
        try
        {
            function();
            Log.Info($"FUNCTION: {function.Target}-{function.Method.Name}");
        }
        catch (Exception e)
        {
            Log.Error($"FUNCTION error: {owner}\n{e}");
            NextFunction();
        }
    }

    void OpenEventManagerDelayed() => EventSystemActivated(true);

    void EndWithoutAnimation()
    {
        for (var keys = animationElementList.Sum(element => element.battle); keys > 0; keys--)
            GrantKey();
        ShowWithoutFlight();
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
        EventSystemActivated(true);
        var listeners = OnAnimationComplete;
        OnAnimationComplete = null;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            World.Guard(listener, this, nameof(OnAnimationComplete));
    }
}
