/*
 * Draws the parts of outfits that lie flat on the torso or on the sleeves. DrawUpper calls
 * DrawOutfit after filling the body and before the near arm, so that arm covers the result, while
 * DrawArm calls DrawCuffs for each sleeve. Both callers skip this when the figure has a colour
 * symbol. Shapes may run past the body or sleeve, because they are clipped to it. Some outfits,
 * such as the bow tie, the satchel and the reflector, get a second part from DrawNeckwear, so a
 * change to one of them can concern both places.
 */
using SkiaSharp;

namespace CoachHop.Art;

// Outfits that people wear over their clothes, drawn around the point between their hips. They are mostly white, navy and brown, so that
// the colour of the clothes stands out. That colour tells players on which seats the passenger can sit.
public static partial class People
{
    /// <summary>
    /// The bluish shade that white fabric fades to, shared by the outfits and the neckwear.
    /// </summary>
    static readonly SKColor linen = new(0xFFD5E0F7);

    /// <summary>Draws the part of an outfit that the arms can cover.</summary>
    static void DrawOutfit(SKCanvas canvas, Figure figure, SKPath body)
    {
        var clothes = figure.Clothes;
        var facing = figure.Facing;
        // The bag is drawn before the clipping starts, because it reaches to x = -37, beyond the
        // back of the body, and would be cut off there.
        if (figure.Outfit == Outfit.Satchel && facing == 1)
            DrawSatchel(canvas, facing);
        canvas.Inside(body, () =>
        {
            switch (figure.Outfit)
            {
                case Outfit.Patch when facing != 0:
                    canvas.Fill(Shape.Box(facing == 1 ? -3 : -11, -25, 22, 13, 6), SKColors.White.Fade(0.45f));
                    break;
                case Outfit.Hoodie:
                    DrawHoodie(canvas, facing, clothes);
                    break;
                case Outfit.Cardigan:
                    DrawCardigan(canvas, facing, clothes);
                    break;
                case Outfit.Satchel:
                    DrawStraps(canvas, facing, Tone.Wood);
                    break;
                case Outfit.Checks:
                    DrawChecks(canvas, 0, -24);
                    break;
                case Outfit.Dungarees:
                    DrawDungarees(canvas, facing);
                    break;
                case Outfit.Reflector:
                    // These straps carry the cylinder that DrawBottle adds later. Both depend on
                    // IsSitting, so a sitting person has neither.
                    if (facing == 0 && !figure.IsSitting)
                        DrawStraps(canvas, facing, Tone.Navy);
                    DrawReflector(canvas, Shape.Of("M-40 -14H40"));
                    break;
                // Both outfits share the shirt. The tie is part of it, but the bow follows in
                // DrawNeckwear, on top of the arms.
                case Outfit.BowTie or Outfit.Tie:
                    DrawShirt(canvas, facing, figure.Outfit == Outfit.Tie, clothes);
                    break;
                case Outfit.SailorCollar:
                    DrawSailorCollar(canvas, facing);
                    break;
                case Outfit.Stripes:
                    canvas.Line(Shape.Of("M-40 -36Q0 -28 40 -36M-40 -22Q0 -14 40 -22M-40 -8Q0 0 40 -8"), SKColors.White, linen, 6);
                    break;
            }
        });
    }

    /// <summary>Draws the part of an outfit that is on a sleeve.</summary>
    static void DrawCuffs(SKCanvas canvas, Outfit outfit, float x, float y, float handX, float handY)
    {
        // The vector from the shoulder to the hand gives the direction of the arm, and Across
        // turns it by a right angle.
        var (alongX, alongY) = (handX - x, handY - y);
        // Returns a line that crosses the arm at a fraction of its length, with its middle on the
        // arm. For an arm from (32, -38) to (38, -10), Across(0.5) starts at (7, -18) and runs by
        // (56, -12), so its middle is (35, -24). It is twice as long as the arm, and the caller
        // clips it to the sleeve.
        SKPath Across(float at) => Shape.Of($"M{x + alongX * at - alongY} {y + alongY * at + alongX}l{alongY * 2} {-alongX * 2}");
        switch (outfit)
        {
            case Outfit.Checks:
                DrawChecks(canvas, x, y);
                break;
            case Outfit.Reflector:
                // The sleeve's centre line ends at 0.72 of the way to the hand, so 0.6 puts the
                // band close to the cuff.
                DrawReflector(canvas, Across(0.6f));
                break;
            case Outfit.Stripes:
                foreach (var at in (ReadOnlySpan<float>)[0.05f, 0.5f])
                    canvas.Line(Across(at), SKColors.White, 6);
                break;
        }
    }

