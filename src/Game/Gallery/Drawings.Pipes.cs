/*
 * Draws two test pages from the art of the pipe game. Pipes sets out loose pieces in a grid and
 * hands the half-filled ones to Part, which lays water over a dry pipe through clips that follow
 * the water's way. Lock builds one scene from back to front, with its origin moved to the middle
 * of the page's top edge, so that left and right mirror as negative and positive x. Both place
 * finished pictures with Put, which cuts each one at its own bounds, so the order of the calls
 * decides what covers what.
 */
using CoachHop.Art;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

public static partial class Drawings
{
    /// <summary>
    /// One index picks both a colour here and a facing or side in Pipes, so the list needs an entry
    /// for each of the four facings.
    /// </summary>
    static readonly PipeColor[] waters = [PipeColor.Blue, PipeColor.Red, PipeColor.Green, PipeColor.Yellow];

    /// <summary>Shows pipes that are dry, full, half full or running dry. Below them are sources and fountains.</summary>
    static void Pipes(SKCanvas canvas)
    {
        canvas.Clear(new SKColor(0xFFC9D3EE));
        var kinds = (PipeType[])[PipeType.Straight, PipeType.Turn, PipeType.Multiplier];
        foreach (var (row, kind) in kinds.Index())
            for (var facing = 0; facing < 4; facing++)
            {
                var openings = kind.OpeningsAt(facing);
                var water = Tone.Of(waters[facing]);
                // Each kind takes two lines, the dry pipe and 165 below it the wet one. The kinds
                // start at y 100, 430 and 760, so the last wet line is at 925, above the sources
                // at 1090.
                var y = 100 + row * 330;
                Put(canvas, Pipework.Pipe(openings), 100 + facing * 170, y);
                Put(canvas, Pipework.Pipe(openings, water), 100 + facing * 170, y + 165);
                // Partly filled pipes are shown for facings 0 and 1 alone, at x 800 and 970. A
                // third column would be at 1140, outside the 1080 wide page.
                if (facing > 1)
                    continue;
                // The water enters at the first open side in the order of All. First throws if a
                // piece has no opening.
                var inlet = PipeSideExtensions.All.First(side => openings.Has(side));
                Part(canvas, openings, inlet, water, 0, 0.5f, 800 + facing * 170, y);
                Part(canvas, openings, inlet, water, 0.5f, 1, 800 + facing * 170, y + 165);
            }
        foreach (var (i, color) in waters.Index())
        {
            var water = Tone.Of(color);
            var x = 100 + i * 170;
            var side = PipeSideExtensions.All[i];
            Put(canvas, Pipework.Source(side, water), x, 1090);
            Put(canvas, Pipework.Fountain(side, water, isFull: false), x, 1255);
            Put(canvas, Pipework.Fountain(side, water, isFull: true), x, 1450);
            // Drawn after the full fountain and at the same spot, so that the gush lies on top of
            // it.
            Put(canvas, Pipework.Gush(water), x, 1450);
            Put(canvas, Pipework.Source(side, water, hasSymbol: true), x, 1615);
            Put(canvas, Pipework.Fountain(side, water, isFull: false, hasSymbol: true), x, 1780);
        }
    }

    /// <summary>
    /// Draws a pipe whose water reaches from one fraction of the way to another: 0 to 0.5 is
    /// filling, 0.5 to 1 is running dry. A piece with several outlets gets one stretch of water for
    /// each.
    /// </summary>
    static void Part(SKCanvas canvas, PipeSides openings, PipeSide inlet, Tone water, float from, float to, float x, float y)
        => canvas.At(x, y, () =>
    {
        Put(canvas, Pipework.Pipe(openings), 0, 0);
        foreach (var side in PipeSideExtensions.All)
        {
            if (side == inlet || !openings.Has(side))
                continue;
            var way = new PipeWay(inlet, side);
            // The whole wet pipe is drawn, but the clip lets only the stretch between the two
            // fractions show over the dry pipe.
            canvas.Inside(way.Part(from, to, 10), () => Pipework.Pipe(openings, water).Draw(canvas));
            // Water that starts further along has left the part behind it, which shows drops
            // instead.
            if (from > 0)
                canvas.Inside(way.Part(0, from, 10), () => Pipework.Drops(openings, water).Draw(canvas));
            // Water that stops short gets its front at its end, here at 0.5. Water that reaches
            // the outlet has no front, so a flow mark is put at three quarters of the way.
            var (atX, atY, turn) = way.At(to < 1 ? to : 0.75f);
            canvas.At(atX, atY, () => (to < 1 ? Pipework.FlowFront(water) : Pipework.FlowMark(water)).Draw(canvas), turn);
        }
    });

    /// <summary>Shows the harbour's lock gate after the first stage of the pipe game, when one of the gate's bolts is open.</summary>
    static void Lock(SKCanvas canvas)
    {
        const float middle = 1180, cell = 167.5f;
        canvas.Translate(540, 0);
        Put(canvas, Harbour.Wall(-540, 540), 0, 0);
        Put(canvas, Harbour.Basin(1920), 0, 0);
        Put(canvas, Harbour.Boat, 0, 270);
        Put(canvas, Harbour.GateLeaf(isLeft: true), 0, 0);
        Put(canvas, Harbour.GateLeaf(isLeft: false), 0, 0);
        foreach (var (i, y) in Harbour.BoltPositions.Index())
        {
            // The bolt with index 1 sits on the right, the others on the left.
            var side = i == 1 ? 1 : -1;
            Put(canvas, Harbour.Bracket, -62, y);
            Put(canvas, Harbour.Bracket, 62, y);
            // Only the first bolt is drawn back: it sits at -92 + BoltTravel, while the second is
            // at 92 and any later one at -92.
            Put(canvas, Harbour.Bolt(isDrawn: i == 0, toLeft: side > 0), side * 92 + (i == 0 ? Harbour.BoltTravel : 0), y);
            // The straps come after the bolt and the brackets before it, so that the bolt lies
            // between them.
            Put(canvas, Harbour.Strap, -62, y);
            Put(canvas, Harbour.Strap, 62, y);
        }
        PutTower(-1);
        PutTower(1);
        // The mask has its lowest 25 bits set, one for each cell of the 5 by 5 board.
        Put(canvas, Pipework.Board(5, 5, cell, (1 << 25) - 1), 0, middle);
        Put(canvas, Harbour.CrossPipe, 0, 0);
        // Half the board's five rows and a margin of 20 are taken from its middle: 1180 - 418.75 -
        // 20 = 741.25.
        Put(canvas, Harbour.MiddlePipe(middle - 2.5f * cell - 20), 0, 0);

        void PutTower(int side)
        {
            var x = side * (Harbour.GateHalfWidth + Harbour.TowerWidth / 2);
            Put(canvas, Harbour.GateTower(side), x, 0);
            foreach (var (i, y) in Harbour.BoltPositions.Index())
                Put(canvas, Harbour.Lamp(isDrawn: i == 0), x, y);
        }
    }
}
