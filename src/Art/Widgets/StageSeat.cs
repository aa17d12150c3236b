using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// A seat in a <see cref="ShortScene"/>, with the passengers who sit down on it. The seat faces the player and is drawn around the middle
/// of its cells.
/// </summary>
public sealed class StageSeat
{
    const int Facing = 2;

    readonly SeatShape shape;
    readonly Picture shadow, body;
    readonly Picture[] people;
    readonly Picture? legs;
    readonly SKPoint offset;

    public StageSeat(SeatShape shape, Tone tone, SeatKind kind = SeatKind.Plain, int look = 0, bool hasSymbol = false)
    {
        this.shape = shape;
        shadow = Seats.Shadow(shape, Facing);
        body = Seats.Body(shape, Facing, tone, kind, hasSymbol);
        people = [.. Enumerable.Range(look, shape.Capacity())
            .Select(number => People.Of(Look.Of(number), tone, Facing, Pose.Sit, hasSymbol))];
        legs = shape == SeatShape.FirstClass ? People.FeetUp(Facing) : null;
        var bounds = Seats.CellBounds(shape, Facing);
        offset = new(-bounds.MidX, -bounds.MidY);
    }

    /// <param name="first">How far the first passenger has sat down, from 0 (not there yet) to 1 (seated). The next two values are those of
    /// the second and the third passenger.</param>
    public void Draw(Painter painter, float x, float y, float first = 0, float second = 0, float third = 0, float alpha = 1)
    {
        painter.Draw(shadow, x + offset.X, y + offset.Y, alpha: alpha);
        painter.Draw(body, x + offset.X, y + offset.Y, alpha: alpha);
        ReadOnlySpan<float> arrived = [first, second, third];
        for (var place = 0; place < people.Length && place < arrived.Length; place++)
        {
            var at = Seats.Middle(shape, Facing, place);
            var left = 1 - arrived[place];
            if (left >= 1)
                continue;
            at.Offset(x + offset.X, y + offset.Y - left * left * 120);
            if (legs != null)
                painter.Draw(legs, at.X, at.Y, 1 - left, alpha: (1 - left) * alpha);
            painter.Draw(people[place], at.X, at.Y, alpha: (1 - left) * alpha);
        }
    }
}
