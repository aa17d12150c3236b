using System.Numerics;
using System.Runtime.InteropServices;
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

    /// <summary>The camera of the level; the menu has none.</summary>
    public static Camera? MainCamera => World.Current.Find<Camera>();

    /// <summary>Whether the interface lies under the finger.</summary>
    public static bool IsOverUI() => World.Current.Touch.HitsAt(World.Current.Input.Pointer).Count > 0;

    /// <summary>What the finger points at in the world: the nearest collider, or else the floor.</summary>
    public static Vector3 GetMouseWorldPosition(float maxDistance = 1500, int? layer = null)
    {
        var (camera, finger) = (MainCamera!, World.Current.Input.Pointer);
        return World.Current.Cast(camera.RayAt(finger), layer, maxDistance)?.Point ?? camera.ToWorld(finger);
    }

    /// <summary>The place on the floor of the world over which an element of the interface lies.</summary>
    public static Vector3 GetWorldPositionOfCanvasElement(Box element)
    {
        var at = element.Owner.Position;
        return MainCamera!.ToWorld(new(at.X, at.Y));
    }

    public static void DeleteChildren(SceneObject parent) => parent.DestroyChildren();

    /// <summary>Stops game time for everything. A level alone is held by <see cref="Play.PauseReason"/>.</summary>
    public static void PauseGame() => ResumeGame(0);

    public static void ResumeGame(float timeScale = 1) => World.Current.Clock.Scale = timeScale;

    public static void ShuffleList<T>(List<T> inputList) => World.Current.Random.Shuffle(CollectionsMarshal.AsSpan(inputList));
}
