namespace CoachHop.Engine;

public static class Life
{
    /// <summary>
    /// Returns null for a component or an object that has been destroyed, so that <c>seat.Alive()?.Open()</c> and <c>a.Alive() ?? b</c>
    /// treat a reference to it like null.
    /// </summary>
    public static T? Alive<T>(this T? component) where T : Component => component is { IsAlive: true } ? component : null;

    /// <inheritdoc cref="Alive{T}(T)"/>
    public static SceneObject? Alive(this SceneObject? it) => it is { IsAlive: true } ? it : null;
}
