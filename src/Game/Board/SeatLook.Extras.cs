using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Board;

// Locks, ice, zippers, rockets and other things that make a seat special.
partial class SeatLook
{
    static readonly SKColor iceBlue = new(0xFF1D6DB5);

    Picture? ice, countPicture, rockets, zipper, outline, bench;
    int firstCount, shownCount = -1;
    float lockTurn, lockBreak = 1, countSwell, zipperOpening;
    bool isRising;

    /// <summary>Rattles the lock, which stays shut.</summary>
    public void ShakeLock() => new Tween(this, 0.45, null, t => lockTurn = 22 * (1 - t) * MathF.Sin(t * 5 * MathF.PI)).Ease(Ease.Linear);

    /// <summary>Breaks the lock, which falls apart.</summary>
    public void BreakLock()
    {
        new Tween(this, 0.3, null, t => lockBreak = t).Ease(Ease.Linear).OnEnd(() =>
            Burst.Throw(Seat.Panel.Owner, Seat.Owner.LocalPosition, Pieces.Metal, 3, 2.4f));
        lockBreak = 0;
    }

    /// <summary>
    /// Shows that one more passenger has sat down: the number on the ice wobbles or, once enough have sat down, the ice breaks.
    /// </summary>
    public void Thaw(int left)
    {
        if (left > 0)
        {
            new Tween(this, 0.3, null, t => countSwell = 0.35f * (1 - t) * MathF.Sin(t * 2.5f * MathF.PI)).Ease(Ease.Linear);
            return;
        }
        Burst.Puff(Seat.Panel.Owner, Seat.Owner.LocalPosition, 6, 0.7f);
        var bounds = CellBoundsOf(Seat.State);
        var pieceCount = 12 * Seat.State.Shape.CellCount();
        Burst.Throw(Seat.Panel.Owner, Seat.Owner.LocalPosition, Pieces.Ice, pieceCount, 1.8f, 0.9, new(bounds.Width, bounds.Height));
        Seat.Bounce(0.12f);
    }

    public void Unzip(double seconds)
    {
        var wait = Seat.Panel.State.Times.ZipperStart;
        new Tween(this, seconds - wait, null, t => zipperOpening = t).Delay(wait).Ease(Ease.InOutSine);
    }

    public void Ignite() => Burst.Puff(Seat.Panel.Owner, Seat.Owner.LocalPosition, 12, 1.3f, 0.9);

    /// <summary>
    /// The drawing layer of a seat that rests on its cells. While the player chooses a seat for a booster, the scene is darkened, and the
    /// marked seats are drawn in front of the darkness.
    /// </summary>
    public int RestingLayer => outline == null ? 0 : BoosterAim.LitLayer;

    /// <summary>Shows or hides a pulsing outline, which marks the seat as one on which the player can use a booster.</summary>
    public void ShowOutline(bool isOn)
    {
        var isResting = DrawLayer == RestingLayer;
        outline = isOn ? Seats.Outline(Seat.State.Shape, Seat.State.Facing, SKColors.White) : null;
        if (isResting)
            DrawLayer = RestingLayer; // The outline decides which layer that is.
    }

    /// <summary>Makes the seat visible, because it comes up through an open hatch.</summary>
    public void Rise() => isRising = true;

    /// <summary>Whether the seat is visible. Under a closed hatch, it isn't.</summary>
    public bool IsSeen => isRising || !Seat.isHidden;

    void ChooseExtras(in BoardSeat seat)
    {
        rockets = seat.Is(SeatMarks.Rocket) ? Seats.Rockets(seat.Shape, seat.Facing) : null;
        zipper = null;
        if (!seat.Is(SeatMarks.Painting))
            bench = Seat.seatAltOn ? Seats.Bench(seat.Shape, seat.Facing) : null;
    }

