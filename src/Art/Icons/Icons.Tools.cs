/*
 * Draws useful objects, such as a clock, a lock and a rocket, from simple shapes in design units
 * around 0, 0. The order of calls gives the depth: what is drawn later covers the loose ends of
 * what came before. Parts that must look like one piece are merged into one path before they are
 * filled, and details that would stick out are clipped to their ground.
 */
using SkiaSharp;

namespace CoachHop.Art;

// Icons for boosters, clocks and other useful things.
public static partial class Icons
{
    static void DrawClock(SKCanvas canvas)
    {
        // The button on top comes first because the case, which begins at y = -39, has to cover
        // its lower end.
        DrawSolid(canvas, Shape.Box(-9, -48, 18, 16, 5), Tone.Orange, 4);
        DrawSolid(canvas, Shape.Disc(0, 1, 40), Tone.Yellow, 7);
        canvas.Fill(Shape.Disc(0, 1, 29), new SKColor(0xFFE9A000));
        // This disc is 1 smaller and 1 lower than the dark one below it. The dark edge is
        // therefore 2 wide at the top (-28 to -26) and vanishes at the bottom (both end at 30), so
        // the face looks sunken.
        canvas.Fill(Shape.Disc(0, 2, 28), new SKColor(0xFFEAF1FF), SKColors.White);
        canvas.Line(Shape.Of("M0 -18V2L13 10"), Tone.Red.Main, 8);
        DrawShine(canvas, "M-33 -7A34 34 0 0 1 -16 -30", 5);
    }

    static void DrawHourglass(SKCanvas canvas)
    {
        var glass = Shape.Of("M-22 -32H22C22 -12 8 -6 8 0C8 6 22 12 22 32H-22C-22 12 -8 6 -8 0C-8 -6 -22 -12 -22 -32Z");
        canvas.Fill(glass, new SKColor(0xFFD9F3FF), new SKColor(0xFFA9DBF7));
        // The sand reaches down to y = 34, past the glass, which ends at 32. Clipping trims it to
        // the curve of the glass.
        canvas.Inside(glass, () => canvas.Fill(Shape.Of("M-18 -14H18L2 0V12L20 34H-20L-2 12V0Z"), Tone.Yellow.Main, Tone.Orange.Main));
        canvas.Line(glass, SKColors.White, new SKColor(0xFF7EC0E8), 5);
        // The two plates are drawn last to hide the flat ends of the glass at y = -32 and 32.
        DrawSolid(canvas, Shape.Box(-30, -42, 60, 13, 6), Tone.Orange, 5);
        DrawSolid(canvas, Shape.Box(-30, 27, 60, 13, 6), Tone.Orange, 5);
    }

    static void DrawCalendar(SKCanvas canvas)
    {
        DrawSolid(canvas, Shape.Box(-36, -32, 72, 70, 12), Tone.Cream, 5);
        var page = Shape.Box(-36, -32, 72, 70, 12);
        // The red band has square corners, and clipping it to the page gives it the page's round
        // ones at the top.
        canvas.Inside(page, () => canvas.Fill(Shape.Box(-36, -32, 72, 22, 0), Tone.Red.Light, Tone.Red.Main));
        canvas.Line(Shape.Of("M-17 -40V-28M17 -40V-28"), Tone.Grey.Deep, 10);
        canvas.Line(Shape.Of("M-17 -40V-28M17 -40V-28"), SKColors.White, 5);
        canvas.Line(Shape.Of("M-16 14L-3 25L18 2"), Tone.Green.Main, 10);
    }

    static void DrawLock(SKCanvas canvas)
    {
        // The bow is stroked twice, 17 and then 11 wide, which leaves a dark rim of 3 on both
        // sides. Its ends at y = 0 disappear behind the body, which starts at -8.
        canvas.Line(Shape.Of("M-17 0V-17A17 17 0 0 1 17 -17V0"), Tone.Grey.Deep, 17);
        canvas.Line(Shape.Of("M-17 0V-17A17 17 0 0 1 17 -17V0"), new SKColor(0xFFF1F5FF), new SKColor(0xFFB8C3DC), 11);
        DrawSolid(canvas, Shape.Box(-32, -8, 64, 46, 12), Tone.Yellow, 7);
        canvas.Fill(Shape.Box(-26, -4, 52, 10, 5), SKColors.White.Fade(0.45f));
        canvas.Fill(Shape.Disc(0, 13, 7.5f).Union(Line("M0 14V25", 7)), new SKColor(0xFF7C4700));
    }

