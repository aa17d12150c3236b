namespace CoachHop.Engine;

public static class Life
{
    /// <summary>
    /// Returns null for a component or an object that has been destroyed, so that <c>seat.AliveOrNull()?.Open()</c> and
    /// <c>a.AliveOrNull() ?? b</c> treat a reference to it like null.
    /// </summary>
    public static T? AliveOrNull<T>(this T? component) where T : Component => component is { IsAlive: true } ? component : null;

    /// <inheritdoc cref="AliveOrNull{T}(T)"/>
    public static SceneObject? AliveOrNull(this SceneObject? it) => it is { IsAlive: true } ? it : null;
}
