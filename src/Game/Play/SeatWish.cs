using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>
/// Drivers and elderly passengers only take seats of their own kind. The first of each that a player meets thinks of his until he sits.
/// </summary>
public sealed class SeatWish : Drawn
{
    static readonly Picture bubble = Widgets.Speech(142, 122, Tail.Right);

    Picture seat = null!, extra = null!;

    public Customer Customer { get; internal set; } = null!;

    public override void Draw(Painter painter)
    {
        if (Customer.Seat != null || Customer.IsOutOfSight)
            return;
        const float x = -108, size = 0.6f;
        var y = -34 + 5 * MathF.Sin((float)World.Clock.Time * 5);
        painter.Draw(bubble, x, y);
        painter.Draw(seat, x - 15, y, size);
        painter.Draw(extra, x - 15, Customer.sofer ? y + 18 : y, size);
    }

    protected override void OnCreate()
    {
        DrawLayer = 1;
        seat = Seats.Body(SeatShape.Single, 2, SeatLook.ToneOf(Customer.colorNumber));
        extra = Customer.sofer ? Seats.Wheel : Seats.Rail;
    }
}
