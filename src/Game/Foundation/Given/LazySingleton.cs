using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>
/// For a helper that must exist exactly once and that nobody wants to put into a scene: it is made when it is first needed, on an object
/// of its own that outlives every scene.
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
