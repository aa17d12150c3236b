using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Pipes;

/// <summary>
/// The water that floods the canal lock when a stage of the pipe game is solved. It spreads from all fountains in pools, which join and
/// cover the floor.
/// </summary>
sealed class LockFlood : Drawable
{
    const float TileSize = 480, DriftSpeed = 16, FoamWidth = 9;

    readonly PlacedPicture[] ripples = Scenery.Ripples(0);
    readonly List<Vector2> fountains = [];
    Picture flood = null!;
    LockPlan plan;

    /// <summary>Radius at which the pools of water cover the whole floor.</summary>
    float farthest;

    public LockState Lock { get; set; } = null!;
    public PipeState Board { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var now = LockPlan.Of(World, Board);
        if (now != plan)
        {
            plan = now;
            Measure();
        }
        if (Lock.FloodSpread <= 0)
        {
            // The flood is drawn invisibly, so that its picture is prepared in advance.
            painter.Draw(flood, alpha: 0);
            return;
        }
        var canvas = painter.Canvas;
        canvas.Save();
        if (Lock.FloodSpread < 1)
            SpreadPools(canvas);
        painter.Draw(flood);
        var drift = (float)World.Clock.Time * DriftSpeed % TileSize;
        canvas.ClipRect(new(-Harbour.HalfWidth, Harbour.WallEnd, Harbour.HalfWidth, plan.Window.Y));
        foreach (var ripple in ripples)
            for (var y = Harbour.WallEnd - TileSize + drift; y < plan.Window.Y; y += TileSize)
                for (var x = -Harbour.HalfWidth - 40; x < Harbour.HalfWidth; x += TileSize)
                    painter.Draw(ripple.Picture, x + ripple.X, y + ripple.Y, alpha: 0.8f);
        canvas.Restore();
    }

    void Measure()
    {
        flood = Harbour.Flood(plan.Window.Y);
        fountains.Clear();
        for (var cell = 0; cell < Board.Layout.CellCount; cell++)
            if (Board[cell] is { IsPiece: true, Kind: PipeType.End })
            {
                var at = plan.MiddleOf(Board.Layout.PositionOf(cell));
                fountains.Add(new(at.X, plan.BoardMiddleY + at.Y));
            }
        farthest = 0;
        foreach (var x in (ReadOnlySpan<float>)[-Harbour.HalfWidth, 0, Harbour.HalfWidth])
            for (var y = Harbour.WallEnd; y <= plan.Window.Y; y += 100)
                farthest = Math.Max(farthest, fountains.Min(from => Vector2.Distance(from, new(x, y))));
    }

    /// <summary>
    /// Draws a white edge around all pools together. Then clips the canvas, so that the water is drawn only inside the pools.
    /// </summary>
    void SpreadPools(SKCanvas canvas)
    {
        canvas.ClipRect(new(-Harbour.HalfWidth, Harbour.WallEnd, Harbour.HalfWidth, plan.Window.Y));
        using SKPath inner = Pools(0), outer = Pools(FoamWidth);
        canvas.Save();
        canvas.ClipPath(inner, SKClipOperation.Difference, true);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        canvas.DrawPath(outer, paint);
        canvas.Restore();
        canvas.ClipPath(inner, SKClipOperation.Intersect, true);
    }

    SKPath Pools(float wider) => Shape.Path(path =>
    {
        const int points = 240;
        var radius = Lock.FloodSpread * farthest * 1.15f;
        var time = (float)World.Clock.Time;
        foreach (var (number, at) in fountains.Index())
            for (var i = 0; i <= points; i++)
            {
                var angle = i * MathF.Tau / points;
                var (sin, cos) = MathF.SinCos(angle);
                var wave = 1 + 0.05f * MathF.Sin(angle * 5 + number + time * 3) + 0.03f * MathF.Sin(angle * 3 - time * 2);
                var distance = radius * wave + wider;
                var x = at.X + cos * distance;
                var y = at.Y + sin * distance;
                if (i == 0)
                    path.MoveTo(x, y);
                else
                    path.LineTo(x, y);
            }
    });
}
