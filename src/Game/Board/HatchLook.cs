using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Board;

/// <summary>
/// Draws a hatch in the vehicle's floor: the frame and the pit, a lid of two steel halves, and a counter for each colour of passengers that
/// the hatch waits for. The object's origin is the middle of the hatch's front left cell.
/// </summary>
public sealed class HatchLook : Drawable
{
    Picture pit = null!, left = null!, right = null!;
    Counter[] counters = [];
    float lidOpening, floorClosing, counterShrink;

    public SeatPanel Panel { get; internal set; } = null!;
    public int Columns { get; internal set; }
    public int Rows { get; internal set; }

    /// <summary>
    /// How many passengers of each colour have to sit down before the hatch opens. These are the numbers at the start of the level.
    /// </summary>
    public (int Color, int Count)[] Counts { get; internal set; } = [];

    /// <summary>Returns the position in the world of the hatch's counter for a colour.</summary>
    public Vector3 CounterPosition(int color) => Owner.ToWorld(Find(color)?.Position ?? default);

    public void ShowCount(int color, int count)
    {
        if (Find(color) is not { } counter)
            return;
        counter.Number = NumberOf(color, count);
        new Tween(this, 0.25, null, t => counter.Swell = 0.4f * MathF.Sin(t * MathF.PI)).Ease(Ease.Linear);
    }

    /// <summary>Makes the hatch's counters swell, burst into sparks and vanish.</summary>
    public void HideCounters(double end)
    {
        const double shrinkSeconds = 0.37;
        new Tween(this, shrinkSeconds, null, t => counterShrink = t).Delay(end - shrinkSeconds).Ease(Ease.InBack);
        Tween.Call(end - 0.21, ThrowSparks, this);

        void ThrowSparks()
        {
            foreach (var counter in counters)
                Burst.ThrowSparks(Owner, counter.Position, SeatLook.ToneOf(counter.Color));
        }
    }

    public void OpenLid(double delay, double seconds) =>
        new Tween(this, seconds, null, t => lidOpening = t).Delay(delay).Ease(Ease.InOutQuad);

    /// <summary>Closes the vehicle's floor over the pit, under the seats that are rising out of it.</summary>
    public void CloseFloor(double delay, double seconds) =>
        new Tween(this, seconds, null, t => floorClosing = t).Delay(delay).Ease(Ease.Linear).OnEnd(() => IsEnabled = false);

    public override void Draw(Painter painter)
    {
        painter.Draw(pit, 0, 0, 1, 0, 1 - floorClosing);
        if (lidOpening < 1)
            DrawLid(painter);
        foreach (var counter in counters)
        {
            var size = (1 - counterShrink) * (1 + counter.Swell);
            if (size <= 0.02f)
                continue;
            painter.Draw(counter.Plate, counter.PicturePosition.X, counter.PicturePosition.Y, size);
            painter.Draw(counter.Number, counter.PicturePosition.X + 22 * size, counter.PicturePosition.Y - 4 * size, size);
        }
    }

    protected override void OnCreate()
    {
        DrawLayer = -1;
        pit = Floors.Pit(Columns, Rows);
        (left, right) = (Floors.HatchHalf(Columns, Rows, true), Floors.HatchHalf(Columns, Rows, false));
        counters = [.. Counts.Select((wanted, i) => new Counter
        {
            Color = wanted.Color,
            PicturePosition = PicturePositionOf(i),
            Plate = Floors.CounterPlate(SeatLook.ToneOf(wanted.Color), Panel.HasSymbols),
            Number = NumberOf(wanted.Color, wanted.Count),
        })];
    }

    /// <summary>
    /// Returns the position of a counter. A single counter is in the middle of the hatch. Two are side by side or, if the hatch is only one
    /// cell wide, one below the other.
    /// </summary>
    Vector2 PicturePositionOf(int number)
    {
        var middle = new Vector2(Columns - 1, Rows - 1) * Seats.CellSize / 2;
        if (Counts.Length < 2)
            return middle;
        var apart = Columns > 1 ? new Vector2(72, 0) : new(0, 56);
        return number == 0 ? middle - apart : middle + apart;
    }

    /// <summary>Draws the two halves of the lid. When the hatch opens, they slide apart into the frame.</summary>
    void DrawLid(Painter painter)
    {
        if (lidOpening <= 0)
        {
            painter.Draw(left);
            painter.Draw(right);
            return;
        }
        var box = SKRect.Create(-Seats.CellSize / 2, -Seats.CellSize / 2, Columns * Seats.CellSize, Rows * Seats.CellSize);
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.ClipRect(SKRect.Inflate(box, -17, -17), SKClipOperation.Intersect, true);
        painter.Draw(left, -lidOpening * box.Width / 2);
        painter.Draw(right, lidOpening * box.Width / 2);
        canvas.Restore();
    }

    Counter? Find(int color) => Array.Find(counters, counter => counter.Color == color);

    static Picture NumberOf(int color, int count) => Numbers.Of(count, 60, SeatLook.ToneOf(color).Deep);

    sealed class Counter
    {
        public int Color;
        public Vector2 PicturePosition;
        public Picture Plate = null!, Number = null!;
        public float Swell;

        /// <summary>The counter's position on the floor, relative to the hatch.</summary>
        public Vector3 Position => new(PicturePosition.X / Camera.PictureUnit, 0, -PicturePosition.Y / Camera.PictureUnit);
    }
}
