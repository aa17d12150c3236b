using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Draws what is on a vehicle's floor. Most pictures are drawn around the middle of their cell, and those of a hatch around the middle of
/// the cell in its far left corner.
/// </summary>
public static class Floors
{
    const float CellSize = Seats.CellSize;

    static readonly SKPath plate = Shape.Box(-68, -68, 136, 136, 22), plateRim = plate.Without(Shape.Box(-66, -66, 132, 132, 20));

    /// <summary>A cell of the floor. Light and dark cells alternate.</summary>
    public static Picture Plate(bool dark) => Flat($"floor/{dark}", 1, 1, canvas =>
    {
        if (dark)
            canvas.Fill(plate, new SKColor(0xFFDBE2F5), new SKColor(0xFFE1E7F8));
        else
            canvas.Fill(plate, new SKColor(0xFFE6ECFA), new SKColor(0xFFEEF2FD));
        canvas.Fill(plateRim, new SKColor(0x66B9C4E6), SKColors.White);
    });

    /// <summary>A coloured tile. An empty glass seat takes the tile's colour when it's put there.</summary>
    public static Picture Tile(Tone tone, bool hasSymbol = false) => Flat($"tile/{tone.Name}/{hasSymbol}", 1, 1, canvas =>
    {
        var tile = Shape.Box(-67, -67, 134, 134, 24);
        canvas.Fill(tile, Ink.Mix(tone.Main, SKColors.White, 0.18f), Ink.Mix(tone.Light, SKColors.White, 0.1f));
        canvas.Inside(tile, () => canvas.Line(tile, tone.Side, tone.Main, 12));
        var inner = Shape.Of("M0 -36L36 0L0 36L-36 0Z").Expanded(8);
        canvas.Fill(inner, SKColors.White.Fade(0.35f), SKColors.White.Fade(0.2f));
        if (hasSymbol)
            ColorSymbols.Draw(canvas, tone, 0, 0, 58);
    });

    /// <summary>
    /// An inner wall, drawn around the middle of its near end. It overlaps the edges of the seats beside it. Otherwise, it would hardly be
    /// visible in the gap between them.
    /// </summary>
    public static Picture Barrier(int rows) => new($"barrier/{rows}", new(-70, -rows * CellSize - 70, 70, 70), canvas =>
    {
        var block = new Block(new(-12, -rows * CellSize + 14, 12, -4), 12, 14, Tone.Yellow) { Border = 4, Gloss = 0, Rim = 0 };
        block.Draw(canvas);
        var top = Shape.Box(block.Top, block.Radius);
        canvas.Inside(top, () =>
        {
            DrawStripes(canvas, block.Top);
            canvas.Line(top, SKColors.White.Fade(0.7f), SKColors.White.Fade(0.2f), 5);
        });
    });

    /// <summary>
    /// The mark on the cells that a seat would cover if it were put down now: green if there is room for it, otherwise red.
    /// </summary>
    public static Picture Target(float width, float height, bool free)
    {
        var area = SKRect.Create(-width / 2, -height / 2, width, height);
        return new($"target/{width}x{height}/{free}", area, canvas =>
        {
            var box = Shape.Box(SKRect.Inflate(area, -7, -7), 30);
            canvas.Fill(box, (free ? Tone.Green : Tone.Red).Light.Fade(0.55f));
            canvas.Line(box, SKColors.White.Fade(0.95f), 6);
        });
    }

    /// <summary>The pit under an open hatch and the frame that stays around it.</summary>
    public static Picture Pit(int columns, int rows) => Flat($"pit/{columns}x{rows}", columns, rows, canvas =>
    {
        var box = Area(columns, rows);
        var frame = Shape.Box(SKRect.Inflate(box, -3, -3), 30);
        canvas.Fill(frame, Tone.Yellow.Main, Tone.Yellow.Side);
        canvas.Inside(frame, () => DrawStripes(canvas, box));
        var hole = Shape.Box(SKRect.Inflate(box, -17, -17), 20);
        canvas.Fill(hole, new SKColor(0xFF10142C), new SKColor(0xFF2B3560));
        canvas.Inside(hole, () => canvas.Line(hole, SKColors.Black.Fade(0.5f), Tone.Navy.Light.Fade(0.6f), 8));
    });

    /// <summary>One half of a hatch's lid. The halves slide apart into the frame.</summary>
    public static Picture HatchHalf(int columns, int rows, bool left) => Flat($"wing/{columns}x{rows}/{left}", columns, rows, canvas =>
    {
        var box = SKRect.Inflate(Area(columns, rows), -17, -17);
        var lid = left ? box with { Right = box.MidX - 1 } : box with { Left = box.MidX + 1 };
        canvas.Inside(Shape.Box(box, 20), () =>
        {
            canvas.Fill(Shape.Box(lid, 0), new SKColor(0xFFC7D0E6), new SKColor(0xFF9AA6C4));
            for (var y = box.Top + 22; y < box.Bottom - 10; y += 24)
                for (var x = lid.Left + 20; x < lid.Right - 10; x += 24)
                {
                    var column = (int)((x - lid.Left) / 24);
                    var row = (int)((y - box.Top) / 24);
                    var turn = (column + row) % 2 == 0 ? 45 : -45;
                    canvas.At(x, y, () =>
                    {
                        canvas.Line(Shape.Of("M-5 1.5H5"), Tone.Grey.Side.Fade(0.5f), 5);
                        canvas.Line(Shape.Of("M-5 0H5"), SKColors.White.Fade(0.55f), 4);
                    }, turn: turn);
                }
            canvas.Line(Shape.Box(lid, 4), SKColors.White.Fade(0.9f), Tone.Grey.Deep.Fade(0.7f), 6);
        });
    });

