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
        var (near, far) = (0f, float.MaxValue);
        for (var axis = 0; axis < 3; axis++)
        {
            var half = Size[axis] / 2;
            if (Math.Abs(direction[axis]) < 1e-9f)
            {
                if (Math.Abs(from[axis]) > half)
                    return null;
                continue;
            }
            var a = (-half - from[axis]) / direction[axis];
            var b = (half - from[axis]) / direction[axis];
            near = Math.Max(near, Math.Min(a, b));
            far = Math.Min(far, Math.Max(a, b));
        }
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
