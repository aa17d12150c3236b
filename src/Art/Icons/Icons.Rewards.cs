/*
 * Paints coins, hearts, keys, stars, gems, tickets, gifts and chests around 0,0, from back to
 * front. Some methods are building blocks for others: the coin is reused at several sizes, the
 * season key shrinks whole icons into its head, and both the closed and the open chest share a box
 * and its metal bands. The heap of coins uses these parts too, so a change to the coin or the
 * chest also shows there. Nothing is stored between calls.
 */
using SkiaSharp;

namespace CoachHop.Art;

// Icons for prizes, and for the chests and gifts that contain them.
public static partial class Icons
{
    /// <summary>
    /// The coin is drawn with a radius of 42 and then scaled, so every detail keeps its proportion:
    /// a radius of 24 gives a scale of about 0.57.
    /// </summary>
    static void DrawCoin(SKCanvas canvas, float x, float y, float radius) => canvas.At(x, y, () =>
    {
        DrawSolid(canvas, Shape.Disc(0, -3, 42), Tone.Yellow, 7);
        canvas.Fill(Shape.Disc(0, -3, 31), new SKColor(0xFFF09A00), new SKColor(0xFFFFB81E));
        // This disc is smaller and lower than the darker one, whose top shows as a crescent of 4
        // units. Both end at y 28, so the face looks sunken.
        canvas.Fill(Shape.Disc(0, -1, 29), new SKColor(0xFFFFC62E), new SKColor(0xFFFFD34A));
        canvas.Fill(Shape.Star(0, 0, 17, 9).Expanded(3).Moved(0, 2), new SKColor(0xFFE08E00));
        canvas.Fill(Shape.Star(0, -1, 17, 9).Expanded(3), new SKColor(0xFFFFF7B8), new SKColor(0xFFFFEC85));
        DrawShine(canvas, "M-35 -9A36 36 0 0 1 -16 -34", 6);
    }, scale: radius / 42);

    static void DrawCoins(SKCanvas canvas)
    {
        DrawCoin(canvas, -22, 18, 24);
        DrawCoin(canvas, 24, 16, 24);
        DrawCoin(canvas, 0, -14, 30);
    }

    static void DrawHeart(SKCanvas canvas, bool endless)
    {
        var heart = Shape.Of("M0 36C-22 20 -42 4 -42 -16C-42 -32 -30 -40 -20 -40S-3 -34 0 -27"
            + "C3 -34 10 -40 20 -40S42 -32 42 -16C42 4 22 20 0 36Z");
        DrawSolid(canvas, heart, Tone.Red, 7);
        DrawShine(canvas, "M-31 -14Q-31 -27 -21 -30", 8);
        if (!endless)
            return;
        // The loop of the sign crosses itself at 0,-6. It is painted twice, and the wider dark
        // line leaves a border of 3.5 units that sets it off from the heart.
        var sign = Shape.Of("M0 -6C-8 -18 -24 -18 -24 -6C-24 6 -8 6 0 -6C8 -18 24 -18 24 -6C24 6 8 6 0 -6Z");
        canvas.Line(sign, Tone.Red.Deep, 16);
        canvas.Line(sign, SKColors.White, 9);
    }

    static void DrawKey(SKCanvas canvas)
    {
        // The hole lies 2 units further up and left than the ring's centre, so the ring is
        // thickest towards the shaft.
        var ring = Shape.Disc(-18, -18, 22).Without(Shape.Disc(-20, -20, 9));
        DrawSolid(canvas, ring.Union(Line("M-4 -4L28 28M14 14L24 4M26 26L34 18", 11)), Tone.Yellow);
    }

