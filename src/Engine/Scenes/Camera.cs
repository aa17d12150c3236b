using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// Shows the world from above on the canvas: x goes right, z goes up, and height lifts a thing a little towards the top edge. It looks at
/// the place of its object.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>How much a unit of height lifts a thing on the screen, in units of the floor.</summary>
    public const float Lift = 0.5f;

    /// <summary>Pictures of the world are drawn this large for a unit of the floor.</summary>
    public const float PictureUnit = 120;

    /// <summary>Half the height of the canvas in units of the floor.</summary>
    public float Size { get; set; } = 10;

    /// <summary>Canvas units for a unit of the floor.</summary>
    public float Scale => View.Height / 2 / Size;

    public Vector2 ToCanvas(Vector3 place)
    {
        var seen = place - Owner.Position;
        return new Vector2(seen.X, seen.Z + seen.Y * Lift) * Scale;
    }

    /// <summary>The place at a given height that is seen at this point of the canvas.</summary>
    public Vector3 ToWorld(Vector2 canvas, float height = 0)
    {
        var at = Owner.Position;
        return new(at.X + canvas.X / Scale, height, at.Z + canvas.Y / Scale - (height - at.Y) * Lift);
    }

    /// <summary>Everything seen at this point of the canvas, from the highest down.</summary>
    public Ray RayAt(Vector2 canvas) => new(ToWorld(canvas, 100), Vector3.Normalize(new(0, -1, Lift)));

    public Tween ZoomTo(float size, double seconds)
    {
        var start = 0f;
        return new(this, seconds, () => start = Size, t => Size = start + (size - start) * t);
    }
}
