using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Draws the lines of letters as if written with an oval pen. The pen is wider than high, so horizontal lines become thinner than vertical
/// ones. Each smooth piece of a line becomes one closed outline. All outlines run in the same direction, so that there are no gaps where
/// they overlap.
/// </summary>
sealed class Pen(SKPathBuilder outline, float halfStem, float halfBar, float thicker = 0)
{
    const float Blunt = 0.6f, Round = 1;
    const float MinThickness = 0.6f, TaperLength = 190;

    readonly List<(SKPoint At, SKPoint Way)> line = [];
    float startCap = Blunt;

    /// <summary>Whether the next line is thinner at its start or its end, like the arch of an "n" where it leaves the stem.</summary>
    public bool ThinStart, ThinEnd;

    public void Start(SKPoint at)
    {
        line.Clear();
        line.Add((at, default));
    }

    public void LineTo(SKPoint to)
    {
        var from = line[^1].At;
        Add(to, Unit(to - from), from);
    }

    public void CurveTo(SKPoint c1, SKPoint c2, SKPoint to)
    {
        const int steps = 12;
        var from = line[^1].At;
        for (var i = 1; i <= steps; i++)
        {
            var t = i / (float)steps;
            var u = 1 - t;
            var at = Sum(from, u * u * u, c1, 3 * u * u * t, c2, 3 * u * t * t, to, t * t * t);
            var way = Unit(Sum(c1 - from, u * u, c2 - c1, 2 * u * t, to - c2, t * t, default, 0));
            if (i == 1)
                Corner(Unit(c1 - from));
            line.Add((at, way));
        }
    }

    public void Dot(SKPoint at)
    {
        var radius = halfStem + thicker;
        outline.AddOval(new(at.X - radius, at.Y - radius, at.X + radius, at.Y + radius), SKPathDirection.CounterClockwise);
    }

    /// <summary>Ends the line. The part since its last corner gets a blunt end.</summary>
    public void End() => Close(Blunt, ThinEnd);

    void Add(SKPoint to, SKPoint way, SKPoint from)
    {
        const int pieces = 8;
        Corner(way);
        // The thickness of a thin end changes along the line, so points are needed in between.
        if ((line.Count == 1 && ThinStart) || ThinEnd)
            for (var i = 1; i < pieces; i++)
            {
                var part = i / (float)pieces;
                line.Add((Sum(from, 1 - part, to, part, default, 0, default, 0), way));
            }
        line.Add((to, way));
    }

    /// <summary>
    /// Begins a new outline where the line has a corner. Corners between a horizontal and a vertical line get blunt ends, all others round
    /// ones.
    /// </summary>
    void Corner(SKPoint way)
    {
        var (at, before) = line[^1];
        var cosineOfTurn = before.X * way.X + before.Y * way.Y;
        if (line.Count > 1 && cosineOfTurn < 0.95f)
        {
            var areBothUprightOrLevel = MathF.Abs(before.X * before.Y) + MathF.Abs(way.X * way.Y) < 0.02f;
            var cap = areBothUprightOrLevel ? Blunt : Round;
            Close(cap, false);
            ThinStart = false;
            startCap = cap;
            line.Clear();
            line.Add((at, way));
        }
        else if (line.Count == 1)
            line[0] = (at, way);
    }

    void Close(float endCap, bool thinEnd)
    {
        if (line.Count < 2)
            return;

        var length = 0f;
        var lengths = new float[line.Count];
        for (var i = 1; i < line.Count; i++)
        {
            length += SKPoint.Distance(line[i - 1].At, line[i].At);
            lengths[i] = length;
        }

        var left = new List<SKPoint>();
        var right = new List<SKPoint>();
        SKPoint oval = default, first = default;
        for (var i = 0; i < line.Count; i++)
        {
            var sizeFromStart = ThinStart ? ThicknessAt(lengths[i]) : 1;
            var sizeFromEnd = thinEnd ? ThicknessAt(length - lengths[i]) : 1;
            var size = Math.Min(sizeFromStart, sizeFromEnd);
            oval = new(halfStem * size + thicker, halfBar * size + thicker);
            if (i == 0)
                first = oval;
            var side = Side(line[i].Way, oval);
            left.Add(line[i].At + side);
            right.Add(line[i].At - side);
        }

        outline.MoveTo(left[0]);
        foreach (var point in left)
            outline.LineTo(point);
        Cap(line[^1].At, line[^1].Way, left[^1] - line[^1].At, oval, endCap);
        for (var i = right.Count - 1; i >= 0; i--)
            outline.LineTo(right[i]);
        Cap(line[0].At, new(-line[0].Way.X, -line[0].Way.Y), right[0] - line[0].At, first, startCap);
        outline.Close();
        startCap = Blunt;
    }

    static float ThicknessAt(float length)
    {
        var t = Math.Min(length / TaperLength, 1);
        return MinThickness + (1 - MinThickness) * t * t * (3 - 2 * t);
    }

    /// <summary>
    /// The offset from the middle of a line to its edge. The edge is where a line in the direction <paramref name="way"/> touches the pen's
    /// oval.
    /// </summary>
    static SKPoint Side(SKPoint way, SKPoint oval)
    {
        var (x, y) = (-way.Y * oval.X, way.X * oval.Y);
        var reach = 1 / MathF.Sqrt(x * x + y * y);
        return new(x * oval.X * reach, y * oval.Y * reach);
    }

    /// <summary>
    /// Draws the end of a line, which is half of the pen's oval. The lower <paramref name="roundness"/> is, the more the end looks like a
    /// box. Lines that are thicker than usual get rounder ends.
    /// </summary>
    void Cap(SKPoint at, SKPoint way, SKPoint side, SKPoint oval, float roundness)
    {
        const int steps = 14;
        roundness += (1 - roundness) * thicker / (thicker + halfBar);
        var reach = 1 / MathF.Sqrt(way.X * way.X / (oval.X * oval.X) + way.Y * way.Y / (oval.Y * oval.Y));
        for (var i = 1; i < steps; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / steps);
            var across = MathF.CopySign(MathF.Pow(MathF.Abs(cos), roundness), cos);
            var along = MathF.Pow(sin, roundness) * reach;
            outline.LineTo(at.X + side.X * across + way.X * along, at.Y + side.Y * across + way.Y * along);
        }
    }

    static SKPoint Unit(SKPoint v)
    {
        var length = v.Length;
        return length == 0 ? new(1, 0) : new(v.X / length, v.Y / length);
    }

    static SKPoint Sum(SKPoint a, float ka, SKPoint b, float kb, SKPoint c, float kc, SKPoint d, float kd)
        => new(a.X * ka + b.X * kb + c.X * kc + d.X * kd, a.Y * ka + b.Y * kb + c.Y * kc + d.Y * kd);
}
