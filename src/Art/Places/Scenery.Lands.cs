/*
 * Defines the grounds on which vehicles stand and paints their surfaces, tracks and shadows. A
 * Land combines a ground colour, a callback for the marks on one tile and a callback for the
 * waiting area, and can add a track, props, plants and the land around it. The lands are static
 * fields built once, some as arrays with one entry for each season, and some refer to others, so
 * their order in the text matters. Tiles and strips are repeated, so patterns have to meet at the
 * joints; Blend and WithinStrip keep shadows even there.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// The kinds of ground around vehicles, such as streets, railways and the sea, and what is on each.
public static partial class Scenery
{
    /// <summary>
    /// The colours come first because static fields are initialised from top to bottom. The lands
    /// below copy them, also through Park, and would get a fully transparent colour if these fields
    /// stood after them.
    /// </summary>
    static readonly SKColor asphalt = new(0xFF8C9CD8), gravel = new(0xFFA6ADD0), grass = new(0xFFA5DD8C), water = new(0xFF5CC0F0),
        concrete = new(0xFFAEB9DE), snow = new(0xFFE3EEFC), air = new(0xFF8FD3FA), tunnel = new(0xFF6B78B4),
        stone = new(0xFF5663A0);

    static void Nothing(SKCanvas canvas, float width) { }

    static readonly Land meadow = new("meadow", grass, DrawTufts, Nothing) { Plants = [Bush(0), Bush(1), Bush(2), Bush(1)] };

    static readonly Land forest = new("forest", snow, DrawDrifts, Nothing) { Plants = [Pine, SkiTrack, Pine] };

    static readonly Land rock = new("rock", stone, DrawPebbles, Nothing) { Plants = [Boulder(0), Boulder(1), Boulder(2)] };

    static readonly Land[] streets = InSeasons(season => new($"street-{season}", asphalt, null, Pavement(season))
    {
        Track = plan => Lanes(plan.Floor.Right + WaitingAreaGap), FixedPieces = RoadMarks, Around = Park(season), HasFarSide = true,
        Props =
        [
            (StopSign, 70, -146), (Shrub(1, season), 215, -330), (Shrub(0, season), 330, -250), (Dog, 146, -150), (Dog, 76, -292),
            (Bench, 330, -60), (Bin, 470, -70), (Luggage, 300, 90),
        ],
    });

    /// <summary>
    /// These share their names with the streets of the same season, and ground, marks and pavement
    /// are the same in both. Keep the two in step when one of these three changes, or give one of
    /// them a new name.
    /// </summary>
    static readonly Land[] tramways = InSeasons(season => new($"street-{season}", asphalt, null, Pavement(season))
    {
        Track = plan => Rails(plan), SecondTrack = plan => Rails(plan), Around = Park(season), HasFarSide = true,
        Props = [(StopSign, 70, -170), (Shrub(0, season), 215, -350), (Bench, 330, -60), (Bin, 470, -70)],
    });

    static readonly Land[] railways = InSeasons(season => new($"railway-{season}", gravel, DrawPebbles, Platform(season))
    {
        Track = plan => Rails(plan, Tone.Wood), SecondTrack = PaleRails, Around = Park(season), HasFarSide = true,
        Props = [(Lamp, 250, -260), (Shrub(1, season), 330, -470), (Bench, 380, -60), (Luggage, 330, 110)],
    });

    /// <summary>
    /// Around reads rock at once, so rock has to be initialised above this line. The lambdas run
    /// later and may use what stands further down.
    /// </summary>
    static readonly Land underground = new("underground", tunnel, DrawPebbles, DrawUnderground)
    {
        Track = plan => Rails(plan, Tone.Wood), SecondTrack = PaleRails, Around = rock, HasFarSide = true,
        Props = [(Lamp, 250, -260), (Bench, 380, -60), (Bin, 524, -70)],
    };

    static readonly Land apron = new("airfield", concrete, DrawJoints, Nothing) { Plants = [Cones, LuggageTrain], Density = 1 };

    static readonly Land roof = new("roof", new(0xFFC9D6EC), DrawPanels, Nothing) { Plants = [Skylight, Vent, Skylight] };

    static readonly Land airfield = new("airfield", concrete, DrawJoints, DrawTerminal)
    {
        Track = _ => Guideline, FixedPieces = AircraftStand, Around = apron, Behind = roof, Props = [(Bench, 330, -60), (Luggage, 300, 90), (Bin, 470, -70)],
    };

    static readonly Land sea = new("harbour", water, DrawWaves, Nothing) { Plants = [Dinghy(Tone.Red), Reef, Dinghy(Tone.Yellow)], Density = 2 };

    static readonly Land harbour = new("harbour", water, DrawWaves, DrawPier)
    {
        FixedPieces = plan => [new(Ducks, plan.Floor.Left - 640, plan.Front + 520)], Around = sea, RoadWidth = 80,
        Props = [(Bollard, 52, -150), (Crates, 270, -330), (Lamp, 480, -150), (Luggage, 330, 90)],
    };

    static readonly Land mountain = new("mountain", snow, DrawDrifts, DrawPier)
    {
        Track = _ => Cable, FixedPieces = plan => [new(Snowman, plan.Floor.Left - 316, plan.Front + 240)], Around = forest, RoadWidth = 40,
        Props = [(Lamp, 250, -260), (Bench, 380, -60)],
    };

    static readonly Land clouds = new("clouds", air, DrawHaze, Nothing) { Plants = [Cloud(0), Cloud(1)] };

    static readonly Land sky = new("sky", air, DrawHaze, DrawDeck) { Around = clouds, Props = [(Bench, 330, -60), (Luggage, 300, 90)] };

    /// <summary>
    /// Season values come in ascending order, so an entry can be found by the season's number only
    /// while those numbers start at 0 and have no gaps.
    /// </summary>
    static Land[] InSeasons(Func<Season, Land> make) => [.. Enum.GetValues<Season>().Select(make)];

    /// <summary>A few blades of grass.</summary>
    static void DrawTufts(SKCanvas canvas)
    {
        foreach (var (x, y) in ((float, float)[])[(70, 90), (290, 60), (180, 230), (400, 260), (80, 390), (310, 420)])
            canvas.Line(Shape.Of($"M{x - 12} {y - 8}L{x - 4} {y}M{x} {y - 14}V{y}M{x + 12} {y - 8}L{x + 4} {y}"),
                new SKColor(0xFF8ACB71), 6);
    }

    static void DrawPebbles(SKCanvas canvas)
    {
        // The remainders scatter the pebbles in the same way each time. Centres lie between 14 and
        // 465 and radii reach 8 at most, so no pebble crosses the border of a tile of 480. For i =
        // 4, x is 14 + 548 % 452 = 110.
        for (var i = 0; i < 40; i++)
            canvas.Fill(Shape.Oval(14 + i * 137 % 452, 14 + i * 211 % 452, 5 + i % 4, 4 + i % 3),
                SKColors.White.Fade(i % 2 == 0 ? 0.14f : 0.08f));
    }

    static void DrawDrifts(SKCanvas canvas)
    {
        foreach (var (x, y, size) in ((float, float, float)[])[(120, 110, 80), (350, 210, 100), (140, 360, 90)])
            canvas.Line(Shape.Of($"M{x - size} {y}Q{x} {y - 34} {x + size} {y}"), new SKColor(0xFFD2E1F7), 9);
    }

    /// <summary>Draws clouds far below the vehicle.</summary>
    static void DrawHaze(SKCanvas canvas)
    {
        DrawCloud(130, 120, 60);
        DrawCloud(350, 330, 74);

        void DrawCloud(float x, float y, float size)
        {
            // The discs and the box become one shape first. Filled one by one, the translucent
            // white would add up where they overlap.
            var cloud = Shape.Disc(x - size * 0.7f, y, size * 0.55f).Union(Shape.Disc(x, y - size * 0.25f, size * 0.75f))
                .Union(Shape.Disc(x + size * 0.8f, y, size * 0.5f)).Union(Shape.Box(x - size * 1.2f, y, size * 2.5f, size * 0.55f, 40));
            canvas.Fill(cloud, SKColors.White.Fade(0.38f), SKColors.White.Fade(0.16f));
        }
    }

    static void DrawWaves(SKCanvas canvas)
    {
        // T mirrors the control point of Q, so a crest 9 units high is followed by a trough of the
        // same depth.
        foreach (var (x, y, size) in ((float, float, float)[])[(110, 70, 44), (350, 130, 60), (160, 250, 56), (390, 330, 40)])
            canvas.Line(Shape.Of($"M{x - size} {y}Q{x - size / 2} {y - 18} {x} {y}T{x + size} {y}"), SKColors.White.Fade(0.32f), 9);
    }

    /// <summary>
    /// The lines are 240 apart. In a tile of 480, the one at 360 is also 240 away from the first
    /// line of the next tile, so the grid continues evenly.
    /// </summary>
    static void DrawJoints(SKCanvas canvas)
        => canvas.Line(Shape.Of("M120 -20V500M-20 120H500M360 -20V500M-20 360H500"), new SKColor(0xFFA2AED6), 5);

    static Picture Lanes(float edge) => new($"scenery/lanes/{edge}", new(-edge - 40, -2, edge + 40, TileSize + 2), canvas =>
    {
        for (var y = 40; y < TileSize; y += 240)
            canvas.Fill(Shape.Box(-edge - 34, y, 16, 130, 8), SKColors.White.Fade(0.5f));
    });

    static Picture Guideline => new("scenery/guideline", new(-30, -2, 30, TileSize + 2),
        canvas => canvas.Fill(Shape.Box(-10, -4, 20, TileSize + 8, 0), Tone.Yellow.Main));

    static Picture Cable => new("scenery/cable", new(-70, -Overlap, 70, TileSize + Overlap), canvas =>
    {
        Blend(canvas, () => canvas.Fill(Shape.Box(20, -12, 18, TileSize + 24, 0), Ink.Shade.Fade(0.12f)));
        canvas.Fill(Shape.Box(-9, -2, 18, TileSize + 4, 0), Tone.Navy.Main);
        canvas.Fill(Shape.Box(-5, -2, 5, TileSize + 4, 0), Tone.Navy.Light);
    });

    static Picture Rails(BodyPlan plan, Tone? sleepers = null)
    {
        // With Floor.Right = 100, the rails lie at -60 and 60, and the sleepers reach from -148 to
        // 148.
        var half = plan.Floor.Right * 0.6f;
        return new($"scenery/rails/{half}/{sleepers?.Name}", new(-half - 120, -Overlap, half + 120, TileSize + Overlap), canvas =>
        {
            if (sleepers != null)
                for (var y = 10; y < TileSize; y += 80)
                {
                    canvas.Fill(Shape.Box(-half - 88, y + 7, half * 2 + 176, 40, 10), Ink.Shade.Fade(0.25f));
                    canvas.Fill(Shape.Box(-half - 88, y, half * 2 + 176, 38, 10), sleepers.Main, sleepers.Side);
                }
            foreach (var x in (ReadOnlySpan<float>)[-half, half])
            {
                // The shade lies in two strips of 7 units beside the rail and reaches 1 unit under
                // it, so no gap shows between them.
                var beside = Shape.Box(x - 17, -12, 7, TileSize + 24, 0).Union(Shape.Box(x + 10, -12, 7, TileSize + 24, 0));
                Blend(canvas, () => canvas.Fill(beside, Ink.Shade.Fade(0.28f)));
                canvas.Fill(Shape.Box(x - 11, -4, 22, TileSize + 8, 0), Tone.Grey.Side);
                canvas.Fill(Shape.Box(x - 8, -4, 12, TileSize + 8, 0), new SKColor(0xFFEEF1FA));
            }
        });
    }

    /// <summary>The railway track for the opposite direction. Its sleepers are pale, so that it doesn't attract attention.</summary>
    static Picture PaleRails(BodyPlan plan) => Rails(plan, Tone.Wood.Washed(gravel, 0.6f));

    /// <summary>The shadow that a waiting area throws onto the lower ground beside it.</summary>
    static Picture Shade(int side) => new($"scenery/shade/{side}", OnSide(side, new(-60, -Overlap, 4, TileSize + Overlap)), canvas =>
    {
        // Before OnSide places them, the area starts at 0 while the picture spans only -60 to 4,
        // so the picture holds mainly the shadow beyond the edge. The 60 units added at both ends
        // keep the ends of the shadow away from the strip.
        var area = OnSide(side, new(0, -60, WaitingAreaWidth, TileSize + 60));
        Blend(canvas, () => canvas.Shadow(Shape.Box(area, 0), 30, 0, 0.35f));
    });

    /// <summary>Draws what all waiting areas have in common: the floor and its edge.</summary>
    static void DrawBank(SKCanvas canvas, float width, SKColor floor, SKColor edge, SKColor side)
    {
        canvas.Fill(Shape.Box(0, -4, width, TileSize + 8, 0), floor);
        canvas.Fill(Shape.Box(0, -4, 10, TileSize + 8, 0), side);
        canvas.Fill(Shape.Box(8, -4, 24, TileSize + 8, 0), edge);
    }

    /// <summary>Draws a shadow only within the length of its own strip. Otherwise, it would be darker where two strips overlap.</summary>
    static void WithinStrip(SKCanvas canvas, Action draw)
    {
        canvas.Save();
        canvas.ClipRect(new(-WaitingAreaWidth * 2, 0, WaitingAreaWidth * 2, TileSize), SKClipOperation.Intersect, true);
        draw();
        canvas.Restore();
    }

    /// <summary>
    /// Draws a shadow or foam that fades out at both ends of its strip, where the shadow or foam of the next strip fades in. Strips are
    /// moved to whole pixels, so sharp ends would leave a line between them.
    /// </summary>
    static void Blend(SKCanvas canvas, Action draw)
    {
        // The share of the gradient that one fade takes. With an Overlap of 10 and a TileSize of
        // 480, it is 20 / 500 = 0.04: the strip fades in from -10 to 10 and out from 470 to 490,
        // just where the next one fades in.
        const float part = 2 * Overlap / (TileSize + 2 * Overlap);
        using var fade = SKShader.CreateLinearGradient(new(0, -Overlap), new(0, TileSize + Overlap),
            [SKColors.Transparent, SKColors.White, SKColors.White, SKColors.Transparent], [0, part, 1 - part, 1], SKShaderTileMode.Clamp);
        using var mask = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
        // The layer is needed because DstIn scales the alpha of everything already on its target.
        // Without it, the mask would also erase what was painted before. Restore then puts the
        // faded result onto the canvas.
        canvas.SaveLayer();
        draw();
        canvas.DrawPaint(mask);
        canvas.Restore();
    }
}
