using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

// The sounds of the pipe game.
partial class SoundManager
{
    /// <summary>The volume of running water. Players hear it often, so it's quieter than the other sounds.</summary>
    const float QuietVolume = 0.35f;

    public void PipeTurns()
    {
        PlayHaptic(HapticPreset.SoftImpact);
        Play(World.Sound.GetClip($"pipe-turn-{World.Random.Next(3) + 1}"));
    }

    /// <summary>Plays the sound of water that runs into a pipe. It gets a little higher with each further pipe.</summary>
    public void WaterRuns(int step) =>
        Play(World.Sound.GetClip($"pipe-water-{World.Random.Next(2) + 1}"), MathF.Pow(2, Math.Min(step, 12) / 12f), QuietVolume);

    /// <summary>Plays the sound of a fountain that is full.</summary>
    public void FountainPlays()
    {
        PlayHaptic(HapticPreset.LightImpact);
        Play(World.Sound.GetClip("fountain"));
    }

    /// <summary>Plays the sound of water that rises in the boat lock after a solved stage.</summary>
    public void WaterRises() => Play(World.Sound.GetClip("flood"));

    public void BoltSlides()
    {
        World.Sound.Haptics.Hum(0.2f, 0.2f, 1.5f);
        Play(World.Sound.GetClip("bolt"));
    }

    public void GateOpens()
    {
        World.Sound.Haptics.Hum(0.2f, 0.2f, 2);
        Play(World.Sound.GetClip("gate"));
    }

    /// <summary>Plays the sound of the doors that open to show the next stage.</summary>
    public void DoorsOpen() => Play(World.Sound.GetClip("lock-opens"));

    /// <summary>Plays the sound of the doors that close over a solved stage.</summary>
    public void DoorsClose() => Play(World.Sound.GetClip("lock-closes"));
}
