/*
 * Draws the parts of bars, switches, sliders, text fields and speech bubbles, and soft light, as
 * pictures centred on (0, 0), with y growing downwards. Each public method pairs a drawing
 * callback with a size and a name, and the name carries the choices that change the drawing, such
 * as tone, tail or colour. A new parameter that alters the look therefore belongs in the name too.
 * The callbacks paint from back to front, so the order of their calls decides what stays visible.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// The side of a speech bubble from which its tail sticks out. DrawSpeech treats Down as its
/// default case while Ui.Speech treats Right as its own, so a new value needs a case in both.
/// </summary>
public enum Tail
{
    Down,
    Up,
    Left,
    Right,
}

// Bars, switches, text fields, speech bubbles and light.
public static partial class WidgetPictures
{
    /// <summary>The groove of a progress bar, in which a <see cref="BarFill"/> of the same size fits.</summary>
    public static Picture Bar(float width, float height, Tone? tone = null)
        => Sized($"bar/{(tone ?? Tone.Navy).Name}", width, height, canvas =>
        {
            // The same default as in the name, so that null and Navy give one and the same
            // picture.
            var ground = tone ?? Tone.Navy;
            var body = Shape.Box(Around(width, height), height / 2);
            canvas.Fill(body, ground.Deep, ground.Side);
            canvas.Inside(body, () => canvas.Line(body, SKColors.Black.Fade(0.25f), ground.Light.Fade(0.5f), 6));
        }, edge: height / 2 + 2, isHigh: false);

    public static Picture BarFill(float width, float height, Tone tone) => Sized($"bar-fill/{tone.Name}", width, height, canvas =>
    {
        var inset = height * 0.12f;
        var body = Shape.Box(Around(width, height, inset), height / 2);
        canvas.Fill(body, tone.Light, tone.Main, 0, 0.6f);
        canvas.Inside(body, () => canvas.Line(body, SKColors.White.Fade(0.3f), tone.Side.Fade(0.9f), 7));
        // A strip of gloss near the top. At a height of 50 it starts 13.2 below the upper edge, is
        // 8.5 high and stays 20 away from both ends.
        canvas.Fill(Shape.Box(-width / 2 + height * 0.4f, -height / 2 + inset * 2.2f, width - height * 0.8f, height * 0.17f, height),
            SKColors.White.Fade(0.55f));
    }, edge: height / 2 + 2, isHigh: false);

    /// <summary>The groove of a switch. The knob is a picture of its own, because it moves.</summary>
    public static Picture SwitchGroove(bool on) => Sized($"switch-groove/{on}", 150, 80, canvas =>
    {
        var tone = on ? Tone.Green : Tone.Grey;
        var groove = Shape.Box(Around(150, 72), 36);
        canvas.Fill(groove, tone.Side, tone.Main, 0, 0.8f);
        canvas.Inside(groove, () => canvas.Line(groove, tone.Deep.Fade(0.8f), tone.Light.Fade(0.8f), 7));
    });

    public static Picture SliderKnob() => Sized("slider-knob", 88, 88, canvas => DrawKnob(canvas, 0, 44));

    static void DrawKnob(SKCanvas canvas, float x, float radius)
    {
        var knob = Shape.Disc(x, 0, radius - 2);
        canvas.Shadow(knob, 12, 6, 0.4f);
        // The lower disc shows as the knob's thickness. With a radius of 44 it reaches down to 42,
        // but the white face, which is smaller and 3 higher, only to 37.
        canvas.Fill(knob, new SKColor(0xFFC3CBE2));
        canvas.Fill(Shape.Disc(x, -3, radius - 4), SKColors.White, new SKColor(0xFFE8EDFB));
        // The dent in the middle runs from dark to light, opposite to the face, which makes it
        // look sunken.
        canvas.Fill(Shape.Disc(x, -3, radius * 0.45f), new SKColor(0xFFD4DBEE), new SKColor(0xFFF2F5FF));
    }

    public static Picture Input(float width, float height) => Sized("input", width, height, canvas =>
    {
        var box = Shape.Box(Around(width, height), 30);
        canvas.Fill(box, SKColors.White);
        canvas.Inside(box, () =>
        {
            // A shade below the upper edge that fades out within 14 units. The outline comes
            // afterwards, so that it stays on top.
            canvas.Fill(Shape.Box(-width / 2, -height / 2, width, 14, 0), new SKColor(0xFFE3D2B8), SKColors.White.Fade(0));
            canvas.Line(box, new SKColor(0xFFCBA877), new SKColor(0xFFE6CDA5), 8);
        });
    }, edge: 40);

    /// <summary>A speech bubble. The given size includes its tail.</summary>
    /// <param name="shift">How far a tail that points up or down is from the middle. The tail stays on the straight part of the
    /// edge.</param>
    public static Picture Speech(float width, float height, Tail tail = Tail.Down, float shift = 0)
        => Sized($"speech/{tail}/{shift:0}", width, height, canvas => DrawSpeech(canvas, Around(width, height), tail, shift));

    static void DrawSpeech(SKCanvas canvas, SKRect box, Tail tail, float shift)
    {
        // Ui.Bubble adds the same 30 to its height for the tail, and Ui.Speech moves its text by
        // half of it. These numbers have to change together.
        const float length = 30, half = 26, corner = 40;
        // Keeps the tail's base off the round corners. At a width of 560 the room is 214, so a
        // shift of 300 becomes 214 and the base ends at 240, where the corner begins. Below a
        // width of 132 the room would be negative and Clamp would throw, hence the Max.
        var room = Math.Max(0, box.Width / 2 - corner - half);
        var x = Math.Clamp(shift, -room, room);
        var point = tail switch
        {
            Tail.Up => Shape.Of($"M{x - half} {box.Top + length + 6} L{x} {box.Top + 5} L{x + half} {box.Top + length + 6}Z"),
            Tail.Left => Shape.Of($"M{box.Left + length + 6} {-half} L{box.Left + 5} 0 L{box.Left + length + 6} {half}Z"),
            Tail.Right => Shape.Of($"M{box.Right - length - 6} {-half} L{box.Right - 5} 0 L{box.Right - length - 6} {half}Z"),
            _ => Shape.Of($"M{x - half} {box.Bottom - length - 6} L{x} {box.Bottom - 5} L{x + half} {box.Bottom - length - 6}Z"),
        };
        // The body gives up the tail's length only now, because the points above are measured from
        // the full box. The tail's base lies 6 inside the shortened body, so the two overlap and
        // merge into one outline.
        switch (tail)
        {
            case Tail.Up: box.Top += length; break;
            case Tail.Left: box.Left += length; break;
            case Tail.Right: box.Right -= length; break;
            default: box.Bottom -= length; break;
        }
        var whole = Shape.Box(box, corner).Union(point.Expanded(5));
        canvas.Shadow(whole, 24, 10, 0.35f);
        canvas.Fill(whole, SKColors.White, Tone.Cream.Main, 0.3f);
        canvas.Inside(whole, () => canvas.Line(whole, SKColors.White, new SKColor(0xFFE2C79C), 7));
    }

    /// <summary>Rays of light that fade outwards, for example behind a reward.</summary>
    public static Picture Rays(float radius, SKColor color)
        => new($"rays/{radius}/{color}", new(-radius, -radius, radius, radius), canvas =>
        {
            const int rays = 12;
            var shape = Shape.Path(p =>
            {
                for (var i = 0; i < rays; i++)
                {
                    p.MoveTo(0, 0);
                    // A ray takes a quarter step to each side of its middle. With 12 rays a step
                    // is 30 degrees, so the ray at 0 spans -7.5 to 7.5 and the next begins at
                    // 22.5, which leaves gaps as wide as the rays.
                    AddCorner(i - 0.25f);
                    AddCorner(i + 0.25f);
                    p.Close();
                }

                void AddCorner(float ray)
                {
                    var (sin, cos) = MathF.SinCos(MathF.Tau * ray / rays);
                    p.LineTo(sin * radius, cos * radius);
                }
            });
            canvas.Glow(shape, default, radius, color, color.Fade(0));
        }) { IsSoft = true };

    /// <summary>A soft round light, for example behind something that can be tapped.</summary>
    public static Picture Halo(float radius, SKColor color) => new($"halo/{radius}/{color}", new(-radius, -radius, radius, radius),
        canvas => canvas.Glow(Shape.Disc(0, 0, radius), default, radius, color, color.Fade(0))) { IsSoft = true };
}
