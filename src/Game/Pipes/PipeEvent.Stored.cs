using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Pipes;

partial class PipeEvent
{
    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static DateTime Now => World.Current.Clock.UtcNow;

    static MiniGameRemoteSettings Settings => Remote.GetRecord<MiniGameRemoteSettings>(MiniGameRemoteSettings.Key, it => it.MakesSense);
    static FlowControlSettings Calendar => Remote.GetRecord<FlowControlSettings>("FlowControlSettings", it => it.MakesSense);
    static MiniGameRewardData ChestTable => Remote.GetRecord<MiniGameRewardData>("WaterConnectRewards", it => it.MakesSense);

    /// <summary>What is switched off stands still.</summary>
    static bool IsOn => Calendar.isActive && Settings is { isActive: true } settings && LevelManager.CurrentLevel >= settings.startLevel;

    /// <summary>The stages of a run.</summary>
    public static int Stages => Math.Min(Settings.maxLevel, MostStages);

    /// <summary>The stage that is played next, from 0. It is <see cref="Stages"/> when all are solved.</summary>
    public static int Stage => Math.Clamp(State.stage, 0, Stages);

    /// <summary>Quarter turns that the player can still make.</summary>
    public static int Moves => State.moveRights;

    /// <summary>The menu has found a run open. Whoever is in a level or at the pipes then stays in it until the next menu.</summary>
    static bool IsOpen
    {
        get => Stored.GetFlag("FlowControlActive");
        set => Stored.SetFlag("FlowControlActive", value);
    }

    /// <summary>The start of the run to which the progress belongs, until it is reset.</summary>
    static DateTime? Begun
    {
        get => Stored.GetString("FlowControlStartDate") == "" ? null : Stored.GetMoment("FlowControlStartDate", DateTime.UnixEpoch);
        set
        {
            if (value is { } start)
                Stored.SetMoment("FlowControlStartDate", start);
            else
                Stored.Delete("FlowControlStartDate");
        }
    }

    /// <summary>The start of a run has been reported, and its end hasn't.</summary>
    static bool IsUnderway
    {
        get => Stored.GetFlag("FlowControlStartStarted");
        set => Stored.SetFlag("FlowControlStartStarted", value);
    }

    static MiniGameState State
    {
        get => Stored.GetRecord<MiniGameState>(MiniGameState.Key);
        set => Stored.SetRecord(MiniGameState.Key, value);
    }

    /// <summary>Settings for which others can stand while the event runs. Those without sense are logged and passed over.</summary>
    public static T Record<T>(string key, string keyWhileItRuns, Predicate<T> makesSense) where T : new() =>
        IsRunning && Remote.GetRecord(keyWhileItRuns, makesSense) is var other && makesSense(other) ? other : Remote.GetRecord(key, makesSense);

    /// <summary>Reads, changes and stores the progress in one step, so that nobody writes back what another has changed.</summary>
    static void Change(Action<MiniGameState> change)
    {
        var state = State;
        change(state);
        State = state;
    }
}