    /// <summary>Draws the seat's base, if it has one. A brush that sweeps over the seat removes the base as it passes.</summary>
    void DrawBench(Painter painter, in BoardSeat seat)
    {
        if (bench == null)
            return;
        if (newCoat != null)
            ClipToPart(painter, seat, isPainted: false);
        painter.Draw(bench, anchor.X, anchor.Y);
        if (newCoat != null)
            painter.Canvas.Restore();
    }

    void DrawBehind(Painter painter, in BoardSeat seat)
    {
        if (seat.Color == CustomerF.Elderly)
            painter.Draw(Seats.ElderlyRail);
        if (seat.Color == CustomerF.Driver)
            painter.Draw(Seats.FarBolts);
        if (seat.Color == CustomerF.Driver && seat.Facing == 0)
            painter.Draw(Seats.SteeringWheel, 0, -46);
    }

    void DrawExtras(Painter painter, in BoardSeat seat)
    {
        if (rockets != null)
            painter.Draw(rockets, anchor.X, anchor.Y);
        if (seat.Is(SeatMarks.Launched))
            DrawFlames(painter, seat);
        if (seat.Is(SeatMarks.Zipper))
            DrawZipper(painter, seat);
        if (seat.Color == CustomerF.Driver)
            painter.Draw(Seats.NearBolts);
        if (seat.Color == CustomerF.Driver && seat.Facing != 0)
            painter.Draw(Seats.SteeringWheel, seat.Facing switch { 1 => 34, 3 => -34, _ => 0 }, seat.Facing == 2 ? 30 : 8);
        var (x, y, size) = PlaceOfBadge(seat);
        if (seat.Is(SeatMarks.Locked))
            painter.Draw(Seats.Lock, x, y, size, lockTurn);
        else if (lockBreak < 1)
            painter.Draw(Seats.Lock, x, y - 30 * lockBreak, size + 0.3f * lockBreak, 25 * lockBreak);
        if (seat.IceCount > 0)
            DrawIce(painter, seat);
    }

    void DrawIce(Painter painter, in BoardSeat seat)
    {
        if (shownCount != seat.IceCount)
        {
            shownCount = seat.IceCount;
            firstCount = Math.Max(firstCount, seat.IceCount);
            var cracks = firstCount == 1 ? 1 : (firstCount - seat.IceCount) * 3 / (firstCount - 1);
            ice = Seats.Ice(seat.Shape, seat.Facing, cracks);
            countPicture = Numbers.Of(seat.IceCount, 84, iceBlue);
        }
        painter.Draw(ice!, anchor.X, anchor.Y);
        var (x, y, size) = PlaceOfBadge(seat);
        painter.Draw(countPicture!, x, y, size + countSwell);
    }

    /// <summary>
    /// Returns position and size of the seat's lock or of the number on its ice. They are in the middle, unless they would cover the
    /// colour's symbol there.
    /// </summary>
    (float X, float Y, float Size) PlaceOfBadge(in BoardSeat seat)
    {
        var hasSymbolInMiddle = Seat.Panel.HasSymbols && seat.Shape is SeatShape.Single or SeatShape.Triple;
        return hasSymbolInMiddle ? (36, 30, 0.7f) : (0, -4, 1);
    }

    void DrawZipper(Painter painter, in BoardSeat seat)
    {
        if (zipper == null || seat.Is(SeatMarks.Unzipping))
            zipper = Seats.Zipper(seat.Facing, MathF.Round(zipperOpening * 12) / 12);
        painter.Draw(zipper, anchor.X, anchor.Y);
    }

    void DrawFlames(Painter painter, in BoardSeat seat)
    {
        var bounds = Seats.CellBounds(seat.Shape, seat.Facing);
        var flicker = 1.1f + 0.25f * MathF.Sin((float)World.Clock.Time * 60);
        var y = bounds.MidY + 58 + anchor.Y;
        painter.Draw(Pieces.Flame, bounds.Left + 22 + anchor.X, y, flicker);
        painter.Draw(Pieces.Flame, bounds.Right - 22 + anchor.X, y, flicker);
    }
}
