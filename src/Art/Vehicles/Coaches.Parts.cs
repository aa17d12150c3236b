/*
 * Draws the parts that the vehicle pictures have in common, from the painted body down to lamps,
 * windows and wheel arches. Nothing is kept between calls: each helper paints straight onto the
 * canvas, so a later call covers an earlier one and callers work from back to front. Heights are
 * negative above the ground, and a vehicle's front is on the right. Some helpers paint far wider
 * than a vehicle and rely on being clipped to its body.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Coaches
{
    /// <summary>
    /// Draws a vehicle's body, or a part of it, with the details that <paramref name="paint"/> adds, a shadow along its lower edge, and a
    /// highlight along its rim.
    /// </summary>
    static void DrawShell(SKCanvas canvas, SKPath shell, Tone tone, Action? paint = null)
    {
        canvas.Fill(shell, tone.Light, tone.Main, 0, 0.5f);
        canvas.Inside(shell, () =>
        {
            // The details come after the base colour but before the shade and the rim, so they are
            // shaded along with the body and cut off at its outline.
            paint?.Invoke();
            // Tight bounds follow the curve itself, whereas plain bounds would include control
            // points outside it. With a lower edge at -88, the shade runs from -138 to -78, and
            // the clip removes the last 10.
            var low = shell.TightBounds.Bottom;
            canvas.Fill(Shape.Box(-600, low - 50, 1200, 60, 0), tone.Side.Fade(0), tone.Deep.Fade(0.7f));
            // The line is centred on the outline, so only its inner half, about 5.5 wide, survives
            // the clip.
            canvas.Line(shell, SKColors.White.Fade(0.75f), tone.Side.Fade(0.25f), 11);
        });
    }

    /// <summary>
    /// Reaches from -600 to 600 whatever the vehicle's length, so call it from the paint action of
    /// DrawShell, which trims the ends.
    /// </summary>
    static void DrawStripe(SKCanvas canvas, float y, float height, Tone tone)
        => canvas.Fill(Shape.Box(-600, y, 1200, height, 0), tone.Light, tone.Main);

    /// <summary>Draws a box on the roof, such as a piece of luggage.</summary>
    static void DrawCase(SKCanvas canvas, float x, float y, float width, float height, Tone tone)
        => new Block(SKRect.Create(x - width / 2, y - height + 24, width, height), 18, 0, tone) { Shadow = 0, Gloss = 0.6f }.Draw(canvas);

    static void DrawHandle(SKCanvas canvas, float x, float y) => canvas.Fill(Shape.Box(x - 17, y, 34, 10, 5), SKColors.White, Tone.Grey.Main);

    static void DrawTailLight(SKCanvas canvas, float x, float y, float height)
        => canvas.Fill(Shape.Box(x, y, 24, height, 11), Tone.Red.Light, Tone.Red.Main);

    /// <summary>
    /// Takes the outer ends of the vehicle: the right bumper starts 76 earlier so that it finishes
    /// exactly at the given edge.
    /// </summary>
    static void DrawBumpers(SKCanvas canvas, float left, float right)
    {
        foreach (var x in (ReadOnlySpan<float>)[left, right - 76])
            canvas.Fill(Shape.Box(x, -94, 76, 28, 14), SKColors.White, Tone.Grey.Side);
    }

    static void DrawMirror(SKCanvas canvas, float x, float y, Tone tone)
        => new Block(SKRect.Create(x, y - 34, 36, 50), 14, 0, tone) { Shadow = 0.3f, Gloss = 0.5f }.Draw(canvas);

    /// <summary>
    /// The pane stays empty if there is no person. Otherwise x is the person's middle, and it also
    /// places the gleam, so it matters for empty windows too. The feet may be below the pane,
    /// because the clip hides whatever falls outside the glass.
    /// </summary>
    static void DrawWindow(SKCanvas canvas, SKPath pane, Tone tone, (Look Look, Tone Clothes, int Facing)? person, float x,
        float feet = -182, Mood mood = Mood.Calm)
    {
        canvas.Fill(pane.Expanded(7), tone.Side, tone.Main);
        canvas.Fill(pane, new SKColor(0xFF7FC8F5), new SKColor(0xFFC9EEFF));
        canvas.Inside(pane, () =>
        {
            if (person is { } who)
                canvas.At(x, feet, () => People.Of(who.Look, who.Clothes, who.Facing, mood: mood).Draw(canvas), scale: 1.25f);
            var box = pane.TightBounds;
            // A slanted band 32 wide, painted after the person so that it lies over them. It
            // overshoots the pane by 8 at top and bottom, so its ends never show.
            canvas.Fill(Shape.Of($"M{x - 60} {box.Bottom + 8}L{x - 6} {box.Top - 8}h32L{x - 28} {box.Bottom + 8}Z"), SKColors.White.Fade(0.28f));
            canvas.Line(pane, Tone.Navy.Deep.Fade(0.35f), SKColors.White.Fade(0.5f), 8);
        });
    }

    /// <summary>Draws a folding door with two glass leaves.</summary>
    static void DrawDoor(SKCanvas canvas, Tone tone, float x = 162, float y = -386, float height = 318)
    {
        canvas.Fill(Shape.Box(x, y, 122, height, 26), tone.Deep, tone.Deep);
        // Two leaves of 50 fill the frame of 122, with 8 at each side and 6 between them.
        foreach (var left in (ReadOnlySpan<float>)[x + 8, x + 64])
        {
            canvas.Fill(Shape.Box(left, y + 8, 50, height - 14, 18), tone.Light, tone.Main);
            var pane = Shape.Box(left + 7, y + 18, 36, height * 0.67f, 13);
            canvas.Fill(pane, new SKColor(0xFF8FD2F8), new SKColor(0xFFD6F3FF));
            // These offsets don't grow with the door. At a height of 284 the pane ends about 208
            // below the top, just past the gleam's end at 206; a shorter door would have its gleam
            // clipped.
            var gleam = Shape.Of($"M{left + 8} {y + 166}L{left + 30} {y + 36}h12L{left + 18} {y + 206}Z");
            canvas.Inside(pane, () => canvas.Fill(gleam, SKColors.White.Fade(0.4f)));
        }
    }

    /// <summary>
    /// Paint this after the body, as it covers the body's lower edge. Axles and size must match
    /// those given to the Coach, whose wheels are drawn later at the same places.
    /// </summary>
    static void DrawArches(SKCanvas canvas, ReadOnlySpan<float> axles, float size, Tone tone)
    {
        foreach (var x in axles)
        {
            canvas.Fill(Arch(x, 84 * size, 124 * size), tone.Side, tone.Deep);
            canvas.Fill(Arch(x, 71 * size, 106 * size), Tone.Navy.Deep);
        }
    }

    /// <summary>
    /// The curve rises only three quarters of the way to its control points. For a height of 124
    /// the top is 89.5 above Floor, not 124, so allow for this when fitting a bigger wheel.
    /// </summary>
    static SKPath Arch(float x, float half, float height)
        => Shape.Of($"M{x - half} {Floor + 14}C{x - half} {Floor - height} {x + half} {Floor - height} {x + half} {Floor + 14}Z");

    static void DrawLights(SKCanvas canvas, float x, float y, float size)
    {
        var lamp = Shape.Box(x - size / 2, y - size / 2, size, size, size / 2);
        canvas.Shadow(lamp, 20, 0, 0.8f, Tone.Yellow.Light);
        canvas.Fill(lamp.Expanded(4), Tone.Grey.Side);
        canvas.Fill(lamp, SKColors.White, Tone.Yellow.Main);
    }

    static void DrawSign(SKCanvas canvas, string sign, float x = -190, float y = -425, float width = 340)
    {
        canvas.Fill(Shape.Box(x, y, width, 44, 16), Tone.Navy.Deep);
        var style = new TextStyle(30, Tone.Yellow.Main) { Bold = true, MinSize = 16, IsRichText = false, Wrap = false };
        // The layout is disposed when this method returns, so it must be drawn before then. It
        // gets 20 less than the plate's width, which leaves 10 free on either side.
        using var text = new TextLayout(sign, style, width - 20, 44);
        canvas.At(x + 10, y, () => text.Draw(canvas));
    }

    /// <summary>Draws the hen on the roof of the country bus.</summary>
    static void DrawHen(SKCanvas canvas, float x, float y)
    {
        // The tail comes first so that the body hides its tip. The y given is the surface she sits
        // on, with the body reaching 2 below it.
        canvas.Fill(Shape.Of($"M{x - 50} {y - 76}L{x - 8} {y - 40}L{x - 34} {y - 14}Z").Expanded(6), Tone.Cream.Main, Tone.Cream.Side);
        canvas.Fill(Shape.Oval(x, y - 26, 40, 28).Union(Shape.Disc(x + 30, y - 58, 19)), SKColors.White, Tone.Cream.Main);
        canvas.Fill(Shape.Disc(x + 24, y - 79, 7).Union(Shape.Disc(x + 34, y - 80, 8)), Tone.Red.Light, Tone.Red.Main);
        canvas.Fill(Shape.Of($"M{x + 46} {y - 62}l20 7l-20 8Z").Expanded(1), Tone.Orange.Main);
        canvas.Fill(Shape.Disc(x + 35, y - 61, 3.6f), Tone.Navy.Deep);
        canvas.Line(Shape.Of($"M{x - 16} {y - 30}q14 16 30 2"), Tone.Cream.Side, 5);
    }
}
