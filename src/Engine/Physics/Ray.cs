using System.Numerics;

namespace CoachHop.Engine;

public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    public static Ray Down(Vector3 from) => new(from, -Vector3.UnitY);
}

/// <summary>The point at which a ray has hit a collider.</summary>
public readonly record struct Hit(Collider Collider, float Distance, Vector3 Point)
{
    public SceneObject Owner => Collider.Owner;
}
