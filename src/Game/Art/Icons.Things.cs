/*
 * Draws picture icons as vector shapes around the origin, mostly within 50 units to each side.
 * Thing picks the method for an icon, and that method paints its layers from back to front, so the
 * order of calls decides what covers what. Solid gives a shape its raised look, and Shine lays a
 * white stroke over it. Some drawings serve inside others: SeasonKey sets a snowflake or a gem on
 * its bow, and the chests share ChestBox and ChestBands.
 */
using SkiaSharp;

namespace CoachHop.Game.Art;

public static partial class Icons
{
    /// <summary>
    /// An icon without a case passes through the switch and leaves the canvas as it was, with no
    /// error, so a new icon of this group needs its own line.
    /// </summary>
    static void Thing(SKCanvas canvas, Icon icon)
    {
        switch (icon)
        {
            case Icon.Coin: Coin(canvas, 0, 0, 42); break;
            case Icon.Coins: Coins(canvas); break;
            case Icon.Heart or Icon.EndlessHeart: Heart(canvas, icon == Icon.EndlessHeart); break;
            case Icon.Clock: Clock(canvas); break;
            case Icon.Hourglass: Hourglass(canvas); break;
            case Icon.Lock: Lock(canvas); break;
            case Icon.Key: Key(canvas); break;
            case Icon.SunKey or Icon.PumpkinKey or Icon.SnowKey or Icon.GemKey: SeasonKey(canvas, icon); break;
            case Icon.Star: Star(canvas, Tone.Yellow); break;
            // The navy tone also turns off the shine, because Star adds that only for Tone.Yellow.
            case Icon.EmptyStar: Star(canvas, Tone.Navy); break;
            case Icon.Gift: Gift(canvas); break;
            case Icon.Bus: Bus(canvas); break;
            case Icon.Snowflake: Snowflake(canvas); break;
            // Brush and Rocket are drawn upright and get their tilt here, which keeps their
            // coordinates symmetrical and easy to edit.
            case Icon.Brush: canvas.At(0, 0, () => Brush(canvas), 40); break;
            case Icon.Rocket: canvas.At(0, 0, () => Rocket(canvas), 45); break;
            case Icon.Trophy: Trophy(canvas); break;
            case Icon.GoldMedal: Medal(canvas, Tone.Yellow, '1'); break;
            case Icon.SilverMedal: Medal(canvas, Tone.Grey, '2'); break;
            case Icon.BronzeMedal: Medal(canvas, Tone.Orange, '3'); break;
            case Icon.Chest: Chest(canvas, Tone.Orange, Tone.Yellow); break;
            case Icon.OpenChest: OpenChest(canvas, Tone.Orange, Tone.Yellow); break;
            case Icon.SilverChest: Chest(canvas, Tone.Steel, Tone.Blue); break;
            case Icon.OpenSilverChest: OpenChest(canvas, Tone.Steel, Tone.Blue); break;
            case Icon.WoodenChest: Chest(canvas, Tone.Wood, Tone.Grey); break;
            case Icon.OpenWoodenChest: OpenChest(canvas, Tone.Wood, Tone.Grey); break;
            case Icon.Crown: Crown(canvas); break;
            case Icon.Ticket: Ticket(canvas); break;
            case Icon.Calendar: Calendar(canvas); break;
            case Icon.Shield: Shield(canvas); break;
            case Icon.Gem: Gem(canvas); break;
            case Icon.Shop: Shop(canvas); break;
            case Icon.Flag: Flag(canvas); break;
            case Icon.Hand: Hand(canvas); break;
            case Icon.Wheel: Wheel(canvas); break;
            case Icon.Helm: Helm(canvas); break;
            case Icon.Ladder: Ladder(canvas); break;
            case Icon.Sweet: Sweet(canvas); break;
            case Icon.Canoe: Canoe(canvas); break;
            case Icon.Cart: Cart(canvas); break;
        }
    }

    /// <summary>
    /// The riders come before the cart so that its body hides their lower parts, and the middle one
    /// is last in the list so that he stands in front of the other two.
    /// </summary>
    static void Cart(SKCanvas canvas)
    {
        (float, float, Look, Tone)[] riders = [(-24, 0, Look.All[9], Tone.Purple), (24, 0, Look.All[4], Tone.Blue), (0, 5, Look.Driver, Tone.Green)];
        // The lean follows from the place: x = -24 and 24 give -9.6 and 9.6, so the outer two tilt
        // to opposite sides, while x = 0 stays upright.
        foreach (var (x, y, look, clothes) in riders)
            canvas.At(x, 20 + y, () => People.Of(look, clothes, 2, Pose.Cheer).Draw(canvas), x * 0.4f, 0.52f);
        Solid(canvas, Shape.Of("M-44 -2H44L37 28H-37Z").Swollen(4), Tone.Red, 7);
        canvas.Line(Shape.Of("M-46 -1H46"), Tone.Yellow.Side, 12);
        canvas.Line(Shape.Of("M-46 -2H46"), Tone.Yellow.Light, Tone.Yellow.Main, 8);
        foreach (var x in (ReadOnlySpan<int>)[-23, 23])
        {
            // All the rings share radius 13. The dark line reaches 5 beyond it and the bright one
            // 3, so 2 units of dark remain as an outer edge.
            canvas.Line(Shape.Disc(x, 33, 13), Tone.Navy.Deep, 10);
            canvas.Fill(Shape.Disc(x, 33, 13), Tone.Orange.Side);
            canvas.Line(Shape.Disc(x, 33, 13), Tone.Yellow.Light, Tone.Orange.Main, 6);
            canvas.Fill(Shape.Disc(x, 33, 4), Tone.Yellow.Light);
        }
    }

