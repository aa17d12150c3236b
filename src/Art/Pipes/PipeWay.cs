using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// The path of the water through one cell of the pipe game, from the side where it enters to the side where it leaves. If <see cref="To"/>
/// is null, the path ends in the middle of the cell.
/// </summary>
public readonly record struct PipeWay(PipeSide From, PipeSide? To)
{
    const float HalfCell = Pipework.CellSize / 2;

    public float Length => To == null ? HalfCell
        : IsStraight ? HalfCell * 2
        : HalfCell * MathF.PI / 2;

    public bool IsStraight => To is not { } to || to == From.Opposite();

    /// <summary>Returns a point on the water's path, and the direction of the water there in degrees clockwise from right.</summary>
    /// <param name="progress">How far the point is along the path, from 0 (start) to 1 (end).</param>
    /// <param name="aside">Distance of the point from the middle of the pipe. Positive values are on the right, seen in the direction of
    /// the water.</param>
    public (float X, float Y, float Turn) At(float progress, float aside = 0)
    {
        // First, the point is calculated as if the water came in on the left. At the end, it is turned to the actual side.
        var x = progress * Length - HalfCell;
        var y = aside;
        var turn = 0f;
        if (!IsStraight)
        {
            // 1 if the water bends to its right, and -1 if it bends to its left.
            var right = To == From.Turn(3) ? 1 : -1;
            var (sin, cos) = MathF.SinCos(progress * MathF.PI / 2);
            var radius = HalfCell - aside * right;
            x = sin * radius - HalfCell;
            y = right * (HalfCell - cos * radius);
            turn = right * progress * 90;
        }
        var (atX, atY) = From switch
        {
            PipeSide.Left => (x, y),
            PipeSide.Up => (-y, x),
            PipeSide.Right => (-x, -y),
            _ => (y, -x),
        };
        return (atX, atY, turn + (int)From.Turn(1) * 90);
    }

    /// <summary>
    /// The part of the pipe between two points of the path. Where this part begins or ends inside the cell, its edge bulges in the
    /// direction of the water.
    /// </summary>
    public SKPath Part(float from, float to, float bulge)
    {
        const float half = Pipework.GlassWidth / 2;
        const int steps = 6;
        var way = this;
        return Shape.Path(path =>
        {
            for (var i = -steps; i <= steps; i++)
                Add(to, i, isFirst: i == -steps);
            for (var i = 1; i < steps; i++)
                Add(to + (from - to) * i / steps, steps, isAlongGlass: true);
            for (var i = steps; i >= -steps; i--)
                Add(from, i);
            for (var i = 1; i < steps; i++)
                Add(from + (to - from) * i / steps, -steps, isAlongGlass: true);
            path.Close();

            void Add(float progress, int side, bool isFirst = false, bool isAlongGlass = false)
            {
                var aside = side / (float)steps;
                var bulges = !isAlongGlass && progress is > 0 and < 1;
                var ahead = bulges ? bulge * (1 - aside * aside) / way.Length : 0;
                var (x, y, _) = way.At(progress + ahead, aside * half);
                if (isFirst)
                    path.MoveTo(x, y);
                else
                    path.LineTo(x, y);
            }
        });
    }
}
