using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Pipes;

/// <summary>The weeks in which the pipe game can be played. Won levels then pay with moves for it, more for every win in a row.</summary>
public static class PipeEvent
{
    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();

    static MiniGameRemoteSettings Settings => Remote.GetRecord<MiniGameRemoteSettings>(MiniGameRemoteSettings.Key);

    static MiniGameState State
    {
        get => Stored.GetRecord<MiniGameState>(MiniGameState.Key);
        set => Stored.SetRecord(MiniGameState.Key, value);
    }

    /// <summary>It is open, and the player still has stages to play.</summary>
    public static bool IsRunning => Stored.GetFlag("FlowControlActive") && Settings is { isActive: true } settings
        && LevelManager.CurrentLevel >= settings.startLevel && State.stage < settings.maxLevel;

    /// <summary>What the next win pays, for the report of it.</summary>
    public static int NextMoves => IsRunning ? Settings.basePoint * Settings.Multipliers.ElementAtOrDefault(State.multiplierStage) : 0;

    /// <summary>A remote text, for which another can stand while the event runs.</summary>
    public static string Text(string key, string keyWhileItRuns) =>
        IsRunning && Remote.Get(keyWhileItRuns, "") is { Length: > 0 } other ? other : Remote.Get(key, "");

    /// <summary>Settings for which others can stand while the event runs. Those without sense are logged and passed over.</summary>
    public static T Record<T>(string key, string keyWhileItRuns, Predicate<T> makesSense) where T : new() =>
        IsRunning && Remote.GetRecord(keyWhileItRuns, makesSense) is var other && makesSense(other) ? other : Remote.GetRecord(key, makesSense);

    public static void Won()
    {
        var (settings, state) = (Settings, State);
        if (!settings.isActive || LevelManager.CurrentLevel < settings.startLevel)
            return;
        var last = settings.Multipliers.Count - 1;
        state.moveRights += settings.basePoint * settings.Multipliers[Math.Clamp(state.multiplierStage, 0, last)];
        state.multiplierStage = Math.Clamp(state.multiplierStage + 1, 0, last);
        State = state;
    }

    public static void AddMoves(int count)
    {
        var state = State;
        state.moveRights += count;
        State = state;
    }
}