    /// <summary>A thick cut-out of toy plastic: front side below, lit top, a rim of light.</summary>
    static void Solid(SKCanvas canvas, SKPath shape, Tone tone, float thickness = 6)
    {
        // The front is the shape joined with copies moved down by half and by the full thickness.
        // The middle copy closes the gap that thin parts would show: at thickness 7 the copies lie
        // only 3.5 apart.
        canvas.Fill(shape.Moved(0, thickness).And(shape.Moved(0, thickness / 2)).And(shape), tone.Side, tone.Deep, 0.3f);
        // The lit top covers all but the strip below its lower edges, so a solid reaches thickness
        // units further down than its outline; allow for that when placing things under it.
        canvas.Fill(shape, tone.Light, tone.Main, 0.05f, 0.7f);
        // The line is centred on the outline and cut to the shape, so only its inner half, 2.5
        // units, shows and the shape does not grow.
        canvas.Inside(shape, () => canvas.Line(shape, SKColors.White.Fade(0.65f), SKColors.White.Fade(0), 5));
    }

    /// <summary>
    /// Call it after the shapes it should lie on, as a later fill would cover it. The data uses the
    /// same coordinates as the icon.
    /// </summary>
    static void Shine(SKCanvas canvas, string data, float width = 7, float alpha = 0.8f)
        => canvas.Line(Shape.Of(data), SKColors.White.Fade(alpha), width);

    /// <summary>
    /// Drawn at radius 42 and scaled as a whole, so depth and line widths shrink along: radius 24
    /// turns the front of 7 units into 4.
    /// </summary>
    static void Coin(SKCanvas canvas, float x, float y, float radius) => canvas.At(x, y, () =>
    {
        Solid(canvas, Shape.Disc(0, -3, 42), Tone.Yellow, 7);
        canvas.Fill(Shape.Disc(0, -3, 31), new SKColor(0xFFF09A00), new SKColor(0xFFFFB81E));
        // This disc is 2 smaller and 2 lower than the one before. Both end at y 28, but the darker
        // one shows 4 units at the top, which makes the face look sunken.
        canvas.Fill(Shape.Disc(0, -1, 29), new SKColor(0xFFFFC62E), new SKColor(0xFFFFD34A));
        // The same star 3 units lower, as the dark edge under the bright one.
        canvas.Fill(Shape.Star(0, 0, 17, 9).Swollen(3).Moved(0, 2), new SKColor(0xFFE08E00));
        canvas.Fill(Shape.Star(0, -1, 17, 9).Swollen(3), new SKColor(0xFFFFF7B8), new SKColor(0xFFFFEC85));
        Shine(canvas, "M-35 -9A36 36 0 0 1 -16 -34", 6);
    }, 0, radius / 42);

    static void Coins(SKCanvas canvas)
    {
        Coin(canvas, -22, 18, 24);
        Coin(canvas, 24, 16, 24);
        // The large coin goes last because it overlaps both small ones.
        Coin(canvas, 0, -14, 30);
    }

    static void Heart(SKCanvas canvas, bool endless)
    {
        var heart = Shape.Of("M0 36C-22 20 -42 4 -42 -16C-42 -32 -30 -40 -20 -40S-3 -34 0 -27"
            + "C3 -34 10 -40 20 -40S42 -32 42 -16C42 4 22 20 0 36Z");
        Solid(canvas, heart, Tone.Red, 7);
        Shine(canvas, "M-31 -14Q-31 -27 -21 -30", 8);
        // A plain heart is finished here; the rest belongs to the endless one.
        if (!endless)
            return;
        var sign = Shape.Of("M0 -6C-8 -18 -24 -18 -24 -6C-24 6 -8 6 0 -6C8 -18 24 -18 24 -6C24 6 8 6 0 -6Z");
        // The wide dark line goes first, and the white one of 9 leaves 3.5 of its 16 units on
        // either side, which sets the sign off from the red.
        canvas.Line(sign, Tone.Red.Deep, 16);
        canvas.Line(sign, SKColors.White, 9);
    }

