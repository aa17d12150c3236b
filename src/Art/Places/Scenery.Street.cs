using System.Text;
using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// What is on a street and its pavement. Most of it is pale, so that it doesn't distract from the game.
public static partial class Scenery
{
    /// <summary>Share of the ground's colour that is mixed into things to make them pale.</summary>
    const float Paleness = 0.35f;

    const string BusWordName = "scenery/stop-word";

    static readonly SKColor paving = new(0xFFF7E6C8), paint = SKColors.White.Fade(0.36f);

    /// <summary>
    /// The bay in which the vehicle stands, a crossing in front of it, and other things on the road, such as parked cars.
    /// </summary>
    static IEnumerable<PlacedPicture> RoadMarks(BodyPlan plan)
    {
        var edge = plan.Floor.Right + WaitingAreaGap;
        yield return new(Bay(edge), 0, plan.Front - 46);
        yield return new(Crossing(edge), 0, plan.Front - 190);
        // The word "BUS" is left out if the boosters at the bottom of the window would cover a part of it.
        if (plan.Back + 136 < LowestVisibleY(plan.Vehicle))
            yield return new(BusWord, 0, plan.Back + 76);
        yield return new(Drain, edge - 44, plan.Back + 190);
        yield return new(Car(Tone.Teal), -edge - WaitingAreaWidth + 150, plan.Front + 110);
        yield return new(Car(Tone.Red), -edge - WaitingAreaWidth + 150, plan.Back + 60);
    }

    /// <summary>The lowest position at which the road is visible above the boosters at the bottom of the window.</summary>
    static float LowestVisibleY(Vehicle vehicle)
    {
        var view = vehicle.View(expanded: false, secondDoor: false);
        return (0.71f * view.Size - view.Z) * Camera.PictureUnit;
    }

    static Picture Bay(float edge) => new($"scenery/bay/{edge}", new(-edge, -14, edge, 76), canvas =>
        canvas.Line(Shape.Of($"M{-edge + 20} 70V0H{edge - 30}V70"), paint, 12));

    static Picture Crossing(float edge) => new($"scenery/crossing/{edge}", new(-edge - 30, -60, edge, 60), canvas =>
    {
        for (var x = -edge - 16; x < edge - 60; x += 76)
            canvas.Fill(Shape.Box(x, -56, 42, 112, 6), paint.Fade(0.6f));
    });

    /// <summary>Whether a picture is the word "BUS" that is written on the road.</summary>
    public static bool IsRoadWriting(Picture piece) => piece.Name == BusWordName;

    static Picture BusWord => new(BusWordName, new(-140, -60, 140, 60), canvas =>
    {
        const float widthScale = 0.11f;
        var x = -118f;
        foreach (var letter in "BUS")
        {
            var outline = Typeface.Bold[new Rune(letter)].Outline;
            var box = outline.TightBounds;
            // Letters on a road are stretched lengthwise, because drivers read them from afar.
            var scale = SKMatrix.CreateScale(widthScale, 0.14f);
            var written = new SKPath();
            outline.Transform(SKMatrix.CreateTranslation(-box.Left, -box.MidY).PostConcat(scale), written);
            canvas.Fill(written.Moved(x, 0), paint);
            x += box.Width * widthScale + 16;
        }
    });

    static Picture Drain => new("scenery/drain", new(-30, -36, 30, 36), canvas =>
    {
        canvas.Fill(Shape.Box(-24, -30, 48, 60, 9), Ink.Shade.Fade(0.22f));
        for (var y = -20; y <= 20; y += 13)
            canvas.Line(Shape.Of($"M-14 {y}H14"), asphalt, 5);
    });

    static Picture Bench => new("scenery/bench", new(-120, -90, 120, 60), canvas =>
    {
        var wood = Tone.Wood.Washed(paving, Paleness);
        canvas.Shadow(Shape.Box(-96, -8, 192, 44, 12), 14, 8, 0.25f);
        for (var i = 0; i < 3; i++)
            new Block(new(-98, -46 + i * 26, 98, -24 + i * 26), 8, i == 0 ? 22 : 8, wood) { Shadow = 0, Gloss = 0, Rim = 2 }.Draw(canvas);
    });

    static Picture Bin => new("scenery/bin", new(-76, -90, 76, 76), canvas =>
    {
        new Block(new(-28, -22, 28, 26), 26, 34, Tone.Green.Washed(paving, Paleness)) { Gloss = 0.3f, Shadow = 0.6f }.Draw(canvas);
        canvas.Fill(Shape.Oval(0, -32, 17, 12), Ink.Shade.Fade(0.4f));
    });

    static Picture Luggage => new("scenery/luggage", new(-100, -110, 100, 76), canvas =>
    {
        DrawSuitcase(-30, -8, 1, Tone.Purple);
        DrawSuitcase(32, 10, 0.8f, Tone.Orange);

        void DrawSuitcase(float x, float y, float size, Tone tone) => canvas.At(x, y, () =>
        {
            canvas.Line(Shape.Of("M-12 -46V-62H12V-46"), Tone.Navy.Light.Fade(0.7f), 7);
            new Block(new(-32, -28, 32, 26), 12, 20, tone.Washed(paving, Paleness)) { Gloss = 0.5f, Shadow = 0.6f }.Draw(canvas);
            canvas.Line(Shape.Of("M-14 -44V6M14 -44V6"), SKColors.White.Fade(0.5f), 5);
        }, scale: size);
    });

    /// <summary>A dog that sits and watches.</summary>
    static Picture Dog => new("scenery/dog", new(-60, -100, 60, 40), canvas =>
    {
        var fur = Tone.Wood.Washed(paving, 0.15f);
        var dark = Tone.Wood.Side;
        canvas.Shadow(Shape.Oval(0, 8, 36, 16), 12, 4, 0.35f);
        canvas.Line(Shape.Of("M26 2Q48 -2 42 -24"), fur.Main, 11);
        canvas.Fill(Shape.Oval(0, -10, 30, 28), fur.Light, fur.Main);
        canvas.Fill(Shape.Oval(0, -8, 15, 18), SKColors.White.Fade(0.7f));
        canvas.Fill(Shape.Oval(-13, 14, 11, 8).Union(Shape.Oval(13, 14, 11, 8)), fur.Light, fur.Main);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.Fill(Shape.Oval(side * 31, -46, 12, 22), dark);
        canvas.Fill(Shape.Disc(0, -50, 31), fur.Light, fur.Main, 0.1f);
        canvas.Fill(Shape.Oval(0, -38, 15, 12), SKColors.White.Fade(0.85f));
        canvas.Fill(Shape.Oval(0, -44, 7, 5).Union(Shape.Disc(-12, -56, 4.5f)).Union(Shape.Disc(12, -56, 4.5f)), Ink.Shade);
        canvas.Fill(Shape.Box(-5, -33, 10, 13, 5), Tone.Pink.Main);
        canvas.Line(Shape.Of("M-19 -22Q0 -12 19 -22"), Tone.Red.Main, 8);
    });
}
