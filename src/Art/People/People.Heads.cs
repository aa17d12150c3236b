/*
 * Builds a head in layers, from the hair at the back to the shine on top. DrawHead paints the hair
 * over the whole skull, then lays a face on it from which Fringe has cut the hairline; ears, beard
 * and features follow in an order that lets each cover the one before. Heads seen from behind get
 * a nape instead of a face. DrawHairBehind stands apart from this path: it paints the hair that
 * LongHair shows behind the shoulders.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class People
{
    /// <summary>
    /// Draws a head around its middle. A head that looks away shows no face. When a head looks to the side, its face is moved to that side.
    /// </summary>
    static void DrawHead(SKCanvas canvas, Look look, int facing, Mood mood)
    {
        // Serves as a factor below, so that one set of coordinates fits both views: a turned face
        // moves by 8, while a face seen from the front stays in place.
        var turned = facing == 1 ? 1 : 0;
        var skull = Shape.Oval(0, 0, 33, 32);
        // This shadow falls on the body under the chin. The skull covers it down to 32, so just
        // its lowest 3 units remain visible.
        canvas.Fill(Shape.Oval(0, 25, 22, 10), Ink.Shade.Fade(0.18f));

        if (look.Hair == Hair.Bald)
            canvas.Fill(skull, Lit(look.Skin), look.Skin);
        else
            DrawHair(canvas, look, skull, facing);

        if (facing == 0)
        {
            DrawNape(canvas, look);
            DrawShine(canvas);
            return;
        }

        DrawEar(canvas, look, turned);
        var face = Shape.Oval(turned * 8, 8, 27 - turned * 2, 23);
        // A bald skull is already painted as skin, so it needs neither a face on top nor a
        // hairline.
        if (look.Hair != Hair.Bald)
        {
            // The cut leaves a gap in the skin through which the hair painted earlier shows as a
            // fringe. A new hair style therefore needs a matching shape in Fringe.
            face = face.Without(Fringe(look.Hair, turned));
            canvas.Fill(face, look.Skin, Lit(look.Skin), 0, 0.5f);
            // The clipped line darkens the skin along the hairline and fades out towards the chin.
            canvas.Inside(face, () => canvas.Line(face, Ink.Mix(look.HairColor, SKColors.Black, 0.3f).Fade(0.3f), SKColors.Transparent, 5));
        }
        // The beard must come before the face, or it would cover the lower part of an open mouth.
        if (look.HasBeard)
            DrawBeard(canvas, look, turned);
        DrawFace(canvas, look, turned, mood);
        DrawShine(canvas);
    }

    /// <summary>
    /// Moves each channel 16 percent of the way to white, so 100 becomes 124.
    /// </summary>
    static SKColor Lit(SKColor color) => Ink.Mix(color, SKColors.White, 0.16f);

    static void DrawShine(SKCanvas canvas)
        => canvas.At(-9, -21, () => canvas.Fill(Shape.Oval(0, 0, 11, 5), SKColors.White.Fade(0.36f)), -14);

    static void DrawHair(SKCanvas canvas, Look look, SKPath skull, int facing)
    {
        var light = Ink.Mix(look.HairColor, SKColors.White, 0.22f);
        var color = look.HairColor;
        var turned = facing == 1 ? 1 : 0;
        // Long hair seen from the front falls through to the plain skull, because its locks are
        // drawn behind the body by LongHair. Short, Parted, Bun, Tails and Cap use the skull as
        // well, and get their character from the fringe or from extra parts.
        var hair = look.Hair switch
        {
            Hair.Bob when facing == 0 => Shape.Of("M-34 -4C-35 -42 35 -42 34 -4C35 10 32 22 22 28Q12 34 0 29Q-12 34 -22 28C-32 22 -35 10 -34 -4Z"),
            Hair.Bob => Shape.Of("M-35 -2C-36 -40 36 -40 35 -2C36 16 34 24 28 28C14 34 -14 34 -28 28C-34 24 -36 16 -35 -2Z"),
            Hair.Long when facing != 2 => Shape.Of(facing == 1
                ? "M-34 -2C-36 -40 34 -40 33 -2C32 10 14 14 8 30C4 44 -26 46 -32 34C-37 22 -35 10 -34 -2Z"
                : "M-34 -4C-35 -42 35 -42 34 -4C35 14 30 28 20 38Q10 46 0 40Q-10 46 -20 38C-30 28 -35 14 -34 -4Z"),
            Hair.Curly => CurlyHair(skull),
            Hair.Afro => AfroHair(turned * -4),
            Hair.Spiky => skull.Union(Shape.Of(facing == 1
                ? "M-33 2L-44 -12L-33 -18L-36 -34L-20 -32L-14 -48L0 -36L12 -48L18 -32L32 -34L30 -14Z"
                : "M-33 2L-42 -14L-32 -20L-34 -38L-18 -33L-10 -49L2 -35L16 -47L20 -31L36 -34L32 -16L41 -8L33 2Z").Expanded(2)),
            Hair.Scarf => Shape.Of(facing == 1
                ? "M-35 0C-37 -42 35 -42 35 -2C35 12 32 24 24 33C10 42 -20 42 -30 32C-35 24 -35 12 -35 0Z"
                : "M-36 0C-37 -42 37 -42 36 0C36 20 34 30 26 36C12 42 -12 42 -26 36C-34 30 -36 20 -36 0Z"),
            _ => skull,
        };
        // Painted before the main hair, which hides the lower part of the bun. It spans -49 to
        // -21, and the skull begins at -32.
        if (look.Hair == Hair.Bun)
            canvas.Fill(Shape.Disc(facing == 1 ? -14 : 0, -35, 14), light, color);
        // From the front, the tails belong to LongHair. Drawing them here too would put them in
        // front of the shoulders.
        if (look.Hair == Hair.Tails && facing != 2)
        {
            ReadOnlySpan<int> tails = facing == 1 ? [-27] : [-34, 34];
            foreach (var x in tails)
                canvas.Fill(Shape.Oval(x, 18, 11, 19), light, color);
        }
        canvas.Fill(hair, light, color, 0, 0.55f);
        // Without its strands, this hair would look like a box from behind.
        if (facing == 0 && look.Hair is Hair.Long or Hair.Bob)
            canvas.Inside(hair, () => canvas.Line(Shape.Of("M0 -34V-20M-13 -20Q-20 8 -13 40M13 -20Q20 8 13 40M0 -12V40"),
                Ink.Mix(color, SKColors.Black, 0.35f).Fade(0.4f), 3.5f));
        if (look.Hair == Hair.Cap)
            DrawCap(canvas, skull, facing);
    }

    static SKPath CurlyHair(SKPath skull)
    {
        var hair = skull;
        // Eleven curls follow an arc around the skull, up to 2.15 radians to each side of the top.
        // The first and last sit at about 26 to the side and 12 below the middle, which leaves the
        // nape free.
        for (var i = -5; i <= 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.43f);
            hair = hair.Union(Shape.Disc(sin * 31, -4 - cos * 29, 11.5f));
        }
        return hair;
    }

    static SKPath AfroHair(float middle)
    {
        // The oval fills the inside, and the thirteen discs only make its edge bumpy. For a turned
        // head the middle is -4, which moves the hair away from the face.
        var hair = Shape.Oval(middle, -8, 41, 37);
        for (var i = -6; i <= 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.37f);
            hair = hair.Union(Shape.Disc(middle + sin * 38, -8 - cos * 35, 9));
        }
        return hair;
    }

    /// <summary>Draws the long hair or the pigtails behind the shoulders of a person who looks at the viewer.</summary>
    static void DrawHairBehind(SKCanvas canvas, Look look)
    {
        var light = Ink.Mix(look.HairColor, SKColors.White, 0.1f);
        var color = look.HairColor;
        // LongHair lets only Long and Tails through, so whatever isn't Long gets two tails.
        if (look.Hair == Hair.Long)
        {
            // LongHair moves this drawing down by 74, so the heights -78 to -34 end up between -4
            // and 40, measured from the neck.
            canvas.Fill(Shape.Of("M-35 -78C-42 -50 -38 -38 -30 -34H30C38 -38 42 -50 35 -78Z"), light, color);
            return;
        }
        DrawTail(-1);
        DrawTail(1);

        void DrawTail(int side)
        {
            canvas.Fill(Shape.Oval(side * 39, -62, 12, 18), light, color);
            canvas.Fill(Shape.Disc(side * 33, -77, 5), Tone.Red.Main);
        }
    }

    /// <summary>
    /// Returns the area to cut out of the face, not the visible hair. Most shapes reach past the
    /// face at the top and sides, so only their lower edge matters. The curls are the only ones
    /// that move along with a turned face.
    /// </summary>
    static SKPath Fringe(Hair hair, int turned) => hair switch
    {
        Hair.Parted => Shape.Of("M-40 -30H40V2C24 2 2 -4 -12 -12C-18 -4 -26 2 -40 4Z"),
        Hair.Bob => Shape.Of("M-40 -30H40V-3C20 -7 -20 -7 -40 -3Z"),
        Hair.Long or Hair.Tails => Shape.Of("M-40 -30H40V6C26 2 8 -6 0 -14C-8 -6 -26 2 -40 6Z"),
        Hair.Curly => Shape.Disc(-16 + turned * 8, -11, 9).Union(Shape.Disc(0 + turned * 8, -13, 9))
            .Union(Shape.Disc(16 + turned * 8, -11, 9)),
        Hair.Cap => Shape.Of("M-40 -30H40V-2H-40Z"),
        Hair.Afro => Shape.Of("M-40 -30H40V-6Q0 -14 -40 -6Z"),
        Hair.Spiky => Shape.Of("M-40 -30H40V-2L24 -12L16 -3L6 -13L-3 -3L-13 -13L-22 -2L-40 -8Z"),
        Hair.Scarf => Shape.Of("M-40 -30H40V-4Q0 -18 -40 -4Z"),
        _ => Shape.Of("M-40 -30H40V-4C26 -4 14 -12 -4 -8C-16 -6 -26 -4 -40 2Z"),
    };

    static void DrawEar(SKCanvas canvas, Look look, int turned)
    {
        // These styles hang over the ears.
        if (look.Hair is Hair.Long or Hair.Bob or Hair.Scarf)
            return;
        // A turned head shows a single ear, behind the face.
        ReadOnlySpan<int> ears = turned == 1 ? [-12] : [-32, 32];
        foreach (var x in ears)
        {
            canvas.Fill(Shape.Oval(x, 9, 6, 8), look.Skin);
            canvas.Fill(Shape.Oval(x, 10, 3, 4.5f), Ink.Mix(look.Skin, SKColors.Black, 0.16f));
        }
    }

    static void DrawNape(SKCanvas canvas, Look look)
    {
        // Bald is left out because its skull is skin already, yet it still gets the ears below.
        // Tails get neither, and an afro shows the nape but hides the ears.
        if (look.Hair is Hair.Short or Hair.Parted or Hair.Bun or Hair.Cap or Hair.Curly or Hair.Afro or Hair.Spiky)
            canvas.Fill(Shape.Of("M-15 27Q0 20 15 27Q10 36 0 36Q-10 36 -15 27Z"), look.Skin);
        if (look.Hair is not (Hair.Long or Hair.Bob or Hair.Tails or Hair.Afro or Hair.Scarf))
            foreach (var x in (ReadOnlySpan<int>)[-33, 33])
                canvas.Fill(Shape.Oval(x, 6, 5, 7), Ink.Mix(look.Skin, SKColors.Black, 0.08f));
    }

    static void DrawBeard(SKCanvas canvas, Look look, int turned)
    {
        var beard = Shape.Of("M-28 12C-22 20 -12 12 0 13C12 12 22 20 26 12C26 28 12 35 0 35C-12 35 -26 28 -28 12Z").Moved(turned * 8, 0);
        // The hole leaves skin around the mouth. It moves by 12 like the mouth, although the beard
        // itself moves by just 8 with the face.
        canvas.Fill(beard.Without(Shape.Oval(turned * 12, 18, 9, 4.5f)), Ink.Mix(look.HairColor, SKColors.White, 0.1f), look.HairColor);
    }

    /// <summary>The driver's peaked cap.</summary>
    static void DrawCap(SKCanvas canvas, SKPath skull, int facing)
    {
        // The box removes everything from -6 down, so of the raised skull only -36 to -6 is left,
        // and 3 more on each side after expanding. The dark band, from -12 to -2, then covers the
        // cut edge.
        var crown = skull.Moved(0, -4).Without(Shape.Box(-50, -6, 100, 60, 0)).Expanded(3);
        canvas.Fill(crown, Tone.Navy.Light, Tone.Navy.Main);
        canvas.Fill(Shape.Box(-36, -12, 72, 10, 5), Tone.Navy.Deep);
        // The badge sits on the front of the cap, so it can't be seen from behind.
        if (facing == 0)
            return;
        canvas.Fill(Shape.Disc(facing == 1 ? 14 : 0, -18, 6.5f), Tone.Yellow.Light, Tone.Yellow.Side);
    }
}
