using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Pipes;

/// <summary>
/// Draws what moves behind the wall of the canal lock: waves, the boat that waits for the gate to open, and people who lean on the wall.
/// </summary>
sealed class LockSea : Drawable
{
    const float TileSize = 480, DriftSpeed = 14, FanSpacing = 94, PersonScale = 0.92f;

    /// <summary>Distance from the middle of the gate to the first person on each side.</summary>
    const float FirstFanX = 350;

    readonly PlacedPicture[] ripples = Scenery.Ripples(0);
    Fan[] fans = [];

    public LockState Lock { get; set; } = null!;
    public LockBoat Boat { get; set; } = null!;

    readonly record struct Fan(Picture Still, Picture Cheering, float X, float Beat);

    public override void Draw(Painter painter)
    {
        var half = World.View.Size.X / 2;
        if (fans.Length != FansOn(half) * 2)
            Gather(FansOn(half));
        var canvas = painter.Canvas;
        var time = (float)World.Clock.Time;
        canvas.Save();
        canvas.ClipRect(new(-half, 0, half, Harbour.SeaEnd + 2));
        var drift = time * DriftSpeed % TileSize;
        foreach (var ripple in ripples)
            for (var x = -half - TileSize + drift; x < half + 60; x += TileSize)
                if (ripple.Y < Harbour.SeaEnd)
                    painter.Draw(ripple.Picture, x + ripple.X, ripple.Y);
        Boat.DrawAtSea(painter);
        var isWild = World.Clock.Time < Lock.CheersUntil;
        var (hopSpeed, hopHeight) = isWild ? (9, 20) : (6, 10);
        foreach (var fan in fans)
        {
            // Now and then, one of the people cheers even if nothing has happened.
            var cheers = isWild || (time * 0.3f + fan.Beat) % 5 < 0.7f;
            var hop = cheers ? MathF.Abs(MathF.Sin(time * hopSpeed + fan.Beat * 3)) * hopHeight : 0;
            painter.Draw(cheers ? fan.Cheering : fan.Still, fan.X, Harbour.SeaEnd + 44 - hop, PersonScale);
        }
        canvas.Restore();
    }

    static int FansOn(float half) => Math.Max(0, (int)((half - FirstFanX - 20) / FanSpacing) + 1);

    void Gather(int onSide) => fans = [.. Enumerable.Range(0, onSide * 2).Select(MakeFan)];

    static Fan MakeFan(int number)
    {
        var look = Look.Of(number + 6);
        var tone = Tone.Passengers[number * 3 % Tone.Passengers.Count];
        var distance = FirstFanX + number / 2 * FanSpacing;
        var x = number % 2 == 0 ? -distance : distance;
        return new(People.Of(look, tone, 2), People.Of(look, tone, 2, Pose.Cheer), x, number * 1.7f % 5);
    }
}
