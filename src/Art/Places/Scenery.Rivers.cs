using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Rivers that flow down the window between two banks.
public static partial class Scenery
{
    /// <summary>How far the winding edge of a river swings to the left and to the right.</summary>
    const float Swing = 16;

    // The canyon and the rivers are created at first use, because they need static fields from other files of this class. Those might be
    // initialised later than the fields in this file.
    static Land Canyon => field ??= new("canyon", new(0xFFF3C78D), DrawSand, Nothing) { Plants = [Cactus(0), Rock(0), Rock(1), Cactus(1)] };

    static River[] Rivers => field ??=
    [
        new("brook", new(0xFF52BDEB), new(0xFF8EDDF8), new(0xFFE9D39B), new(0xFFB98F55), meadow)
            { FloatingThings = [Lily(0), Reed, Lily(1)] },
        new("gorge", new(0xFF2FB5B0), new(0xFF7FE0D2), new(0xFFFFE0AE), new(0xFFC0703A), Canyon)
            { FloatingThings = [Rock(2), Reed, Rock(2)] },
        new("fjord", new(0xFF3E7FD6), new(0xFF7DB4F2), new(0xFFFFFFFF), new(0xFF8FA9D6), forest)
            { FloatingThings = [Floe(0), Floe(1), Floe(0)] },
    ];

    public static SKColor RiverColor(int number) => Rivers[number].Water;

    /// <summary>A tile of plain water.</summary>
    public static Picture Water(int number) => new($"scenery/{Rivers[number].Name}/water", new(-3, -3, TileSize + 3, TileSize + 3),
        canvas => canvas.Fill(Shape.Box(-3, -3, TileSize + 6, TileSize + 6, 0), Rivers[number].Water));

    /// <summary>
    /// The ripples on a tile of water, which drift over the river and continue seamlessly on all sides. Each ripple is a small picture of
    /// its own, because large moving pictures take longer to draw, and most of a tile has no ripples.
    /// </summary>
    public static PlacedPicture[] Ripples(int number)
    {
        var small = Ripple(Rivers[number], 40);
        var large = Ripple(Rivers[number], 52);
        return
        [
            new(small, 80, 60), new(small, 410, 210), new(small, 290, 330), new(small, 170, 420),
            new(large, 320, 30), new(large, 210, 150), new(large, 90, 270), new(large, 400, 430),
        ];
    }

    static Picture Ripple(River river, float size) => new($"scenery/{river.Name}/ripple/{size}", new(-size - 6, -16, size + 6, 34), canvas =>
    {
        canvas.Line(Shape.Of($"M{-size} 0Q{-size / 2} 15 0 0T{size} 0"), river.Light.Fade(0.75f), 9);
        canvas.Line(Shape.Of($"M{-size * 0.3f} 22Q0 30 {size * 0.4f} 22"), SKColors.White.Fade(0.45f), 6);
    });

    /// <summary>The land on both sides of a river, with what grows there and in the water along the banks.</summary>
    /// <param name="half">Distance from the middle of the river to each bank.</param>
    /// <param name="seen">The area that the window shows.</param>
    /// <param name="free">An area on the right in which no plants grow. The same applies to its mirror image on the left.</param>
    public static IReadOnlyList<PlacedPicture> Banks(int number, float half, SKRect seen, SKRect free)
    {
        var river = Rivers[number];
        var pieces = new List<PlacedPicture>();
        var land = river.Land;
        var shore = half + ShoreWidth;
        var field = Field(land.Name, land.Ground, land.DrawMarks!);
        Cover(pieces, field, seen with { Left = shore }, shore);
        Cover(pieces, field, seen with { Right = -shore }, -shore - TileSize);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Repeat(pieces, BankOf(river, side), side * half, seen);
        var thing = 0;
        for (var y = seen.Top + 130; y < seen.Bottom; y += 310)
        {
            var side = thing % 2 == 0 ? -1 : 1;
            pieces.Add(new(river.FloatingThings[thing % river.FloatingThings.Length], side * (half - 26), y));
            thing++;
        }
        var plants = new List<PlacedPicture>();
        Plant(plants, land, seen, -half - 105, half + 105);
        pieces.AddRange(plants.Where(it => !free.Contains(MathF.Abs(it.X), it.Y)).OrderBy(it => it.Y));
        return pieces;
    }

    /// <summary>Width of the shore, from the water to the plain land.</summary>
    const float ShoreWidth = 70;

    static Picture BankOf(River river, int side) => new($"scenery/{river.Name}/bank/{side}",
        OnSide(side, new(-90, -Overlap, ShoreWidth + 4, TileSize + Overlap)), canvas =>
    {
        canvas.Scale(side, 1);
        Blend(canvas, () =>
        {
            canvas.Line(Line(-14), Ink.Shade.Fade(0.16f), 64);
            canvas.Line(Line(-10), river.Light.Fade(0.7f), 30);
            canvas.Line(Line(-6), SKColors.White.Fade(0.85f), 10);
        });
        canvas.Fill(Ground(0), river.Edge);
        canvas.Fill(Ground(12), river.Sand);
        canvas.Fill(Ground(40), river.Land.Ground);
        canvas.Line(Line(40), SKColors.White.Fade(0.35f), 5);

        // The line begins and ends at the same horizontal position, so that one strip continues the next.
        static SKPath Line(float inland) => Shape.Path(path =>
        {
            const float top = -30, step = 6;
            path.MoveTo(EdgeAt(top) + inland, top);
            for (var y = top + step; y <= TileSize + 30; y += step)
                path.LineTo(EdgeAt(y) + inland, y);
        });

        static SKPath Ground(float inland) => Shape.Path(path =>
        {
            path.AddPath(Line(inland));
            path.LineTo(ShoreWidth + 30, TileSize + 30);
            path.LineTo(ShoreWidth + 30, -30);
            path.Close();
        });
    });

