using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using SkiaSharp;
using static CoachHop.Art.ShortScene;
using static CoachHop.Game.Board.Actors;

namespace CoachHop.Game.Play;

/// <summary>Plays short films that show what a booster is good for: first the problem, then how the booster helps.</summary>
static class BoosterScene
{
    const float Cell = Seats.CellSize;

    /// <summary>Seconds that the first film lasts, which shows a problem. The second film shows how the booster solves it.</summary>
    const float ProblemSeconds = 4.1f;

    /// <summary>
    /// Size and vertical position of the clock in the films about the freeze booster. They leave room for icicles between the clock and the
    /// bar that controls the film.
    /// </summary>
    const float ClockSize = 200, ClockY = -16;

    public static void Build(SceneObject parent, int booster)
    {
        var (trouble, help) = booster switch
        {
            Booster.Freeze => (MakeFreezeProblem(), MakeFreezeScene()),
            Booster.Jump => (MakeJumpProblem(), MakeJumpScene()),
            Booster.Brush => (MakeBrushProblem(), MakeBrushScene()),
            _ => (MakeAreaProblem(), MakeAreaScene())
        };
        ShortScene.Build(parent, 400, 1.2f, 3.6f, help, (ProblemSeconds, trouble));
    }

    /// <summary>The problem that the freeze booster solves: the clock shakes more and more and glows red.</summary>
    static Action<Painter, float> MakeFreezeProblem()
    {
        var clock = Icons.Of(Icon.Clock, ClockSize);
        var heat = WidgetPictures.Halo(165, Tone.Red.Main);
        return (painter, time) =>
        {
            var hurry = ProgressBetween(time, 0.4f, 3.4f);
            var pulse = MathF.Sin(time * 14);
            var shake = MathF.Sin(time * (18 + hurry * 20)) * (4 + hurry * 6);
            painter.Draw(heat, 0, ClockY, 1 + 0.08f * pulse, alpha: hurry);
            painter.Draw(clock, 0, ClockY, 1 + 0.05f * hurry * pulse, shake);
        };
    }

    /// <summary>
    /// The problem that the jump booster solves: seats are in a passenger's way, and the passenger keeps running into them.
    /// </summary>
    static Action<Painter, float> MakeJumpProblem()
    {
        var yellow = SeatIn(SeatColorEnum.Yellow);
        var blue = SeatIn(SeatColorEnum.Blue);
        var standing = PersonIn(3, SeatColorEnum.Blue);
        return (painter, time) =>
        {
            DrawFloor(painter, 3, middle: -Cell / 2);
            var run = MathF.Abs(MathF.Sin(ProgressBetween(time, 0.6f, 3.6f) * MathF.PI * 3));
            blue.Draw(painter, -Cell * 1.5f, 0);
            yellow.Draw(painter, -Cell / 2, 0);
            yellow.Draw(painter, Cell / 2, 0);
            painter.Draw(standing, Cell * 1.7f - run * 34, -run * 12);
        };
    }

