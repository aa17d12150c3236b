/*
 * Draws the things that are added to a seat, such as ice, rockets, a zipper or a screen, as
 * separate pictures to be laid over or around it. Those that must fit a seat go through Piece with
 * its shape and facing, and take their measures from SolidArea or CellBounds; the others have
 * fixed bounds around their own origin. Pictures without a state are created once as properties,
 * while the methods put their state, such as the cracks or the turn, into the picture's name. Most
 * objects get their depth from a darker copy drawn slightly lower, before the lit face.
 */
using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Seats
{
    /// <summary>The padlock of a locked seat.</summary>
    public static Picture Lock { get; } = new("seat-lock", new(-60, -60, 60, 66), canvas =>
    {
        canvas.Shadow(Shape.Box(-32, -28, 64, 66, 16), 14, 8, 0.5f);
        Icons.Of(Icon.Lock, 92).Draw(canvas);
    });

    /// <summary>Whitish ice around a whole seat. It gets up to three cracks as it thaws.</summary>
    public static Picture Ice(SeatShape shape, int facing, int cracks)
        => Piece($"seat-ice/{shape}/{facing}/{cracks}", shape, facing, canvas => DrawIce(canvas, SolidArea(shape, facing), cracks));

    static void DrawIce(SKCanvas canvas, SKRect foot, int cracks)
    {
        // The rectangle is a struct, so this changes only the local copy. It grows by 5 at the
        // left and right and by 3 at the top and bottom, so that the ice encloses the seat.
        foot.Inflate(5, 3);
        // The face is raised by 6 and ends 12 above the lower edge, which leaves a strip of the
        // body visible as the front of the ice.
        var top = new SKRect(foot.Left, foot.Top - 6, foot.Right, foot.Bottom - 12);
        var body = Shape.Box(foot, 36);
        var face = Shape.Box(top, 36);
        // The ice's shadow is left out inside its outline. There it would only darken the seat, which is visible through the ice.
        canvas.Save();
        canvas.ClipPath(body, SKClipOperation.Difference, true);
        canvas.Shadow(body, 14, 8, 0.3f);
        // The clip must end here, or it would also cut away the body and face, which lie within
        // the excluded outline.
        canvas.Restore();
        // This colour is opaque, so the face is cut out of it. Filling the whole body would hide
        // the seat behind the ice.
        canvas.Fill(body.Without(face), new SKColor(0xFF8FC7EE), new SKColor(0xFF5FA6DC));
        // About 40% opaque at one end and 27% at the other, so the seat shines through.
        canvas.Fill(face, new SKColor(0x66FFFFFF), new SKColor(0x44F2FAFF));
        canvas.Inside(face, () =>
        {
            // Frost gathers at the rim; the middle stays clear enough to show the seat's colour.
            canvas.Shadow(face.Stroked(24), 24, 0, 0.8f, SKColors.White);
            // Slanted reflections, each given by its place as a share of the width and by its
            // thickness. They start 5 above the face and end 5 below it, and the clip trims their
            // ends.
            foreach (var (at, width) in ((float, float)[])[(0.22f, 26), (0.36f, 9), (0.74f, 17)])
            {
                var x = top.Left + top.Width * at;
                var streak = $"M{x + 40} {top.Top - 5}H{x + 40 + width}L{x + width - 50} {top.Bottom + 5}H{x - 50}Z";
                canvas.Fill(Shape.Of(streak), SKColors.White.Fade(0.42f));
            }
            canvas.Line(face, SKColors.White, SKColors.White.Fade(0.75f), 14);
            DrawCracks(canvas, top, cracks);
        });
        canvas.Line(Shape.Box(SKRect.Inflate(top, -9, -9), 28), new SKColor(0x669CCBEB), 2.5f);
    }

    static void DrawCracks(SKCanvas canvas, SKRect top, int cracks)
    {
        // One entry for each stage, on a grid of 100 by 100 that is stretched over the face. Take
        // adds them in order: 0 gives none, and a number above 3 still gives just these three.
        string[] lines =
        [
            "M0 34L22 44L30 62L52 70L60 92", "M100 20L84 30L80 48L62 54M80 48L92 62", "M40 0L46 16L36 28L48 40M100 78L80 74L70 84L58 78",
        ];
        foreach (var line in lines.Take(cracks))
        {
            var crack = new SKPath();
            // Scales the grid to the face and moves it to the face's corner: the point (100, 20)
            // lands on the right edge, a fifth of the way down. Only the path is stretched, before
            // it's stroked, so cracks are equally thick on seats of every shape.
            Shape.Of(line).Transform(new SKMatrix(top.Width / 100, 0, top.Left, 0, top.Height / 100, top.Top, 0, 0, 1), crack);
            canvas.Line(crack.Moved(0, 2), new SKColor(0x995C9CCB), 5);
            canvas.Line(crack, SKColors.White, 3.5f);
        }
    }

    /// <summary>Two small rockets strapped to the seat's sides. They always point to the vehicle's front.</summary>
    public static Picture Rockets(SeatShape shape, int facing) => Piece($"seat-rockets/{shape}/{facing}", shape, facing, canvas =>
    {
        var box = CellBounds(shape, facing);
        // Left and right of the picture, not of the passenger. The facing only changes the cell
        // bounds and never turns the rockets.
        foreach (var x in (ReadOnlySpan<float>)[box.Left + 22, box.Right - 22])
            canvas.At(x, box.MidY + 2, () =>
            {
                canvas.Shadow(Shape.Box(-12, -40, 24, 84, 12), 10, 5, 0.5f);
                // The nozzle comes before the body, which covers its upper end.
                canvas.Fill(Shape.Of("M-7 32L-10 44H10L7 32Z").Expanded(2), Tone.Navy.Light, Tone.Navy.Side);
                var body = Shape.Of("M0 -56C12 -46 15 -32 15 -18V34H-15V-18C-15 -32 -12 -46 0 -56Z").Expanded(1);
                canvas.Fill(body, SKColors.White, new SKColor(0xFFD3DCF0));
                canvas.Inside(body, () =>
                {
                    canvas.Fill(Shape.Box(-20, -60, 40, 32, 0), Tone.Red.Light, Tone.Red.Main);
                    canvas.Fill(Shape.Box(-20, 12, 40, 10, 0), Tone.Red.Main);
                    canvas.Fill(Shape.Box(6, -60, 12, 100, 0), Ink.Shade.Fade(0.2f));
                    canvas.Fill(Shape.Box(-11, -60, 5, 90, 2), SKColors.White.Fade(0.7f));
                });
                canvas.Line(body, Tone.Navy.Side.Fade(0.45f), 2);
            });
    });

    /// <summary>The zipper between the two places of a double seat, from shut (0) to open (1).</summary>
    public static Picture Zipper(int facing, float open = 0)
    {
        var upright = facing % 2 == 0;
        // The name rounds to two decimals, so 0.501 and 0.504 share one.
        return Piece($"seat-zipper/{facing}/{open:0.00}", SeatShape.Double, facing, canvas =>
        {
            var box = CellBounds(SeatShape.Double, facing);
            canvas.At(box.MidX, box.MidY - 4, () =>
            {
                const float half = 60;
                canvas.Fill(Shape.Box(-15, -half, 30, half * 2, 8), Tone.Navy.Deep, Tone.Navy.Side);
                for (var i = 0; i < 12; i++)
                {
                    // The middle of the tooth as a share of the zipper's length. Even teeth belong
                    // to the left side and odd ones to the right.
                    var at = (i + 0.5f) / 12;
                    // Teeth that the slider has passed move apart, up to 10 each once they are a
                    // quarter of the length behind it. At 0.5, the first tooth has moved the full
                    // 10, tooth 5 at 0.458 about 1.7, and tooth 6 at 0.542 not at all.
                    var apart = at < open ? 10 * Math.Min((open - at) * 4, 1) : 0;
                    var x = i % 2 == 0 ? -10 - apart : -4 + apart;
                    canvas.Fill(Shape.Box(x, -half + at * half * 2 - 3.5f, 14, 7, 3), SKColors.White, Tone.Grey.Light);
                }
                // The slider travels from -46 to 46, which keeps it 14 away from the ends. The
                // value isn't limited here, so it must be from 0 to 1.
                canvas.At(0, -half + 14 + open * (half * 2 - 28), () =>
                {
                    canvas.Fill(Shape.Box(-13, -12, 26, 26, 8).Moved(0, 4), Tone.Yellow.Deep);
                    canvas.Fill(Shape.Box(-13, -12, 26, 26, 8), Tone.Yellow.Light, Tone.Yellow.Main);
                    var pull = Shape.Box(-8, 6, 16, 34, 8).Without(Shape.Box(-3, 24, 6, 10, 3));
                    canvas.Fill(pull.Moved(0, 4), Tone.Yellow.Deep);
                    canvas.Fill(pull, Tone.Yellow.Light, Tone.Yellow.Main);
                });
            }, turn: upright ? 0 : 90);
        });
    }

    /// <summary>The screen of a first-class seat. At 0 degrees it shows its back, at 90 its edge, and at 180 its front.</summary>
    public static Picture Screen(float turn)
    {
        // Steps of 15 degrees limit a half turn to 13 different pictures. Past 180 degrees, the
        // front would stay visible.
        var step = MathF.Round(turn / 15) * 15;
        return new($"seat-screen/{step}", new(-68, -64, 68, 60), canvas =>
        {
            // The cosine narrows the screen as it turns: 60 and 120 degrees both give half the
            // width. The minimum keeps a thin edge at 90, where it would otherwise vanish.
            var width = MathF.Max(0.14f, MathF.Abs(MathF.Cos(step * MathF.PI / 180)));
            canvas.Shadow(Shape.Oval(0, 26, 36 * width + 8, 12), 12, 4, 0.45f);
            canvas.Line(Shape.Of("M0 26V8"), Tone.Grey.Side, 9);
            canvas.Save();
            // Only the screen is narrowed. The stand is drawn before this and keeps its thickness.
            canvas.Scale(width, 1);
            new Block(new(-46, -40, 46, 20), 14, 9, Tone.Navy) { Shadow = 0, Gloss = step > 90 ? 0 : 0.4f }.Draw(canvas);
            // At exactly 90 only the edge is visible, so the display first appears at the next
            // step, 105.
            if (step > 90)
            {
                var pane = Shape.Box(-37, -41, 74, 43, 8);
                canvas.Fill(pane, new SKColor(0xFF8FE0FF), Tone.Blue.Main);
                canvas.Inside(pane, () =>
                {
                    canvas.Fill(Shape.Disc(20, -28, 8), Tone.Yellow.Light);
                    canvas.Fill(Shape.Of("M-40 6L-16 -20L4 4L16 -8L40 10V20H-40Z"), Tone.Green.Light, Tone.Green.Main);
                    canvas.Fill(Shape.Of("M-40 -20L-14 -50H0L-40 0Z"), SKColors.White.Fade(0.35f));
                });
            }
            canvas.Restore();
        });
    }

    public static Picture SteeringWheel { get; } = new("steering-wheel", new(-60, -60, 60, 60), canvas =>
    {
        var rim = Shape.Oval(0, 0, 42, 34).Without(Shape.Oval(0, 0, 31, 24));
        // Rim, spokes and hub become one shape, so that shadow, colour and highlight run over them
        // without seams.
        var wheel = rim.Union(Shape.Of("M-36 0H36M0 0V28").Stroked(9)).Union(Shape.Oval(0, 1, 13, 11));
        canvas.Shadow(wheel, 8, 8, 0.5f);
        canvas.Fill(wheel.Moved(0, 5), new SKColor(0xFF10162F));
        canvas.Fill(wheel, new SKColor(0xFF515F8C), new SKColor(0xFF2A3358));
        canvas.Inside(wheel, () => canvas.Line(wheel, SKColors.White.Fade(0.5f), SKColors.Transparent, 3));
    });

    /// <summary>The bolts of the driver's seat that are drawn behind the driver.</summary>
    public static Picture FarBolts { get; } = Bolts(false);

    /// <summary>The bolts of the driver's seat that are drawn in front of the driver.</summary>
    public static Picture NearBolts { get; } = Bolts(true);

    /// <summary>
    /// Both halves use the same seat, single and facing 0, so they line up around the driver who is
    /// drawn between them.
    /// </summary>
    static Picture Bolts(bool near) =>
        Piece($"seat-bolts/{near}", SeatShape.Single, 0, canvas => DrawBolts(canvas, CellBounds(SeatShape.Single, 0), near));

    /// <summary>The rail that marks the seat for the elderly.</summary>
    public static Picture ElderlyRail { get; } = new("elderly-rail", new(-84, -84, 84, 84), canvas =>
    {
        var rail = Shape.Of("M-58 54V-38Q-58 -58 -38 -58H38Q58 -58 58 -38V54");
        // The rail is an open path, so it's stroked into a shape first; the shadow then follows
        // the bar and not the area that it encloses.
        canvas.Shadow(rail.Stroked(11), 8, 8, 0.45f);
        canvas.Line(rail.Moved(0, 4), Tone.Yellow.Deep, 13);
        canvas.Line(rail, Tone.Yellow.Light, Tone.Yellow.Main, 12);
        canvas.Line(rail.Moved(-2, -2), SKColors.White.Fade(0.6f), SKColors.White.Fade(0.2f), 3);
    });
}
