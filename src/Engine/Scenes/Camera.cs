using System.Numerics;
using SkiaSharp;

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

    /// <summary>What the window shows of the floor, as a part of the picture of the world.</summary>
    public SKRect Seen
    {
        get
        {
            var (at, half) = (ToPicture(new Vector2(Owner.Position.X, Owner.Position.Z)), World.View.Size / 2 / Scale * PictureUnit);
            return new(at.X - half.X, at.Y - half.Y, at.X + half.X, at.Y + half.Y);
        }
    }

    /// <summary>Where a place lies in pictures of the world, whose y goes down.</summary>
    public static Vector2 ToPicture(Vector3 place) => new Vector2(place.X, -place.Z - place.Y * Lift) * PictureUnit;

    /// <inheritdoc cref="ToPicture(Vector3)"/>
    public static Vector2 ToPicture(Vector2 floor) => new Vector2(floor.X, -floor.Y) * PictureUnit;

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