    /// <summary>Draws the key of a battle pass, with a sun, a pumpkin, a snowflake or a gem at its end, depending on the season.</summary>
    static void DrawSeasonKey(SKCanvas canvas, Icon icon)
    {
        // This choice and the one below must agree. An icon without a case in either becomes a
        // yellow key with a gem.
        var tone = icon switch { Icon.SunKey => Tone.Orange, Icon.PumpkinKey => Tone.Green, Icon.SnowKey => Tone.Red, _ => Tone.Yellow };
        DrawSolid(canvas, Line("M-6 -6L30 30M15 15L26 4M28 28L38 18", 12), tone);
        // The head is drawn after the shaft to cover its end, which starts at -6,-6, well within
        // 28 units of the head's centre.
        canvas.At(-17, -17, () =>
        {
            switch (icon)
            {
                case Icon.SunKey:
                    DrawSolid(canvas, Shape.Star(0, 0, 34, 24, 9).Expanded(2), Tone.Orange, 4);
                    DrawSolid(canvas, Shape.Disc(0, 0, 18), Tone.Yellow, 2);
                    break;
                case Icon.PumpkinKey:
                    Town.DrawPumpkin(canvas, 0, 2, 0.62f);
                    break;
                case Icon.SnowKey:
                    DrawSolid(canvas, Shape.Disc(0, 0, 28), Tone.Pearl, 4);
                    canvas.At(0, 0, () => DrawSnowflake(canvas), scale: 0.62f);
                    break;
                default:
                    DrawSolid(canvas, Shape.Disc(0, 0, 28), Tone.Yellow, 4);
                    // At this scale, the gem's half width of 43 shrinks to about 24 and fits on
                    // the disc of radius 28.
                    canvas.At(0, 0, () => DrawGem(canvas), scale: 0.56f);
                    break;
            }
        });
    }

    static void DrawStar(SKCanvas canvas, Tone tone)
    {
        DrawSolid(canvas, Shape.Star(0, 3, 38, 20).Expanded(7), tone, 7);
        // Only the yellow star gets a shine; other tones are left plain.
        if (tone == Tone.Yellow)
            DrawShine(canvas, "M-25 -8L-11 -11L-5 -23", 6);
    }

    static void DrawGem(SKCanvas canvas)
    {
        DrawSolid(canvas, Shape.Of("M-22 -30H22L40 -8L0 36L-40 -8Z").Expanded(3), Tone.Pink, 4);
        // The facets are white layers of different strength over one pink shape. Their corners
        // follow those of the outline before it is grown, so they must change with it.
        canvas.Fill(Shape.Of("M-15 -8H15L0 34Z"), SKColors.White.Fade(0.32f));
        canvas.Fill(Shape.Of("M-22 -30L-15 -8H-40ZM22 -30L15 -8H40Z"), SKColors.White.Fade(0.28f));
        canvas.Fill(Shape.Of("M-20 -30H20L13 -10H-13Z"), SKColors.White.Fade(0.5f));
    }

    static void DrawTicket(SKCanvas canvas, Tone tone) => canvas.At(0, 0, () =>
    {
        // Both discs are centred on the short edges, so each cuts out a half circle.
        var ticket = Shape.Box(-42, -25, 84, 50, 8).Without(Shape.Disc(-42, 0, 9)).Without(Shape.Disc(42, 0, 9));
        DrawSolid(canvas, ticket, tone, 5);
        canvas.Line(Shape.Of("M18 -17V-14M18 -5V-2M18 7V10M18 18V19"), SKColors.White.Fade(0.8f), 4);
        canvas.Fill(Shape.Star(-10, 1, 14, 7).Expanded(2), SKColors.White, new SKColor(0xFFF0FFE8));
    }, turn: -14);

