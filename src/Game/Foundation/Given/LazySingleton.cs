using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>
/// A component of which there is only one, and which belongs to no scene. It is created when it's first needed, on an object of its own
/// that outlives every scene.
/// </summary>
public abstract class LazySingleton<T> : Component where T : LazySingleton<T>, new()
{
    public static T Instance => World.Current.Find<T>() ?? CreateSingleton();

    static T CreateSingleton()
    {
        var owner = new SceneObject($"{typeof(T).Name} (Singleton)");
        owner.Persist();
        return owner.Add<T>();
    }
}
