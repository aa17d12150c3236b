using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>The moments of the pipe game.</summary>
partial class SoundManager
{
    /// <summary>Water is heard often, so it stays behind the rest.</summary>
    const float Quiet = 0.35f;

    public void PipeTurns()
    {
        Feel(HapticPreset.SoftImpact);
        Play(World.Sound.Clip($"pipe-turn-{World.Random.Next(3) + 1}"));
    }

    /// <summary>Water runs into a pipe, a little higher in each that follows.</summary>
    public void WaterRuns(int step) =>
        Play(World.Sound.Clip($"pipe-water-{World.Random.Next(2) + 1}"), MathF.Pow(2, Math.Min(step, 12) / 12f), Quiet);

    /// <summary>Water has reached a fountain.</summary>
    public void FountainPlays()
    {
        Feel(HapticPreset.LightImpact);
        Play(World.Sound.Clip("fountain"));
    }

    /// <summary>The lock fills.</summary>
    public void WaterRises() => Play(World.Sound.Clip("flood"));

    public void BoltSlides()
    {
        World.Sound.Haptics.Hum(0.2f, 0.2f, 1.5f);
        Play(World.Sound.Clip("bolt"));
    }

    public void GateOpens()
    {
        World.Sound.Haptics.Hum(0.2f, 0.2f, 2);
        Play(World.Sound.Clip("gate"));
    }

    /// <summary>The wings over the window open and close between two stages.</summary>
    public void DoorsOpen() => Play(World.Sound.Clip("lock-opens"));
    public void DoorsClose() => Play(World.Sound.Clip("lock-closes"));
}
