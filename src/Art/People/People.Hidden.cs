/*
 * Draws a person whose colour is still unknown as one cloak shape that stands in place of body,
 * arms, head and outfit. Hidden builds a figure with a fixed look only to get the pose, the hip
 * height and either the seat shadow or the legs, then calls DrawCloak with the origin at the hips.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class People
{
    static readonly Tone cloak = new("cloak", new(0xFF8E9AD0), new(0xFF6674B2), new(0xFF47538E), new(0xFF2E3868));

    /// <summary>
    /// A person whose colour isn't known yet, hidden under a cloak. The picture is drawn around the same point as those of other people.
    /// </summary>
    public static Picture Hidden(int facing, Pose pose = Pose.Stand) => Figured($"hidden/{facing}/{pose}", canvas =>
    {
        var figure = new Figure(Look.Driver, cloak, facing == 3 ? 1 : facing, pose, false);
        canvas.Save();
        // DrawLegs has a side view for facing 1 only, so facing 3 uses that view on a flipped
        // canvas.
        canvas.Scale(facing == 3 ? -1 : 1, 1);
        if (figure.IsSitting)
            canvas.Shadow(Shape.Oval(0, 28, 42, 24), 18, 4, 0.5f);
        else
            DrawLegs(canvas, figure);
        // The flip must end before the cloak is drawn: DrawCloak gets the real facing and shifts
        // its parts by side, and a flipped question mark would be unreadable.
        canvas.Restore();
        canvas.At(0, figure.Hips.Y, () => DrawCloak(canvas, facing));
    });

    static void DrawCloak(SKCanvas canvas, int facing)
    {
        var side = facing switch { 1 => 1, 3 => -1, _ => 0 };
        var body = Shape.Of("M-36 2C-46 -22 -42 -44 -35 -62C-46 -124 46 -124 35 -62C42 -44 46 -22 36 2Q18 10 9 4Q0 12 -9 4Q-18 10 -36 2Z");
        canvas.Fill(body, cloak.Light, cloak.Main, 0, 0.7f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(body, cloak.Side.Fade(0), cloak.Side.Fade(0.8f), 0.65f, 1);
            canvas.Line(body, SKColors.White.Fade(0.5f), SKColors.Transparent, 6);
            canvas.Line(Shape.Of("M-34 -56Q0 -38 34 -56"), cloak.Deep.Fade(0.4f), 7);
        });
        if (facing != 0)
        {
            var opening = Shape.Oval(side * 11, -72, 24 - Math.Abs(side) * 3, 20);
            canvas.Fill(opening, new SKColor(0xFF1D2450), new SKColor(0xFF323D78));
            DrawWideEye(-8);
            DrawWideEye(8);
        }
        canvas.At(side * 5, -22, () => Icons.Of(Icon.Question, 40).Draw(canvas));

        void DrawWideEye(float x)
        {
            canvas.Fill(Shape.Oval(side * 14 + x, -71, 5, 6.5f), SKColors.White);
            // Pupils shift by 16 but the whites by 14, so the eyes look 2 units further sideways
            // at facing 1 or 3.
            canvas.Fill(Shape.Disc(side * 16 + x, -70, 2.6f), eyes);
        }
    }
}