    /// <summary>The plate behind a number on a hatch, in the colour of the passengers that the number counts.</summary>
    public static Picture CounterPlate(Tone tone, bool hasSymbol = false)
        => new($"hatch-counter/{tone.Name}/{hasSymbol}", new(-104, -84, 104, 104), canvas =>
        {
            new Block(new(-56, -34, 56, 44), 30, 8, tone) { Border = 7, Gloss = 0.7f }.Draw(canvas);
            if (hasSymbol)
                ColorSymbols.Draw(canvas, tone, -30, -3, 34);
            else
                canvas.At(-30, -3, () => Icons.Of(Icon.Person, 48).Draw(canvas));
        });

    /// <summary>An obstacle, such as luggage, that blocks its cell for the whole level.</summary>
    public static Picture Obstacle(int kind) => Flat($"obstacle/{kind % 4}", 1, 1, canvas =>
    {
        canvas.Shadow(Shape.Box(-52, -36, 104, 96, 24), 16, 6, 0.4f);
        switch (kind % 4)
        {
            case 0:
                canvas.Line(Shape.Of("M-18 -40V-54Q-18 -60 -12 -60H12Q18 -60 18 -54V-40"), Tone.Navy.Deep, 9);
                new Block(new(-54, -12, 54, 58), 22, 26, Tone.Teal) { Shadow = 0, Gloss = 0.6f }.Draw(canvas);
                canvas.Fill(Shape.Box(-34, -38, 12, 96, 3).Union(Shape.Box(22, -38, 12, 96, 3)), Tone.Cream.Main, Tone.Cream.Side);
                break;
            case 1:
                new Block(new(-54, -22, 54, 58), 10, 26, Wood) { Shadow = 0, Gloss = 0 }.Draw(canvas);
                canvas.Line(Shape.Of("M-46 -22H46M-46 2H46M-20 -44V28M20 -44V28"), Wood.Side.Fade(0.6f), 4);
                canvas.Line(Shape.Of("M-46 44H46"), Wood.Deep, 3);
                break;
            case 2:
                new Block(new(-46, 18, 46, 60), 14, 8, Tone.Orange.Shaded) { Shadow = 0, Gloss = 0 }.Draw(canvas);
                var cone = Shape.Of("M-30 38L-9 -48Q0 -56 9 -48L30 38Q0 52 -30 38Z");
                canvas.Fill(cone, Tone.Orange.Light, Tone.Orange.Main);
                canvas.Inside(cone, () => canvas.Line(Shape.Of("M-40 18Q0 34 40 18M-30 -14Q0 -4 30 -14"), SKColors.White, 13));
                canvas.Inside(cone, () => canvas.Fill(Shape.Box(10, -60, 30, 120, 0), Tone.Orange.Side.Fade(0.3f)));
                break;
            default:
                new Block(new(-36, 6, 36, 60), 22, 26, Tone.Red) { Shadow = 0, Gloss = 0 }.Draw(canvas);
                foreach (var (x, y, size) in ((float, float, float)[])[(-26, -22, 26), (26, -22, 26), (0, -40, 28), (0, -14, 30)])
                {
                    canvas.Fill(Shape.Disc(x, y + 4, size), Tone.Green.Side);
                    canvas.Fill(Shape.Disc(x, y, size), Tone.Green.Light, Tone.Green.Main);
                }
                break;
        }
    }, spread: 28);

    static readonly Tone Wood = new("wood", new(0xFFF3C98B), new(0xFFDCA35E), new(0xFFB07638), new(0xFF7D4E20));

    static void DrawStripes(SKCanvas canvas, SKRect box)
    {
        for (var x = box.Left - box.Height; x < box.Right; x += 44)
            canvas.Fill(Shape.Of($"M{x} {box.Bottom}L{x + box.Height} {box.Top}H{x + box.Height + 22}L{x + 22} {box.Bottom}Z"),
                Tone.Navy.Deep);
    }

    static SKRect Area(int columns, int rows) => SKRect.Create(-CellSize / 2, -CellSize / 2, columns * CellSize, rows * CellSize);

    static Picture Flat(string name, int columns, int rows, Action<SKCanvas> draw, float spread = 4)
        => new(name, SKRect.Inflate(Area(columns, rows), spread, spread), draw);
}