    static void DrawSnowflake(SKCanvas canvas)
    {
        const string arm = "M0 0V-37M-11 -34L0 -24L11 -34";
        var flake = Line(arm, 8.5f);
        var whole = flake;
        for (var i = 1; i < 6; i++)
        {
            var turned = new SKPath();
            // Turns a copy of the upright arm, so flake itself stays unchanged. The angles are 60,
            // 120, 180, 240 and 300, and the arm at 0 is already in whole.
            flake.Transform(SKMatrix.CreateRotationDegrees(i * 60), turned);
            whole = whole.Union(turned);
        }
        // The shadow is translucent. Six arms filled one by one would be darker where they overlap
        // in the middle, so they are merged first.
        canvas.Fill(whole.Moved(0, 6), Tone.Blue.Deep.Fade(0.55f));
        canvas.Fill(whole, SKColors.White, new SKColor(0xFFDDF2FF));
        canvas.Fill(Shape.Disc(0, 0, 9), new SKColor(0xFF9BDCFF));
    }

    /// <summary>Draws a flat paintbrush, as house painters use it.</summary>
    static void DrawBrush(SKCanvas canvas)
    {
        var grip = Shape.Of("M-7 6C-7 16 -10 24 -9 36Q-8 48 0 48Q8 48 9 36C10 24 7 16 7 6Z").Expanded(2).Without(Shape.Disc(0, 38, 4));
        DrawSolid(canvas, grip, Tone.Orange, 3);
        DrawSolid(canvas, Shape.Of("M-24 -13L-24 -42Q-18 -34 -12 -42T0 -42T12 -42T24 -42L24 -13Z").Expanded(3), Tone.Pink, 3);
        DrawShine(canvas, "M-13 -20V-30M0 -20V-33M13 -20V-30", 4, 0.55f);
        // The metal band spans y = -15 to 8 and comes last, to cover the joint between the
        // bristles above and the grip below.
        DrawSolid(canvas, Shape.Box(-29, -15, 58, 23, 6), Tone.Grey, 3);
    }

    static void DrawRocket(SKCanvas canvas)
    {
        // The flames and then the fins go under the body, which hides their inner edges.
        canvas.Fill(Shape.Of("M-11 28Q-14 44 0 52Q14 44 11 28Z"), Tone.Yellow.Main, Tone.Red.Main);
        canvas.Fill(Shape.Of("M-5 28Q-6 38 0 43Q6 38 5 28Z"), Tone.Yellow.Light);
        DrawSolid(canvas, Shape.Of("M-12 4L-28 24V32L-10 26ZM12 4L28 24V32L10 26Z").Expanded(3), Tone.Red, 3);
        var body = Shape.Of("M0 -48C16 -34 20 -12 17 10L11 28H-11L-17 10C-20 -12 -16 -34 0 -48Z");
        canvas.Fill(body, SKColors.White, new SKColor(0xFFC9D4EC));
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Box(-24, -52, 48, 26, 0), Tone.Red.Light, Tone.Red.Main);
            canvas.Fill(Shape.Box(8, -52, 16, 84, 0), Ink.Shade.Fade(0.14f));
        });
        canvas.Fill(Shape.Disc(0, -8, 11), Tone.Navy.Light);
        canvas.Fill(Shape.Disc(0, -8, 7.5f), new SKColor(0xFFB9ECFF), Tone.Blue.Main);
    }

    static void DrawHand(SKCanvas canvas)
    {
        // Fingers are wide strokes that overlap and merge with the palm. The first one is the
        // pointing finger: its x of -10 is the 0.1 to the left that the class promises for the
        // fingertip, so moving it means changing that promise too.
        var hand = Line("M-10 -36V10", 17).Union(Line("M5 -6V10M19 -2V14", 16)).Union(Line("M-30 6L-14 24", 15))
            .Union(Shape.Of("M-18 4H27V18C27 34 18 42 4 42C-8 42 -14 36 -20 26Z").Expanded(1));
        canvas.Fill(hand.Expanded(7).Moved(0, 5), Ink.Shade.Fade(0.35f));
        // Expanding the merged hand gives one outline around the whole of it, with no lines
        // between the fingers. The two thin strokes at the end mark those gaps instead.
        canvas.Fill(hand.Expanded(6), Tone.Navy.Side);
        canvas.Fill(hand, SKColors.White, new SKColor(0xFFE3EAFB), 0.4f);
        canvas.Line(Shape.Of("M-2 -2V10M12 2V12"), Tone.Navy.Light.Fade(0.5f), 3);
    }
}