    /// <summary>Horizontal position of the middle of the chest, which is moved to the right when the person looks to the right.</summary>
    static float ChestX(int facing) => facing == 1 ? 18 : 0;

    static void DrawHoodie(SKCanvas canvas, int facing, Tone clothes)
    {
        if (facing != 0)
        {
            var x = ChestX(facing);
            canvas.Fill(Shape.Of($"M{x - 9} -17H{x + 9}L{x + 15} 0H{x - 15}Z").Expanded(2), SKColors.White.Fade(0.45f));
            canvas.Line(Shape.Of($"M{x - 8} -50V-27M{x + 8} -50V-27"), SKColors.White, 4);
        }
        // The hood hangs on the back, so the front view ends here. The side view shows the pocket
        // and cords as well as the hood, which is drawn over them.
        if (facing == 2)
            return;
        var hood = Shape.Of(facing == 0
            ? "M-26 -60C-28 -34 -14 -22 0 -20C14 -22 28 -34 26 -60Z"
            : "M-2 -60C-30 -56 -34 -30 -20 -28C-10 -27 -6 -36 2 -42Z");
        canvas.Fill(hood.Moved(0, 4), clothes.Deep.Fade(0.4f));
        canvas.Fill(hood, clothes.Light, clothes.Main);
        // Clipping hides the outer half of the stroke, so the rim is 2.5 wide rather than 5.
        canvas.Inside(hood, () => canvas.Line(hood, SKColors.White.Fade(0.2f), SKColors.White.Fade(0.75f), 5));
    }

    static void DrawCardigan(SKCanvas canvas, int facing, Tone clothes)
    {
        if (facing == 0)
        {
            canvas.Line(Shape.Of("M-40 -12H40"), clothes.Deep.Fade(0.35f), 11);
            canvas.Line(Shape.Of("M-11 -13H11"), SKColors.White, linen, 8);
            return;
        }
        var x = ChestX(facing);
        // The dark line is 5 wider than the white one on top of it, which leaves a shadow of 2.5
        // along both edges of the opening.
        canvas.Line(Shape.Of($"M{x} -50V12"), clothes.Deep.Fade(0.45f), 17);
        canvas.Line(Shape.Of($"M{x} -50V12"), SKColors.White, linen, 12);
        foreach (var y in (ReadOnlySpan<float>)[-32, -18, -4])
            canvas.Fill(Shape.Disc(x, y, 4), Tone.Navy.Light, Tone.Navy.Main);
    }

    /// <summary>
    /// Draws five lines each way, 16 apart, reaching 40 units from the given point. From (0, -24)
    /// that covers the whole torso; a sleeve uses its shoulder as the point.
    /// </summary>
    static void DrawChecks(SKCanvas canvas, float x, float y)
    {
        foreach (var at in (ReadOnlySpan<float>)[-32, -16, 0, 16, 32])
            canvas.Line(Shape.Of($"M{x + at} {y - 40}v80M{x - 40} {y + at}h80"), SKColors.White.Fade(0.38f), 5.5f);
    }

    static void DrawDungarees(SKCanvas canvas, int facing)
    {
        var denim = Tone.Navy;
        var x = facing == 1 ? 13 : 0;
        if (facing == 0)
            canvas.Line(Shape.Of("M-20 -60L0 -18L20 -60"), denim.Light, denim.Main, 7);
        else
            canvas.Line(Shape.Of($"M{x - 13} -60V-24M{x + 13} -60V-24"), denim.Light, denim.Main, 7);
        var outline = facing == 0 ? "M-40 20V-7H-10L0 -22L10 -7H40V20Z" : $"M-40 20V-6H{x - 16}V-27H{x + 16}V-6H40V20Z";
        var trousers = Shape.Of(outline).Expanded(1.5f);
        // The trousers are drawn after the straps to cover their lower ends: the front straps stop
        // at -24, below the bib's top at -27, and from behind they meet at -18, below the peak at
        // -22.
        canvas.Fill(trousers, denim.Light, denim.Main);
        canvas.Inside(trousers, () => canvas.Line(trousers, SKColors.White.Fade(0.35f), SKColors.Transparent, 4));
        if (facing != 0)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                canvas.Fill(Shape.Disc(x + side * 12, -24, 3.6f), Tone.Yellow.Light, Tone.Yellow.Main);
    }

