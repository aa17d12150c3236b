/*
 * Draws a seated sleeper with letters drifting up from them. The whole pose is computed from the
 * real-time clock, so nothing is stored between frames. Draw paints from back to front: shadow,
 * seat, sleeper, then letters.
 */
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>A passenger asleep on a seat, shown while something is loading or isn't available.</summary>
public sealed class SleepingPassenger : Drawable
{
    const float Scale = 2.1f, BreathSeconds = 3.2f;
    const int Facing = 2, Letters = 3;

    static readonly Picture shadow = Seats.Shadow(SeatShape.Single, Facing), seat = Seats.Body(SeatShape.Single, Facing, Tone.Orange),
        sleeper = People.Of(Look.Of(0), Tone.Orange, Facing, Pose.Sit, mood: Mood.Asleep);

    static readonly Picture letter = new("sleeping-letter", new(-22, -22, 22, 22),
        canvas => canvas.Line(Shape.Of("M-11 -12H11L-11 12H11"), Tone.Blue.Main, 8));

    public static SleepingPassenger Build(SceneObject parent) => Ui.Element(parent, "Sleeping passenger", 420, 300).Add<SleepingPassenger>();

    public override void Draw(Painter painter)
    {
        const float x = -30, y = 40;
        var time = (float)World.Clock.RealTime;
        var breath = MathF.Sin(time / BreathSeconds * MathF.Tau);
        painter.Draw(shadow, x, y, Scale);
        painter.Draw(seat, x, y, Scale);
        painter.Draw(sleeper, x, y - breath * 3, Scale, turn: 3 + breath * 2);
        for (var i = 0; i < Letters; i++)
        {
            // Progress from 0 to 1, spaced a third of a cycle apart: at time 0 the letters are at
            // 0, 0.33 and 0.67.
            var way = (time / BreathSeconds + i / (float)Letters) % 1;
            // The opacity is half a sine wave, 0 at both ends, which hides the jump back to the
            // start.
            painter.Draw(letter, x + 80 + way * 90 + MathF.Sin(way * 9) * 9, y - 80 - way * 90, 0.5f + way * 0.7f, way * 16,
                MathF.Sin(way * MathF.PI));
        }
    }
}
