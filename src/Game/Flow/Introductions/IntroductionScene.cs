/*
 * Turns an introduction's panel type into a small animation: Build picks a size, and SceneOf calls
 * the Make method that fits. Each Make method creates its pictures up front and returns a function
 * that paints a whole frame for a given time. These functions keep nothing from one frame to the
 * next, so positions, sizes and transparency must follow from the time alone. ProgressBetween
 * turns that time into steps from 0 to 1, and the order of a scene's intervals tells its story.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;
using static CoachHop.Art.ShortScene;
using static CoachHop.Game.Board.Actors;

namespace CoachHop.Game.Flow;

/// <summary>Draws short scenes that show what is special about a new kind of seat, floor or passenger.</summary>
static class IntroductionScene
{
    const float Cell = Seats.CellSize;

    public static void Build(SceneObject parent, PanelType type)
    {
        // These three need more room, with a floor four cells wide or two rows high, so they get
        // the smaller size.
        var size = type is PanelType.Tutorial_Split or PanelType.Tutorial_VIP_Seat or PanelType.Tutorial_Hole ? 1.25f : 1.6f;
        ShortScene.Build(parent, 430, size, 4.4f, SceneOf(type));
    }

    /// <summary>
    /// Colour tiles have no case of their own but use the last one. A new panel type without a case
    /// would therefore show the tile scene too.
    /// </summary>
    static Action<Painter, float> SceneOf(PanelType type) => type switch
    {
        PanelType.Tutorial_StaticSeat => MakeGreyScene(),
        PanelType.Tutorial_Covered => MakeCoveredScene(),
        PanelType.Tutorial_LockedSeat => MakeLockedScene(),
        PanelType.Tutorial_Rocket => MakeRocketScene(),
        PanelType.Tutorial_Split => MakeZipperScene(),
        PanelType.Tutorial_VIP_Seat => MakeFirstClassScene(),
        PanelType.Tutorial_Hole => MakeHatchScene(),
        PanelType.Tutorial_Ice_Seat => MakeFrozenScene(),
        PanelType.Tutorial_Triple_Seat => MakeTripleScene(),
        _ => MakeTileScene()
    };

    /// <summary>A hand pulls at a grey seat, which shakes but stays in its place.</summary>
    static Action<Painter, float> MakeGreyScene()
    {
        var seat = SeatIn(SeatColorEnum.Blue, kind: SeatKind.Bolted);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            var pull = ProgressBetween(time, 1, 2.4f);
            // The second sine is 0 at both ends of the pull, so the shaking swells to at most 5
            // and the seat ends exactly where it began.
            seat.Draw(painter, MathF.Sin(pull * 40) * 5 * MathF.Sin(pull * MathF.PI), 0);
            var hand = MathF.Sin(pull * MathF.PI);
            // The difference of two ramps fades the hand in by 0.9, keeps it visible until 2.6 and
            // hides it again by 2.9.
            painter.Draw(Hints.Hand, 10 + hand * 26, 10, 0.62f,
                alpha: ProgressBetween(time, 0.6f, 0.9f) - ProgressBetween(time, 2.6f, 2.9f));
        };
    }

    /// <summary>The first passenger in line leaves. The next one moves up, and loses the cloak that has hidden their colour.</summary>
    static Action<Painter, float> MakeCoveredScene()
    {
        const float step = 130;
        var hidden = People.Hidden(2);
        var unknown = People.Ring(Tone.Grey);
        var red = People.Ring(Tone.Of(SeatColorEnum.Red));
        var green = People.Ring(Tone.Of(SeatColorEnum.Green));
        var first = PersonIn(1, SeatColorEnum.Red, 1);
        var shown = PersonIn(2, SeatColorEnum.Green, 2, Pose.Cheer, Mood.Joy);
        return (painter, time) =>
        {
            // The line begins to move up at 1.4, while the first passenger is still leaving. The
            // cloak only comes off at 2.1, after the next one has arrived at 1.9, because colours
            // show only at the front.
            var leave = ProgressBetween(time, 0.9f, 1.6f);
            var up = ProgressBetween(time, 1.4f, 1.9f);
            var reveal = Ease.OutBack(ProgressBetween(time, 2.1f, 2.4f));
            var isRevealed = reveal > 0;
            var nextRing = isRevealed ? green : unknown;
            // The ring is red while the first passenger stands there, grey once they leave, and
            // green from the moment the next colour is known.
            painter.Draw(leave == 0 ? red : nextRing, step / 2, 60);
            painter.Draw(first, step / 2 + leave * 150, 60 - 20 * MathF.Abs(MathF.Sin(leave * 9)), alpha: 1 - leave);
            var x = -step / 2 + step * up;
            // The third passenger moves from -195 to -65, the place that the second has just left,
            // and stays hidden there.
            painter.Draw(hidden, -step * 1.5f + step * up, 60);
            painter.Draw(People.Shadow, x, 60);
            painter.Draw(isRevealed ? shown : hidden, x, 60 - 30 * MathF.Sin(up * MathF.PI), isRevealed ? 0.7f + 0.3f * reveal : 1);
        };
    }

    /// <summary>
    /// The steps must not overlap, as their order explains the rule: somebody sits down by 1.3, the
    /// lock falls off from 1.5 to 2.1, and only then does the seat slide one cell, from 2.5.
    /// </summary>
    static Action<Painter, float> MakeLockedScene()
    {
        var seat = SeatIn(SeatColorEnum.Red);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            var drop = ProgressBetween(time, 1.5f, 2.1f);
            var slide = Ease.InOutSine(ProgressBetween(time, 2.5f, 3.1f));
            seat.Draw(painter, slide * Cell, 0, ProgressBetween(time, 0.9f, 1.3f));
            painter.Draw(Seats.Lock, drop * 26, drop * drop * 110, 1 + drop * 0.1f, drop * 70, 1 - drop);
        };
    }

    /// <summary>A full rocket seat flies away, and the seat beside it moves to the free cell.</summary>
    static Action<Painter, float> MakeRocketScene()
    {
        var seat = SeatIn(SeatColorEnum.Blue);
        var next = SeatIn(SeatColorEnum.Green);
        var rockets = Seats.Rockets(SeatShape.Single, 2);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            // Starts one cell to the left and sets off at 3, just when the rocket seat has gone
            // and its cell is free.
            next.Draw(painter, Cell * (Ease.InOutSine(ProgressBetween(time, 3, 3.6f)) - 1), 0);
            var start = ProgressBetween(time, 1.5f, 2.2f);
            var fly = Ease.InQuad(ProgressBetween(time, 2.2f, 3));
            // The seat trembles only while the rockets start up. At 2.2 this progress reaches 1,
            // and the flight takes over.
            var x = start is > 0 and < 1 ? MathF.Sin(time * 90) * 3 : 0;
            var y = -fly * 300;
            // Squaring keeps the seat visible for most of its flight: at 2.6, it has risen by 75
            // and its alpha is still about 0.94.
            var alpha = 1 - fly * fly;
            if (start > 0 && fly < 1)
            {
                DrawFlame(-50);
                DrawFlame(50);
            }
            seat.Draw(painter, x, y, ProgressBetween(time, 0.9f, 1.3f), alpha: alpha);
            painter.Draw(rockets, x, y, alpha: alpha);

            // The side also shifts the sine, so the two flames don't flicker in step.
            void DrawFlame(int side) =>
                painter.Draw(Pieces.Flame, x + side, y + 52, 0.8f + 0.3f * MathF.Sin(time * 50 + side), alpha: start * alpha);
        };
    }

    static Action<Painter, float> MakeZipperScene()
    {
        var whole = SeatIn(SeatColorEnum.Pink, SeatShape.Double);
        var left = SeatIn(SeatColorEnum.Pink);
        var right = SeatIn(SeatColorEnum.Pink, look: 1);
        var zipper = Enumerable.Range(0, 11).Select(step => Seats.Zipper(2, step / 10f)).ToArray();
        return (painter, time) =>
        {
            DrawFloor(painter, 4);
            // The easing overshoots, so the halves go a little further than one cell before they
            // settle on the outer cells of the floor.
            var apart = Ease.OutBack(ProgressBetween(time, 2.7f, 3.2f)) * Cell;
            if (apart > 0)
            {
                left.Draw(painter, -Cell / 2 - apart, 0, 1);
                right.Draw(painter, Cell / 2 + apart, 0, 1);
                return;
            }
            whole.Draw(painter, 0, 0, ProgressBetween(time, 0.6f, 1), ProgressBetween(time, 1.1f, 1.5f));
            // Eleven pictures cover the steps from 0 to 10. A progress of 0.57 shows picture 5,
            // and 1 shows the last one.
            painter.Draw(zipper[(int)(ProgressBetween(time, 1.8f, 2.6f) * 10)], Cell / 2);
        };
    }

    static Action<Painter, float> MakeFirstClassScene()
    {
        var seat = SeatIn(SeatColorEnum.Purple, SeatShape.FirstClass);
        return (painter, time) =>
        {
            DrawFloor(painter, 3, 2);
            // A single progress for a seat of two cells: only one passenger sits down.
            seat.Draw(painter, 0, 0, ProgressBetween(time, 1, 1.4f));
        };
    }

    static Action<Painter, float> MakeHatchScene()
    {
        const int columns = 3, rows = 2;
        var pit = Floors.Pit(columns, rows);
        var left = Floors.HatchHalf(columns, rows, true);
        var right = Floors.HatchHalf(columns, rows, false);
        var seat = SeatIn(SeatColorEnum.Green);
        var counter = Floors.CounterPlate(Tone.Of(SeatColorEnum.Green), HasSymbols);
        var numbers = Enumerable.Range(0, 3).Select(number => Numbers.Of(number, 60, Tone.Of(SeatColorEnum.Green).Deep)).ToArray();
        return (painter, time) =>
        {
            // Centre of the top left cell, from which the pit and both halves of the hatch are
            // placed: one cell to the left and half a cell up.
            var x = -(columns - 1) * Cell / 2;
            var y = -(rows - 1) * Cell / 2;
            var open = Ease.InOutQuad(ProgressBetween(time, 2.4f, 3));
            painter.Draw(pit, x, y);
            if (open > 0)
                seat.Draw(painter, 0, 20, alpha: open);
            var canvas = painter.Canvas;
            canvas.Save();
            // Each half slides 1.5 cells outwards. The clip makes it vanish at the edge of the
            // pit, and has to be lifted again before the counter is drawn.
            canvas.ClipRect(SKRect.Inflate(new(-columns * Cell / 2, -rows * Cell / 2, columns * Cell / 2, rows * Cell / 2), -17, -17));
            painter.Draw(left, x - open * columns * Cell / 2, y);
            painter.Draw(right, x + open * columns * Cell / 2, y);
            canvas.Restore();
            // The counter shrinks away by 2.4, when the hatch starts to open. The number's offset
            // shrinks too, which keeps it in place on the plate.
            var size = 1 - ProgressBetween(time, 2.1f, 2.4f);
            painter.Draw(counter, 0, 0, size);
            var count = time switch { < 0.9f => 2, < 1.7f => 1, _ => 0 };
            painter.Draw(numbers[count], 22 * size, -4 * size, size);
        };
    }

    static Action<Painter, float> MakeFrozenScene()
    {
        // Seconds until the number on the ice counts down by one.
        const float interval = 0.9f;
        var seat = SeatIn(SeatColorEnum.Yellow);
        var ice = Enumerable.Range(0, 4).Select(cracks => Seats.Ice(SeatShape.Single, 2, cracks)).ToArray();
        var numbers = Enumerable.Range(0, 4).Select(number => Numbers.Of(number, 88, new SKColor(0xFF1D6DB5))).ToArray();
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            seat.Draw(painter, 0, 0, ProgressBetween(time, 3.3f, 3.7f));
            // At 2 seconds, two intervals are over: the number is 1, and the ice has its third
            // picture, with 2 cracks. The ice starts to disappear at 2.7, which is three
            // intervals, so both values must change together.
            var left = Math.Max(0, 3 - (int)(time / interval));
            var gone = ProgressBetween(time, 2.7f, 3);
            // The number jumps each time it changes.
            var beat = time > interval ? 1 + 0.2f * Math.Max(0, 1 - time % interval * 5) : 1;
            painter.Draw(ice[Math.Min(3, 3 - left)], 0, 0, 1 + gone * 0.25f, alpha: 1 - gone);
            if (left > 0)
                painter.Draw(numbers[left], 0, 0, beat);
        };
    }

    static Action<Painter, float> MakeTripleScene()
    {
        var seat = SeatIn(SeatColorEnum.Orange, SeatShape.Triple);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            // One progress for each of the three places, half a second apart, so that the
            // passengers sit down one by one.
            seat.Draw(painter, 0, 0,
                ProgressBetween(time, 0.7f, 1.1f), ProgressBetween(time, 1.2f, 1.6f), ProgressBetween(time, 1.7f, 2.1f));
        };
    }

    static Action<Painter, float> MakeTileScene()
    {
        var glass = SeatIn(SeatColorEnum.NONE, kind: SeatKind.Glass);
        var colored = SeatIn(SeatColorEnum.Purple);
        var tile = Floors.Tile(Tone.Of(SeatColorEnum.Purple), HasSymbols);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            painter.Draw(tile, Cell, 0);
            var slide = Ease.InOutSine(ProgressBetween(time, 0.9f, 1.8f));
            var dye = ProgressBetween(time, 1.9f, 2.3f);
            // Runs from one cell left of the centre to one cell right of it, where the tile lies.
            // The colour starts at 1.9, after the seat has arrived.
            var x = (slide * 2 - 1) * Cell;
            glass.Draw(painter, x, 0);
            // The coloured seat fades in over the glass one, which stays beneath it. Its passenger
            // waits until the colour is complete.
            if (dye > 0)
                colored.Draw(painter, x, 0, ProgressBetween(time, 2.6f, 3), alpha: dye);
        };
    }
}
