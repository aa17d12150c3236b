using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Pictures that show the player where to look and what to do.</summary>
public static class Hints
{
    /// <summary>A thick arrow that points up. Its tip is the origin of the picture.</summary>
    public static Picture Arrow { get; } = new("hint-arrow", new(-100, -30, 100, 240), canvas =>
    {
        var arrow = Shape.Of("M0 14L66 92H30V186H-30V92H-66Z").Expanded(14);
        canvas.Shadow(arrow, 18, 10, 0.45f);
        canvas.Fill(arrow.Expanded(8), SKColors.White);
        canvas.Fill(arrow.Moved(0, 6), Tone.Orange.Side);
        canvas.Fill(arrow, Tone.Yellow.Main, Tone.Orange.Main);
        canvas.Inside(arrow, () => canvas.Line(arrow, SKColors.White.Fade(0.8f), Tone.Orange.Light.Fade(0.3f), 9));
    });

    /// <summary>A pointing hand. Its fingertip is the origin of the picture.</summary>
    public static Picture Hand { get; } = new("hint-hand", new(-110, -50, 190, 260), canvas =>
        canvas.At(20, 84, () => Icons.Of(Icon.Hand, 200).Draw(canvas)));

    /// <summary>The ring that spreads from the fingertip when the pointing hand presses.</summary>
    public static Picture Ring { get; } = new("hint-ring", new(-80, -80, 80, 80), canvas =>
    {
        canvas.Fill(Shape.Disc(0, 0, 70), SKColors.White.Fade(0.25f));
        canvas.Line(Shape.Disc(0, 0, 68), SKColors.White.Fade(0.95f), 10);
    });
}
