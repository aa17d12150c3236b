using System.Numerics;

namespace CoachHop.Engine;

/// <summary>One of the <see cref="LoosePieces"/>.</summary>
/// <param name="Push">How far it flies until the end, in canvas units, y down.</param>
public readonly record struct LoosePiece(Picture Picture, Vector2 Push)
{
    /// <summary>Where it begins, seen from the middle of all.</summary>
    public Vector2 From { get; init; }

    /// <summary>Degrees by which it turns on its way.</summary>
    public float Spin { get; init; }

    public float Size { get; init; } = 1;

    /// <summary>How much it has grown at its end: 1 is twice the size, -1 is nothing.</summary>
    public float Growth { get; init; }

    /// <summary>The part of the whole time after which it is gone.</summary>
    public float Life { get; init; } = 1;
}

/// <summary>
/// Pieces that fly apart, fall and fade: splinters, smoke, sparks. Its object is destroyed when the last one is gone.
/// </summary>
public sealed class LoosePieces : Drawable
{
    double begun;

    public IReadOnlyList<LoosePiece> Pieces { get; set; } = [];
    public double Seconds { get; set; } = 0.7;

    /// <summary>How far their weight pulls them down until the end.</summary>
    public float Fall { get; set; }

    /// <summary>How the push spreads over the time.</summary>
    public Func<float, float> Flight { get; set; } = Ease.Linear;

    public override void Draw(Painter painter)
    {
        var time = (float)((World.Clock.Time - begun) / Seconds);
        foreach (var piece in Pieces)
        {
            var part = time / piece.Life;
            if (part >= 1)
                continue;
            var at = piece.From + piece.Push * Flight(part) + new Vector2(0, Fall * part * part);
            var fade = Math.Min(1, (1 - part) * 2.5f);
            painter.Draw(piece.Picture, at.X, at.Y, piece.Size * (1 + piece.Growth * part), piece.Spin * part, fade);
        }
    }

    protected override void OnCreate()
    {
        begun = World.Clock.Time;
        After(Seconds, Owner.Destroy);
    }
}
