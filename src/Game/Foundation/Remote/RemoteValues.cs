using System.Globalization;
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

    /// <summary>
    /// <see cref="RemoteConfig.GetRecord{T}(string, T)"/> for settings that must not change during a run: the first that was set stays.
    /// </summary>
    public static T DeserializeJson<T>(string key, T defaultValue) where T : class
    {
        if (State.Records.TryGetValue(key, out var known))
            return (T)known;
        var config = RemoteConfig.GetInstance();
        if (config.Get(key, "") == "")
            return defaultValue;
        var record = config.GetRecord(key, defaultValue);
        State.Records.Add(key, record);
        return record;
    }

    /// <summary>The numbers in a text, such as 1;2;3. A piece that is no number is a <see cref="FormatException"/>.</summary>
    public static int[] GetIntSplit(string text, char sep) =>
        [.. text.Split(sep).Select(piece => int.Parse(piece, CultureInfo.InvariantCulture))];

    /// <inheritdoc cref="GetIntSplit"/>
    public static float[] GetFloatSplit(string text, char sep) =>
        [.. text.Split(sep).Select(piece => float.Parse(piece, CultureInfo.InvariantCulture))];

    sealed class Kept
    {
        public readonly Dictionary<string, object> Records = [];
        public bool IsDebugStart;
    }
}
