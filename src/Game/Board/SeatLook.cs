using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

/// <summary>
/// Draws a seat with its passengers: first the parts of the seat behind them, then the passengers from the farthest to the nearest, and
/// then the parts in front of them.
/// </summary>
public sealed partial class SeatLook : Drawable
{
    Picture shadow = null!;
    (int Color, SeatMarks Marks, bool Signs) drawnFor;
    Vector2 anchor;

    public Seat Seat { get; internal set; } = null!;

    /// <summary>Returns the colours in which a seat or a passenger with this colour number is drawn.</summary>
    public static Tone ToneOf(int color) => color switch
    {
        CustomerF.Driver => Tone.Navy,
        CustomerF.Elderly => Tone.Teal,
        _ => Tone.Of((SeatColorEnum)color),
    };

    public override void Draw(Painter painter)
    {
        ref readonly var seat = ref Seat.State;
        if (!IsSeen)
            return;
        ChoosePictures(seat);
        painter.DrawShadow(shadow, anchor.X, anchor.Y);
        DrawBench(painter, seat);
        if (outline != null)
            painter.Draw(outline, anchor.X, anchor.Y, 1 + 0.04f * MathF.Sin((float)World.Clock.Time * 8));
        DrawSeat(painter, seat, before: false);
        DrawBehind(painter, seat);
        DrawRiders(painter, above: false);
        DrawSeat(painter, seat, before: true);
        if (Seat.fourSeater)
            DrawRiders(painter, above: false, near: true);
        DrawExtras(painter, seat);
        DrawScreen(painter);
        DrawRiders(painter, above: true);
        DrawBrush(painter, seat);
    }

    /// <summary>
    /// Draws some of the passengers. Those who jump high above the seat are drawn last, because they cover its backrests. The near row of a
    /// seat for four also covers the backrests, since its passengers face the viewer.
    /// </summary>
    void DrawRiders(Painter painter, bool above, bool near = false)
    {
        const float high = 0.5f, sway = 1.3f;
        var lean = Seat.Owner.LocalAngles.Z;
        foreach (var rider in Seat.Riders)
        {
            var at = rider.Owner.LocalPosition;
            var isHigh = at.Y > high;
            if (isHigh != above)
                continue;
            if (!above && IsInNearRow(rider) != near)
                continue;
            var seen = Camera.ToPicture(at);
            seen.Y += Seat.BackwardLean * sway;
            if (rider.HasLanded)
                DrawLegs(painter, seen.X, seen.Y, -lean);
            rider.Look.DrawOn(painter, seen.X, seen.Y, -lean);
        }
    }

    bool IsInNearRow(Customer rider) => Seat.fourSeater && rider.SeatFacing == 2;

    void ChoosePictures(in BoardSeat seat)
    {
        var wanted = (seat.Color, seat.Marks, Seat.Panel.HasSymbols);
        if (coat != null && wanted == drawnFor)
            return;
        drawnFor = wanted;
        var kind = seat.Is(SeatMarks.Grey) ? SeatKind.Bolted
            : seat.Color < 0 ? SeatKind.Glass
            : SeatKind.Plain;
        coat = ChooseCoat(seat, kind);
        newCoat = seat.Is(SeatMarks.Painting) ? ChooseCoat(seat, SeatKind.Plain) : null;
        shadow = Seats.Shadow(seat.Shape, seat.Facing);
        anchor = Camera.ToPicture(-Seat.MiddleOffset);
        ChooseExtras(seat);
    }
}
