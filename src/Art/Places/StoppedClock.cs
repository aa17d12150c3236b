/*
 * Draws the two parts of the scene for a level whose time is up: a cartoon clock with a sleeping
 * face, and the street behind it. Each is a Picture made from a name, its bounds and a function
 * that paints it, in which later shapes cover earlier ones. Clock is one shared picture, while
 * Street builds one per call and puts its four arguments into the name. Street has DrawCity or
 * DrawHouses fill the horizon first, then paints the pavement over the foot of the buildings.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>A sleeping alarm clock, and the street where it stands when a level's time is up.</summary>
public static class StoppedClock
{
    /// <summary>The clock, about 330 units high and drawn around the middle of its dial.</summary>
    public static Picture Clock { get; } = new("stopped-clock", new(-190, -210, 190, 200), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, 158, 130, 22), 22, 4, 0.35f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Line(Shape.Of($"M{side * 82} 112L{side * 108} 150"), Tone.Red.Side, Tone.Red.Deep, 26);
            canvas.At(side * 92, -126, () =>
            {
                // Expanding by 7 rounds the sharp lower corners. The copy moved down by 7 lies
                // beneath in a darker tone and shows as the bell's thick edge.
                var bell = Shape.Of("M-52 18C-52 -48 52 -48 52 18Z").Expanded(7);
                canvas.Fill(bell.Moved(0, 7), Tone.Yellow.Side);
                canvas.Fill(bell, Tone.Yellow.Light, Tone.Yellow.Main);
                canvas.Line(Shape.Of("M-34 2C-30 -18 -14 -26 2 -27"), SKColors.White.Fade(0.8f), 9);
            }, turn: side * 36);
        }
        canvas.Fill(Shape.Disc(0, 10, 148), Tone.Red.Side, Tone.Red.Deep);
        canvas.Fill(Shape.Disc(0, 0, 148), Tone.Red.Light, Tone.Red.Main);
        canvas.Fill(Shape.Disc(0, 0, 116), Tone.Red.Side);
        var dial = Shape.Disc(0, 4, 112);
        canvas.Fill(dial, SKColors.White, new SKColor(0xFFFFF1DC));
        // At the top this ring runs from -108 to -92, just inside the dial. At the bottom it falls
        // outside and is cut off, which leaves a shadow under the upper rim only.
        canvas.Inside(dial, () => canvas.Line(dial.Moved(0, 8), Ink.Shade.Fade(0.12f), 16));
        for (var hour = 0; hour < 12; hour++)
        {
            // Y grows downwards, hence the minus before the cosine: hour 0 lands at (0, -86), the
            // top, and hour 3 at (90, 4), on the right.
            var (sin, cos) = MathF.SinCos(MathF.Tau * hour / 12);
            canvas.Fill(Shape.Disc(sin * 90, 4 - cos * 90, hour % 3 == 0 ? 7 : 4), Tone.Navy.Main.Fade(0.55f));
        }
        canvas.Line(Shape.Of("M0 4V-58"), Tone.Navy.Side, 12);
        canvas.Line(Shape.Of("M0 4V-36"), Tone.Red.Main, 15);
        canvas.Fill(Shape.Disc(0, 4, 12), Tone.Navy.Side);
        // Asleep: two closed eyes, rosy cheeks and a small smile.
        canvas.Line(Shape.Of("M-60 12Q-44 30 -28 12M28 12Q44 30 60 12"), Tone.Navy.Deep, 8);
        canvas.Line(Shape.Of("M-15 46Q0 60 15 46"), Tone.Navy.Deep, 8);
        foreach (var x in (ReadOnlySpan<float>)[-66, 66])
            canvas.Fill(Shape.Oval(x, 38, 15, 10), Tone.Pink.Main.Fade(0.6f));
        canvas.Line(Shape.Of("M-116 -48Q-92 -104 -36 -124"), SKColors.White.Fade(0.65f), 13);
    });

    /// <summary>The street behind the clock: sky, a few distant houses, and the pavement on which the passengers wait.</summary>
    /// <param name="city">Number of the Champions League's city that is shown instead of the houses, or null for the houses.</param>
    public static Picture Street(float width, float height, SKColor ground, int? city = null) => new(
        $"stopped-street/{width}x{height}/{ground}/{city}",
        new(-width / 2, -height / 2, width / 2, height / 2), canvas =>
        {
            var frame = Shape.Box(-width / 2, -height / 2, width, height, 44);
            canvas.Inside(frame, () =>
            {
                var sky = Shape.Box(-width / 2, -height / 2, width, height, 0);
                canvas.Fill(sky, new SKColor(0xFF8FD8FF), new SKColor(0xFFE4F7FF), 0, 0.75f);
                var line = height / 2 - 122;
                // This tests for null and not for zero, so city 0 is drawn as a city too.
                if (city is { } number)
                    DrawCity(canvas, number, line);
                else
                    DrawHouses(canvas, width, line);
                canvas.Fill(Shape.Box(-width / 2, line, width, 122, 0), Ink.Mix(ground, SKColors.White, 0.25f), ground);
                canvas.Fill(Shape.Box(-width / 2, line, width, 12, 0), SKColors.White);
            });
            canvas.Inside(frame, () => canvas.Line(frame, new SKColor(0xFFDDB77E), SKColors.White.Fade(0.8f), 8));
        });

    static void DrawCity(SKCanvas canvas, int number, float ground)
    {
        // At half scale a strip is 540 wide, which is also the step between the three copies, so
        // they join and cover 1620 units.
        for (var side = -1; side <= 1; side++)
            canvas.At(side * Town.StripWidth / 2, ground, () => Cities.Skyline(number, Hour.Noon).Draw(canvas), scale: 0.5f);
    }

    static void DrawHouses(SKCanvas canvas, float streetWidth, float ground)
    {
        (float, float, float)[] houses =
            [(-0.46f, 90, 130), (-0.32f, 70, 90), (-0.2f, 110, 60), (0.16f, 100, 74), (0.3f, 80, 120), (0.44f, 110, 96)];
        foreach (var (place, width, height) in houses)
        {
            // Places are fractions of the street's width, but sizes are fixed. On a street 1000
            // wide the first house starts at -505, and the frame cuts off 5 units.
            var house = Shape.Box(place * streetWidth - width / 2, ground - height, width, height + 20, 14);
            canvas.Fill(house, new SKColor(0xFFBFE5FA), new SKColor(0xFFD4EFFC));
        }
    }
}
