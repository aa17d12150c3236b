/*
 * Draws faces with their moods, and offers heads and long hair as pictures. Head passes the facing
 * through DrawMirrored to DrawHead, which calls DrawFace unless the head is seen from behind; such
 * heads are named as calm, so one name serves all their moods. DrawFace paints the two halves with
 * eyes and brows, then the mouth. Long hair is a separate picture, because it has to lie behind
 * the body while the head is placed at the neck.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The expression on a face.</summary>
public enum Mood
{
    Calm,

    /// <summary>The eyes are shut for a moment.</summary>
    Blink,
    Joy,
    Surprise,
    Worry,
    Cross,
    /// <summary>
    /// Shares its shut eyes with Blink, but has a narrower mouth.
    /// </summary>
    Asleep,
}

public static partial class People
{
    static readonly SKColor eyes = new(0xFF2A2148), lips = new(0xFF8E2F3C);

    /// <summary>
    /// A head, drawn around its middle, to be placed at the <see cref="Neck"/> of a body. From behind, its mood can't be seen.
    /// </summary>
    public static Picture Head(Look look, int facing, Mood mood = Mood.Calm)
        => new($"head/{look.Name}/{facing}/{(facing == 0 ? Mood.Calm : mood)}", new(-58, -62, 58, 54),
            canvas => DrawMirrored(canvas, facing, seen => DrawHead(canvas, look, seen, mood)));

    /// <summary>
    /// Hair that falls behind the shoulders of a person who looks at the viewer. It must be drawn before the body. Returns null for people
    /// without such hair.
    /// </summary>
    public static Picture? LongHair(Look look) => look.Hair is Hair.Long or Hair.Tails
        ? new($"locks/{look.Name}", new(-58, -30, 58, 60), canvas => canvas.At(0, 74, () => DrawHairBehind(canvas, look))) : null;

    static void DrawLongHair(SKCanvas canvas, Look look, int facing, Pose pose)
    {
        // The locks are placed at the same neck point as the head, so they follow the pose. In
        // other directions DrawHair paints this hair as part of the head.
        var neck = Neck(facing, pose);
        if (facing == 2 && LongHair(look) is { } locks)
            canvas.At(neck.X, neck.Y, () => locks.Draw(canvas));
    }

    static void DrawFace(SKCanvas canvas, Look look, int turned, Mood mood)
    {
        // A turned face moves 12 to the side and its eyes come closer together: they lie at -11.5
        // and 11.5 from the front, but at 2 and 22 when turned.
        var middle = turned * 12;
        var apart = 11.5f - turned * 1.5f;
        DrawHalf(-1);
        DrawHalf(1);
        if (look.HasGlasses)
            canvas.Line(Shape.Of($"M{middle - 2.5f} 6H{middle + 2.5f}"), Tone.Navy.Deep, 2.6f);
        canvas.At(middle, 0, () => DrawMouth(canvas, mood));
        if (mood == Mood.Worry)
        {
            var drop = Shape.Of("M31 -13C35 -5 38 -2 38 2A7 7 0 0 1 24 2C24 -2 27 -5 31 -13Z");
            canvas.Fill(drop, new SKColor(0xFFD9F4FF), new SKColor(0xFF5DBBF5));
            canvas.Fill(Shape.Disc(29, 2, 2), SKColors.White);
        }

        void DrawHalf(int side)
        {
            // The order matters for glasses: the pale lens goes under the eye, and the frame over
            // it. A beard takes the place of the blush on the cheeks.
            var x = middle + side * apart;
            if (!look.HasBeard)
                canvas.Fill(Shape.Oval(middle + side * (apart + 6), 16, 5.5f, 3.6f), new SKColor(0xFFFF6B6B).Fade(0.42f));
            if (look.HasGlasses)
                canvas.Fill(Shape.Disc(x, 7.5f, 9), SKColors.White.Fade(0.55f));
            DrawEye(canvas, x, mood);
            if (look.HasGlasses)
                canvas.Line(Shape.Disc(x, 7.5f, 9), Tone.Navy.Deep, 2.6f);
            DrawBrow(canvas, look, x, side, mood);
        }
    }

    static void DrawEye(SKCanvas canvas, float x, Mood mood)
    {
        switch (mood)
        {
            // Joyful eyes arch upwards, from 9 at the ends to 4 in the middle; shut eyes sag from
            // 7 to 9.5.
            case Mood.Joy:
                canvas.Line(Shape.Of($"M{x - 6} 9Q{x} -1 {x + 6} 9"), eyes, 3.6f);
                return;
            case Mood.Blink or Mood.Asleep:
                canvas.Line(Shape.Of($"M{x - 5.5f} 7Q{x} 12 {x + 5.5f} 7"), eyes, 3.2f);
                return;
        }
        // Only the eyes that are open get here, as the cases above return. Surprise enlarges the
        // shine and its offset along with the eye.
        var size = mood == Mood.Surprise ? 1.25f : 1;
        canvas.Fill(Shape.Oval(x, 7, 4.4f * size, 5.8f * size), eyes);
        canvas.Fill(Shape.Disc(x - 1.2f * size, 7 - 2.4f * size, 1.9f * size), SKColors.White);
    }

    static void DrawBrow(SKCanvas canvas, Look look, float x, int side, Mood mood)
    {
        // How far each eyebrow is raised at the nose and at the temple. If this is negative, the face has no eyebrows.
        var (inner, outer) = mood switch
        {
            Mood.Surprise => (8, 8),
            Mood.Worry => (8, 3),
            Mood.Cross => (0, 6),
            _ => (-1, -1),
        };
        if (inner < 0)
            return;
        // Bald heads and caps show no hair to match, so their brows take the dark colour of the
        // eyes.
        var hair = look.Hair is Hair.Bald or Hair.Cap ? eyes : look.HairColor;
        // Multiplying by the side keeps the inner end at the nose on both halves. A cross brow
        // runs from -2 at the nose up to -8 at the temple, a worried one from -10 down to -5.
        canvas.Line(Shape.Of($"M{x - side * 6} {-2 - inner}L{x + side * 7} {-2 - outer}"), Ink.Mix(hair, SKColors.Black, 0.3f), 3.8f);
    }

    static void DrawMouth(SKCanvas canvas, Mood mood)
    {
        // The caller has already moved the canvas to the middle of the face, so x is 0 here even
        // when the head is turned.
        switch (mood)
        {
            case Mood.Joy:
                var open = Shape.Of("M-9 16H9C9 24 5 28 0 28C-5 28 -9 24 -9 16Z").Expanded(1.5f);
                canvas.Fill(open, new SKColor(0xFF7A1C32));
                // The tongue reaches below the mouth, and the clip cuts it off at the lip.
                canvas.Inside(open, () => canvas.Fill(Shape.Oval(0, 28, 7, 5), new SKColor(0xFFFF7C90)));
                break;
            case Mood.Surprise:
                canvas.Fill(Shape.Oval(0, 21, 5, 6.5f), new SKColor(0xFF7A1C32));
                break;
            case Mood.Worry:
                canvas.Line(Shape.Of("M-7 23Q0 15 7 23"), lips, 2.8f);
                break;
            case Mood.Cross:
                canvas.Line(Shape.Of("M-6 20H6"), lips, 2.8f);
                break;
            case Mood.Asleep:
                canvas.Line(Shape.Of("M-3 19Q0 21 3 19"), lips, 2.8f);
                break;
            // Calm and Blink both end here, so the mouth stays still during a blink.
            default:
                canvas.Line(Shape.Of("M-5 17Q0 22 5 17"), lips, 2.8f);
                break;
        }
    }
}
