using CoachHop.Engine;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>Remote switches, and remote settings records that are read once and then stay as they are for the run.</summary>
public static class RemoteValues
{
    /// <summary>The debug panel and its helpers are on: the program was started for it, or the player's group may see them.</summary>
    public static bool IsDebugActive => State.IsDebugStart || RemoteConfig.GetInstance().GetBool("SpecialMode", false);

    public static bool IsProgressiveActive => RemoteConfig.GetInstance().GetBool("progressive_active", false);
    public static bool IsAgeGateActive => RemoteConfig.GetInstance().GetBool("age_gate_active", false);
    public static RocketBoosterConfig RocketBoosterConfigs => DeserializeJson("rocket_booster_config", new RocketBoosterConfig());

    public static BoosterUnlockLevels BoosterUnlockLevels => DeserializeJson("BoosterUnlockLevels", new BoosterUnlockLevels());

    static Kept State => World.Current.Shared<Kept>();

    /// <summary>Turns the debug panel on for this run, whatever the remote configuration says.</summary>
    public static void StartForDebugging() => State.IsDebugStart = true;

    /// <summary>The record under a remote key. While nobody has set the key, or when its text can't be read, it's the given one.</summary>
    public static T DeserializeJson<T>(string key, T defaultValue) where T : class
    {
        if (State.Records.TryGetValue(key, out var known))
            return (T)known;
        var json = RemoteConfig.GetInstance().Get(key, "");
        if (json == "")
            return defaultValue;

        var record = defaultValue;
        try
        {
            record = RecordJson.Read<T>(json) ?? defaultValue;
        }
        catch (Exception e)
        {
            Log.Warning($"Remote text \"{key}\" can't be read: {e.Message}");
        }
        State.Records.Add(key, record);
        return record;
    }

    sealed class Kept
    {
        public readonly Dictionary<string, object> Records = [];
        public bool IsDebugStart;
    }
}
