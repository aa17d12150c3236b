using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>
/// A thought bubble that shows which seat a driver or an elderly passenger needs, since they only take seats of their own kind. Only the
/// first driver and the first elderly passenger that a player meets have a bubble, until they sit.
/// </summary>
public sealed class SeatWish : Drawable
{
    static readonly Picture besideBubble = WidgetPictures.Speech(142, 122, Tail.Right), aboveBubble = WidgetPictures.Speech(122, 142);

    Picture seat = null!, extra = null!;

    public Customer Customer { get; internal set; } = null!;

    public override void Draw(Painter painter)
    {
        if (Customer.Seat != null || Customer.IsOutOfSight)
            return;
        var bob = 5 * MathF.Sin((float)World.Clock.Time * 5);
        // In the line, the bubble is beside the passenger, over the vehicle's wall. During the walk it's above them, as it could leave the
        // window at the side.
        if (Customer.Pose != Pose.Stand)
        {
            DrawAt(painter, aboveBubble, 0, -174 + bob, new(0, -15), 1);
            return;
        }
        // The nearer the passenger stands to the wall, the smaller the bubble is. Otherwise it would cover the floor with the seats.
        var size = 0.9f + 0.6f * (Customer.Owner.LocalPosition.X - CustomerControl.instance!.Slot(0, 0).X);
        DrawAt(painter, besideBubble, -37 - 71 * size, -34 + bob, new(-15, 0), size);
    }

    protected override void OnCreate()
    {
        DrawLayer = 1;
        seat = Seats.Body(SeatShape.Single, 2, SeatLook.ToneOf(Customer.colorNumber));
        extra = Customer.sofer ? Seats.SteeringWheel : Seats.ElderlyRail;
    }

    void DrawAt(Painter painter, Picture bubble, float x, float y, Vector2 middle, float size)
    {
        painter.Draw(bubble, x, y, size);
        (x, y) = (x + middle.X * size, y + middle.Y * size);
        painter.Draw(seat, x, y, 0.6f * size);
        painter.Draw(extra, x, y + (Customer.sofer ? 18 * size : 0), 0.6f * size);
    }
}
