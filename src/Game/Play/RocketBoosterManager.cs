using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>The meter that fills while passengers sit down, and the rockets it launches.</summary>
public sealed class RocketBoosterManager : Component
{
    /// <summary>Rockets that the meter has launched in this level.</summary>
    public int UsedCount { get; private set; }

    protected override void OnCreate() => ServiceLocator.Add(this);
}
