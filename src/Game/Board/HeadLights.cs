using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>Draws the headlights of a vehicle that is leaving. They flash twice, and then stay on while the vehicle drives off.</summary>
sealed class HeadLights : Drawable
{
    const float FlashSeconds = 0.22f;

    Picture beams = null!;
    double since;

    public static void TurnOn(SeatPanel panel) => panel.Owner.Add<HeadLights>(it => it.beams = Bodies.Beams(panel.Vehicle));

    public override void Draw(Painter painter)
    {
        var time = (float)(World.Clock.Time - since);
        painter.Draw(beams, alpha: time > 2 * FlashSeconds ? 0.8f : MathF.Abs(MathF.Sin(time / FlashSeconds * MathF.PI)));
    }

    protected override void OnCreate() => (since, DrawLayer) = (World.Clock.Time, -5);
}
