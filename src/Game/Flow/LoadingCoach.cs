/*
 * Derives the coach's whole pose from the real-time clock at each draw, so a loading screen
 * rebuilt for a new scene continues the motion without a jump.
 */
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>The coach that drives along on the loading screen.</summary>
public sealed class LoadingCoach : Drawable
{
    readonly Picture coach = Coaches.Body(Tone.Orange, "Coach Hop");
    readonly bool hasLights = LoadingLook.IsNight;

    public override void Draw(Painter painter)
    {
        var time = (float)World.Clock.RealTime;
        if (hasLights)
            painter.Draw(Town.Beam, 400, 50);
        // The body bobs between 187 and 193, about three times a second, while the wheels below
        // stay at 130.
        painter.Draw(coach, 0, 190 + MathF.Sin(time * 19) * 3, turn: MathF.Sin(time * 3) * 0.7f);
        foreach (var axle in Coaches.Axles)
            painter.Draw(Coaches.Wheel, axle, 130, turn: time * 480);
    }
}
