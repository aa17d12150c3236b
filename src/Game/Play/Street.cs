using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>The ground of a level under its vehicle, as far as the window shows it.</summary>
public sealed class Street : Drawn
{
    IReadOnlyList<Placed> pieces = [];
    SeatPanel? panel;
    SKRect laid;

    /// <summary>Lays the ground that suits a vehicle, and the places to wait along its doors.</summary>
    public void Fit(SeatPanel vehicle)
    {
        (panel, laid) = (vehicle, default);
        Get<WaitingArea>()!.Fit(vehicle);
        World.Screen.Background = Scenery.Color(vehicle.Vehicle);
    }

    public override void Draw(Painter painter)
    {
        if (panel == null || World.Find<Camera>() is not { } camera)
            return;
        if (Outgrown(ref laid, camera))
            pieces = Scenery.Ground(panel.Vehicle, laid);
        foreach (var (picture, x, y) in pieces)
            painter.Draw(picture, x, y);
    }

    protected override void OnCreate()
    {
        DrawLayer = -9;
        Owner.Add<WaitingArea>();
    }

    /// <summary>Whether the window shows more than was laid out. Then the area grows, with some room for a camera that is moving.</summary>
    internal static bool Outgrown(ref SKRect laid, Camera camera)
    {
        const float unit = Camera.PictureUnit, room = 200;
        var (at, half) = (camera.Owner.Position * unit, camera.World.View.Size / 2 / camera.Scale * unit);
        var seen = new SKRect(at.X - half.X, -at.Z - half.Y, at.X + half.X, -at.Z + half.Y);
        if (laid.Contains(seen))
            return false;
        laid = SKRect.Inflate(seen, room, room);
        return true;
    }
}