    static float EdgeAt(float y)
    {
        var turn = y / TileSize * MathF.Tau;
        return Swing * (0.7f * MathF.Sin(turn) + 0.3f * MathF.Sin(turn * 3 + 1));
    }

    static void DrawSand(SKCanvas canvas)
    {
        foreach (var (x, y, size) in ((float, float, float)[])[(120, 90, 70), (350, 200, 84), (140, 340, 76), (380, 430, 50)])
            canvas.Line(Shape.Of($"M{x - size} {y}Q{x - size / 2} {y - 16} {x} {y}T{x + size} {y}"), new SKColor(0xFFE5B071), 7);
    }

    static Picture Cactus(int kind) => new($"scenery/cactus/{kind}", new(-100, -160, 100, 60), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, 10, 42, 20), 18, 6, 0.35f);
        var body = kind == 0
            ? Shape.Of("M0 0V-96M0 -34H-36V-66M0 -50H36V-84").Stroked(38)
            : Shape.Oval(0, -30, 42, 44);
        canvas.Fill(body.Moved(0, 8), new SKColor(0xFF237A4B));
        canvas.Fill(body, new SKColor(0xFF7FD98A), new SKColor(0xFF3FAE63));
        canvas.Inside(body, () =>
        {
            for (var x = -45; x <= 45; x += 15)
                canvas.Line(Shape.Of($"M{x} -130V20"), SKColors.White.Fade(0.16f), 4);
        });
        canvas.Fill(Shape.Star(0, kind == 0 ? -112 : -70, 17, 9, 6).Expanded(3), SKColors.White, Tone.Pink.Main);
    });

    static Picture Rock(int kind) => new($"scenery/rock/{kind}", new(-130, -120, 130, 90), canvas =>
    {
        (float, float, float)[] stones = kind switch
        {
            0 => [(-34, -8, 58), (40, 12, 40)],
            1 => [(0, 0, 62)],
            _ => [(-8, -4, 34), (22, 12, 24)],
        };
        foreach (var (x, y, size) in stones)
            canvas.Shadow(Shape.Oval(x, y + size * 0.35f, size, size * 0.5f), 18, 8, 0.35f);
        foreach (var (x, y, size) in stones)
        {
            var stone = Shape.Box(x - size, y - size * 0.7f, size * 2, size * 1.2f, size * 0.5f);
            canvas.Fill(stone.Moved(0, size * 0.18f), new SKColor(0xFF9A4B2B));
            canvas.Fill(stone, new SKColor(0xFFF2A76C), new SKColor(0xFFD77A44));
            canvas.Fill(Shape.Oval(x - size * 0.25f, y - size * 0.38f, size * 0.46f, size * 0.15f), SKColors.White.Fade(0.35f));
        }
    });

    static Picture Lily(int kind) => new($"scenery/lily/{kind}", new(-70, -60, 70, 60), canvas =>
    {
        DrawLeaf(-16, 6, 30);
        DrawLeaf(24, -10, 22);
        if (kind == 0)
        {
            canvas.Fill(Shape.Star(-16, 2, 18, 10, 7).Expanded(2), SKColors.White, Tone.Pink.Light);
            canvas.Fill(Shape.Disc(-16, 2, 6), Tone.Yellow.Main);
        }

        void DrawLeaf(float x, float y, float size)
        {
            var leaf = Shape.Oval(x, y, size, size * 0.78f).Without(Shape.Of($"M{x} {y}L{x + size} {y - 14}V{y + 4}Z"));
            canvas.Fill(leaf.Moved(0, 5), new SKColor(0xFF1F7F4C).Fade(0.6f));
            canvas.Fill(leaf, new SKColor(0xFF8CE07A), new SKColor(0xFF4BB95B));
        }
    });

    static Picture Reed { get; } = new("scenery/reed", new(-60, -110, 60, 40), canvas =>
    {
        canvas.Fill(Shape.Oval(0, 8, 34, 10), SKColors.White.Fade(0.45f));
        foreach (var (x, lean, height) in ((int, int, int)[])[(-18, -10, 62), (-4, 2, 86), (12, 12, 70)])
        {
            canvas.Line(Shape.Of($"M{x} 6L{x + lean} {-height}"), new SKColor(0xFF4FA95A), 7);
            canvas.Line(Shape.Of($"M{x + lean} {-height}L{x + lean * 0.8f} {-height + 24}"), new SKColor(0xFF9A5B30), 13);
        }
    });

    static Picture Floe(int kind) => new($"scenery/floe/{kind}", new(-80, -60, 80, 60), canvas =>
    {
        var ice = Shape.Of(kind == 0 ? "M-44 -6L-18 -26L26 -22L46 0L18 22L-30 20Z" : "M-30 -12L6 -22L34 -4L16 18L-22 14Z").Expanded(6);
        canvas.Fill(ice.Moved(0, 11), new SKColor(0xFF8EC3F2));
        canvas.Fill(ice, SKColors.White, new SKColor(0xFFD7EBFC));
        canvas.Line(Shape.Of("M-18 -4L2 2L12 -8"), new SKColor(0xFFB7D8F5), 4);
    });

    /// <param name="Light">Colour of the ripples, and of the water near the bank.</param>
    /// <param name="Edge">Colour of the bank's steep side, down to the water.</param>
    sealed record River(string Name, SKColor Water, SKColor Light, SKColor Sand, SKColor Edge, Land Land)
    {
        /// <summary>Plants, rocks or ice in the water along the banks.</summary>
        public Picture[] FloatingThings { get; init; } = [];
    }
}
