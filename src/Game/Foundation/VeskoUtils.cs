using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

public static class VeskoUtils
{
    public static bool IsConnected() => Utils.IsConnected();

    /// <summary>
    /// Carries a value from one range over to another, also beyond its ends. Mind the order: each range gives its maximum first.
    /// </summary>
    public static float ChangeRange(float value, float oldMax, float oldMin, float newMax, float newMin) =>
        (value - oldMin) * (newMax - newMin) / (oldMax - oldMin) + newMin;

    /// <summary>Calls an action as soon as a condition holds, unless the host is gone by then.</summary>
    public static Routine WaitFor(Component host, Func<bool> condition, Action? action)
    {
        return host.Start(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(condition);
            action?.Invoke();
        }
    }
}