    static void Clock(SKCanvas canvas)
    {
        // The knob reaches down to y -32 and the case up to -39, so drawing the case second hides
        // the joint.
        Solid(canvas, Shape.Box(-9, -48, 18, 16, 5), Tone.Orange, 4);
        Solid(canvas, Shape.Disc(0, 1, 40), Tone.Yellow, 7);
        canvas.Fill(Shape.Disc(0, 1, 29), new SKColor(0xFFE9A000));
        // One smaller and one lower than the disc before, so the dark ring is 2 units wide at the
        // top and vanishes at the bottom.
        canvas.Fill(Shape.Disc(0, 2, 28), new SKColor(0xFFEAF1FF), SKColors.White);
        // Both hands are one line with its bend at 0, 2, the centre of the white face.
        canvas.Line(Shape.Of("M0 -18V2L13 10"), Tone.Red.Main, 8);
        Shine(canvas, "M-33 -7A34 34 0 0 1 -16 -30", 5);
    }

    static void Canoe(SKCanvas canvas)
    {
        canvas.At(0, -2, () =>
        {
            var hull = Shape.Of("M-48 -24Q-38 -2 -20 -1H20Q38 -2 48 -24Q54 14 24 24H-24Q-54 14 -48 -24Z").Swollen(2);
            Solid(canvas, hull, Tone.Red, 6);
            // The stripe runs out to x -54 and 54, beyond the hull, so that the cut ends it
            // exactly at the hull's edge.
            canvas.Inside(hull, () => canvas.Line(Shape.Of("M-54 4Q-30 14 0 14T54 4"), SKColors.White, 7));
        }, -6);
        canvas.At(4, -8, () =>
        {
            canvas.Line(Shape.Of("M0 -20V44"), Tone.Wood.Deep, 12);
            canvas.Line(Shape.Of("M0 -20V44"), Tone.Wood.Light, Tone.Wood.Main, 7);
            Solid(canvas, Shape.Box(-12, -46, 24, 36, 11), Tone.Yellow, 5);
        }, 40);
        // The water comes last to cover the bottom of the hull and the paddle, and outside the
        // turned blocks so that it stays level.
        canvas.Fill(Shape.Of("M-50 26Q-38 16 -25 26T0 26T25 26T50 26V36Q0 48 -50 36Z"), SKColors.White, new SKColor(0xFF8AD4F8));
    }

    static void Hourglass(SKCanvas canvas)
    {
        var glass = Shape.Of("M-22 -32H22C22 -12 8 -6 8 0C8 6 22 12 22 32H-22C-22 12 -8 6 -8 0C-8 -6 -22 -12 -22 -32Z");
        canvas.Fill(glass, new SKColor(0xFFD9F3FF), new SKColor(0xFFA9DBF7));
        // The sand is a rough shape that the glass trims: its foot lies at y 34, the glass ends at
        // 32. Its top at -14 leaves the upper bulb partly empty.
        canvas.Inside(glass, () => canvas.Fill(Shape.Of("M-18 -14H18L2 0V12L20 34H-20L-2 12V0Z"), Tone.Yellow.Main, Tone.Orange.Main));
        // The outline follows the sand, or the sand would cover its inner half.
        canvas.Line(glass, SKColors.White, new SKColor(0xFF7EC0E8), 5);
        // The two caps span y -42 to -29 and 27 to 40, and so hide the flat ends of the glass at
        // -32 and 32.
        Solid(canvas, Shape.Box(-30, -42, 60, 13, 6), Tone.Orange, 5);
        Solid(canvas, Shape.Box(-30, 27, 60, 13, 6), Tone.Orange, 5);
    }

    static void Lock(SKCanvas canvas)
    {
        // The shackle's feet end at y 0, while the body starts at -8; drawn first, they disappear
        // into it. The line of 17 under the one of 11 leaves an edge of 3.
        canvas.Line(Shape.Of("M-17 0V-17A17 17 0 0 1 17 -17V0"), Tone.Grey.Deep, 17);
        canvas.Line(Shape.Of("M-17 0V-17A17 17 0 0 1 17 -17V0"), new SKColor(0xFFF1F5FF), new SKColor(0xFFB8C3DC), 11);
        Solid(canvas, Shape.Box(-32, -8, 64, 46, 12), Tone.Yellow, 7);
        canvas.Fill(Shape.Box(-26, -4, 52, 10, 5), SKColors.White.Fade(0.45f));
        canvas.Fill(Shape.Disc(0, 13, 7.5f).And(Line("M0 14V25", 7)), new SKColor(0xFF7C4700));
    }

