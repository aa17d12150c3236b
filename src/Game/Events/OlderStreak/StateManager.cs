using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>Keeps a few general states of the game, such as "paused", and of some events. Other code can listen for changes.</summary>
public sealed class StateManager : Component
{
    public enum GameState
    {
        None, InMenu, InGame, Paused, Playing, Level_Started, Level_Win, Level_Fail, Level_KeepPlaying, FailPanel, AreYouSurePanel,
        TryAgainPanel
    }

    public enum EventActivityState { None, Disabled, Active, Finished, Started }

    public enum EventState { None, Lost, Win, Checkpoint, GiveBadge, CollectChest, Waiting }

    public static StateManager? instance => World.Current.Instance<StateManager>();

    public List<Event> Events { get; } = [];

    /// <summary>A second state of the game, which is independent of <see cref="gameState"/>. Its changes raise no event.</summary>
    public GameState state { get; set; }

    /// <summary>Setting this state raises its event, even if the state stays the same.</summary>
    public GameState gameState
    {
        get;
        set
        {
            field = value;
            OnGameStateChange?.Invoke();
        }
    }

    /// <inheritdoc cref="gameState"/>
    public EventActivityState eventActivityState
    {
        get;
        set
        {
            field = value;
            OnEventActivityStateChange?.Invoke();
        }
    }

    /// <inheritdoc cref="gameState"/>
    public EventState eventState
    {
        get;
        set
        {
            field = value;
            OnEventStateChange?.Invoke();
        }
    }

    public event Action? OnGameStateChange, OnEventActivityStateChange, OnEventStateChange;

    public Event? GetEvent(string name) => Events.Find(it => it.name == name);

    /// <summary>Updates the state of the win streak or the battle pass. Other events stay as they are.</summary>
    public void EventActivityControl(string name)
    {
        if (GetEvent(name) is not { } known)
            return;
        if (name == "Battlepass")
            known.eventActivityState = EventActivityState.Active;
        else if (name == "WinStreak")
        {
            var isOpen = Timer.GetDateTimes(known.eventSettings, out var start, out var end)
                && start < World.Clock.Now && World.Clock.Now < end;
            var isDone = isOpen && WinStreak.Step == WinStreak.StepCount;
            known.eventActivityState = isDone ? EventActivityState.Finished
                : isOpen ? EventActivityState.Active
                : EventActivityState.Disabled;
            if (isDone)
                known.eventState = EventState.Waiting;
        }
    }

    protected override void OnStart() => state = GameState.InMenu;

    public sealed class Event
    {
        public string name = "";
        public EventActivityState eventActivityState;
        public EventState eventState;
        public EventSettings eventSettings = new();
    }
}
