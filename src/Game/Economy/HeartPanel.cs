using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>Shows the lives and how to get more.</summary>
public sealed class HeartPanel : Component
{
    public void Open() => Owner.On = true;
    public void Close() => Owner.On = false;
}
