using System.Numerics;

namespace CoachHop.Engine;

/// <summary>A box that rays can hit. It is always where its object is, even if the object has moved in the same frame.</summary>
public sealed class Collider : Component
{
    public Vector3 Size { get; set; } = Vector3.One;
    public Vector3 Centre { get; set; }

    /// <summary>The distance at which the ray enters the box, or 0 if it begins inside. Null if it misses the box.</summary>
    internal float? GetHitDistance(in Ray ray)
    {
        var inverse = Owner.Inverse;
        var from = Vector3.Transform(ray.From, inverse) - Centre;
        var direction = Vector3.TransformNormal(ray.Direction, inverse);
        // A ray that is parallel to two sides never reaches them, and the division below would be by zero. A tiny number in place of the
        // zero gives a distance that is nearly infinite.
        var tiny = new Vector3(1e-9f);
        direction = Vector3.ConditionalSelect(Vector3.LessThan(Vector3.Abs(direction), tiny), tiny, direction);

        var a = (-Size / 2 - from) / direction;
        var b = (Size / 2 - from) / direction;
        var enter = Vector3.Min(a, b);
        var leave = Vector3.Max(a, b);
        var near = Math.Max(Math.Max(enter.X, enter.Y), Math.Max(enter.Z, 0));
        var far = Math.Min(Math.Min(leave.X, leave.Y), leave.Z);
        return near <= far ? near : null;
    }
}

public sealed partial class World
{
    /// <summary>The nearest collider that the ray hits, if there is one. A layer limits this to the objects in that layer.</summary>
    public Hit? CastRay(in Ray ray, int? layer = null, float length = 1500)
    {
        Hit? nearest = null;
        foreach (var component in AllComponents.Of<Collider>())
        {
            var collider = (Collider)component;
            if (layer != null && collider.Owner.CollisionLayer != layer)
                continue;
            if (collider.GetHitDistance(ray) is not { } distance || distance > length)
                continue;
            if (nearest is { } other && other.Distance <= distance)
                continue;
            if (collider.IsActiveInTree)
                nearest = new(collider, distance, ray.From + ray.Direction * distance);
        }
        return nearest;
    }
}
