using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// How to make one kind of object, again and again. The creation steps of a copy run when all of it is there and in its place, inside
/// the call that makes it.
/// </summary>
public sealed class Template(string name, Action<SceneObject> build)
{
    public string Name => name;

    public SceneObject Copy(SceneObject? parent = null, Vector3? position = null, Vector3? angles = null)
    {
        SceneObject copy = null!;
        (parent?.World ?? World.Current).Make(() =>
        {
            copy = new SceneObject(name, parent);
            build(copy);
            if (position is { } place)
                copy.Position = place;
            if (angles is { } turn)
                copy.Angles = turn;
        });
        return copy;
    }

    /// <summary>Makes a copy and returns its component of this kind.</summary>
    public T Copy<T>(SceneObject? parent = null, Vector3? position = null, Vector3? angles = null) where T : class =>
        Copy(parent, position, angles).GetBelow<T>() ?? throw new InvalidOperationException($"Template {name} makes no {typeof(T).Name}.");
}
