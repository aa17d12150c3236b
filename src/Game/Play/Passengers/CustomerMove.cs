using System.Numerics;
using CoachHop.Board;

namespace CoachHop.Game.Play;

/// <summary>A passenger's way from the first place of a line, over the cells of the vehicle, to a seat.</summary>
sealed class CustomerMove
{
    /// <summary>
    /// Passengers cut corners: they leave the straight way this far before a corner, and return to it this far behind it. In units of the
    /// floor.
    /// </summary>
    const float CornerRadius = 0.3f;

    /// <summary>The length of one step, in units of the floor.</summary>
    const float StepLength = 0.42f;

    readonly Vector2[] points;
    readonly double begin, seconds;
    readonly float length;

    /// <param name="vehicle">The vehicle through which the passenger walks.</param>
    /// <param name="head">The passenger's position at the beginning.</param>
    /// <param name="cells">The cells from the door to the seat.</param>
    /// <param name="begin">When the passenger sets off, in the board's time.</param>
    /// <param name="seconds">How long the passenger walks.</param>
    /// <param name="jump">The length of the last part of the way, which the passenger jumps instead of walking.</param>
    public CustomerMove(Vehicle vehicle, Vector2 head, ReadOnlySpan<byte> cells, double begin, double seconds, double jump)
    {
        points = new Vector2[cells.Length + 1];
        points[0] = head;
        for (var i = 0; i < cells.Length; i++)
        {
            points[i + 1] = vehicle.Centre(cells[i]);
            length += (points[i + 1] - points[i]).Length();
        }
        length -= (float)jump;
        (this.begin, this.seconds) = (begin, seconds);
    }

    /// <summary>Position of the passenger at a time, the direction of walking, and the number of steps so far.</summary>
    public (Vector2 At, Vector2 Heading, float Steps) At(double time)
    {
        var walked = length * (float)Math.Clamp((time - begin) / seconds, 0, 1);
        var behind = PointAt(walked - CornerRadius);
        var ahead = PointAt(walked + CornerRadius);
        var at = walked < CornerRadius ? PointAt(walked) : (behind + ahead) / 2;
        return (at, ahead - behind, walked / StepLength);
    }

    Vector2 PointAt(float distance)
    {
        distance = Math.Max(distance, 0);
        for (var i = 1; i < points.Length; i++)
        {
            var part = (points[i] - points[i - 1]).Length();
            if (distance <= part || i == points.Length - 1)
                return Vector2.Lerp(points[i - 1], points[i], part > 0 ? Math.Min(1, distance / part) : 1);
            distance -= part;
        }
        return points[0];
    }
}