    static void Key(SKCanvas canvas)
    {
        // The hole sits 2 units up and left of the bow's centre, so the ring is thinner on that
        // side. The shaft starts at -4, -4, clear of the hole.
        var ring = Shape.Disc(-18, -18, 22).Without(Shape.Disc(-20, -20, 9));
        // Bow, shaft and teeth are joined before Solid, so that front and rim of light run round
        // the whole key without a seam.
        Solid(canvas, ring.And(Line("M-4 -4L28 28M14 14L24 4M26 26L34 18", 11)), Tone.Yellow);
    }

    /// <summary>A key whose bow shows its season.</summary>
    static void SeasonKey(SKCanvas canvas, Icon icon)
    {
        // The gem key has no arm of its own: it takes the last one here and the default case
        // below. Another season must be added in both places.
        var tone = icon switch { Icon.SunKey => Tone.Teal, Icon.PumpkinKey => Tone.Purple, Icon.SnowKey => Tone.Blue, _ => Tone.Pink };
        // The shaft goes first because the bow covers its upper end.
        Solid(canvas, Line("M-6 -6L30 30M15 15L26 4M28 28L38 18", 12), tone);
        canvas.At(-17, -17, () =>
        {
            switch (icon)
            {
                case Icon.SunKey:
                    Solid(canvas, Shape.Star(0, 0, 34, 24, 9).Swollen(2), Tone.Orange, 4);
                    Solid(canvas, Shape.Disc(0, 0, 18), Tone.Yellow, 2);
                    break;
                case Icon.PumpkinKey:
                    Town.DrawPumpkin(canvas, 0, 2, 0.62f);
                    break;
                case Icon.SnowKey:
                    Solid(canvas, Shape.Disc(0, 0, 28), Tone.Pearl, 4);
                    // At 0.62 the arms of 37 units become about 23 and fit on the disc of 28; the
                    // gem is shrunk for the same reason.
                    canvas.At(0, 0, () => Snowflake(canvas), 0, 0.62f);
                    break;
                default:
                    Solid(canvas, Shape.Disc(0, 0, 28), Tone.Yellow, 4);
                    canvas.At(0, 0, () => Gem(canvas), 0, 0.56f);
                    break;
            }
        });
    }

    static void Star(SKCanvas canvas, Tone tone)
    {
        Solid(canvas, Shape.Star(0, 3, 38, 20).Swollen(7), tone, 7);
        if (tone == Tone.Yellow)
            Shine(canvas, "M-25 -8L-11 -11L-5 -23", 6);
    }

    static void Gift(SKCanvas canvas)
    {
        Solid(canvas, Shape.Box(-33, -8, 66, 48, 9), Tone.Purple, 5);
        canvas.Fill(Shape.Box(-9, -8, 18, 49, 0), Tone.Yellow.Main, Tone.Yellow.Side);
        canvas.Fill(Shape.Box(-33, -8, 66, 9, 0), Tone.Purple.Deep.Fade(0.5f));
        // The lid hides the top of the box and of its ribbon, so the ribbon is painted twice: on
        // the box before the lid, and on the lid after it.
        Solid(canvas, Shape.Box(-39, -22, 78, 20, 8), Tone.Purple, 4);
        canvas.Fill(Shape.Box(-10, -22, 20, 22, 0), Tone.Yellow.Light, Tone.Yellow.Main);
        var bow = Line("M-2 -24C-34 -20 -30 -46 -16 -42C-6 -39 -2 -30 -2 -24M2 -24C34 -20 30 -46 16 -42C6 -39 2 -30 2 -24", 9);
        Solid(canvas, bow, Tone.Yellow, 3);
    }

    static void Bus(SKCanvas canvas)
    {
        // The wheels come before the body, whose front ends at y 28, so only their lower part,
        // down to 38, shows.
        foreach (var x in (ReadOnlySpan<float>)[-22, 22])
        {
            canvas.Fill(Shape.Disc(x, 26, 12), Tone.Navy.Deep);
            canvas.Fill(Shape.Disc(x, 26, 5), Tone.Grey.Light);
        }
        Solid(canvas, Shape.Box(-44, -32, 88, 56, 15), Tone.Orange, 4);
        canvas.Fill(Shape.Box(-36, -23, 20, 22, 6).And(Shape.Box(-11, -23, 20, 22, 6)).And(Shape.Box(14, -23, 23, 22, 6)),
            new SKColor(0xFFE6FAFF), new SKColor(0xFF8FD6F7));
        canvas.Fill(Shape.Box(-44, 7, 88, 6, 0), SKColors.White.Fade(0.85f));
        // The lamp at the right end makes the bus face right.
        canvas.Fill(Shape.Box(36, 12, 8, 8, 3), Tone.Yellow.Light);
    }

