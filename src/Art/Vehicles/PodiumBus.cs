/*
 * Draws the podium vehicle of a contest and the medals worn on it, from vector shapes in code.
 * Heights are negative, because y grows downwards from the ground at 0. Body paints from back to
 * front, so the order of its calls decides what covers what: flag and chassis first, then the hull
 * with its belt, cab, wheel openings and lights, and the step tops last. The metals are shared by
 * the steps and the medals, so a place has the same colour on both. Each picture's name contains
 * the arguments that change its drawing; a new argument belongs there too.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// An open vehicle with three steps for the best players of a contest. Its origin is on the ground below the middle step.
/// </summary>
public static class PodiumBus
{
    /// <summary>Horizontal positions of the vehicle's two ends.</summary>
    public const float Left = -492, Right = 541;

    /// <summary>
    /// Body cuts its dark wheel openings at these hub positions, so both move together. The
    /// openings have a fixed radius of 82 and don't follow WheelScale.
    /// </summary>
    public const float RearWheelX = -301, FrontWheelX = 329, HubHeight = 57, WheelScale = 1.22f;

    /// <summary>The steps for first, second and third place: the middle of each, half its width, and the height of its top.</summary>
    public static IReadOnlyList<(float X, float Half, float Height)> Steps { get; } = [(0, 136, 352), (-262, 134, 300), (258, 126, 268)];

    /// <summary>
    /// In the order of Steps and of the medal's place. Zip stops at the shorter list, so a fourth
    /// step without a metal here would not be drawn.
    /// </summary>
    static readonly Tone[] metals = [Tone.Yellow, Tone.Silver, Tone.Bronze];

    /// <param name="tone">The contest's colour.</param>
    /// <param name="isChequered">Whether the flag and the stripe along the vehicle are chequered, as for a race.</param>
    public static Picture Body(Tone tone, bool isChequered = false) => new($"podium/{tone.Name}/{isChequered}", new(-550, -470, 590, 90), canvas =>
    {
        canvas.Shadow(Shape.Oval(20, 4, 520, 22), 40, 0, 0.55f);
        // The pole ends at -222, just below the hull's rear edge, so the flag must come before the
        // hull that hides its foot.
        DrawFlag(canvas, tone, isChequered);
        // The hull ends near -51, so only the lowest part of this box, down to -34, shows as the
        // chassis.
        canvas.Fill(Shape.Box(Left + 20, -90, Right - Left - 34, 56, 22), Tone.Navy.Side, Tone.Navy.Deep);

        // The outline's three ledges at -296, -346 and -262 lie under the tops in Steps. Whoever
        // changes a step's place, width or height must change this path too.
        var body = Shape.Of("M-476 -56V-212Q-476 -222 -466 -222H-402V-296H-130V-346H142V-262H382V-374Q382 -391 400 -391H452Q468 -391 474 -374"
            + "L514 -244Q524 -226 524 -206V-56Z").Expanded(5);
        canvas.Fill(body, Ink.Mix(tone.Light, tone.Main, 0.3f), tone.Main, 0, 0.4f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Box(-600, -100, 1200, 60, 0), tone.Main, tone.Side);
            DrawBelt(canvas, tone, isChequered);
            canvas.Line(body, SKColors.White.Fade(0.6f), tone.Side.Fade(0.2f), 10);
        });
        foreach (var x in (ReadOnlySpan<float>)[-129, 132])
            canvas.Line(Shape.Of($"M{x} -270V-152"), tone.Side.Fade(0.75f), 5);
        DrawCab(canvas, tone);
        // The openings reach up to -139, so they are drawn after the belt and interrupt it above
        // the wheels.
        foreach (var x in (ReadOnlySpan<float>)[RearWheelX, FrontWheelX])
            canvas.Fill(Shape.Disc(x, -HubHeight, 82), tone.Side, tone.Deep);
        DrawLights(canvas);
        foreach (var ((x, half, height), metal) in Steps.Zip(metals))
            DrawStep(canvas, x, half, height, metal);
    });

    /// <summary>The medal around the neck of a player on the podium. The picture's origin is between the player's feet.</summary>
    /// <param name="place">Rank in the contest, from 0.</param>
    public static Picture Medal(int place) => new($"worn-medal/{place}", new(-30, -80, 30, 0), canvas =>
    {
        // The wider dark stroke leaves an edge of 1.25 on each side of the ribbon that follows.
        canvas.Line(Shape.Of("M-18 -64L0 -38L18 -64"), Tone.Red.Deep, 8);
        canvas.Line(Shape.Of("M-18 -64L0 -38L18 -64"), Tone.Red.Light, Tone.Red.Main, 5.5f);
        var disc = Shape.Disc(0, -29, 12.5f);
        var metal = metals[place];
        canvas.Fill(disc.Moved(0, 2), metal.Deep);
        canvas.Fill(disc, metal.Light, metal.Main, 0, 0.7f);
        // Place 0 gives the figure 1. The place must be from 0 to 2, because it's also the index
        // of the metal.
        var figure = Icons.Letter((char)('1' + place)).Scaled(0.2f).Moved(0, -29);
        canvas.Fill(figure.Expanded(1.8f), metal.Deep);
        canvas.Fill(figure, SKColors.White);
    });

    static void DrawStep(SKCanvas canvas, float x, float half, float height, Tone metal)
    {
        // The slab spans from 12 above the given height to 10 below it, for the middle step from
        // -364 to -342. The height itself thus lies on the visible face, not at its rear edge.
        var top = Shape.Box(x - half, -height - 12, half * 2, 22, 9);
        canvas.Shadow(top.Moved(0, 10), 12, 6, 0.35f);
        // The copy that is 7 lower stays visible below the face and gives the slab its thickness.
        canvas.Fill(top.Moved(0, 7).Union(top), metal.Side, Ink.Mix(metal.Side, metal.Deep, 0.6f));
        canvas.Fill(top, metal.Light, metal.Main, 0, 0.7f);
        canvas.Inside(top, () => canvas.Line(top, SKColors.White.Fade(0.8f), metal.Light.Fade(0.2f), 5));
    }

    /// <summary>
    /// Must be called inside the hull's clip, because its bands run from -600 to 600, past both
    /// ends of the vehicle.
    /// </summary>
    static void DrawBelt(SKCanvas canvas, Tone tone, bool isChequered)
    {
        canvas.Fill(Shape.Box(-600, -134, 1200, 22, 0), SKColors.White, new SKColor(0xFFF0F4FF));
        // Two rows of squares: even columns fill the upper half and odd ones the lower. Negative
        // columns work as well, since -1 % 2 is -1 and so counts as odd. An unchequered belt gets
        // a thin stripe instead, with the same swap to blue for an orange contest as the flag.
        if (isChequered)
            for (var x = -26; x < 28; x++)
                canvas.Fill(Shape.Box(x * 22, x % 2 == 0 ? -134 : -123, 22, 11, 0), Tone.Navy.Deep);
        else
            canvas.Fill(Shape.Box(-600, -107, 1200, 8, 0), tone == Tone.Orange ? Tone.Blue.Main : Tone.Yellow.Main);
    }

    static void DrawFlag(SKCanvas canvas, Tone tone, bool isChequered)
    {
        var cloth = Shape.Of("M-438 -428Q-410 -440 -388 -428T-342 -430V-366Q-366 -356 -388 -364T-438 -362Z").Expanded(2);
        // Also needed for a chequered flag, whose rim is tinted with it below.
        var color = tone == Tone.Orange ? Tone.Blue : Tone.Yellow;
        if (isChequered)
        {
            canvas.Fill(cloth, SKColors.White, new SKColor(0xFFE3EAFA));
            canvas.Inside(cloth, () =>
            {
                // Five columns and four rows of squares, counted row by row. Square 7 is in column
                // 2 of row 1; the sum 3 is odd, so it stays white.
                for (var i = 0; i < 20; i++)
                    if ((i % 5 + i / 5) % 2 == 0)
                        canvas.Fill(Shape.Box(-442 + i % 5 * 21, -440 + i / 5 * 21, 21, 21, 0), Tone.Navy.Deep);
            });
        }
        else
            canvas.Fill(cloth, color.Light, color.Main);
        canvas.Inside(cloth, () => canvas.Line(cloth, SKColors.White.Fade(0.5f), color.Side.Fade(0.5f), 4));
        // Drawn after the cloth to cover its left edge.
        canvas.Line(Shape.Of("M-441 -428V-222"), Tone.Grey.Side, 11);
        canvas.Line(Shape.Of("M-442 -428V-222"), SKColors.White, Tone.Grey.Light, 5);
        canvas.Fill(Shape.Disc(-441, -434, 9), Tone.Yellow.Light, Tone.Yellow.Side);
    }

    static void DrawCab(SKCanvas canvas, Tone tone)
    {
        var pane = Shape.Of("M398 -358Q398 -362 402 -362H446Q454 -362 457 -354L486 -228Q488 -219 480 -219H406Q398 -219 398 -226Z").Expanded(6);
        canvas.Fill(pane.Expanded(6), tone.Side, Ink.Mix(tone.Side, tone.Main, 0.4f));
        canvas.Fill(pane, new SKColor(0xFF8FD0F7), new SKColor(0xFFD3F1FF));
        canvas.Inside(pane, () =>
        {
            // The driver sits at the pane's lower edge and is clipped to it. The reflection comes
            // afterwards, so that the glass seems to be in front of the driver.
            canvas.At(450, -219, () => People.Of(Look.Driver, Tone.Navy, 1, Pose.Sit).Draw(canvas), scale: 1.02f);
            canvas.Fill(Shape.Of("M430 -380H460L420 -200H390Z"), SKColors.White.Fade(0.35f));
            canvas.Line(pane, Tone.Navy.Deep.Fade(0.25f), SKColors.White.Fade(0.5f), 6);
        });
    }

    static void DrawLights(SKCanvas canvas)
    {
        canvas.Fill(Shape.Box(-487, -172, 20, 50, 9), Tone.Red.Light, Tone.Red.Main);
        // Subtracting the width of 76 makes the front light end exactly at Right, as the rear one
        // begins at Left.
        foreach (var x in (ReadOnlySpan<float>)[Left, Right - 76])
            canvas.Fill(Shape.Box(x, -85, 76, 27, 13), Tone.Grey.Light, Tone.Grey.Side);
        var lamp = Shape.Disc(513, -150, 20);
        canvas.Shadow(lamp, 18, 0, 0.7f, Tone.Yellow.Light);
        canvas.Fill(lamp, new SKColor(0xFFFFF6B8), Tone.Yellow.Main);
        canvas.Fill(Shape.Oval(508, -158, 8, 6), SKColors.White.Fade(0.8f));
    }
}
