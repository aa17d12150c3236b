/*
 * Builds decorations that stand around a vehicle, from trees and parked cars to ducks and a
 * snowman. A decoration is a Picture made of a name, bounds around a local origin, and a callback
 * that paints it. Where a kind, season or tone changes the drawing, the name carries it too, so
 * variants have different names. The callbacks paint from back to front, so the order of their
 * calls decides what covers what. Park gathers plants into a Land, and AircraftStand places its
 * pieces relative to a vehicle's floor.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Things further to the left and to the right of a vehicle, such as parks and parked cars. Narrow windows show hardly any of them.
public static partial class Scenery
{
    /// <summary>The park behind a pavement or a platform, with trees like those of the menu's street in the same season.</summary>
    static Land Park(Season season) => season == Season.Winter
        ? new("park-winter", snow, DrawDrifts, Nothing) { Plants = [StreetTree(0, season), Pine, Shrub(0, season), StreetTree(1, season), Pine] }
        : new("meadow", grass, DrawTufts, Nothing)
        {
            Plants = [StreetTree(0, season), Shrub(0, season), StreetTree(1, season), Shrub(1, season)]
        };

    static Picture StreetTree(int kind, Season season) => new($"scenery/tree/{kind}/{season}", new(-120, -270, 120, 34),
        canvas => canvas.At(0, 0, () => Town.Tree(kind, season).Draw(canvas), scale: 0.6f));

    static Picture Shrub(int kind, Season season) => new($"scenery/shrub/{kind}/{season}", new(-110, -100, 110, 30),
        canvas => canvas.At(0, 0, () => Town.Bush(kind, season).Draw(canvas), scale: 0.56f));

    /// <summary>A parked car that faces the viewer.</summary>
    static Picture Car(Tone tone) => new($"scenery/car/{tone.Name}", new(-146, -250, 146, 266), canvas =>
    {
        var paintwork = tone.Washed(asphalt, 0.5f);
        // The wheels come first, because the body must cover them: it reaches from -98 to 98 and
        // they from -103 to 103, so 5 units stick out on each side.
        foreach (var (x, y) in ((float, float)[])[(-103, -130), (81, -130), (-103, 86), (81, 86)])
            canvas.Fill(Shape.Box(x, y, 22, 70, 8), Tone.Navy.Side);
        new Block(new(-98, -186, 98, 206), 62, 24, paintwork) { Gloss = 0.3f, Shadow = 0.9f }.Draw(canvas);
        var glass = Tone.Navy.Main.Fade(0.75f);
        canvas.Fill(Shape.Of("M-70 60Q0 44 70 60L80 104Q0 124 -80 104Z"), glass);
        canvas.Fill(Shape.Of("M-64 -112Q0 -98 64 -112L72 -146Q0 -160 -72 -146Z"), glass);
        canvas.Fill(Shape.Box(-82, -96, 12, 140, 6).Union(Shape.Box(70, -96, 12, 140, 6)), glass);
        foreach (var x in (ReadOnlySpan<float>)[-76, 36])
            canvas.Fill(Shape.Box(x, 158, 40, 16, 8), Tone.Yellow.Light);
    });

    /// <summary>The luggage train and the traffic cones around an aeroplane.</summary>
    static IEnumerable<PlacedPicture> AircraftStand(BodyPlan plan)
    {
        // The pieces keep clear of this edge through their offsets. The luggage train's picture
        // reaches 254 to the right of its origin, which is 330 away, so 76 units remain; the
        // nearer cones keep 130 - 110 = 20.
        var left = plan.Floor.Left - WaitingAreaGap;
        yield return new(LuggageTrain, left - 330, plan.Front + 330);
        yield return new(Cones, left - 130, plan.Front + 130);
        yield return new(Cones, left - 420, plan.Back - 330);
    }

    static Picture Cones => new("scenery/cones", new(-110, -80, 110, 50), canvas =>
    {
        foreach (var x in (ReadOnlySpan<float>)[-64, 0, 64])
        {
            canvas.Shadow(Shape.Oval(x, 6, 24, 12), 10, 4, 0.35f);
            canvas.Fill(Shape.Box(x - 24, -8, 48, 26, 9), Tone.Orange.Side);
            canvas.Fill(Shape.Of($"M{x - 17} 2L{x - 5} -46H{x + 5}L{x + 17} 2Q{x} 12 {x - 17} 2Z"), Tone.Orange.Light, Tone.Orange.Main);
            // The band follows the slope of the cone, which loses 12 units of half width over 48
            // of height. Hence it reaches 12 to each side at -18 and 9 at -30.
            canvas.Fill(Shape.Of($"M{x - 12} -18H{x + 12}L{x + 9} -30H{x - 9}Z"), SKColors.White);
        }
    });

    /// <summary>A tractor with two wagons full of suitcases.</summary>
    static Picture LuggageTrain => new("scenery/luggage-train", new(-254, -116, 254, 100), canvas =>
    {
        // The coupling runs beneath the whole train. The tractor and wagons painted next leave it
        // visible only in their gaps, from -82 to -50 and from 74 to 110.
        canvas.Line(Shape.Of("M-170 16H160"), Tone.Navy.Main, 8);
        new Block(new(110, -36, 206, 40), 18, 26, Tone.Yellow.Washed(concrete, Paleness)) { Gloss = 0.4f, Shadow = 0.8f }.Draw(canvas);
        canvas.Fill(Shape.Box(126, -48, 34, 44, 8), Tone.Navy.Main.Fade(0.8f));
        DrawWagon(canvas, -206);
        DrawWagon(canvas, -50);
    });

    /// <summary>
    /// A wagon is 124 long. Its suitcases are 32 wide and start 36 apart, which leaves 4 between
    /// them and 10 at both ends.
    /// </summary>
    static void DrawWagon(SKCanvas canvas, float left)
    {
        new Block(new(left, -36, left + 124, 40), 12, 12, Tone.Grey.Washed(concrete, Paleness)) { Gloss = 0, Shadow = 0.8f }.Draw(canvas);
        DrawSuitcase(left + 10, 18, Tone.Purple);
        DrawSuitcase(left + 46, 26, Tone.Teal);
        DrawSuitcase(left + 82, 18, Tone.Orange);

        void DrawSuitcase(float x, float height, Tone tone)
        {
            var foot = new SKRect(x, -26, x + 32, 22);
            new Block(foot, 8, height, tone.Washed(concrete, Paleness)) { Gloss = 0.4f, Shadow = 0.4f }.Draw(canvas);
        }
    }

    static void DrawPanels(SKCanvas canvas) =>
        canvas.Line(Shape.Of("M-20 60H500M-20 180H500M-20 300H500M-20 420H500"), new SKColor(0xFFBCCAE4), 6);

    static Picture Skylight => new("scenery/skylight", new(-126, -96, 126, 98), canvas =>
    {
        new Block(new(-88, -40, 88, 50), 14, 12, Tone.Cream.Washed(concrete, 0.2f)) { Gloss = 0, Shadow = 0.6f }.Draw(canvas);
        // x takes the values -74, -24 and 26, so three panes of 44 stand 6 apart, and the last
        // ends at 70.
        for (var x = -74; x < 70; x += 50)
            canvas.Fill(Shape.Box(x, -40, 44, 66, 8), Tone.Blue.Light, new SKColor(0xFFBFE6FF));
    });

    static Picture Vent => new("scenery/vent", new(-108, -104, 108, 108), canvas =>
    {
        new Block(new(-52, -36, 52, 46), 16, 26, Tone.Grey.Washed(concrete, 0.2f)) { Gloss = 0.2f, Shadow = 0.8f }.Draw(canvas);
        // The foot is centred on y = 5 and the block is 26 high, so the disc sits about that much
        // higher, on the top surface.
        canvas.Fill(Shape.Disc(0, -20, 30), Tone.Navy.Light.Fade(0.6f));
        canvas.Line(Shape.Of("M-24 -20H24M0 -44V4"), Tone.Grey.Light, 7);
    });

    static Picture Dinghy(Tone tone) => new($"scenery/dinghy/{tone.Name}", new(-120, -190, 120, 70), canvas =>
    {
        canvas.Line(Shape.Oval(0, 14, 92, 34), SKColors.White.Fade(0.5f), 8);
        canvas.Fill(Shape.Of("M-78 -6H78Q62 40 24 42H-24Q-62 40 -78 -6Z"), Tone.Wood.Main, Tone.Wood.Side);
        canvas.Line(Shape.Of("M-76 -4H76"), Tone.Cream.Main, 9);
        canvas.Line(Shape.Of("M0 -4V-160"), Tone.Wood.Side, 8);
        canvas.Fill(Shape.Of("M9 -158Q78 -90 70 -22H9Z"), SKColors.White, new SKColor(0xFFE0EEFB));
        canvas.Fill(Shape.Of("M-9 -130Q-56 -70 -58 -22H-9Z"), tone.Light, tone.Main);
    });

    static Picture Reef => new("scenery/reef", new(-150, -120, 150, 90), canvas =>
    {
        canvas.Fill(Shape.Oval(0, 22, 130, 46), SKColors.White.Fade(0.4f));
        Boulder(0).Draw(canvas);
    });

    /// <summary>A duck with three ducklings.</summary>
    static Picture Ducks => new("scenery/ducks", new(-130, -80, 150, 60), canvas =>
    {
        // One duck is drawn four times. The first has full size and leads to the left, where the
        // beaks point; the ducklings follow at half size, 42 units apart and at uneven heights.
        foreach (var (x, y, size) in ((float, float, float)[])[(-56, 0, 1), (14, 14, 0.5f), (56, 4, 0.5f), (98, 18, 0.5f)])
            canvas.At(x, y, () =>
            {
                canvas.Line(Shape.Oval(6, 12, 50, 17), SKColors.White.Fade(0.5f), 7);
                canvas.Fill(Shape.Of("M-32 -6Q-20 -18 6 -12Q26 -10 44 -26Q46 12 16 20H-12Q-36 18 -32 -6Z"), Tone.Yellow.Light, Tone.Yellow.Main);
                canvas.Fill(Shape.Disc(-24, -30, 19), Tone.Yellow.Light, Tone.Yellow.Main);
                canvas.Fill(Shape.Of("M-40 -30L-58 -22L-38 -18Z"), Tone.Orange.Main);
                canvas.Fill(Shape.Disc(-30, -33, 4), Tone.Navy.Deep);
            }, scale: size);
    });

    static Picture Snowman => new("scenery/snowman", new(-90, -170, 90, 76), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, 14, 54, 24), 18, 8, 0.35f);
        canvas.Line(Shape.Of("M-34 -44L-76 -72M34 -44L76 -66"), Tone.Wood.Side, 7);
        // The balls go from bottom to top, and each overlaps the one before: the lowest reaches up
        // to -56, the middle one spans -98 to -26, and the head ends at -80.
        foreach (var (y, size) in ((float, float)[])[(-8, 48), (-62, 36), (-106, 26)])
            canvas.Fill(Shape.Disc(0, y, size), SKColors.White, new SKColor(0xFFCFE0F6));
        canvas.Fill(Shape.Box(-32, -94, 64, 15, 7).Union(Shape.Box(10, -88, 15, 42, 7)), Tone.Red.Light, Tone.Red.Main);
        canvas.Fill(Shape.Disc(-9, -112, 4).Union(Shape.Disc(9, -112, 4)).Union(Shape.Disc(0, -62, 5)).Union(Shape.Disc(0, -40, 5)), Tone.Navy.Deep);
        canvas.Fill(Shape.Of("M0 -108L26 -100L0 -97Z"), Tone.Orange.Main);
        canvas.Fill(Shape.Box(-26, -136, 52, 10, 5).Union(Shape.Box(-18, -164, 36, 34, 6)), Tone.Navy.Main, Tone.Navy.Side);
    });

    /// <summary>The track that a skier has left in wide turns.</summary>
    static Picture SkiTrack => new("scenery/ski-track", new(-120, -250, 120, 250), canvas =>
    {
        // Both lines follow the same curve, 18 units apart. S mirrors the previous control point,
        // so the turns join without a corner.
        foreach (var x in (ReadOnlySpan<float>)[-9, 9])
            canvas.Line(Shape.Of($"M{x} -230C{x + 110} -170 {x + 90} -110 {x} -76S{x - 110} 20 {x} 76S{x + 110} 170 {x} 230"),
                new SKColor(0xFFCADBF4), 7);
    });
}
