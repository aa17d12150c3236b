namespace CoachHop.Engine;

public static class Life
{
    /// <summary>
    /// Null for a dead one, so that <c>seat.Alive()?.Open()</c> and <c>a.Alive() ?? b</c> tell the truth about references that were kept.
    /// </summary>
    public static T? Alive<T>(this T? component) where T : Component => component is { IsAlive: true } ? component : null;

    /// <inheritdoc cref="Alive{T}(T)"/>
    public static SceneObject? Alive(this SceneObject? it) => it is { IsAlive: true } ? it : null;
}
