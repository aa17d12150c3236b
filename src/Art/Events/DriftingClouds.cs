using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Clouds that drift slowly to the right. A cloud that leaves its area there comes back on the left.</summary>
public sealed class DriftingClouds : Drawable
{
    const float Speed = 6;

    static readonly Picture[] clouds = [Town.Cloud(0), Town.Cloud(1), Town.Cloud(2)];

    public int Count { get; set; } = 5;

    public override void Draw(Painter painter)
    {
        var way = Owner.Box!.Size.X + 500;
        for (var i = 0; i < Count; i++)
        {
            var x = ((float)World.Clock.RealTime * Speed + i * way / Count) % way - way / 2;
            painter.Draw(clouds[i % 3], x, i % 2 * 26, 1.15f + i % 3 * 0.12f);
        }
    }
}
