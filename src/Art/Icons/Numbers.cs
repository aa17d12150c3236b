/*
 * Draws short texts centred on 0, 0; the overloads for numbers and plain text all end in the one
 * that takes a style.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Pictures of numbers, usually white with an outline, for drawings that show a count.</summary>
public static class Numbers
{
    public static Picture Of(int number, float size, SKColor outline) => Of($"{number}", size, outline);

    public static Picture Of(string text, float size, SKColor outline) => Of(text, new(size, SKColors.White) { Outline = outline });

    public static Picture Of(string text, TextStyle style)
    {
        var size = style.Size;
        // Estimates the bounds from the number of characters, as the text is measured only when
        // drawn: "12" at size 50 gets 50 by 37.5 to each side.
        var half = new SKSize(size * (0.4f * text.Length + 0.2f), size * 0.75f);
        return new($"number/{text}/{size}/{style.Color}/{style.Outline}", new(-half.Width, -half.Height, half.Width, half.Height), canvas =>
        {
            using var layout = new TextLayout(text, style);
            canvas.At(-layout.BoxSize.Width / 2, -layout.BoxSize.Height / 2, () => layout.Draw(canvas));
        });
    }
}
