using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>Draws what moves around a vehicle: buoys and rings on the water, or clouds far below an airship.</summary>
public sealed class Surroundings : Drawable
{
    const int Clouds = 5;
    const float RingSeconds = 1.8f;

    /// <summary>Seconds after which a moving ship makes the next rings.</summary>
    const double WakeInterval = 0.22;

    readonly (Vector2 At, float Size, double Begun)[] rings = new (Vector2, float, double)[16];
    int next;
    SeatPanel? panel;
    SKRect seenArea;
    Vector3 shipWas;
    double lastWake;

    public void Fit(SeatPanel vehicle)
    {
        panel = vehicle;
        shipWas = vehicle.Owner.Position;
    }

    public override void Draw(Painter painter)
    {
        if (panel == null || World.Find<Camera>() is not { } camera)
            return;
        Street.ExtendToView(ref seenArea, camera);
        if (Scenery.IsInSky(panel.Vehicle))
            DrawClouds(painter);
        else if (Scenery.IsOnWater(panel.Vehicle))
            DrawWater(painter, panel.Vehicle);
    }

    protected override void OnCreate()
    {
        DrawLayer = -9;
        this.Listen<CustomerEnteredBus>(AddBoardingRings);
    }

    /// <summary>Makes rings on the water as the wake of a moving ship.</summary>
    protected override void OnFrame()
    {
        if (panel is not { IsAlive: true } || !Scenery.IsOnWater(panel.Vehicle) || World.Clock.Time - lastWake < WakeInterval)
            return;
        var now = panel.Owner.Position;
        var vehicle = panel.Vehicle;
        if ((now - shipWas).Length() > 0.05f)
        {
            AddRingsAt(vehicle.Front);
            AddRingsAt(vehicle.Back);
        }
        shipWas = now;
        lastWake = World.Clock.Time;

        void AddRingsAt(float end)
        {
            var x = vehicle.MaxX + 1.2f;
            AddRing(new(-x, now.Z + end), 1.2f);
            AddRing(new(x, now.Z + end), 1.2f);
        }
    }

    /// <summary>Makes rings on the water when a passenger steps aboard, as if the ship rocked a little.</summary>
    void AddBoardingRings()
    {
        if (panel is not { IsAlive: true } || !Scenery.IsOnWater(panel.Vehicle))
            return;
        var door = panel.Vehicle.Centre(panel.Vehicle.Doors[0]);
        AddRing(new(panel.Vehicle.MinX - 1, door.Y), 1);
        AddRing(new(panel.Vehicle.MaxX + 0.9f, door.Y), 0.8f);
    }

    void AddRing(Vector2 at, float size)
    {
        rings[next] = (at * Camera.PictureUnit, size, World.Clock.Time);
        next = (next + 1) % rings.Length;
    }

    void DrawWater(Painter painter, Vehicle vehicle)
    {
        var time = World.Clock.Time;
        foreach (var (at, size, begun) in rings)
        {
            var part = (float)(time - begun) / RingSeconds;
            if (size > 0 && part < 1)
                painter.Draw(Scenery.Ring, at.X, -at.Y, size * (0.3f + 1.4f * Ease.OutQuad(part)), alpha: 1 - part);
        }
        // The first buoy is beside the bow, where narrow windows show it too. The others are further out, beyond the extra column, and only
        // wide windows show them.
        var x = vehicle.MinX * Camera.PictureUnit - Scenery.BuoyDistance(vehicle);
        var bow = -vehicle.Front * Camera.PictureUnit;
        for (var i = 0; i < 3; i++)
        {
            var beat = (float)time * 1.6f + i * 2;
            painter.Draw(Scenery.Buoy, x - i * 380, bow + 90 + i * 640 + 6 * MathF.Sin(beat), 0.85f, 5 * MathF.Sin(beat * 0.7f));
        }
    }

    /// <summary>Draws clouds that pass from the front to the back, so that the airship seems to fly.</summary>
    void DrawClouds(Painter painter)
    {
        var way = seenArea.Height + 600;
        var time = (float)World.Clock.Time;
        for (var i = 0; i < Clouds; i++)
        {
            var x = seenArea.Left + (i * 0.29f + 0.08f) % 1 * seenArea.Width;
            var y = seenArea.Top - 300 + (i * 0.37f * way + time * (70 + i % 3 * 22)) % way;
            painter.Draw(Scenery.CloudBelow, x, y, 0.55f + i % 3 * 0.12f, alpha: 0.5f);
        }
    }
}
