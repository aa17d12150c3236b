using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// A rounded block of toy plastic, seen from above with its front side showing. Many drawings are built from such blocks.
/// <see cref="Foot"/> is the area on which the block rests, and the top face is drawn <see cref="Height"/> units above it.
/// </summary>
public sealed record Block(SKRect Foot, float Radius, float Height, Tone Tone)
{
    /// <summary>Strength of the soft shadow on the ground.</summary>
    public float Shadow { get; init; } = 1;

    /// <summary>Strength of the shine on the upper half of the top face.</summary>
    public float Gloss { get; init; } = 1;

    /// <summary>Width of the line of light along the edge of the top face.</summary>
    public float Rim { get; init; } = 3;

    /// <summary>Width of a white border around the whole block, as on a sticker.</summary>
    public float Border { get; init; }

    public SKRect Top => new(Foot.Left, Foot.Top - Height, Foot.Right, Foot.Bottom - Height);

    public void Draw(SKCanvas canvas)
    {
        var top = Shape.Box(Top, Radius);
        var side = top;
        if (Height > 0)
        {
            var between = Shape.Box(new(Foot.Left, Top.MidY, Foot.Right, Foot.MidY), 0);
            side = Shape.Box(Foot, Radius).Union(between);
        }
        var whole = top.Union(side);
        if (Border > 0)
            whole = whole.Expanded(Border);
        if (Shadow > 0)
        {
            canvas.Shadow(whole, 22 + Height, 10, 0.30f * Shadow);
            canvas.Shadow(whole, 6, 4, 0.20f * Shadow);
        }
        if (Border > 0)
            canvas.Fill(whole, SKColors.White, new SKColor(0xFFEAF0FF), 0.6f);

        if (Height > 0)
            canvas.Fill(side, Tone.Side, Tone.Deep, 0.35f, 0.95f);
        canvas.Fill(top, Ink.Mix(Tone.Light, Tone.Main, 0.25f), Tone.Main, 0, 0.6f);
        if (Gloss > 0)
            DrawShine(canvas, top);
        if (Rim > 0)
            canvas.Inside(top, () => canvas.Line(top, SKColors.White.Fade(0.75f), Tone.Light.Fade(0.25f), Rim * 2));
    }

    void DrawShine(SKCanvas canvas, SKPath top)
    {
        var inset = Math.Min(Top.Width, Top.Height) * 0.06f + Rim;
        var shine = SKRect.Create(Top.Left + inset, Top.Top + inset, Top.Width - inset * 2, (Top.Height - inset * 2) * 0.42f);
        var radius = Math.Min(Radius - inset * 0.6f, shine.Height * 0.8f);
        canvas.Fill(Shape.Box(shine, radius), SKColors.White.Fade(0.42f * Gloss), SKColors.White.Fade(0.10f * Gloss));
        canvas.Inside(top, () =>
        {
            var below = Shape.Box(new(Top.Left, Top.Top - Top.Height, Top.Right, Top.Bottom - 5), Radius);
            canvas.Fill(top.Without(below), Tone.Side.Fade(0.35f));
        });
    }
}
