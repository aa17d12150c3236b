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

    static MiniGameRemoteSettings Settings => Remote.GetRecord<MiniGameRemoteSettings>(MiniGameRemoteSettings.Setting, it => it.IsValid);
    static FlowControlSettings Calendar => Remote.GetRecord<FlowControlSettings>("FlowControlSettings", it => it.IsValid);
    static MiniGameRewardData ChestTable => Remote.GetRecord<MiniGameRewardData>("WaterConnectRewards", it => it.IsValid);

    /// <summary>
    /// Whether the pipe game is switched on, and the player has reached the level from which it can be played. Otherwise, the menu neither
    /// begins nor ends an event run.
    /// </summary>
    static bool IsUnlocked =>
        Calendar.isActive && Settings is { isActive: true } settings && LevelManager.CurrentLevel >= settings.startLevel;

    public static int StageCount => Math.Min(Settings.maxLevel, MaxStages);

    /// <summary>The next stage to be played, from 0. When all are solved, this is <see cref="StageCount"/>.</summary>
    public static int Stage => Math.Clamp(State.stage, 0, StageCount);

    /// <summary>Quarter turns that the player can still make.</summary>
    public static int MovesLeft => State.moveRights;

    /// <summary>
    /// Whether an event run was open when the player was last in the menu. This isn't checked again while the player is in a level or in
    /// the pipe game.
    /// </summary>
    static bool HasOpenRun
    {
        get => Stored.GetFlag("FlowControlActive");
        set => Stored.SetFlag("FlowControlActive", value);
    }

    /// <summary>The start of the event run to which the player's progress belongs, or null if there is none.</summary>
    static DateTime? RunStart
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

    /// <summary>Whether the start of the event run has been reported, but not its end.</summary>
    static bool IsStartReported
    {
        get => Stored.GetFlag("FlowControlStartStarted");
        set => Stored.SetFlag("FlowControlStartStarted", value);
    }

    static MiniGameState State
    {
        get => Stored.GetRecord<MiniGameState>(MiniGameState.Key);
        set => Stored.SetRecord(MiniGameState.Key, value);
    }

    /// <summary>
    /// Returns settings of another event, such as its prizes, which can be different while the pipe game runs. If there are no valid
    /// settings for that time, the usual ones apply.
    /// </summary>
    public static T GetSettings<T>(string key, string keyWhileItRuns, Predicate<T> isValid) where T : new()
    {
        if (IsRunning)
        {
            var other = Remote.GetRecord(keyWhileItRuns, isValid);
            if (isValid(other))
                return other;
        }
        return Remote.GetRecord(key, isValid);
    }

    /// <summary>Reads, changes and stores the progress in one step. Otherwise, one change could overwrite another.</summary>
    static void Change(Action<MiniGameState> change)
    {
        var state = State;
        change(state);
        State = state;
    }
}
