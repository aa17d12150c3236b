using System.Numerics;
using System.Runtime.InteropServices;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

public static class VeskoUtils
{
    public static bool IsConnected() => Utils.IsConnected();

    /// <summary>
    /// Converts a value from one range to another. A value outside the first range gives a result outside the second. Note that the maximum
    /// of each range comes before the minimum.
    /// </summary>
    public static float ChangeRange(float value, float oldMax, float oldMin, float newMax, float newMin) =>
        (value - oldMin) * (newMax - newMin) / (oldMax - oldMin) + newMin;

    /// <summary>Calls an action as soon as a condition is true, unless the host has been destroyed by then.</summary>
    public static Routine WaitFor(Component host, Func<bool> condition, Action? action)
    {
        return host.StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(condition);
            action?.Invoke();
        }
    }

    /// <summary>The camera of the scene, or null if there is none, as in the menu.</summary>
    public static Camera? MainCamera => World.Current.Find<Camera>();

    /// <summary>Whether the pointer is over an element of the interface that can be touched.</summary>
    public static bool IsOverUI() => World.Current.Touch.HitsAt(World.Current.Input.Pointer).Count > 0;

    /// <summary>The position in the world under the pointer: on the nearest collider, or on the floor if there is none.</summary>
    public static Vector3 GetMouseWorldPosition(float maxDistance = 1500, int? layer = null)
    {
        var camera = MainCamera!;
        var finger = World.Current.Input.Pointer;
        return World.Current.CastRay(camera.RayAt(finger), layer, maxDistance)?.Point ?? camera.ToWorld(finger);
    }

    /// <summary>The position on the floor of the world that an element of the interface covers.</summary>
    public static Vector3 GetWorldPositionOfCanvasElement(Box element)
    {
        var at = element.Owner.Position;
        return MainCamera!.ToWorld(new(at.X, at.Y));
    }

    public static void DeleteChildren(SceneObject parent) => parent.DestroyChildren();

    /// <summary>Stops game time everywhere. To pause only the level, use a <see cref="Play.PauseReason"/>.</summary>
    public static void PauseGame() => ResumeGame(0);

    public static void ResumeGame(float timeScale = 1) => World.Current.Clock.Scale = timeScale;

    public static void ShuffleList<T>(List<T> inputList) => World.Current.Random.Shuffle(CollectionsMarshal.AsSpan(inputList));
}
