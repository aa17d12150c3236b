using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>The pavement, platform or pier along the doors. It lies over a vehicle's wings, and makes way for the expander.</summary>
public sealed class WaitingArea : Drawn
{
    readonly IReadOnlyList<Placed>[] pieces = [[], []];
    SeatPanel? panel;
    SKRect laid;

    public override void Draw(Painter painter)
    {
        if (panel == null || World.Find<Camera>() is not { } camera)
            return;
        var isNew = Street.Outgrown(ref laid, camera);
        for (var door = 0; door < panel.State.DoorCount; door++)
        {
            if (isNew)
                pieces[door] = Scenery.WaitingArea(panel.Vehicle, door, laid, SeasonAir.Now);
            var aside = door == 0 ? 0 : panel.Expansion * Seats.Cell;
            for (var i = 0; i < pieces[door].Count; i++)
                painter.Draw(pieces[door][i].Picture, pieces[door][i].X - aside, pieces[door][i].Y);
        }
    }

    internal void Fit(SeatPanel vehicle) => (panel, laid) = (vehicle, default);

    protected override void OnCreate() => DrawLayer = -7;
}
