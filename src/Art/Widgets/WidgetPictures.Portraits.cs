using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Faces, and frames for them. Players combine faces, frames and badges as they like, so each of these is a picture of its own. One picture
// for each combination would mean thousands.
public static partial class WidgetPictures
{
    /// <summary>
    /// Sizes relative to that of the whole portrait. `PortraitCorner`: Radius of its corners. `PortraitEdge`: Height of its front side.
    /// `PortraitRim`: Width of the frame around the face.
    /// </summary>
    const float PortraitCorner = 0.3f, PortraitEdge = 0.05f, PortraitRim = 0.075f;

    /// <summary>A face in a plain frame, as a single picture.</summary>
    /// <param name="clothes">The colour of the clothes and of the ground behind the face, by which two people with the same look can be
    /// told apart.</param>
    public static Picture Portrait(Look look, Tone frame, float size, Tone? clothes = null)
    {
        var who = new Portrait(look.Name, look, clothes ?? (frame == Tone.Yellow ? Tone.Blue : Tone.Orange));
        return Sized($"portrait/{look.Name}/{who.Clothes.Name}/{frame.Name}", size, size, canvas =>
        {
            DrawFrame(canvas, frame, size);
            DrawFace(canvas, who, size);
        });
    }

    /// <summary>A face and the ground behind it, without a frame.</summary>
    public static Picture Face(Portrait who, float size) =>
        Sized($"face/{who.Look.Name}/{who.Clothes.Name}/{who.Hat}", size, size, canvas => DrawFace(canvas, who, size), spread: 0);

    public static Picture PortraitFrame(Tone tone, float size) =>
        Sized($"portrait-frame/{tone.Name}", size, size, canvas => DrawFrame(canvas, tone, size));

    /// <summary>The frame of a league champion: the plain frame in a wreath, which is tied with a ribbon and a star.</summary>
    public static Picture Laurel(Tone tone, Tone ribbon, float size) => Sized($"laurel/{tone.Name}", size, size, canvas =>
    {
        canvas.Save();
        canvas.Scale(size / 100);
        DrawWreath(canvas, tone);
        canvas.Restore();
        DrawFrame(canvas, tone, size);
        canvas.Save();
        canvas.Scale(size / 100);
        DrawRibbonEnd(-1);
        DrawRibbonEnd(1);
        var star = Shape.Star(0, 58, 14, 7).Expanded(2.6f);
        canvas.Fill(star.Moved(0, 2.6f), tone.Deep);
        canvas.Fill(star, tone.Light, tone.Main, 0.1f, 0.8f);
        canvas.Inside(star, () => canvas.Line(star, SKColors.White.Fade(0.8f), SKColors.White.Fade(0), 2.4f));
        canvas.Restore();

        void DrawRibbonEnd(int side)
        {
            var end = Shape.Of($"M{side * 4} 53L{side * 22} 51L{side * 19} 60L{side * 25} 69L{side * 5} 70Z").Expanded(0.8f);
            canvas.Fill(end.Moved(0, 2), ribbon.Deep);
            canvas.Fill(end, ribbon.Light, ribbon.Main);
        }
    }, spread: size * 0.34f);

    /// <summary>A wreath without a frame. It is open at the top and goes around something of the given size.</summary>
    public static Picture Wreath(Tone tone, float size) => Sized($"wreath/{tone.Name}", size, size, canvas =>
    {
        canvas.Scale(size / 100);
        DrawWreath(canvas, tone);
    }, spread: size * 0.34f);

    static void DrawWreath(SKCanvas canvas, Tone tone)
    {
        DrawBranch(canvas, tone, -1);
        DrawBranch(canvas, tone, 1);
    }

