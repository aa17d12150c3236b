using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// Makes any number of copies of one kind of object. The creation steps of a copy run only when the whole copy has been made and
/// positioned.
/// </summary>
public sealed class Template(string name, Action<SceneObject> build)
{
    public string Name => name;

    public SceneObject Copy(SceneObject? parent = null, Vector3? position = null, Vector3? angles = null)
    {
        SceneObject? copy = null;
        try
        {
            (parent?.World ?? World.Current).Make(() =>
            {
                copy = new SceneObject(name, parent);
                build(copy);
                if (position is { } place)
                    copy.Position = place;
                if (angles is { } turn)
                    copy.Angles = turn;
            });
        }
        catch
        {
            copy?.Destroy();
            throw;
        }
        return copy!;
    }

    /// <summary>Makes a copy, and returns the copy's component of the given type.</summary>
    public T Copy<T>(SceneObject? parent = null, Vector3? position = null, Vector3? angles = null) where T : class
    {
        T? found = null;
        var made = new Template(name, it =>
        {
            build(it);
            found = it.GetBelow<T>() ?? throw new InvalidOperationException($"Template {name} makes no {typeof(T).Name}.");
        });
        made.Copy(parent, position, angles);
        return found!;
    }
}
