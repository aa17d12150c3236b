/*
 * Paints equipment onto vehicles: a ladder, a string of bulbs, bunting along both side walls, and
 * three fittings that each fill a cell. The fittings move the origin to the cell's middle, so
 * their numbers are offsets from there. They take the same arguments as the cover of DrawFloor,
 * which runs once for each closed cell after the plates are down.
 */
using SkiaSharp;

namespace CoachHop.Art;

// Things that only a few vehicles have, such as ladders and kitchens.
public static partial class Bodies
{
    static void DrawLadder(SKCanvas canvas, float left, float right, float y)
    {
        var ladder = Shape.Of($"M{left} {y - 15}H{right}M{left} {y + 15}H{right}").Stroked(8);
        // Rungs follow every 36 as long as they start left of the right end: a ladder from 0 to
        // 100 gets them at 20, 56 and 92. Joining them to the rails makes one shape, so rungs cast
        // no shadow on rails.
        for (var x = left + 20; x < right; x += 36)
            ladder = ladder.Union(Shape.Of($"M{x} {y - 15}V{y + 15}").Stroked(7));
        canvas.Shadow(ladder, 8, 8, 0.5f);
        canvas.Fill(ladder.Moved(0, 4), Tone.Grey.Deep);
        canvas.Fill(ladder, SKColors.White, Tone.Grey.Light);
    }

    static void DrawBulbs(SKCanvas canvas, SKPath along)
    {
        using var measure = new SKPathMeasure(along);
        // Rounding down keeps bulbs at least 58 apart along the path: a length of 600 gives 10
        // bulbs, 60 apart. A path shorter than 58 gets only the wire.
        var count = (int)(measure.Length / 58);
        canvas.Line(along, rubber.Fade(0.5f), 4);
        for (var i = 0; i < count; i++)
        {
            // The last bulb stops one gap short of the end, so on a closed path it doesn't land on
            // the first.
            var at = measure.GetPosition(measure.Length * i / count);
            // Steps of 2 visit the seven tones as 0, 2, 4, 6, 1, 3, 5, so neighbours along the
            // path differ.
            var tone = Tone.Passengers[i * 2 % 7];
            var bulb = Shape.Disc(at.X, at.Y, 9);
            canvas.Shadow(bulb, 18, 0, 0.9f, tone.Light);
            canvas.Fill(bulb, Ink.Mix(tone.Light, SKColors.White, 0.6f), tone.Light);
        }
    }

    static void DrawBunting(SKCanvas canvas, BodyPlan plan)
    {
        // Counts on from the left side to the right, so the colours continue there instead of
        // starting again.
        var number = 0;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * (plan.Floor.Width / 2 + WallWidth / 2 + 3);
            canvas.Line(Shape.Of($"M{x} {plan.Floor.Top}V{plan.Floor.Bottom}"), SKColors.White, 5);
            // Flags are 34 tall, so this limit lets a tip hang less than 4 below the floor's end.
            // A floor 300 long gets six flags on each side.
            for (var y = plan.Floor.Top + 4; y < plan.Floor.Bottom - 30; y += 48)
            {
                var flag = Shape.Of($"M{x - 12} {y}h24l-12 34Z").Expanded(2);
                canvas.Fill(flag.Moved(0, 4), Ink.Shade.Fade(0.4f));
                var tone = Tone.Passengers[number * 3 % 7];
                canvas.Fill(flag, tone.Light, tone.Main);
                number++;
            }
        }
    }

    static void DrawKitchen(SKCanvas canvas, SKRect cell) => canvas.At(cell.MidX, cell.MidY, () =>
    {
        new Block(new(-66, -44, 66, 66), 18, 20, Tone.Wood) { Gloss = 0, Shadow = 0.6f }.Draw(canvas);
        foreach (var x in (ReadOnlySpan<float>)[-34, 2])
        {
            canvas.Fill(Shape.Disc(x, -12, 17), rubber);
            canvas.Line(Shape.Disc(x, -12, 9), Tone.Orange.Main, 4);
        }
        canvas.Fill(Shape.Box(24, -52, 34, 82, 12), SKColors.White, Tone.Grey.Light);
        canvas.Fill(Shape.Box(30, -44, 22, 66, 8), Tone.Grey.Main, Tone.Grey.Light);
        canvas.Line(Shape.Of("M41 -50V-28"), Tone.Grey.Deep, 6);
        canvas.Fill(Shape.Box(-52, 16, 66, 14, 5), SKColors.White.Fade(0.5f));
    });

    static void DrawHose(SKCanvas canvas, SKRect cell) => canvas.At(cell.MidX, cell.MidY, () =>
    {
        new Block(new(-66, -44, 66, 66), 18, 20, Tone.Steel) { Gloss = 0, Shadow = 0.6f }.Draw(canvas);
        canvas.Fill(Shape.Disc(0, -2, 44), Tone.Red.Deep);
        foreach (var radius in (ReadOnlySpan<float>)[36, 26, 16])
        {
            canvas.Line(Shape.Disc(0, -4, radius), Tone.Yellow.Side, 9);
            // The lighter line is narrower and 1 higher, which leaves a dark rim and makes the
            // coil look round.
            canvas.Line(Shape.Disc(0, -5, radius), Tone.Yellow.Light, Tone.Yellow.Main, 6);
        }
        canvas.Fill(Shape.Disc(0, -4, 9), SKColors.White, Tone.Grey.Main);
    });

    static void DrawWashroom(SKCanvas canvas, SKRect cell) => canvas.At(cell.MidX, cell.MidY, () =>
    {
        new Block(new(-66, -44, 66, 66), 18, 20, Tone.Steel) { Gloss = 0, Shadow = 0.6f }.Draw(canvas);
        canvas.Fill(Shape.Box(-55, -55, 110, 92, 12), Tone.Grey.Main, Tone.Steel.Main);
        var tank = Shape.Box(-40, -52, 80, 28, 9);
        var bowl = Shape.Box(-32, -38, 64, 70, 32);
        // Tank and bowl overlap, so they share one shadow. The tank is painted last to cover the
        // bowl's upper end.
        canvas.Shadow(tank.Union(bowl), 10, 6, 0.5f);
        canvas.Fill(bowl.Moved(0, 5), Tone.Pearl.Side);
        canvas.Fill(bowl, SKColors.White);
        canvas.Fill(Shape.Box(-19, -14, 38, 38, 18), glassDeep, glass);
        canvas.Fill(tank.Moved(0, 6), Tone.Pearl.Side);
        canvas.Fill(tank, SKColors.White);
    });
}