    /// <summary>Draws the left (-1) or the right half (1) of a wreath.</summary>
    static void DrawBranch(SKCanvas canvas, Tone tone, int side)
    {
        const int leaves = 6;
        canvas.Save();
        canvas.Scale(side, 1);
        var stem = Shape.Path(path =>
        {
            for (var i = 0; i <= 16; i++)
            {
                var (x, y) = Stem(8 + i * 8.5f);
                if (i == 0)
                    path.MoveTo(x, y);
                else
                    path.LineTo(x, y);
            }
        });
        canvas.Line(stem.Moved(0, 1.5f), tone.Deep, 4.4f);
        canvas.Line(stem, tone.Main, tone.Side, 3.4f);
        for (var i = 0; i < leaves; i++)
        {
            var around = 32 + i * 22.5f;
            var (x, y) = Stem(around);
            var turn = 90 - around + (i == leaves - 1 ? 14 : 34);
            canvas.At(x, y, () => DrawLeaf(canvas, tone, side), turn);
        }
        canvas.Restore();
    }

    /// <summary>
    /// Returns a point on the stem of the wreath. The angle is in degrees: 0 is the lowest point of the wreath, and 90 is halfway up.
    /// </summary>
    static (float X, float Y) Stem(float around)
    {
        var (sin, cos) = MathF.SinCos(around * MathF.PI / 180);
        return (sin * 62, cos * 60);
    }

    /// <summary>Draws a leaf that points up. It grows from the origin.</summary>
    static void DrawLeaf(SKCanvas canvas, Tone tone, int side)
    {
        var leaf = Shape.Of("M0 1C-9 -7 -8 -18 0 -25C8 -18 9 -7 0 1Z").Expanded(0.6f);
        canvas.Shadow(leaf, 4, 2, 0.3f);
        canvas.Line(leaf, tone.Deep, 2.4f);
        canvas.Fill(leaf, tone.Light, tone.Main, 0.1f, 0.9f);
        canvas.Inside(leaf, () =>
        {
            canvas.Fill(Shape.Box(side > 0 ? 0 : -20, -30, 20, 40, 0), tone.Side.Fade(0.45f));
            canvas.Line(Shape.Of("M0 2V-22"), tone.Deep.Fade(0.35f), 1.2f);
        });
    }

    static void DrawFrame(SKCanvas canvas, Tone frame, float size)
    {
        var foot = Around(size, size);
        var radius = size * PortraitCorner;
        var body = Shape.Box(foot, radius);
        canvas.Shadow(body, 12, 5, 0.3f);
        canvas.Fill(body, frame.Deep);
        var face = Shape.Box(foot with { Bottom = foot.Bottom - size * PortraitEdge }, radius);
        canvas.Fill(face, frame.Light, frame.Main, 0, 0.6f);
        canvas.Inside(face, () => canvas.Line(face, SKColors.White.Fade(0.7f), SKColors.White.Fade(0.1f), 4));
        var opening = FrameOpening(size);
        canvas.Line(opening, frame.Side.Fade(0.8f), frame.Side.Fade(0.3f), 5);
    }

    static void DrawFace(SKCanvas canvas, Portrait who, float size)
    {
        var look = who.Look;
        var ground = who.Clothes.Light;
        var opening = FrameOpening(size);
        canvas.Fill(opening, Ink.Mix(ground, SKColors.White, 0.7f), ground);
        // Hats and high hair need more room, so the whole person is drawn smaller.
        var (reach, foot) = who.Hat != null ? (124, 100)
            : look.Hair is Hair.Afro or Hair.Spiky or Hair.Curly or Hair.Bun ? (114, 86)
            : (102, 86);
        canvas.Inside(opening, () => canvas.At(0, size * foot / reach, DrawPerson, scale: size / reach));
        canvas.Inside(opening, () => canvas.Line(opening, Ink.Shade.Fade(0.25f), Ink.Shade.Fade(0), 5));

        void DrawPerson()
        {
            People.Of(look, who.Clothes, 2).Draw(canvas);
            if (who.Hat is { } hat)
                canvas.At(0, -88, () => People.WornHat(hat, who.Clothes, 2).Draw(canvas));
        }
    }

    /// <summary>The opening of the frame, in which the face is seen.</summary>
    static SKPath FrameOpening(float size)
    {
        var foot = Around(size, size);
        var rim = size * PortraitRim;
        return Shape.Box(SKRect.Inflate(foot with { Bottom = foot.Bottom - size * PortraitEdge }, -rim, -rim), size * PortraitCorner - rim);
    }
}
