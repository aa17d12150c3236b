using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Scenery
{
    static readonly SKColor asphalt = new(0xFF8C9CD8), gravel = new(0xFFA6ADD0), grass = new(0xFFA5DD8C), water = new(0xFF5CC0F0),
        concrete = new(0xFFAEB9DE), snow = new(0xFFE3EEFC), air = new(0xFF8FD3FA), tunnel = new(0xFF6B78B4),
        stone = new(0xFF5663A0);

    static void Nothing(SKCanvas canvas) { }

    static readonly Land meadow = new("meadow", grass, DrawTufts, Nothing) { Plants = [Bush(0), Bush(1), Bush(2), Bush(1)] };

    static readonly Land forest = new("forest", snow, DrawDrifts, Nothing) { Plants = [Pine] };

    static readonly Land rock = new("rock", stone, DrawPebbles, Nothing) { Plants = [Boulder(0), Boulder(1), Boulder(2)] };

    static readonly Land street = new("street", asphalt, null, DrawPavement)
    {
        Track = plan => Lanes(plan.Floor.Right + Gap), Marked = RoadMarks, Around = meadow, IsRoad = true,
        Props =
        [
            (StopSign, 70, -170), (Bush(1), 215, -330), (Bush(0), 330, -250), (Dog, 146, -150), (Bench, 330, -60), (Bin, 470, -70),
            (Luggage, 300, 90),
        ],
    };

    static readonly Land tramway = new("tramway", asphalt, null, DrawPavement)
    {
        Track = plan => Rails(plan, false), Around = meadow, IsRoad = true, Props = [(StopSign, 70, -170), (Bush(2), 215, -350)],
    };

    static readonly Land railway = new("railway", gravel, DrawPebbles, DrawPlatform)
    {
        Track = plan => Rails(plan, true), Around = meadow, IsRoad = true, Props = [(Lamp, 250, -260), (Bush(1), 330, -470)],
    };

    static readonly Land underground = new("underground", tunnel, DrawPebbles, DrawPlatform)
    {
        Track = plan => Rails(plan, true), Around = rock, Props = [(Lamp, 250, -260)],
    };

    static readonly Land airfield = new("airfield", concrete, DrawJoints, DrawTerminal) { Track = _ => Guideline };

    static readonly Land harbour = new("harbour", water, DrawWaves, DrawPier)
    {
        Props = [(Bollard, 52, -150), (Crates, 270, -330)],
    };

    static readonly Land mountain = new("mountain", snow, DrawDrifts, DrawPier)
    {
        Track = _ => Cable, Around = forest, Props = [(Lamp, 250, -260)],
    };

    static readonly Land clouds = new("clouds", air, DrawHaze, Nothing) { Plants = [Cloud(0), Cloud(1)] };

    static readonly Land sky = new("sky", air, DrawHaze, DrawDeck) { Around = clouds };

    /// <summary>A few blades of grass.</summary>
    static void DrawTufts(SKCanvas canvas)
    {
        foreach (var (x, y) in ((float, float)[])[(70, 90), (290, 60), (180, 230), (400, 260), (80, 390), (310, 420)])
            canvas.Line(Shape.Of($"M{x - 12} {y - 8}L{x - 4} {y}M{x} {y - 14}V{y}M{x + 12} {y - 8}L{x + 4} {y}"),
                new SKColor(0xFF8ACB71), 6);
    }

    static void DrawPebbles(SKCanvas canvas)
    {
        for (var i = 0; i < 40; i++)
            canvas.Fill(Shape.Oval(14 + i * 137 % 452, 14 + i * 211 % 452, 5 + i % 4, 4 + i % 3),
                SKColors.White.Fade(i % 2 == 0 ? 0.14f : 0.08f));
    }

    static void DrawDrifts(SKCanvas canvas)
    {
        foreach (var (x, y, size) in ((float, float, float)[])[(120, 110, 80), (350, 210, 100), (140, 360, 90)])
            canvas.Line(Shape.Of($"M{x - size} {y}Q{x} {y - 34} {x + size} {y}"), new SKColor(0xFFD2E1F7), 9);
    }

    /// <summary>Clouds far below.</summary>
    static void DrawHaze(SKCanvas canvas)
    {
        foreach (var (x, y, size) in ((float, float, float)[])[(130, 120, 60), (350, 330, 74)])
        {
            var cloud = Shape.Disc(x - size * 0.7f, y, size * 0.55f).And(Shape.Disc(x, y - size * 0.25f, size * 0.75f))
                .And(Shape.Disc(x + size * 0.8f, y, size * 0.5f)).And(Shape.Box(x - size * 1.2f, y, size * 2.5f, size * 0.55f, 40));
            canvas.Fill(cloud, SKColors.White.Fade(0.38f), SKColors.White.Fade(0.16f));
        }
    }

    static void DrawWaves(SKCanvas canvas)
    {
        foreach (var (x, y, size) in ((float, float, float)[])[(110, 70, 44), (350, 130, 60), (160, 250, 56), (390, 330, 40)])
            canvas.Line(Shape.Of($"M{x - size} {y}Q{x - size / 2} {y - 18} {x} {y}T{x + size} {y}"), SKColors.White.Fade(0.32f), 9);
    }

    static void DrawJoints(SKCanvas canvas)
        => canvas.Line(Shape.Of("M0 -20V500M-20 0H500M240 -20V500M-20 240H500"), new SKColor(0xFFA2AED6), 5);

    /// <summary>The white edge of a pavement on the other side of the road, with its shadow.</summary>
    static Picture Curb => new("scenery/curb", new(-40, -2, 50, Tile + 2), canvas =>
    {
        canvas.Fill(Shape.Box(-30, -4, 54, Tile + 8, 0), SKColors.White);
        canvas.Fill(Shape.Box(16, -4, 10, Tile + 8, 0), new SKColor(0xFFC9D1EC));
    });

    static Picture Lanes(float edge) => new($"scenery/lanes/{edge}", new(-edge - 40, -2, edge + 40, Tile + 2), canvas =>
    {
        for (var y = 40; y < Tile; y += 240)
            canvas.Fill(Shape.Box(-edge - 34, y, 16, 130, 8), SKColors.White.Fade(0.5f));
    });

    static Picture Guideline => new("scenery/guideline", new(-30, -2, 30, Tile + 2),
        canvas => canvas.Fill(Shape.Box(-10, -4, 20, Tile + 8, 0), Tone.Yellow.Main));

    static Picture Cable => new("scenery/cable", new(-70, -2, 70, Tile + 2), canvas =>
    {
        Once(canvas, () => canvas.Fill(Shape.Box(20, -4, 18, Tile + 8, 0), Ink.Shade.Fade(0.12f)));
        canvas.Fill(Shape.Box(-9, -4, 18, Tile + 8, 0), Tone.Navy.Main);
        canvas.Fill(Shape.Box(-5, -4, 5, Tile + 8, 0), Tone.Navy.Light);
    });

    static Picture Rails(BodyPlan plan, bool sleepers)
    {
        var half = plan.Floor.Right * 0.6f;
        return new($"scenery/rails/{half}/{sleepers}", new(-half - 120, -2, half + 120, Tile + 2), canvas =>
        {
            for (var y = 10; sleepers && y < Tile; y += 80)
            {
                canvas.Fill(Shape.Box(-half - 88, y + 7, half * 2 + 176, 40, 10), Ink.Shade.Fade(0.25f));
                canvas.Fill(Shape.Box(-half - 88, y, half * 2 + 176, 38, 10), Tone.Wood.Main, Tone.Wood.Side);
            }
            foreach (var x in (ReadOnlySpan<float>)[-half, half])
            {
                Once(canvas, () => canvas.Fill(Shape.Box(x - 17, -4, 34, Tile + 8, 0), Ink.Shade.Fade(0.28f)));
                canvas.Fill(Shape.Box(x - 11, -4, 22, Tile + 8, 0), Tone.Grey.Side);
                canvas.Fill(Shape.Box(x - 8, -4, 12, Tile + 8, 0), new SKColor(0xFFEEF1FA));
            }
        });
    }

    /// <summary>Shared by all waiting areas: the shadow on what lies lower, the floor and its edge.</summary>
    static void DrawBank(SKCanvas canvas, SKColor floor, SKColor edge, SKColor side)
    {
        Once(canvas, () => canvas.Shadow(Shape.Box(0, -60, Width, Tile + 120, 0), 30, 0, 0.35f));
        canvas.Fill(Shape.Box(0, -4, Width, Tile + 8, 0), floor);
        canvas.Fill(Shape.Box(0, -4, 10, Tile + 8, 0), side);
        canvas.Fill(Shape.Box(8, -4, 24, Tile + 8, 0), edge);
    }

    /// <summary>Strips overlap, which would show in anything that is not solid; this keeps it to one strip's own length.</summary>
    static void Once(SKCanvas canvas, Action draw)
    {
        canvas.Save();
        canvas.ClipRect(new(-Width * 2, 0, Width * 2, Tile), SKClipOperation.Intersect, true);
        draw();
        canvas.Restore();
    }

    static void DrawPavement(SKCanvas canvas)
    {
        DrawBank(canvas, new(0xFFF3E0C0), SKColors.White, new(0xFFC9D1EC));
        DrawSlabs(canvas, new(0xFFFAEBD0), new(0xFFF7E6C8), 40);
    }

    static void DrawPlatform(SKCanvas canvas)
    {
        DrawBank(canvas, new(0xFFDDD9EC), SKColors.White, new(0xFFB7BEDD));
        DrawSlabs(canvas, new(0xFFEDEAF8), new(0xFFE7E3F4), 68);
        canvas.Fill(Shape.Box(36, -4, 26, Tile + 8, 0), Tone.Yellow.Main);
        for (var y = 12; y < Tile; y += 24)
            canvas.Fill(Shape.Disc(43, y, 3.5f).And(Shape.Disc(55, y, 3.5f)), Tone.Yellow.Side.Fade(0.7f));
    }

    static void DrawTerminal(SKCanvas canvas)
    {
        DrawBank(canvas, new(0xFFD3E3F6), SKColors.White, Tone.Blue.Main);
        DrawSlabs(canvas, new(0xFFE6F0FC), new(0xFFDFEBFA), 40);
    }

    static void DrawSlabs(SKCanvas canvas, SKColor light, SKColor dark, float from)
    {
        for (var row = 0; row < 4; row++)
            for (var column = 0; column < 4; column++)
            {
                var x = from + column * 200 - row % 2 * 100;
                canvas.Save();
                canvas.ClipRect(new(from, -4, Width, Tile + 8));
                canvas.Fill(Shape.Box(x + 4, row * 120 + 4, 192, 112, 16), (row + column) % 3 == 0 ? dark : light);
                canvas.Restore();
            }
    }

    static void DrawPier(SKCanvas canvas)
    {
        DrawBank(canvas, new(0xFFD8B283), new(0xFFFBE6C4), Tone.Wood.Side);
        for (var row = 0; row < 8; row++)
        {
            var plank = Shape.Box(38, row * 60 + 3, Width - 50, 54, 8);
            canvas.Fill(plank, new(row % 3 == 1 ? 0xFFEFD2A6 : 0xFFF5DDB6), new(0xFFEFD3A8));
        }
        for (var row = 0; row < 8; row++)
            canvas.Fill(Shape.Disc(56, row * 60 + 30, 4), new SKColor(0xFFCFA672));
    }

    static void DrawDeck(SKCanvas canvas)
    {
        DrawBank(canvas, new(0xFFC4CFE8), Tone.Yellow.Main, Tone.Navy.Side);
        for (var y = 0; y < Tile; y += 60)
            canvas.Fill(Shape.Of($"M8 {y + 30}L32 {y}V{y + 30}L8 {y + 60}Z"), Tone.Navy.Side);
        DrawSlabs(canvas, new(0xFFD8E1F3), new(0xFFD1DBF0), 40);
    }
}