    /// <summary>The problem that the brush booster solves: a hand pulls at a grey seat, which doesn't move.</summary>
    static Action<Painter, float> MakeBrushProblem()
    {
        var grey = SeatIn(SeatColorEnum.Pink, kind: SeatKind.Bolted);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            var pull = ProgressBetween(time, 0.9f, 3.2f);
            var strength = MathF.Sin(pull * MathF.PI);
            grey.Draw(painter, -Cell + MathF.Sin(pull * 50) * 5 * strength, 0);
            painter.Draw(Hints.Hand, -Cell + 10 + strength * 30, 10, 0.62f,
                alpha: ProgressBetween(time, 0.5f, 0.8f) - ProgressBetween(time, 3.3f, 3.6f));
        };
    }

    /// <summary>
    /// The problem that the booster "More room" solves: a hand pushes a seat to and fro, but there is no free cell for it.
    /// </summary>
    static Action<Painter, float> MakeAreaProblem()
    {
        var (green, red) = (SeatIn(SeatColorEnum.Green), SeatIn(SeatColorEnum.Red));
        return (painter, time) =>
        {
            DrawFloor(painter, 2, middle: Cell / 2);
            var push = MathF.Sin(ProgressBetween(time, 0.8f, 3.4f) * MathF.PI * 4);
            green.Draw(painter, push * 12, 0);
            red.Draw(painter, Cell + Math.Max(0, push) * 5, 0);
            painter.Draw(Hints.Hand, 10 + push * 24, 10, 0.62f,
                alpha: ProgressBetween(time, 0.4f, 0.7f) - ProgressBetween(time, 3.5f, 3.8f));
        };
    }

    /// <summary>Shows what the freeze booster does: a snowflake lands on the clock, which stops ticking.</summary>
    static Action<Painter, float> MakeFreezeScene()
    {
        var clock = Icons.Of(Icon.Clock, ClockSize);
        var flake = Icons.Of(Icon.Snowflake, 150);
        var ice = Frost.Coat(170, 170);
        return (painter, time) =>
        {
            var fall = Ease.InQuad(ProgressBetween(time, 0.7f, 1.2f));
            var coat = ProgressBetween(time, 1.2f, 1.6f) - ProgressBetween(time, 3.2f, 3.5f);
            var tick = coat > 0 ? 0 : MathF.Sin(time * 18) * 4;
            painter.Draw(clock, 0, ClockY, 1 + 0.06f * MathF.Sin(ProgressBetween(time, 1.2f, 1.45f) * MathF.PI), tick);
            painter.Draw(ice, 0, ClockY + 9, 0.9f + 0.1f * coat, alpha: coat);
            var seen = ProgressBetween(time, 0.4f, 0.7f) - ProgressBetween(time, 1.2f, 1.5f);
            painter.Draw(flake, (1 - fall) * 190, -(1 - fall) * 120 + ClockY + 8, 1 - 0.2f * fall, fall * 200, seen);
        };
    }

    /// <summary>Shows what the jump booster does: a passenger leaps over the seats in the way.</summary>
    static Action<Painter, float> MakeJumpScene()
    {
        var yellow = SeatIn(SeatColorEnum.Yellow);
        var blue = SeatIn(SeatColorEnum.Blue);
        var standing = PersonIn(3, SeatColorEnum.Blue);
        var sitting = PersonIn(3, SeatColorEnum.Blue, pose: Pose.Sit);
        return (painter, time) =>
        {
            DrawFloor(painter, 3, middle: -Cell / 2);
            yellow.Draw(painter, -Cell / 2, 0);
            blue.Draw(painter, -Cell * 1.5f, 0);
            yellow.Draw(painter, Cell / 2, 0);
            var leap = Ease.InOutSine(ProgressBetween(time, 0.9f, 1.7f));
            var x = Cell * 1.7f - leap * Cell * 3.2f;
            var y = -MathF.Sin(leap * MathF.PI) * 120 - leap * 8;
            painter.Draw(leap >= 1 ? sitting : standing, x, y, alpha: 1 - ProgressBetween(time, 3.3f, 3.6f));
        };
    }

    /// <summary>Shows what the brush booster does: a brush paints a grey seat, which can then be moved.</summary>
    static Action<Painter, float> MakeBrushScene()
    {
        var grey = SeatIn(SeatColorEnum.Pink, kind: SeatKind.Bolted);
        var pink = SeatIn(SeatColorEnum.Pink);
        var brush = Icons.Of(Icon.Brush, 130);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            var sweep = ProgressBetween(time, 0.6f, 1.7f);
            var slide = Ease.InOutSine(ProgressBetween(time, 2.1f, 2.8f));
            var x = (slide - 0.5f) * Cell * 2;
            var brushX = x - Cell / 2 + sweep * Cell;
            if (sweep < 1)
                grey.Draw(painter, x, 0);
            // The seat is pink as far as the brush has come.
            var canvas = painter.Canvas;
            canvas.Save();
            canvas.ClipRect(new(x - Cell, -Cell, brushX, Cell), SKClipOperation.Intersect, true);
            if (sweep > 0)
                pink.Draw(painter, x, 0);
            canvas.Restore();
            if (sweep is > 0 and < 1)
            {
                var stroke = MathF.Sin(sweep * 16);
                painter.Draw(brush, brushX, -40 + 18 * stroke, 1, 16 * stroke);
            }
        };
    }

    /// <summary>Shows what the booster "More room" does: the vehicle gets one more column, and a seat moves there.</summary>
    static Action<Painter, float> MakeAreaScene()
    {
        var (green, red) = (SeatIn(SeatColorEnum.Green), SeatIn(SeatColorEnum.Red));
        var plate = Floors.Plate(false);
        return (painter, time) =>
        {
            var open = Ease.OutBack(ProgressBetween(time, 0.7f, 1.2f)) - ProgressBetween(time, 3.3f, 3.6f);
            var slide = Ease.InOutSine(ProgressBetween(time, 1.6f, 2.3f));
            painter.Draw(plate, -open * Cell, 0, alpha: Math.Clamp(open * 3, 0, 1));
            DrawFloor(painter, 2, middle: Cell / 2);
            green.Draw(painter, -slide * Cell, 0);
            red.Draw(painter, Cell, 0);
        };
    }
}
