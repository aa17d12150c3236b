using System.Numerics;

namespace CoachHop.Engine;

/// <summary>A box that rays can meet. It lies wherever its object is in the moment of the question.</summary>
public sealed class Collider : Component
{
    public Vector3 Size { get; set; } = Vector3.One;
    public Vector3 Centre { get; set; }

    /// <summary>The distance along the ray to the nearest point of the box, or none.</summary>
    internal float? Meets(in Ray ray)
    {
        var inverse = Owner.Inverse;
        var from = Vector3.Transform(ray.From, inverse) - Centre;
        var direction = Vector3.TransformNormal(ray.Direction, inverse);
        // Along a side the ray needs next to for ever to reach the next one, which is what a tiny number says without a special case.
        var tiny = new Vector3(1e-9f);
        direction = Vector3.ConditionalSelect(Vector3.LessThan(Vector3.Abs(direction), tiny), tiny, direction);

        var (a, b) = ((-Size / 2 - from) / direction, (Size / 2 - from) / direction);
        var (enter, leave) = (Vector3.Min(a, b), Vector3.Max(a, b));
        var near = Math.Max(Math.Max(enter.X, enter.Y), Math.Max(enter.Z, 0));
        var far = Math.Min(Math.Min(leave.X, leave.Y), leave.Z);
        return near <= far ? near : null;
    }
}

public sealed partial class World
{
    /// <summary>The nearest collider on the ray, among the objects of one layer or of all.</summary>
    public Hit? Cast(in Ray ray, int? layer = null, float length = 1500)
    {
        Hit? nearest = null;
        foreach (var component in Index.Of<Collider>())
        {
            var collider = (Collider)component;
            if (layer != null && collider.Owner.Layer != layer)
                continue;
            if (collider.Meets(ray) is { } distance && distance <= length && !(distance >= nearest?.Distance) && collider.IsOnInTree)
                nearest = new(collider, distance, ray.From + ray.Direction * distance);
        }
        return nearest;
    }
}
