using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Shows the world on the canvas from above: x goes to the right and z up, and higher things appear a little further up. The camera looks
/// at the position of its object.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>If a thing is raised by 1 unit, it appears this many units further up on the screen.</summary>
    public const float Lift = 0.5f;

    /// <summary>The number of drawing units for 1 unit of the world. Pictures of things in the world are drawn in drawing units.</summary>
    public const float PictureUnit = 120;

    /// <summary>Half the height of the canvas, in units of the world. A smaller value zooms in.</summary>
    public float HalfHeight { get; set; } = 10;

    /// <summary>The number of canvas units that 1 unit of the floor takes up.</summary>
    public float Scale => View.Height / 2 / HalfHeight;

    /// <summary>The visible part of the floor, in drawing units (see <see cref="PictureUnit"/>).</summary>
    public SKRect VisibleArea
    {
        get
        {
            var at = ToPicture(new Vector2(Owner.Position.X, Owner.Position.Z));
            var half = World.View.Size / 2 / Scale * PictureUnit;
            return new(at.X - half.X, at.Y - half.Y, at.X + half.X, at.Y + half.Y);
        }
    }

    /// <summary>Converts a position in the world to drawing units (see <see cref="PictureUnit"/>), where y goes down.</summary>
    public static Vector2 ToPicture(Vector3 place) => new Vector2(place.X, -place.Z - place.Y * Lift) * PictureUnit;

    /// <inheritdoc cref="ToPicture(Vector3)"/>
    public static Vector2 ToPicture(Vector2 floor) => new Vector2(floor.X, -floor.Y) * PictureUnit;

    public Vector2 ToCanvas(Vector3 place)
    {
        var seen = place - Owner.Position;
        return new Vector2(seen.X, seen.Z + seen.Y * Lift) * Scale;
    }

    /// <summary>The position in the world, at the given height, that is seen at this point of the canvas.</summary>
    public Vector3 ToWorld(Vector2 canvas, float height = 0)
    {
        var at = Owner.Position;
        return new(at.X + canvas.X / Scale, height, at.Z + canvas.Y / Scale - (height - at.Y) * Lift);
    }

    /// <summary>
    /// Returns a ray that passes through all positions that the player sees at this point of the canvas. It begins at a height of 100 units
    /// and goes down.
    /// </summary>
    public Ray RayAt(Vector2 canvas) => new(ToWorld(canvas, 100), Vector3.Normalize(new(0, -1, Lift)));

    public Tween ZoomTo(float size, double seconds)
    {
        var start = 0f;
        return new(this, seconds, () => start = HalfHeight, t => HalfHeight = start + (size - start) * t);
    }
}
