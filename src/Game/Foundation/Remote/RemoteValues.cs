using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>Remote settings that several features ask for.</summary>
public static class RemoteValues
{
    /// <summary>
    /// Whether the debug panel and other help for testers are available. The program can be started with them, and the remote configuration
    /// can switch them on.
    /// </summary>
    public static bool IsDebugActive => World.Current.Shared<DebugStart>().IsAsked || RemoteConfig.GetInstance().GetBool("SpecialMode", false);

    public static bool IsProgressiveActive => RemoteConfig.GetInstance().GetBool("progressive_active", false);
    public static bool IsAgeGateActive => RemoteConfig.GetInstance().GetBool("age_gate_active", false);
    public static RocketBoosterConfig RocketBoosterConfigs => RemoteConfig.GetInstance().GetRecord<RocketBoosterConfig>("rocket_booster_config");
    public static BoosterUnlockLevels BoosterUnlockLevels => RemoteConfig.GetInstance().GetRecord<BoosterUnlockLevels>("BoosterUnlockLevels");

    /// <summary>Turns the debug panel on for this run, whatever the remote configuration says.</summary>
    public static void EnableDebugPanel() => World.Current.Shared<DebugStart>().IsAsked = true;

    /// <summary>Reads the numbers from a text such as "1;2;3".</summary>
    /// <exception cref="FormatException">A part of the text isn't a number.</exception>
    public static int[] GetIntSplit(string text, char sep) =>
        [.. text.Split(sep).Select(piece => int.Parse(piece, CultureInfo.InvariantCulture))];

    /// <inheritdoc cref="GetIntSplit"/>
    public static float[] GetFloatSplit(string text, char sep) =>
        [.. text.Split(sep).Select(piece => float.Parse(piece, CultureInfo.InvariantCulture))];

    sealed class DebugStart
    {
        public bool IsAsked;
    }
}
