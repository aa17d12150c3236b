using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Pipes;

/// <summary>
/// The gate of the canal lock with its three bolts, and the pipes that bring water to the bolts. The water opens the bolts.
/// </summary>
sealed class LockGate : Drawable
{
    /// <summary>Distance from the middle of the gate to the brackets of its bolts.</summary>
    const float Bracket = 62;

    /// <summary>Distance from the middle of the gate to the ball at the end of a shut bolt.</summary>
    const float Ball = 92;

    const float TowerX = Harbour.GateHalf + Harbour.Tower / 2;

    static readonly Picture mark = Pipework.Mark(Tone.Blue);

    readonly Picture[] wings = [Harbour.Wing(isLeft: true), Harbour.Wing(isLeft: false)];
    readonly Picture[] towers = [Harbour.TowerOf(-1), Harbour.TowerOf(1)];
    readonly Picture[] bolts =
    [
        Harbour.Bolt(isDrawn: false, toLeft: false), Harbour.Bolt(isDrawn: true, toLeft: false),
        Harbour.Bolt(isDrawn: false, toLeft: true), Harbour.Bolt(isDrawn: true, toLeft: true),
    ];

    readonly Picture[] lamps = [Harbour.Lamp(isDrawn: false), Harbour.Lamp(isDrawn: true)];
    Picture middle = null!, water = null!;
    float foot;

    public LockState Lock { get; set; } = null!;
    public PipeState Board { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        if (LockPlan.Of(World, Board).PipeFoot is var now && now != foot)
            (foot, middle, water) = (now, Harbour.MiddlePipe(now), Harbour.MiddleWater(now));
        if (Lock.Gate > 0)
            DrawOpen(painter);
        else
        {
            DrawWings(painter);
            // The water is drawn invisibly, so that its pictures are prepared in advance.
            painter.Draw(Harbour.Fall, alpha: 0);
            painter.Draw(Harbour.Surge, alpha: 0);
            painter.Draw(water, alpha: 0);
        }
        for (var side = 0; side < 2; side++)
            DrawTower(painter, side);
        // The pipes vanish when the gate opens, because the sea washes over them.
        var left = 1 - Math.Min(1, Lock.Gate * 3);
        painter.Draw(Harbour.CrossPipe, 0, 0, alpha: left);
        painter.Draw(middle, 0, 0, alpha: left);
        if (Lock.Pipe > 0 && left > 0)
            DrawWater(painter, left);
    }

    void DrawWings(Painter painter)
    {
        foreach (var wing in wings)
            painter.Draw(wing);
        for (var i = 0; i < Harbour.Bolts.Length; i++)
            DrawBolt(painter, i, i < Lock.OpenBolts ? 1 : i == Lock.OpenBolts ? Lock.Bolt : 0);
    }

    /// <summary>
    /// Draws a bolt with its brackets. The lowest and the highest bolt open to the right, and the one between them to the left.
    /// </summary>
    void DrawBolt(Painter painter, int number, float drawn)
    {
        var (y, side) = (Harbour.Bolts[number], number == 1 ? 1 : -1);
        painter.Draw(Harbour.Bracket, -Bracket, y);
        painter.Draw(Harbour.Bracket, Bracket, y);
        painter.Draw(bolts[(side > 0 ? 2 : 0) + (drawn > 0.5f ? 1 : 0)], side * (Ball - Harbour.BoltTravel * drawn), y);
        painter.Draw(Harbour.Strap, -Bracket, y);
        painter.Draw(Harbour.Strap, Bracket, y);
    }

    /// <summary>Draws the open gate: its halves slide behind the towers, and the sea comes in.</summary>
    void DrawOpen(Painter painter)
    {
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.ClipRect(new(-Harbour.GateHalf, Harbour.SeaEnd - 8, Harbour.GateHalf, Harbour.WallEnd + 64));
        painter.Draw(Harbour.Fall);
        painter.Draw(wings[0], -Harbour.GateHalf * Lock.Gate);
        painter.Draw(wings[1], Harbour.GateHalf * Lock.Gate);
        canvas.Restore();
        painter.Draw(Harbour.Surge, 0, Harbour.WallEnd + 190 * Lock.Gate, 0.7f + 0.3f * Lock.Gate, alpha: Math.Min(1, Lock.Gate * 3));
    }

    void DrawTower(Painter painter, int side)
    {
        var x = side == 0 ? -TowerX : TowerX;
        painter.Draw(towers[side], x);
        if (Lock.Towers > 0)
        {
            // When a bolt opens, the water in the towers has risen to a little above it.
            var top = Harbour.WallEnd - Math.Min(Lock.Towers, 3) * 58 + 6;
            painter.Draw(Harbour.TowerWater, new SKRect(x - 11, top, x + 11, Harbour.WallEnd));
        }
        for (var i = 0; i < Harbour.Bolts.Length; i++)
            painter.Draw(lamps[i < Lock.OpenBolts || i == Lock.OpenBolts && Lock.Bolt > 0.5f ? 1 : 0], x, Harbour.Bolts[i]);
    }

    void DrawWater(Painter painter, float alpha)
    {
        var (top, bottom) = (Harbour.MiddleTop + 27, foot - 31);
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.ClipRect(new(-60, bottom - (bottom - top) * Lock.Pipe, 60, bottom));
        painter.Draw(water, 0, 0, alpha: alpha);
        for (var i = 0; i < 3; i++)
        {
            var part = ((float)World.Clock.Time * 1.6f + i / 3f) % 1;
            painter.Draw(mark, 0, bottom - (bottom - top) * part, 1, -90, alpha);
        }
        canvas.Restore();
    }
}
