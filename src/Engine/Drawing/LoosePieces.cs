using System.Numerics;

namespace CoachHop.Engine;

/// <summary>A single splinter, spark or the like among <see cref="LoosePieces"/>.</summary>
/// <param name="Displacement">Distance and direction in which the piece flies, without its fall. The y axis points down.</param>
public readonly record struct LoosePiece(Picture Picture, Vector2 Displacement)
{
    /// <summary>Position at which the piece starts, relative to the object's origin.</summary>
    public Vector2 From { get; init; }

    /// <summary>Degrees by which the piece turns during its flight.</summary>
    public float Spin { get; init; }

    public float Scale { get; init; } = 1;

    /// <summary>Growth by the end of the flight: 1 doubles the size, -1 shrinks the piece to nothing.</summary>
    public float Growth { get; init; }

    /// <summary>The part of <see cref="LoosePieces.Seconds"/> after which the piece is gone.</summary>
    public float Life { get; init; } = 1;
}

/// <summary>
/// Pieces that fly apart, fall and fade, such as splinters, smoke or sparks. Their object is destroyed after <see cref="Seconds"/>.
/// </summary>
public sealed class LoosePieces : Drawable
{
    double begun;

    public IReadOnlyList<LoosePiece> Pieces { get; set; } = [];
    public double Seconds { get; set; } = 0.7;

    /// <summary>Distance that a piece falls by the end of its flight.</summary>
    public float FallDistance { get; set; }

    /// <summary>Returns how much of its flight a piece has covered when a given part of its time has passed, both from 0 to 1.</summary>
    public Func<float, float> FlightEase { get; set; } = Ease.Linear;

    public override void Draw(Painter painter)
    {
        var time = (float)((World.Clock.Time - begun) / Seconds);
        foreach (var piece in Pieces)
        {
            var part = time / piece.Life;
            if (part >= 1)
                continue;
            var at = piece.From + piece.Displacement * FlightEase(part) + new Vector2(0, FallDistance * part * part);
            var fade = Math.Min(1, (1 - part) * 2.5f);
            painter.Draw(piece.Picture, at.X, at.Y, piece.Scale * (1 + piece.Growth * part), piece.Spin * part, fade);
        }
    }

    protected override void OnCreate()
    {
        begun = World.Clock.Time;
        After(Seconds, Owner.Destroy);
    }
}
