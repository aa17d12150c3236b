using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>Gives more time after a run of won levels. It isn't on offer yet and never becomes active.</summary>
public sealed class SuperBoosterManager : Component
{
    public static SuperBoosterManager? Instance => World.Current.Instance<SuperBoosterManager>();

    public bool Enabled => false;
    public bool isActive => false;

    /// <summary>A level was won.</summary>
    public void IncrementSuperBoosterCount() { }

    /// <summary>A level was lost or given up, which empties an active one.</summary>
    public void FailControl() { }

    protected override void OnCreate() => StayAlone();
}