    static void DrawGift(SKCanvas canvas)
    {
        DrawSolid(canvas, Shape.Box(-33, -8, 66, 48, 9), Tone.Purple, 5);
        canvas.Fill(Shape.Box(-9, -8, 18, 49, 0), Tone.Yellow.Main, Tone.Yellow.Side);
        // A shadow under the lid. It comes after the ribbon to darken that too, and before the
        // lid, which covers all but its lowest 3 units.
        canvas.Fill(Shape.Box(-33, -8, 66, 9, 0), Tone.Purple.Deep.Fade(0.5f));
        DrawSolid(canvas, Shape.Box(-39, -22, 78, 20, 8), Tone.Purple, 4);
        canvas.Fill(Shape.Box(-10, -22, 20, 22, 0), Tone.Yellow.Light, Tone.Yellow.Main);
        var bow = Line("M-2 -24C-34 -20 -30 -46 -16 -42C-6 -39 -2 -30 -2 -24M2 -24C34 -20 30 -46 16 -42C6 -39 2 -30 2 -24", 9);
        DrawSolid(canvas, bow, Tone.Yellow, 3);
    }

    static void DrawChest(SKCanvas canvas, Tone wood, Tone metal)
    {
        DrawChestBox(canvas, wood, metal);
        var lid = Shape.Of("M-42 -2V-12C-42 -32 -30 -38 -20 -38H20C30 -38 42 -32 42 -12V-2Z").Expanded(1);
        DrawSolid(canvas, lid, wood, 4);
        DrawChestBands(canvas, lid, metal, -38, 38);
        // This strip hides the seam between the lid and the box, and the lock is then painted
        // across it.
        canvas.Fill(Shape.Box(-42, -4, 84, 7, 2), metal.Light, metal.Main);
        DrawSolid(canvas, Shape.Box(-11, -12, 22, 25, 7), Tone.Yellow, 4);
        canvas.Fill(Shape.Disc(0, -2, 4).Union(Line("M0 -1V6", 4)), new SKColor(0xFF7C4700));
    }

    /// <summary>Draws an open chest, from which light comes.</summary>
    static void DrawOpenChest(SKCanvas canvas, Tone wood, Tone metal)
    {
        var lid = Shape.Of("M-38 -14L-34 -34C-32 -44 -26 -46 -20 -46H20C26 -46 32 -44 34 -34L38 -14Z").Expanded(2);
        DrawSolid(canvas, lid, wood, 3);
        DrawChestBands(canvas, lid, metal, -46, 32);
        // The dark inside covers the lower part of the lid, and the box drawn later covers its
        // lower edge.
        var inside = Shape.Of("M-39 -2L-36 -20H36L39 -2Z").Expanded(2);
        canvas.Fill(inside, Ink.Mix(wood.Deep, SKColors.Black, 0.35f), wood.Deep);
        canvas.Inside(inside, () => canvas.Glow(Shape.Oval(0, -2, 40, 20), new(0, -2), 38, Tone.Yellow.Light, Tone.Yellow.Main.Fade(0)));
        // DrawFullChest lays coins over this picture, then paints the box and an identical lock
        // again so that the coins seem to lie inside. If either moves here, the copy there must
        // move too.
        DrawChestBox(canvas, wood, metal);
        canvas.Fill(Shape.Box(-41, -5, 82, 7, 2), metal.Light, metal.Main);
        DrawSolid(canvas, Shape.Box(-9, -3, 18, 14, 5), Tone.Yellow, 3);
    }

    static void DrawChestBox(SKCanvas canvas, Tone wood, Tone metal)
    {
        var box = Shape.Box(-39, -4, 78, 40, 8);
        DrawSolid(canvas, box, wood, 5);
        // The copy moved by 5 lets the bands run on to y 41, past the edge of the box at 36. Their
        // height of 46 is more than enough, as the clip trims them.
        DrawChestBands(canvas, box.Union(box.Moved(0, 5)), metal, -4, 46);
    }

    static void DrawChestBands(SKCanvas canvas, SKPath on, Tone metal, float top, float height) => canvas.Inside(on, () =>
    {
        // Each band is 12 wide, so these left edges give mirrored bands: -30 to -18 and 18 to 30.
        // The clip fits them to the round corners of the lid or box.
        foreach (var x in (ReadOnlySpan<float>)[-30, 18])
            canvas.Fill(Shape.Box(x, top, 12, height, 0), metal.Light, metal.Side);
    });
}