    static void Snowflake(SKCanvas canvas)
    {
        const string arm = "M0 0V-37M-11 -34L0 -24L11 -34";
        // One arm with its two barbs, pointing up. It stays unturned as the pattern for the other
        // five.
        var flake = Line(arm, 8.5f);
        var whole = flake;
        // Starts at 1 because the upright arm is already in the whole; the copies turn by 60, 120
        // and so on to 300 degrees.
        for (var i = 1; i < 6; i++)
        {
            // Transform writes into this path and leaves the pattern alone, so each turn is
            // measured from the upright arm and not from the last copy.
            var turned = new SKPath();
            flake.Transform(SKMatrix.CreateRotationDegrees(i * 60), turned);
            whole = whole.And(turned);
        }
        // The arms are joined into one path because this colour is translucent: filled one by one,
        // they would darken where they overlap in the middle.
        canvas.Fill(whole.Moved(0, 6), Tone.Blue.Deep.Fade(0.55f));
        canvas.Fill(whole, SKColors.White, new SKColor(0xFFDDF2FF));
        canvas.Fill(Shape.Disc(0, 0, 9), new SKColor(0xFF9BDCFF));
    }

    static void Brush(SKCanvas canvas)
    {
        Solid(canvas, Shape.Of("M-6 4L-5 40Q0 48 5 40L6 4Z").Swollen(3), Tone.Orange, 3);
        // The metal sleeve covers the top of the handle, and the bristles after it overlap its
        // upper edge.
        Solid(canvas, Shape.Box(-15, -12, 30, 19, 5), Tone.Grey, 3);
        Solid(canvas, Shape.Of("M-15 -14C-17 -30 -8 -32 -2 -46C4 -38 18 -32 15 -14Z").Swollen(2), Tone.Pink, 3);
        Shine(canvas, "M-8 -20Q-8 -28 -3 -33", 5);
    }

