using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Board;

/// <summary>Draws the vehicle around its floor, as seen from above with the roof taken off.</summary>
public sealed class VehicleLook : Drawn
{
    const float Side = 46, Unit = Camera.PictureUnit;

    Picture? body;
    float drawnExpansion;

    public SeatPanel Panel { get; internal set; } = null!;

    public override void Draw(Painter painter)
    {
        var expansion = Panel.Expansion;
        if (expansion is > 0 and < 1)
        {
            Draw(painter.Canvas, expansion);
            return;
        }
        if (body == null || expansion != drawnExpansion)
        {
            var bounds = SKRect.Inflate(Hull(1), 90, 90);
            body = new($"vehicle/{Panel.Vehicle.Number}/{expansion}", bounds, canvas => Draw(canvas, expansion));
            drawnExpansion = expansion;
        }
        painter.Draw(body);
    }

    protected override void OnCreate() => DrawLayer = -4;

    SKRect Floor(float expansion)
    {
        var vehicle = Panel.Vehicle;
        var cell = Seats.Cell / 2;
        return new(vehicle.MinX * Unit - cell - expansion * Seats.Cell * (vehicle.Expander == 0 ? 0 : 1), -vehicle.MaxZ * Unit - cell,
            vehicle.MaxX * Unit + cell, -vehicle.MinZ * Unit + cell);
    }

    SKRect Hull(float expansion)
    {
        var floor = Floor(expansion);
        var (nose, tail) = Panel.Vehicle.Ends;
        return new(floor.Left - Side, floor.Top - nose * Unit, floor.Right + Side, floor.Bottom + tail * Unit);
    }

    void Draw(SKCanvas canvas, float expansion)
    {
        var tone = Tone.All[(Panel.Vehicle.Number * 4 + 10) % Tone.All.Count];
        if (tone == Tone.Cream || tone == Tone.Grey)
            tone = Tone.Teal;
        var (hull, floor) = (Hull(expansion), Floor(expansion));

        foreach (var y in (ReadOnlySpan<float>)[floor.Top + 30, floor.Bottom - 170])
            foreach (var x in (ReadOnlySpan<float>)[hull.Left - 14, hull.Right - 26])
                new Block(SKRect.Create(x, y, 40, 130), 14, 0, Tone.Navy) { Gloss = 0, Rim = 0 }.Draw(canvas);
        foreach (var x in (ReadOnlySpan<float>)[hull.Left - 26, hull.Right - 6])
            new Block(SKRect.Create(x, hull.Top + 70, 32, 54), 14, 6, tone) { Gloss = 0 }.Draw(canvas);

        new Block(hull, 110, 18, tone) { Gloss = 0, Rim = 5 }.Draw(canvas);
        DrawNose(canvas, hull, floor, tone);
        DrawWindows(canvas, hull, floor);

        var inside = Shape.Box(SKRect.Inflate(floor, 12, 12), 40);
        canvas.Fill(inside, new SKColor(0xFFAAB6DC), new SKColor(0xFFC6D0EC));
        canvas.Inside(inside, () => canvas.Line(inside, tone.Deep.Fade(0.55f), SKColors.White.Fade(0.5f), 14));
        DrawDoor(canvas, hull, floor, tone);
    }

    void DrawNose(SKCanvas canvas, SKRect hull, SKRect floor, Tone tone)
    {
        var cabin = new SKRect(hull.Left + 38, hull.Top + 40, hull.Right - 38, floor.Top - 22);
        if (cabin.Height < 30)
            return;
        var room = Shape.Box(cabin, 60);
        canvas.Fill(room, Tone.Navy.Side, Tone.Navy.Main);
        var glass = new SKRect(cabin.Left + 8, cabin.Top, cabin.Right - 8, cabin.Top + Math.Min(52, cabin.Height));
        var screen = Shape.Box(glass, 26);
        canvas.Fill(screen, new SKColor(0xFFD7F3FF), new SKColor(0xFF7CC8F5));
        canvas.Inside(screen, () =>
        {
            foreach (var x in (ReadOnlySpan<float>)[0.16f, 0.22f, 0.7f])
                canvas.Fill(Shape.Of("M30 -10H56L26 70H0Z").Moved(glass.Left + glass.Width * x, glass.Top), SKColors.White.Fade(0.6f));
        });
        foreach (var x in (ReadOnlySpan<float>)[hull.Left + 70, hull.Right - 150])
        {
            new Block(SKRect.Create(x, hull.Top - 12, 80, 22), 11, 4, Tone.Yellow) { Gloss = 0, Shadow = 0.5f }.Draw(canvas);
            new Block(SKRect.Create(x, hull.Bottom - 18, 80, 20), 10, 3, Tone.Red) { Gloss = 0, Shadow = 0.4f }.Draw(canvas);
        }
    }

    static void DrawWindows(SKCanvas canvas, SKRect hull, SKRect floor)
    {
        for (var y = floor.Top + 6; y + 150 < floor.Bottom; y += 172)
            foreach (var x in (ReadOnlySpan<float>)[hull.Left + 9, hull.Right - 25])
            {
                var pane = Shape.Box(x, y, 16, 156, 8);
                canvas.Fill(pane, new SKColor(0xFFD7F3FF), new SKColor(0xFF86CDF5));
            }
    }

    /// <summary>An opening in the side with two posts and a step.</summary>
    void DrawDoor(SKCanvas canvas, SKRect hull, SKRect floor, Tone tone)
    {
        foreach (var door in Panel.Vehicle.Doors.Take(Panel.State.DoorCount))
        {
            var isLeft = Panel.Vehicle.Column(door) > 0;
            var y = -Panel.Vehicle.Centre(door).Y * Unit;
            var x = isLeft ? hull.Left - 30 : floor.Right - 2;
            canvas.Fill(Shape.Box(x, y - 58, Side + 32, 116, 6), new SKColor(0xFFC6D0EC), new SKColor(0xFFE1E7F8));
            for (var line = 0; line < 3; line++)
                canvas.Fill(Shape.Box(x + 16 + line * 20, y - 44, 7, 88, 3.5f), Tone.Yellow.Main);
            foreach (var post in (ReadOnlySpan<float>)[y - 70, y + 48])
                new Block(SKRect.Create(x - 4, post, Side + 42, 26), 12, 8, tone) { Gloss = 0 }.Draw(canvas);
        }
    }
}
