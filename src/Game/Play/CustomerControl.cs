using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>The queues at the vehicle's doors.</summary>
public sealed class CustomerControl : Component
{
    public static CustomerControl? instance => World.Current.Instance<CustomerControl>();

    /// <summary>How many sat down in each finished combo of this level.</summary>
    public List<int> comboCountList = [];
}
