using System.Globalization;

namespace CoachHop.Engine;

public enum HapticPreset { Selection, Success, Failure, LightImpact, HeavyImpact, SoftImpact, RigidImpact }

/// <summary>
/// Replaces the vibration of a phone. A desktop computer has no motor under the finger, so each preset is a very short and soft tick.
/// </summary>
public sealed class Haptics
{
    static readonly Dictionary<HapticPreset, string> Recipes = new()
    {
        [HapticPreset.Selection] = "sine 900>700 for 0.012 \n peak 0.05",
        [HapticPreset.Success] = "sine 520 for 0.03 \n sine 780 for 0.04 at 0.07 \n peak 0.08",
        [HapticPreset.Failure] = "sine 330 for 0.04 \n sine 260 for 0.05 at 0.08 \n peak 0.12",
        [HapticPreset.LightImpact] = "sine 480>300 for 0.018 \n peak 0.06",
        [HapticPreset.HeavyImpact] = "sine 190>90 for 0.045 \n peak 0.14",
        [HapticPreset.SoftImpact] = "sine 320>200 for 0.025 \n peak 0.07",
        [HapticPreset.RigidImpact] = "sine 620>240 for 0.02 \n noise 1500 for 0.008 volume 0.2 \n peak 0.09",
    };

    readonly Dictionary<HapticPreset, SoundClip> ticks = [];

    /// <summary>Several voices that alternate, so that a new tick doesn't cut off the last one.</summary>
    readonly Voice[] voices;
    int voiceIndex;

    internal Haptics(Mixer mixer) => voices = [mixer.AddVoice(), mixer.AddVoice(), mixer.AddVoice()];

    /// <summary>Whether the player has vibration switched on.</summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>Raised for each preset that the game plays, even if the player has switched vibration off.</summary>
    public event Action<HapticPreset>? Requested;

    public void Play(HapticPreset preset)
    {
        Requested?.Invoke(preset);
        if (!IsEnabled)
            return;
        if (!ticks.TryGetValue(preset, out var tick))
            ticks[preset] = tick = new(preset.ToString(), Recipes[preset]);
        Play(tick);
    }

    /// <summary>Plays an even hum, for something that lasts a while. Strength and sharpness are between 0 and 1.</summary>
    public void Hum(float strength, float sharpness, float seconds)
    {
        if (!IsEnabled)
            return;
        var recipe = string.Create(
            CultureInfo.InvariantCulture,
            $"sine {60 + 120 * sharpness} for {seconds} attack 0.05 curve 0.5 \n peak {0.15f * strength}");
        Play(new SoundClip("hum", recipe));
    }

    void Play(SoundClip tick)
    {
        voiceIndex = (voiceIndex + 1) % voices.Length;
        voices[voiceIndex].Play(tick);
    }
}
