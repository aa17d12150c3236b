/*
 * Draws the accessories that must lie on top of body and arms. DrawUpper calls DrawNeckwear last,
 * and only for a figure without a colour symbol; it picks one method by outfit and passes the
 * facing on. The canvas origin is then between the hips, so the chest has negative y. Facing is 0,
 * 1 or 2 here, because DrawMirrored has already turned 3 into 1, and the last arm of the facing
 * switches therefore means the front view. Several methods return early at facing 0, after drawing
 * the part that shows from behind.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class People
{
    /// <summary>Draws the part of an outfit that is in front of the arms, such as a muffler, a camera or a bag.</summary>
    static void DrawNeckwear(SKCanvas canvas, Figure figure)
    {
        // A guard that fails falls through to null and nothing is drawn. A satchel gets its bag
        // here only from behind; at facing 1 DrawOutfit has already drawn it below the near arm,
        // and from the front only its straps show. A sitting person has no bottle.
        Action<SKCanvas, int>? draw = figure.Outfit switch
        {
            Outfit.Satchel when figure.Facing == 0 => DrawSatchel,
            Outfit.Kerchief => DrawKerchief,
            Outfit.Reflector when !figure.IsSitting => DrawBottle,
            Outfit.BowTie => DrawBow,
            Outfit.Garland => DrawGarland,
            Outfit.Wings => DrawWings,
            Outfit.ShoulderBag => DrawShoulderBag,
            Outfit.Headphones => DrawHeadphones,
            Outfit.Ticket => DrawTicket,
            Outfit.Muffler => DrawMuffler,
            Outfit.Camera => DrawCamera,
            Outfit.FurCollar => DrawFur,
            Outfit.Ruff => DrawRuff,
            _ => null,
        };
        draw?.Invoke(canvas, figure.Facing);
    }

    /// <summary>A curve around the neck, for scarves and headphones. The head covers its upper ends.</summary>
    static SKPath Loop(int facing) => Shape.Of(facing switch
    {
        0 => "M-25 -56Q-18 -37 0 -37Q18 -37 25 -56",
        1 => "M-20 -52Q-16 -40 0 -38Q13 -42 20 -38Q26 -52 24 -50",
        _ => "M-24 -54Q-16 -38 0 -38Q16 -38 24 -54",
    });

    /// <summary>
    /// SKRect takes left, top, right and bottom, so the bag is 36 by 32 from behind but only 20 by
    /// 30 from the side, where it sticks out behind the back.
    /// </summary>
    static void DrawSatchel(SKCanvas canvas, int facing) =>
        DrawBag(canvas, facing == 0 ? new(-18, -36, 18, -4) : new(-37, -36, -17, -6), Tone.Wood);

    /// <summary>
    /// Draws a bag that fills the given box, with its shadow 4 units lower. The satchel and the
    /// shoulder bag share it.
    /// </summary>
    static void DrawBag(SKCanvas canvas, SKRect box, Tone tone)
    {
        var bag = Shape.Box(box, 7);
        canvas.Fill(bag.Moved(0, 4), tone.Deep.Fade(0.6f));
        canvas.Fill(bag, tone.Main, tone.Side);
        canvas.Inside(bag, () =>
        {
            // The flap starts outside the bag on three sides, so that clipping leaves only its
            // lower edge visible, at 60% of the height. For a box from -36 to -4 that edge is at
            // -42 + 25.2 = -16.8.
            var flap = Shape.Box(box.Left - 2, box.Top - 6, box.Width + 4, box.Height * 0.6f + 6, 8);
            canvas.Fill(flap.Moved(0, 2), tone.Deep.Fade(0.5f));
            canvas.Fill(flap, tone.Light, tone.Main);
            canvas.Line(bag, SKColors.White.Fade(0.5f), SKColors.Transparent, 4);
        });
        // The clasp comes last and lies across the edge of the flap: in the same box it reaches
        // from -22 to -13.
        canvas.Fill(Shape.Box(box.MidX - 3.5f, box.MidY - 2, 7, 9, 2.5f), SKColors.White, linen);
    }

    /// <summary>Draws the air cylinder on a firefighter's back.</summary>
    static void DrawBottle(SKCanvas canvas, int facing)
    {
        // From the front, the body hides the cylinder.
        if (facing == 2)
            return;
        var x = facing == 0 ? 0 : -29;
        canvas.Fill(Shape.Box(x - 4, -42, 8, 10, 3), Tone.Navy.Main, Tone.Navy.Deep);
        var bottle = Shape.Box(x - 9, -36, 18, 38, 9);
        canvas.Fill(bottle.Moved(0, 3), Ink.Shade.Fade(0.35f));
        canvas.Fill(bottle, SKColors.White, Tone.Steel.Main);
        canvas.Inside(bottle, () =>
        {
            canvas.Fill(Shape.Box(x + 3, -40, 10, 50, 0), Tone.Steel.Side.Fade(0.5f));
            // The band is 24 wide on a bottle of 18, so it runs past both sides and the clipping
            // trims it to the rounded outline.
            canvas.Line(Shape.Of($"M{x - 12} -14h24"), Tone.Navy.Main, 5);
        });
    }

    static void DrawKerchief(SKCanvas canvas, int facing)
    {
        if (facing == 0)
        {
            // From behind only the hanging triangle shows, without the loop or the knot.
            canvas.Fill(Shape.Of("M-24 -52Q0 -34 24 -52L2 -16H-2Z").Expanded(2), SKColors.White, linen);
            return;
        }
        var x = ChestX(facing);
        canvas.Line(Loop(facing), SKColors.White, linen, 10);
        canvas.Fill(Shape.Of($"M{x} -36L{x - 15} -12L{x - 5} -9L{x + 1} -30L{x + 5} -4L{x + 13} -9Z").Expanded(1.5f),
            SKColors.White, linen);
        // The knot is drawn last to cover the spot where the two tails start and meet the loop.
        canvas.Fill(Shape.Disc(x, -36, 6), SKColors.White, linen);
    }

    static void DrawBow(SKCanvas canvas, int facing)
    {
        if (facing == 0)
            return;
        // The bow is drawn around its own middle, so it can be scaled there. It is narrower at
        // facing 1, where the chest is seen at an angle.
        canvas.At(ChestX(facing), -37, () =>
        {
            canvas.Fill(Shape.Of("M0 0L-12 -7V7ZM0 0L12 -7V7Z").Expanded(2.5f), Tone.Navy.Main, Tone.Navy.Deep);
            canvas.Fill(Shape.Disc(0, 0, 4.5f), Tone.Navy.Light, Tone.Navy.Main);
        }, scale: facing == 1 ? 0.8f : 1);
    }

    static void DrawGarland(SKCanvas canvas, int facing)
    {
        (float X, float Y)[] places = facing switch
        {
            0 => [(-24, -44), (-9, -38), (9, -38), (24, -44)],
            1 => [(-17, -42), (0, -36), (13, -27), (23, -38)],
            _ => [(-23, -42), (-15, -29), (0, -23), (15, -29), (23, -42)],
        };
        // The position in the list sets the tone: even flowers are teal and odd ones pearl. An odd
        // number of places, as at facing 2, gives both ends the same tone.
        foreach (var (i, (x, y)) in places.Index())
        {
            var flower = Shape.Star(x, y, 8, 5, 5, i * 20).Expanded(2.5f);
            canvas.Fill(flower.Moved(0, 2.5f), Ink.Shade.Fade(0.3f));
            var tone = i % 2 == 0 ? Tone.Teal : Tone.Pearl;
            canvas.Fill(flower, tone.Light, tone.Main);
            canvas.Fill(Shape.Disc(x, y, 3.2f), Tone.Yellow.Main);
        }
    }

    static void DrawWings(SKCanvas canvas, int facing)
    {
        // One shoulder shows from the side and two from the front or back. These flaps are drawn
        // before the early return because they also show from behind, unlike the badge.
        ReadOnlySpan<float> shoulders = facing == 1 ? [3] : [-29, 29];
        foreach (var x in shoulders)
        {
            canvas.Fill(Shape.Box(x - 8, -49, 16, 11, 4), Tone.Navy.Main, Tone.Navy.Deep);
            canvas.Line(Shape.Of($"M{x - 3} -47V-41M{x + 3} -47V-41"), Tone.Yellow.Light, 2.5f);
        }
        if (facing == 0)
            return;
        canvas.At(ChestX(facing), -26, () =>
        {
            var wings = Shape.Of("M0 -2C-8 -10 -16 -10 -22 -8C-20 2 -12 8 0 6C12 8 20 2 22 -8C16 -10 8 -10 0 -2Z").Expanded(1);
            canvas.Fill(wings.Moved(0, 2), Ink.Shade.Fade(0.3f));
            canvas.Fill(wings, SKColors.White, linen);
            canvas.Fill(Shape.Disc(0, 1, 6), Tone.Navy.Light, Tone.Navy.Side);
        }, scale: facing == 1 ? 0.6f : 0.85f);
    }

    static void DrawShoulderBag(SKCanvas canvas, int facing)
    {
        var strap = facing switch { 0 => "M-22 -50L24 -8", 1 => "M-8 -46L-14 -12M6 -46L-4 -12", _ => "M22 -50L-24 -8" };
        canvas.Line(Shape.Of(strap), Tone.Navy.Main, Tone.Navy.Side, 5.5f);
        // The bag stays on the person's right hip: right of the middle from behind, left of it
        // from the front, and near the middle at facing 1, where that hip is towards the viewer.
        // The strap ends inside the bag's box, so the bag must be drawn after it.
        var x = facing switch { 0 => 27, 1 => -9, _ => -27 };
        DrawBag(canvas, new(x - 13, -15, x + 13, 8), Tone.Navy);
    }

    static void DrawHeadphones(SKCanvas canvas, int facing)
    {
        var band = Loop(facing);
        canvas.Line(band, Tone.Navy.Main, Tone.Navy.Deep, 8);
        canvas.Line(band.Moved(0, -1), SKColors.White.Fade(0.5f), SKColors.White.Fade(0.2f), 2);
        // From the side only one ear cup shows. The lambda below may capture x, but it couldn't
        // capture the span itself.
        ReadOnlySpan<float> ends = facing switch { 0 => [-25, 25], 1 => [14], _ => [-16, 16] };
        foreach (var x in ends)
            canvas.At(x, facing == 0 ? -43 : -35, () =>
            {
                canvas.Fill(Shape.Oval(0, 0, 9, 11), Tone.Navy.Main, Tone.Navy.Deep);
                canvas.Fill(Shape.Oval(0, 0, 5, 7), SKColors.White, linen);
            });
    }

    static void DrawTicket(SKCanvas canvas, int facing)
    {
        var ribbon = facing switch
        {
            0 => "M-24 -52L0 -18L24 -52",
            1 => "M-2 -48L17 -24L24 -46",
            _ => "M-18 -50L0 -24L18 -50",
        };
        canvas.Line(Shape.Of(ribbon), Tone.Navy.Main, 4.5f);
        if (facing == 0)
            return;
        var x = ChestX(facing);
        // The card's top edge is at -25 and the ribbon's lowest point at -24, so the card covers
        // the point where the ribbon folds.
        var card = Shape.Box(x - 11, -25, 22, 25, 4);
        canvas.Fill(card.Moved(0, 2.5f), Ink.Shade.Fade(0.35f));
        canvas.Fill(card, SKColors.White, linen);
        canvas.Fill(Shape.Box(x - 7, -17, 14, 5, 2), Tone.Navy.Light);
        canvas.Fill(Shape.Box(x - 7, -9, 9, 4, 2), Tone.Navy.Light);
    }

    static void DrawMuffler(SKCanvas canvas, int facing)
    {
        // The hanging end is drawn before the loop, which then covers its top like a knot.
        var end = Shape.Box(facing == 1 ? 8 : 3, -38, 13, 36, 4);
        DrawPart(end, "M-40 -26H40M-40 -13H40M-40 0H40");
        // Stroked turns the curve into an outline 13 wide, so that DrawPart can fill it and clip
        // stripes to it just as it does with the box.
        DrawPart(Loop(facing).Stroked(13), "M-16 -60V-30M0 -60V-30M16 -60V-30");

        void DrawPart(SKPath part, string stripes)
        {
            canvas.Fill(part.Moved(0, 2.5f), Ink.Shade.Fade(0.3f));
            canvas.Fill(part, SKColors.White, linen);
            canvas.Inside(part, () => canvas.Line(Shape.Of(stripes), Tone.Navy.Light, 6));
        }
    }

    static void DrawCamera(SKCanvas canvas, int facing)
    {
        var x = ChestX(facing);
        var strap = Shape.Of(facing switch
        {
            0 => "M-26 -54Q-19 -25 0 -25Q19 -25 26 -54",
            1 => "M-2 -48L8 -20M24 -46L23 -20",
            _ => "M-20 -52L-8 -20M20 -52L8 -20",
        });
        canvas.Line(strap, Tone.Navy.Deep, 7.5f);
        // The white line of 2 on the dark one of 7.5 leaves a dark edge of 2.75 on both sides.
        canvas.Line(strap, SKColors.White.Fade(0.75f), 2);
        if (facing == 0)
            return;
        // The body starts at -23 and covers the lower half of this box, so 4 units stick out at
        // the top. It also hides the ends of the strap.
        canvas.Fill(Shape.Box(x - 6, -27, 12, 8, 3), Tone.Navy.Main);
        var body = Shape.Box(x - 16, -23, 32, 21, 6);
        canvas.Fill(body.Moved(0, 3), Ink.Shade.Fade(0.35f));
        canvas.Fill(body, Tone.Navy.Main, Tone.Navy.Deep);
        canvas.Fill(Shape.Disc(x, -12, 8), SKColors.White, linen);
        canvas.Fill(Shape.Disc(x, -12, 5.5f), Tone.Blue.Light, Tone.Blue.Deep);
    }

    static void DrawFur(SKCanvas canvas, int facing)
    {
        (float X, float Y)[] tufts = facing switch
        {
            0 => [(-27, -47), (-18, -41), (-6, -38), (6, -38), (18, -41), (27, -47)],
            1 => [(-20, -45), (-10, -40), (2, -37), (12, -34), (19, -26), (22, -38)],
            _ => [(-25, -46), (-18, -37), (-11, -28), (-4, -19), (4, -19), (11, -28), (18, -37), (25, -46)],
        };
        // The tufts are merged into one path so that the shadow and the shading run across the
        // whole collar. Neighbours are less than 16 apart, twice the radius, which leaves no gaps.
        var fur = tufts.Aggregate(new SKPath(), (whole, tuft) => whole.Union(Shape.Disc(tuft.X, tuft.Y, 8)));
        canvas.Fill(fur.Moved(0, 3), Ink.Shade.Fade(0.3f));
        canvas.Fill(fur, SKColors.White, new SKColor(0xFFE9DFD2));
    }

    static void DrawRuff(SKCanvas canvas, int facing)
    {
        // The folds lie on an arc around the middle of the head. The 3 and the -74 match what Neck
        // adds to the hips, so they must change together.
        var middle = facing == 1 ? 3 : 0;
        var folds = new SKPath();
        for (var i = -4; i <= 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.27f);
            // Nine discs are 0.27 radians apart, about 10 units at radius 37, and so overlap. The
            // middle one, i = 0, is at y = -74 + 37 = -37.
            folds = folds.Union(Shape.Disc(middle + sin * 37, -74 + cos * 37, 8));
        }
        canvas.Fill(folds.Moved(0, 3), Ink.Shade.Fade(0.3f));
        canvas.Fill(folds, SKColors.White, linen);
        // Starting at a half puts the eight creases between neighbouring discs, from -3.5 to 3.5.
        for (var i = -3.5f; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.27f);
            var crease = Shape.Of($"M{middle + sin * 32} {-74 + cos * 32}L{middle + sin * 41} {-74 + cos * 41}");
            canvas.Line(crease, Tone.Navy.Light.Fade(0.6f), 2.5f);
        }
        if (facing == 0)
            return;
        foreach (var y in (ReadOnlySpan<float>)[-18, -3])
            canvas.Fill(Shape.Disc(ChestX(facing), y, 5.5f), SKColors.White, linen);
    }
}