    static void DrawStraps(SKCanvas canvas, int facing, Tone tone)
    {
        // Only one strap shows from the side. Both ends lie outside the body, so this must be
        // called while drawing is clipped to it.
        ReadOnlySpan<float> straps = facing == 1 ? [-2] : [-15, 15];
        foreach (var x in straps)
            canvas.Line(Shape.Of($"M{x} -60V12"), tone.Main, tone.Side, 6.5f);
    }

    static void DrawReflector(SKCanvas canvas, SKPath band)
    {
        // The navy line goes first: the white one of 8 on top leaves a border of 3.5 on both
        // sides. The band can be the one across the chest or one across a sleeve.
        canvas.Line(band, Tone.Navy.Side, 15);
        canvas.Line(band, SKColors.White, 8);
    }

    static void DrawShirt(SKCanvas canvas, int facing, bool hasTie, Tone clothes)
    {
        if (facing == 0)
        {
            // The collar reaches far enough down to show below long hair, and far enough up to leave no gap under a bald head.
            canvas.Fill(Shape.Of("M-30 -58Q-20 -25 0 -25Q20 -25 30 -58Q18 -42 0 -42Q-18 -42 -30 -58Z"), SKColors.White, linen);
            canvas.Line(Shape.Of("M0 -14V12"), clothes.Deep.Fade(0.5f), 3);
            // The back buttons belong to the bow tie outfit only.
            if (!hasTie)
                foreach (var x in (ReadOnlySpan<float>)[-9, 9])
                    canvas.Fill(Shape.Disc(x, -15, 4), Tone.Yellow.Light, Tone.Yellow.Main);
            return;
        }
        canvas.At(ChestX(facing), 0, () =>
        {
            var shirt = Shape.Of("M-24 -60L-13 -34L0 -2L13 -34L24 -60Z");
            // The outline comes before the fill, which covers its inner half and leaves a shadow
            // of 3 around the shirt.
            canvas.Line(shirt, clothes.Deep.Fade(0.45f), 6);
            canvas.Fill(shirt, SKColors.White, linen);
            if (hasTie)
                canvas.Fill(Shape.Of("M-4 -42H4L2.5 -35L5.5 -15L0 -7L-5.5 -15L-2.5 -35Z").Expanded(1), Tone.Navy.Main, Tone.Navy.Side);
        });
    }

    static void DrawSailorCollar(SKCanvas canvas, int facing)
    {
        var collar = Shape.Of(facing switch
        {
            0 => "M-24 -60V-20H24V-60Z",
            1 => "M-40 -60V-22H-12L18 -20L26 -60Z",
            _ => "M-30 -60L-20 -36L0 -12L20 -36L30 -60Z",
        });
        canvas.Fill(collar.Moved(0, 3), Ink.Shade.Fade(0.25f));
        canvas.Fill(collar, SKColors.White, linen);
        // These two strokes follow the same edge and lose their outer halves to the clipping. Navy
        // covers the inner 4.5 units and white then the outer 2, so a navy stripe of 2.5 remains,
        // set in from the edge. The order matters, since navy would hide the white.
        canvas.Inside(collar, () => canvas.Line(collar, Tone.Navy.Main, 9));
        canvas.Inside(collar, () => canvas.Line(collar, SKColors.White, 4));
        if (facing == 0)
            return;
        canvas.Fill(Shape.Of("M-13 -60L0 -26L13 -60Z"), SKColors.White);
        canvas.Fill(Shape.Of("M0 -17L-7 -2L0 -5L7 -2Z").Expanded(2), Tone.Navy.Main, Tone.Navy.Side);
    }
}
