/*
 * Keeps the player's supply of moves for the pipe game in the stored MiniGameState record. Won and
 * Add read that record, raise it and write it back under the same key. Reported changes nothing
 * and looks up the multiplier that the next Won will use, so it has to be read before Won moves
 * the stage on.
 */
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Pipes;

/// <summary>Won levels pay with moves for the pipe game, more for every win in a row.</summary>
public static class PipeMoves
{
    static Preferences Stored => World.Current.Preferences;

    static MiniGameRemoteSettings Settings => RemoteConfig.GetInstance().GetRecord<MiniGameRemoteSettings>(MiniGameRemoteSettings.Key);
    static MiniGameState State => Stored.GetRecord<MiniGameState>(MiniGameState.Key);

    /// <summary>What is reported with the win that comes next.</summary>
    public static int Reported()
    {
        var (settings, state) = (Settings, State);
        // A stage outside the list of multipliers gives 0 here, while Won clamps it into the list.
        return settings.isActive && Stored.GetFlag("FlowControlActive") && state.stage < settings.maxLevel
            && LevelManager.CurrentLevel >= settings.startLevel
            ? settings.basePoint * settings.Multipliers.ElementAtOrDefault(state.multiplierStage)
            : 0;
    }

    public static void Won()
    {
        var (settings, state) = (Settings, State);
        if (!settings.isActive || LevelManager.CurrentLevel < settings.startLevel)
            return;
        var last = settings.Multipliers.Count - 1;
        state.moveRights += settings.basePoint * settings.Multipliers[Math.Clamp(state.multiplierStage, 0, last)];
        // The payment above uses the old stage. With three multipliers, wins in a row are paid by
        // entries 0, 1, 2, 2.
        state.multiplierStage = Math.Clamp(state.multiplierStage + 1, 0, last);
        Stored.SetRecord(MiniGameState.Key, state);
    }

    public static void Add(int count)
    {
        var state = State;
        state.moveRights += count;
        Stored.SetRecord(MiniGameState.Key, state);
    }
}
