using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>Shows two things while a seat is dragged: an outline where it was picked up, and the cells on which it would land.</summary>
public sealed class Seat_highlight : Drawable
{
    Picture? outline, target;
    Vector2 anchor, landing;

    public void OpenHighLight(Seat seat)
    {
        var shape = seat.State.Shape;
        var bounds = Seats.CellBounds(shape, seat.turnNumber);
        outline = Seats.Outline(shape, seat.turnNumber, SKColors.White.WithAlpha(150));
        target = Floors.Target(bounds.Width, bounds.Height, true);
        anchor = Camera.ToPicture(-seat.MiddleOffset);
        Owner.Position = seat.Owner.Position with { Y = 0 };
        landing = default;
    }

    /// <summary>Marks the cells on which the seat would land, given their middle in the world.</summary>
    public void ShowTarget(Vector3 middle)
    {
        var away = middle - Owner.Position;
        landing = Camera.ToPicture(new Vector2(away.X, away.Z));
    }

    public override void Draw(Painter painter)
    {
        if (Manager.instance is not { selectedSeat: not null })
            return;
        painter.Draw(outline!, anchor.X, anchor.Y);
        painter.Draw(target!, landing.X, landing.Y);
    }

    protected override void OnCreate() => DrawLayer = -2;
}