    static void Rocket(SKCanvas canvas)
    {
        // Flames and fins come before the body, which hides the inner edges of the fins.
        canvas.Fill(Shape.Of("M-11 28Q-14 44 0 52Q14 44 11 28Z"), Tone.Yellow.Main, Tone.Red.Main);
        canvas.Fill(Shape.Of("M-5 28Q-6 38 0 43Q6 38 5 28Z"), Tone.Yellow.Light);
        Solid(canvas, Shape.Of("M-12 4L-28 24V32L-10 26ZM12 4L28 24V32L10 26Z").Swollen(3), Tone.Red, 3);
        var body = Shape.Of("M0 -48C16 -34 20 -12 17 10L11 28H-11L-17 10C-20 -12 -16 -34 0 -48Z");
        canvas.Fill(body, SKColors.White, new SKColor(0xFFC9D4EC));
        // Nose and shaded side are plain boxes larger than the rocket; the cut gives them its
        // curves, so a changed outline needs no change to them.
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Box(-24, -52, 48, 26, 0), Tone.Red.Light, Tone.Red.Main);
            canvas.Fill(Shape.Box(8, -52, 16, 84, 0), Ink.Shade.Fade(0.14f));
        });
        canvas.Fill(Shape.Disc(0, -8, 11), Tone.Navy.Light);
        canvas.Fill(Shape.Disc(0, -8, 7.5f), new SKColor(0xFFB9ECFF), Tone.Blue.Main);
    }

    static void Trophy(SKCanvas canvas)
    {
        // The handles end behind the cup, which is drawn later and covers their ends.
        canvas.Line(Shape.Of("M-24 -28H-38Q-38 -2 -16 0M24 -28H38Q38 -2 16 0"), Tone.Yellow.Deep, 13);
        canvas.Line(Shape.Of("M-24 -28H-38Q-38 -2 -16 0M24 -28H38Q38 -2 16 0"), Tone.Yellow.Light, Tone.Yellow.Main, 8);
        // The stem runs from y 6 to 26, into the cup above and behind the base that starts at 24,
        // so no gap can show.
        Solid(canvas, Shape.Box(-7, 6, 14, 20, 3), Tone.Yellow, 3);
        Solid(canvas, Shape.Of("M-27 -39H27C27 -10 20 12 0 12C-20 12 -27 -10 -27 -39Z").Swollen(3), Tone.Yellow, 5);
        Solid(canvas, Shape.Box(-25, 24, 50, 15, 5), Tone.Purple, 5);
        canvas.Fill(Shape.Star(0, -17, 11, 5.5f).Swollen(2), new SKColor(0xFFFFF9CF));
        Shine(canvas, "M-20 -30Q-20 -14 -14 -4", 5);
    }

    static void Medal(SKCanvas canvas, Tone tone, char place)
    {
        canvas.Fill(Shape.Of("M-30 -46H-10L6 -8L-8 2Z"), Tone.Blue.Main, Tone.Blue.Side);
        canvas.Fill(Shape.Of("M30 -46H10L-6 -8L8 2Z"), Tone.Blue.Light, Tone.Blue.Main);
        // The disc covers the lower ends of both ribbons, which cross behind it.
        Solid(canvas, Shape.Disc(0, 12, 29), tone, 5);
        canvas.Fill(Shape.Disc(0, 12, 21), tone.Side.Fade(0.45f), tone.Light.Fade(0.4f));
        var figure = Letter(place);
        var small = new SKPath();
        // Shrinks the figure to 0.42 and then moves it down by 12, so that its origin falls on the
        // disc's centre: y 50 becomes 21 + 12 = 33. The result goes into a separate path.
        figure.Transform(SKMatrix.CreateScaleTranslation(0.42f, 0.42f, 0, 12), small);
        canvas.Fill(small.Moved(0, 2), tone.Deep);
        canvas.Fill(small, SKColors.White);
    }

    static void Chest(SKCanvas canvas, Tone wood, Tone metal)
    {
        ChestBox(canvas, wood, metal);
        var lid = Shape.Of("M-42 -2V-12C-42 -32 -30 -38 -20 -38H20C30 -38 42 -32 42 -12V-2Z").Swollen(1);
        Solid(canvas, lid, wood, 4);
        ChestBands(canvas, lid, metal, -38, 38);
        // This strip lies over the seam between lid and box, and the lock that follows straddles
        // it.
        canvas.Fill(Shape.Box(-42, -4, 84, 7, 2), metal.Light, metal.Main);
        Solid(canvas, Shape.Box(-11, -12, 22, 25, 7), Tone.Yellow, 4);
        canvas.Fill(Shape.Disc(0, -2, 4).And(Line("M0 -1V6", 4)), new SKColor(0xFF7C4700));
    }

    /// <summary>The lid leans back, and light comes out of it.</summary>
    static void OpenChest(SKCanvas canvas, Tone wood, Tone metal)
    {
        // The lid is behind everything else, so it comes first; the dark opening, the light and
        // the box follow, each nearer to the viewer.
        var lid = Shape.Of("M-38 -14L-34 -34C-32 -44 -26 -46 -20 -46H20C26 -46 32 -44 34 -34L38 -14Z").Swollen(2);
        Solid(canvas, lid, wood, 3);
        ChestBands(canvas, lid, metal, -46, 32);
        var inside = Shape.Of("M-39 -2L-36 -20H36L39 -2Z").Swollen(2);
        canvas.Fill(inside, Ink.Mix(wood.Deep, SKColors.Black, 0.35f), wood.Deep);
        // The glow stays within the opening and must come before the box, which then covers its
        // lower part.
        canvas.Inside(inside, () => canvas.Glow(Shape.Oval(0, -2, 40, 20), new(0, -2), 38, Tone.Yellow.Light, Tone.Yellow.Main.Fade(0)));
        ChestBox(canvas, wood, metal);
        canvas.Fill(Shape.Box(-41, -5, 82, 7, 2), metal.Light, metal.Main);
        Solid(canvas, Shape.Box(-9, -3, 18, 14, 5), Tone.Yellow, 3);
    }

    static void ChestBox(SKCanvas canvas, Tone wood, Tone metal)
    {
        var box = Shape.Box(-39, -4, 78, 40, 8);
        Solid(canvas, box, wood, 5);
        // The bands should run down over the front as well, so the box is joined with a copy moved
        // by 5, the thickness given to Solid above. Change both together. From -4, a height of 46
        // reaches 42, just past the lowest point at 41.
        ChestBands(canvas, box.And(box.Moved(0, 5)), metal, -4, 46);
    }

    /// <summary>
    /// Draws two upright bands, from x -30 to -18 and from 18 to 30, as mirror images. Top and
    /// height may overshoot, since the outline passed in trims them.
    /// </summary>
    static void ChestBands(SKCanvas canvas, SKPath on, Tone metal, float top, float height) => canvas.Inside(on, () =>
    {
        foreach (var x in (ReadOnlySpan<float>)[-30, 18])
            canvas.Fill(Shape.Box(x, top, 12, height, 0), metal.Light, metal.Side);
    });

    static void Crown(SKCanvas canvas)
    {
        Solid(canvas, Shape.Of("M-34 26L-40 -20L-18 -2L0 -34L18 -2L40 -20L34 26Z").Swollen(4), Tone.Yellow, 6);
        foreach (var (x, y, tone) in ((float, float, Tone)[])[(0, 12, Tone.Red), (-20, 13, Tone.Blue), (20, 13, Tone.Green)])
            canvas.Fill(Shape.Disc(x, y, 6), tone.Light, tone.Side);
        // The balls sit 2 or 3 units above the crown's three points and are drawn after it to
        // cover them.
        foreach (var (x, y) in ((float, float)[])[(-40, -22), (0, -37), (40, -22)])
            canvas.Fill(Shape.Disc(x, y, 7), Tone.Yellow.Light, Tone.Yellow.Main);
    }

    static void Ticket(SKCanvas canvas) => canvas.At(0, 0, () =>
    {
        // Each disc is centred on a short side, so half of it bites into the ticket as a notch.
        // Cutting before Solid gives the notches a front and a rim too.
        var ticket = Shape.Box(-42, -25, 84, 50, 8).Without(Shape.Disc(-42, 0, 9)).Without(Shape.Disc(42, 0, 9));
        Solid(canvas, ticket, Tone.Green, 5);
        canvas.Line(Shape.Of("M18 -17V-14M18 -5V-2M18 7V10M18 18V19"), SKColors.White.Fade(0.8f), 4);
        canvas.Fill(Shape.Star(-10, 1, 14, 7).Swollen(2), SKColors.White, new SKColor(0xFFF0FFE8));
    }, -14);

    static void Calendar(SKCanvas canvas)
    {
        Solid(canvas, Shape.Box(-36, -32, 72, 70, 12), Tone.Cream, 5);
        // The same box as the sheet above, used to cut the red head to its round corners; keep the
        // two equal.
        var page = Shape.Box(-36, -32, 72, 70, 12);
        canvas.Inside(page, () => canvas.Fill(Shape.Box(-36, -32, 72, 22, 0), Tone.Red.Light, Tone.Red.Main));
        canvas.Line(Shape.Of("M-17 -40V-28M17 -40V-28"), Tone.Grey.Deep, 10);
        canvas.Line(Shape.Of("M-17 -40V-28M17 -40V-28"), SKColors.White, 5);
        canvas.Line(Shape.Of("M-16 14L-3 25L18 2"), Tone.Green.Main, 10);
    }

    static void Shield(SKCanvas canvas)
    {
        var shield = Shape.Of("M0 -40C12 -32 24 -30 35 -30C37 6 24 28 0 39C-24 28 -37 6 -35 -30C-24 -30 -12 -32 0 -40Z").Swollen(3);
        Solid(canvas, shield, Tone.Blue, 6);
        // The box covers the half right of x 0 and is trimmed by the shield, which gives a fold
        // down the middle.
        canvas.Inside(shield, () => canvas.Fill(Shape.Box(0, -50, 50, 100, 0), Tone.Blue.Side.Fade(0.35f)));
        canvas.Fill(Shape.Star(0, -2, 18, 9).Swollen(3), SKColors.White, new SKColor(0xFFE2F1FF));
    }

    static void Gem(SKCanvas canvas)
    {
        Solid(canvas, Shape.Of("M-22 -30H22L40 -8L0 36L-40 -8Z").Swollen(3), Tone.Pink, 4);
        // The facets are white at different strengths, so they only lighten the stone's own
        // colour. The brightest is the flat top.
        canvas.Fill(Shape.Of("M-15 -8H15L0 34Z"), SKColors.White.Fade(0.32f));
        canvas.Fill(Shape.Of("M-22 -30L-15 -8H-40ZM22 -30L15 -8H40Z"), SKColors.White.Fade(0.28f));
        canvas.Fill(Shape.Of("M-20 -30H20L13 -10H-13Z"), SKColors.White.Fade(0.5f));
    }

    static void Shop(SKCanvas canvas)
    {
        Solid(canvas, Shape.Box(-33, -8, 66, 46, 7), Tone.Cream, 4);
        canvas.Fill(Shape.Box(-24, 8, 22, 31, 4), Tone.Orange.Main, Tone.Orange.Side);
        canvas.Fill(Shape.Box(5, 8, 21, 17, 4), new SKColor(0xFFD9F5FF), Tone.Blue.Light);
        // The lower edge has four arcs, each 21 wide, twice the radius of 10.5, and together they
        // span the 84 units from 42 to -42.
        var awning = Shape.Of("M-34 -38H34L42 -8A10.5 10 0 0 1 21 -8A10.5 10 0 0 1 0 -8A10.5 10 0 0 1 -21 -8A10.5 10 0 0 1 -42 -8Z");
        canvas.Fill(awning.Moved(0, 4), Tone.Red.Deep.Fade(0.6f));
        canvas.Fill(awning, Tone.Red.Light, Tone.Red.Main);
        // Two of the four strips, widening like the awning. They reach to y 10, beyond the arcs'
        // lowest point at 2, and the cut rounds them off.
        var stripes = Shape.Of("M-17 -38H0V10H-21V-8ZM17 -38H34L42 -8V10H21V-8Z");
        canvas.Inside(awning, () => canvas.Fill(stripes, SKColors.White, new SKColor(0xFFE6ECFA)));
    }

    static void Flag(SKCanvas canvas)
    {
        canvas.Line(Shape.Of("M-26 -38V40"), Tone.Grey.Deep, 11);
        canvas.Line(Shape.Of("M-26 -38V40"), SKColors.White, Tone.Grey.Light, 6);
        Solid(canvas, Shape.Of("M-20 -36C-4 -46 8 -26 34 -34V4C8 12 -4 -8 -20 2Z").Swollen(2), Tone.Red, 4);
    }

    static void Wheel(SKCanvas canvas)
    {
        Solid(canvas, Shape.Disc(0, 2, 42), Tone.Orange);
        Tone[] tones = [Tone.Red, Tone.Yellow, Tone.Blue, Tone.Green, Tone.Pink, Tone.Purple];
        foreach (var (i, tone) in tones.Index())
        {
            // Angles start at the top and run clockwise, hence sine for x and minus cosine for y.
            // Slice 0 goes from 0, -32 to about 29.4, -15. The 6 must match the number of tones,
            // or the slices leave a gap or overlap.
            var ((sin, cos), (endSin, endCos)) = (MathF.SinCos(i * MathF.Tau / 6), MathF.SinCos((i + 1) * MathF.Tau / 6));
            var slice = Shape.Of($"M0 2L{sin * 34} {2 - cos * 34}A34 34 0 0 1 {endSin * 34} {2 - endCos * 34}Z");
            canvas.Fill(slice, tone.Light, tone.Main);
        }
        canvas.Fill(Shape.Disc(0, 2, 10), SKColors.White, Tone.Yellow.Light);
        // The pointer comes last, over the rim, with its tip at the top of the slices.
        Solid(canvas, Shape.Of("M-9 -46H9L0 -24Z").Swollen(3), Tone.Red, 2);
    }

    static void Hand(SKCanvas canvas)
    {
        // Fingers, thumb and palm become one path, so that the outline below goes round the hand
        // and not round each finger.
        var hand = Line("M-10 -36V10", 17).And(Line("M5 -6V10M19 -2V14", 16)).And(Line("M-30 6L-14 24", 15))
            .And(Shape.Of("M-18 4H27V18C27 34 18 42 4 42C-8 42 -14 36 -20 26Z").Swollen(1));
        canvas.Fill(hand.Swollen(7).Moved(0, 5), Ink.Shade.Fade(0.35f));
        canvas.Fill(hand.Swollen(6), Tone.Navy.Side);
        canvas.Fill(hand, SKColors.White, new SKColor(0xFFE3EAFB), 0.4f);
        // Joining has erased the borders between the fingers; these two short lines put them back.
        canvas.Line(Shape.Of("M-2 -2V10M12 2V12"), Tone.Navy.Light.Fade(0.5f), 3);
    }

    static void Ladder(SKCanvas canvas) => canvas.At(0, 0, () =>
    {
        // Rungs before rails: they end at x -22 and 22, under the rails, which cover 17 to 29 on
        // either side.
        foreach (var y in (int[])[-27, -7, 13, 33])
            Solid(canvas, Shape.Box(-22, y - 5, 44, 10, 5), Tone.Yellow, 4);
        foreach (var side in (int[])[-1, 1])
            Solid(canvas, Shape.Box(side * 23 - 6, -43, 12, 86, 6), Tone.Orange, 4);
    }, 12);

    /// <summary>A ship's wheel.</summary>
    static void Helm(SKCanvas canvas)
    {
        var spokes = Shape.Of("M0 -42V42M-42 0H42M-30 -30L30 30M30 -30L-30 30").Drawn(10);
        // Cutting the hole out of the disc also removes the spokes inside it, so they are added a
        // second time.
        Solid(canvas, spokes.And(Shape.Disc(0, 0, 31)).Without(Shape.Disc(0, 0, 21)).And(spokes), Tone.Wood);
        Solid(canvas, Shape.Disc(0, 0, 11), Tone.Yellow, 4);
        Shine(canvas, "M-20 -14A25 25 0 0 1 -6 -25", 5);
    }

    /// <summary>A sweet in a twisted wrapper.</summary>
    static void Sweet(SKCanvas canvas) => canvas.At(0, 0, () =>
    {
        // The factor -1 or 1 mirrors one wrapper end. Both start at 20 from the middle, under the
        // sweet of radius 27 drawn next.
        foreach (var side in (int[])[-1, 1])
            Solid(canvas, Shape.Of($"M{side * 20} 0L{side * 44} -20L{side * 40} 0L{side * 44} 20Z").Swollen(3), Tone.Purple, 5);
        var body = Shape.Disc(0, 0, 27);
        Solid(canvas, body, Tone.Pink, 5);
        canvas.Inside(body, () => canvas.Line(Shape.Of("M-28 10Q-10 -4 -14 -30M-8 30Q14 8 8 -30M14 30Q32 12 30 -12"), SKColors.White.Fade(0.85f), 7));
        Shine(canvas, "M-16 -8A18 18 0 0 1 -6 -18", 5);
    }, -25);
}
