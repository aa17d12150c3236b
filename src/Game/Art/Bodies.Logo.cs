using CoachHop.Engine;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Art;

public static partial class Bodies
{
    /// <summary>A vehicle in small, for a marker or an announcement. Its longer side fills the size.</summary>
    public static Picture Logo(Vehicle vehicle, float size)
    {
        var plan = new BodyPlan(vehicle);
        var body = SKRect.Inflate(plan.Body, 10, 10);
        var scale = size / Math.Max(body.Width, body.Height);
        var half = size * 0.62f;
        return new($"body/logo/{vehicle.Number}/{vehicle.Kind}/{size:0.#}", new(-half, -half, half, half), canvas =>
        {
            canvas.Scale(scale);
            canvas.Translate(-body.MidX, -body.MidY);
            Hull(vehicle).Draw(canvas);
            Door(vehicle, 0, 0).Draw(canvas);
        }) { Solid = new(-size / 2, -size / 2, size / 2, size / 2) };
    }
}
