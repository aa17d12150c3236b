using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>
/// Drivers and elderly passengers only take seats of their own kind. The first of each that a player meets thinks of his until he sits.
/// </summary>
public sealed class SeatWish : Drawn
{
    static readonly Picture beside = WidgetPictures.Speech(142, 122, Tail.Right), above = WidgetPictures.Speech(122, 142);

    Picture seat = null!, extra = null!;

    public Customer Customer { get; internal set; } = null!;

    public override void Draw(Painter painter)
    {
        if (Customer.Seat != null || Customer.IsOutOfSight)
            return;
        // In the line it lies over the vehicle's wall; on the way it would leave the picture there.
        var (bubble, x, y, middle) = Customer.Pose == Pose.Stand ? (beside, -108, -34, new Vector2(-15, 0))
            : (above, 0, -174, new Vector2(0, -15));
        var bob = 5 * MathF.Sin((float)World.Clock.Time * 5);
        const float size = 0.6f;
        painter.Draw(bubble, x, y + bob);
        painter.Draw(seat, x + middle.X, y + middle.Y + bob, size);
        painter.Draw(extra, x + middle.X, y + middle.Y + bob + (Customer.sofer ? 18 : 0), size);
    }

    protected override void OnCreate()
    {
        DrawLayer = 1;
        seat = Seats.Body(SeatShape.Single, 2, SeatLook.ToneOf(Customer.colorNumber));
        extra = Customer.sofer ? Seats.Wheel : Seats.Rail;
    }
}
