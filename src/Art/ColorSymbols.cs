/*
 * Turns a tone into a white sign with a dark edge and paints it at a given place. Draw asks Of for
 * the outline, and Of asks ColorOf which passenger colour the tone belongs to. A tone outside
 * Tone.Passengers has no outline, so nothing is painted.
 */
using CoachHop.Board;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Draws the symbol of a passenger colour, such as a star for yellow. Symbols help players who can't easily tell the colours apart.
/// </summary>
public static class ColorSymbols
{
    public static void Draw(SKCanvas canvas, Tone tone, float x, float y, float size, float alpha = 1)
    {
        if (Of(tone) is not { } sign)
            return;
        // The outlines are roughly 40 units wide, so a size of 20 draws them at half scale.
        canvas.At(x, y, () =>
        {
            canvas.Fill(sign.Expanded(5), tone.Deep.Fade(0.85f * alpha));
            canvas.Fill(sign, SKColors.White.Fade(alpha));
        }, scale: size / 40);
    }

    static SKPath? Of(Tone tone) => ColorOf(tone) switch
    {
        SeatColorEnum.Blue => Shape.Disc(0, 0, 17).Without(Shape.Disc(0, 0, 7)),
        SeatColorEnum.Green => Shape.Of("M0 -15L16 13H-16Z").Expanded(2),
        SeatColorEnum.Yellow => Shape.Star(0, 1, 18, 8).Expanded(1.5f),
        SeatColorEnum.Red => Shape.Of("M-12 -12L12 12M12 -12L-12 12").Stroked(10),
        SeatColorEnum.Pink => Shape.Of("M0 16C-11 8 -18 1 -18 -6C-18 -16 -5 -18 0 -8C5 -18 18 -16 18 -6C18 1 11 8 0 16Z"),
        SeatColorEnum.Purple => Shape.Of("M0 -18L15 0L0 18L-15 0Z").Expanded(1),
        SeatColorEnum.Orange => Shape.Box(-15, -15, 30, 30, 5),
        _ => null,
    };

    /// <summary>
    /// Compares names, and the position in Tone.Passengers becomes the enum value. The list must
    /// therefore keep the numeric order of SeatColorEnum.
    /// </summary>
    static SeatColorEnum ColorOf(Tone tone)
    {
        for (var i = 0; i < Tone.Passengers.Count; i++)
            if (Tone.Passengers[i].Name == tone.Name)
                return (SeatColorEnum)i;
        return SeatColorEnum.NONE;
    }
}
