using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Finds objects by their type, if they have been added here. A component that has been destroyed is no longer found.</summary>
public static class ServiceLocator
{
    static Table Container => World.Current.Shared<Table>();

    public static void Add<T>(T value) where T : class
    {
        if (Get<T>() is { } other && other != value)
            Log.Warning("Service already exists in dictionary, replacing with the new value");
        Container[typeof(T)] = value;
    }

    public static T? Get<T>() where T : class =>
        Container.GetValueOrDefault(typeof(T)) is T value and not Component { IsAlive: false } ? value : null;

    sealed class Table : Dictionary<Type, object>;
}
