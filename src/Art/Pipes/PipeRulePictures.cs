/*
 * Builds the rule pictures by drawing the game's own pictures onto one canvas, moved, turned and
 * scaled with At. Changes to those drawings therefore show up here too, and may need new offsets.
 * The three small pictures get a common frame from Small, while the prize sets its own, larger
 * one.
 */
using CoachHop.Engine;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Pictures that explain the rules of the pipe game, made of the game's own drawings.</summary>
public static class PipeRulePictures
{
    /// <summary>A hand that taps a pipe, which turns.</summary>
    public static Picture Turning { get; } = Small("turning", canvas =>
    {
        canvas.At(-14, 2, () => Pipework.Pipe(PipeSides.Left | PipeSides.Right).Draw(canvas), -24, 0.74f);
        // The arc's sweep flag of 1 makes it run clockwise, and the triangle drawn next covers its
        // end.
        canvas.Line(Shape.Of("M-66 -30A72 72 0 0 1 -16 -68"), TextStyles.Strong, 7);
        canvas.Fill(Shape.Of("M-20 -79L2 -66L-20 -55Z").Expanded(2), TextStyles.Strong);
        canvas.At(46, 38, () => Icons.Of(Icon.Hand, 78).Draw(canvas));
    });

    /// <summary>A fountain that water of its colour has reached.</summary>
    public static Picture Watering { get; } = Small("watering", canvas =>
    {
        canvas.At(-44, 4, () => Pipework.Pipe(PipeSides.Left | PipeSides.Right, Tone.Blue).Draw(canvas), scale: 0.56f);
        // The marks come after the pipe, at its height and scale, so that they lie on top of its
        // water.
        foreach (var x in (ReadOnlySpan<int>)[-74, -48, -22])
            canvas.At(x, 4, () => Pipework.FlowMark(Tone.Blue).Draw(canvas), scale: 0.56f);
        canvas.At(46, 6, () => DrawFountain(canvas, PipeSide.Left, Tone.Blue), scale: 0.6f);
    });

    /// <summary>The gate of the canal lock with its first bolt open.</summary>
    public static Picture Gate { get; } = Small("gate", canvas => canvas.At(0, -156, () =>
    {
        // Gate parts use heights measured from the window's top, so the outer At scales and lifts
        // them: WallEnd lands at 574 * 0.34 - 156, about 39.
        canvas.At(0, 0, () => Harbour.GateLeaf(isLeft: true).Draw(canvas));
        canvas.At(0, 0, () => Harbour.GateLeaf(isLeft: false).Draw(canvas));
        // A closed bolt has its ball at -92 and its bar crosses the gate's middle. Adding
        // BoltTravel moves the ball to 26, so the bar starts right of the middle and frees both
        // halves.
        DrawBolt(0, Harbour.BoltTravel - 92, isDrawn: true, toLeft: false);
        DrawBolt(1, 92, isDrawn: false, toLeft: true);
        DrawBolt(2, -92, isDrawn: false, toLeft: false);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.At(side * (Harbour.GateHalfWidth + Harbour.TowerWidth / 2), 0, () => Harbour.GateTower(side).Draw(canvas));

        // Number 0 is the lowest bolt. The straps must follow the bolt, because they lie in front
        // of it.
        void DrawBolt(int number, float x, bool isDrawn, bool toLeft)
        {
            var y = Harbour.BoltPositions[number];
            canvas.At(x, y, () => Harbour.Bolt(isDrawn, toLeft).Draw(canvas));
            canvas.At(-62, y, () => Harbour.Strap.Draw(canvas));
            canvas.At(62, y, () => Harbour.Strap.Draw(canvas));
        }
    }, scale: 0.34f));

    /// <summary>The prize of the pipe game: a boat with a chest, between two fountains.</summary>
    public static Picture Prize { get; } = new("pipe-rules/prize", new(-420, -200, 420, 260), canvas =>
    {
        canvas.At(-262, 66, () => DrawFountain(canvas, PipeSide.Down, Tone.Yellow), scale: 1.25f);
        canvas.At(262, 66, () => DrawFountain(canvas, PipeSide.Down, Tone.Red), scale: 1.25f);
        canvas.At(0, 20, () => Harbour.Boat.Draw(canvas), scale: 1.6f);
        // The chest is drawn last, so it covers the boat's inside and appears to stand in it.
        canvas.At(0, -36, () => Icons.Of(Icon.Chest, 250).Draw(canvas));
    })
    {
        SolidArea = new(-420, -190, 420, 200),
    };

    static void DrawFountain(SKCanvas canvas, PipeSide side, Tone water)
    {
        Pipework.Fountain(side, water, isFull: true).Draw(canvas);
        Pipework.Gush(water).Draw(canvas);
    }

    /// <summary>
    /// The frame is centred on (0, 0), so callers place their parts around that point. SolidArea is
    /// inset by 20 at the sides and 15 above and below.
    /// </summary>
    static Picture Small(string name, Action<SKCanvas> draw) => new($"pipe-rules/{name}", new(-120, -90, 120, 90), draw)
    {
        SolidArea = new(-100, -75, 100, 75),
    };
}
