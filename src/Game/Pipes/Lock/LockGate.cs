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
    const float BracketX = 62;

    /// <summary>Distance from the middle of the gate to the ball at the end of a shut bolt.</summary>
    const float BallX = 92;

    const float TowerX = Harbour.GateHalfWidth + Harbour.TowerWidth / 2;

    static readonly Picture mark = Pipework.FlowMark(Tone.Blue);

    readonly Picture[] gateLeaves = [Harbour.GateLeaf(isLeft: true), Harbour.GateLeaf(isLeft: false)];
    readonly Picture[] towers = [Harbour.GateTower(-1), Harbour.GateTower(1)];
    readonly Picture[] bolts =
    [
        Harbour.Bolt(isDrawn: false, toLeft: false), Harbour.Bolt(isDrawn: true, toLeft: false),
        Harbour.Bolt(isDrawn: false, toLeft: true), Harbour.Bolt(isDrawn: true, toLeft: true),
    ];

    readonly Picture[] lamps = [Harbour.Lamp(isDrawn: false), Harbour.Lamp(isDrawn: true)];
    Picture middlePipe = null!, water = null!;
    float foot;

    public LockState Lock { get; set; } = null!;
    public PipeState Board { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var nowFoot = LockPlan.Of(World, Board).PipeFoot;
        if (foot != nowFoot)
        {
            middlePipe = Harbour.MiddlePipe(nowFoot);
            water = Harbour.MiddleWater(nowFoot);
            foot = nowFoot;
        }
        if (Lock.GateOpening > 0)
            DrawOpen(painter);
        else
        {
            DrawWings(painter);
            // The water is drawn invisibly, so that its pictures are prepared in advance.
            painter.Draw(Harbour.Waterfall, alpha: 0);
            painter.Draw(Harbour.Surge, alpha: 0);
            painter.Draw(water, alpha: 0);
        }
        for (var side = 0; side < 2; side++)
            DrawTower(painter, side);
        // The pipes vanish when the gate opens, because the sea washes over them.
        var left = 1 - Math.Min(1, Lock.GateOpening * 3);
        painter.Draw(Harbour.CrossPipe, 0, 0, alpha: left);
        painter.Draw(middlePipe, 0, 0, alpha: left);
        if (Lock.PipeFill > 0 && left > 0)
            DrawWater(painter, left);
    }

    void DrawWings(Painter painter)
    {
        foreach (var leaf in gateLeaves)
            painter.Draw(leaf);
        for (var i = 0; i < Harbour.BoltPositions.Length; i++)
            DrawBolt(painter, i);
    }

    /// <summary>How far a bolt is open, from 0 to 1.</summary>
    float OpeningOf(int bolt)
    {
        if (bolt < Lock.OpenBolts)
            return 1;
        return bolt == Lock.OpenBolts ? Lock.BoltOpening : 0;
    }

    /// <summary>
    /// Draws a bolt with its brackets. The lowest and the highest bolt open to the right, and the one between them to the left.
    /// </summary>
    void DrawBolt(Painter painter, int number)
    {
        var y = Harbour.BoltPositions[number];
        var toLeft = number == 1;
        var opening = OpeningOf(number);
        var ballX = BallX - Harbour.BoltTravel * opening;
        var picture = bolts[(toLeft ? 2 : 0) + (opening > 0.5f ? 1 : 0)];
        painter.Draw(Harbour.Bracket, -BracketX, y);
        painter.Draw(Harbour.Bracket, BracketX, y);
        painter.Draw(picture, toLeft ? ballX : -ballX, y);
        painter.Draw(Harbour.Strap, -BracketX, y);
        painter.Draw(Harbour.Strap, BracketX, y);
    }

    /// <summary>Draws the open gate: its halves slide behind the towers, and the sea comes in.</summary>
    void DrawOpen(Painter painter)
    {
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.ClipRect(new(-Harbour.GateHalfWidth, Harbour.SeaEnd - 8, Harbour.GateHalfWidth, Harbour.WallEnd + 64));
        painter.Draw(Harbour.Waterfall);
        painter.Draw(gateLeaves[0], -Harbour.GateHalfWidth * Lock.GateOpening);
        painter.Draw(gateLeaves[1], Harbour.GateHalfWidth * Lock.GateOpening);
        canvas.Restore();
        painter.Draw(Harbour.Surge, 0, Harbour.WallEnd + 190 * Lock.GateOpening, 0.7f + 0.3f * Lock.GateOpening,
            alpha: Math.Min(1, Lock.GateOpening * 3));
    }

    void DrawTower(Painter painter, int side)
    {
        var x = side == 0 ? -TowerX : TowerX;
        painter.Draw(towers[side], x);
        if (Lock.TowerFill > 0)
        {
            // When a bolt opens, the water in the towers has risen to a little above it.
            var top = Harbour.WallEnd - Math.Min(Lock.TowerFill, 3) * 58 + 6;
            painter.Draw(Harbour.TowerWater, new SKRect(x - 11, top, x + 11, Harbour.WallEnd));
        }
        for (var i = 0; i < Harbour.BoltPositions.Length; i++)
            painter.Draw(lamps[OpeningOf(i) > 0.5f ? 1 : 0], x, Harbour.BoltPositions[i]);
    }

    void DrawWater(Painter painter, float alpha)
    {
        var (top, bottom) = (Harbour.MiddlePipeTop + 27, foot - 31);
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.ClipRect(new(-60, bottom - (bottom - top) * Lock.PipeFill, 60, bottom));
        painter.Draw(water, 0, 0, alpha: alpha);
        for (var i = 0; i < 3; i++)
        {
            var part = ((float)World.Clock.Time * 1.6f + i / 3f) % 1;
            painter.Draw(mark, 0, bottom - (bottom - top) * part, 1, -90, alpha);
        }
        canvas.Restore();
    }
}
