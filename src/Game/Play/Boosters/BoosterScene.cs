using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using SkiaSharp;
using static CoachHop.Game.Art.ShortScene;

namespace CoachHop.Game.Play;

/// <summary>Shows what a booster does.</summary>
static class BoosterScene
{
    const float Cell = Seats.Cell;

    public static void Build(SceneObject parent, int booster) => ShortScene.Build(parent, 400, 1.2f, 3.6f, booster switch
    {
        Booster.Freeze => Freeze(),
        Booster.Jump => Jump(),
        Booster.Brush => Brush(),
        _ => Area()
    });

    /// <summary>A snowflake lands on the clock, which stops ticking.</summary>
    static Action<Painter, float> Freeze()
    {
        var (clock, flake, ice) = (Icons.Of(Icon.Clock, 230), Icons.Of(Icon.Snowflake, 150), Frost.Coat(196, 196));
        return (painter, time) =>
        {
            var (fall, coat) = (Ease.InQuad(Between(time, 0.7f, 1.2f)), Between(time, 1.2f, 1.6f) - Between(time, 3.2f, 3.5f));
            var tick = coat > 0 ? 0 : MathF.Sin(time * 18) * 4;
            painter.Draw(clock, 0, 4, 1 + 0.06f * MathF.Sin(Between(time, 1.2f, 1.45f) * MathF.PI), tick);
            painter.Draw(ice, 0, 14, 0.9f + 0.1f * coat, alpha: coat);
            var seen = Between(time, 0.4f, 0.7f) - Between(time, 1.2f, 1.5f);
            painter.Draw(flake, (1 - fall) * 190, -(1 - fall) * 120 + 12, 1 - 0.2f * fall, fall * 200, seen);
        };
    }

    /// <summary>Others are in the way, but he leaps over them.</summary>
    static Action<Painter, float> Jump()
    {
        var (yellow, blue) = (new StageSeat(SeatShape.Single, Tone.Yellow), new StageSeat(SeatShape.Single, Tone.Blue));
        var (standing, sitting) = (People.Of(Look.Of(3), Tone.Blue, 2), People.Of(Look.Of(3), Tone.Blue, 2, Pose.Sit));
        return (painter, time) =>
        {
            DrawFloor(painter, 3, middle: -Cell / 2);
            yellow.Draw(painter, -Cell / 2, 0);
            blue.Draw(painter, -Cell * 1.5f, 0);
            yellow.Draw(painter, Cell / 2, 0);
            var leap = Ease.InOutSine(Between(time, 0.9f, 1.7f));
            var x = Cell * 1.7f - leap * Cell * 3.2f;
            var y = -MathF.Sin(leap * MathF.PI) * 120 - leap * 8;
            painter.Draw(leap >= 1 ? sitting : standing, x, y, alpha: 1 - Between(time, 3.3f, 3.6f));
        };
    }

    /// <summary>The brush sweeps over a grey seat, which then can be moved.</summary>
    static Action<Painter, float> Brush()
    {
        var (grey, pink) = (new StageSeat(SeatShape.Single, Tone.Grey, SeatKind.Bolted), new StageSeat(SeatShape.Single, Tone.Pink));
        var brush = Icons.Of(Icon.Brush, 130);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            var (sweep, slide) = (Between(time, 0.6f, 1.7f), Ease.InOutSine(Between(time, 2.1f, 2.8f)));
            var x = (slide - 0.5f) * Cell * 2;
            if (sweep < 1)
                grey.Draw(painter, x, 0);
            var canvas = painter.Canvas;
            canvas.Save();
            canvas.ClipRect(new(x - Cell, -Cell, x - Cell / 2 + sweep * Cell, Cell), SKClipOperation.Intersect, true);
            if (sweep > 0)
                pink.Draw(painter, x, 0);
            canvas.Restore();
            if (sweep is > 0 and < 1)
                painter.Draw(brush, x - Cell / 2 + sweep * Cell, -40 + 18 * MathF.Sin(sweep * 16), 1, 16 * MathF.Sin(sweep * 16));
        };
    }

    /// <summary>One more column slides out of the vehicle's side, and a seat moves over.</summary>
    static Action<Painter, float> Area()
    {
        var (green, red) = (new StageSeat(SeatShape.Single, Tone.Green), new StageSeat(SeatShape.Single, Tone.Red));
        var plate = Floors.Plate(false);
        return (painter, time) =>
        {
            var open = Ease.OutBack(Between(time, 0.7f, 1.2f)) - Between(time, 3.3f, 3.6f);
            var slide = Ease.InOutSine(Between(time, 1.6f, 2.3f));
            painter.Draw(plate, -open * Cell, 0, alpha: Math.Clamp(open * 3, 0, 1));
            DrawFloor(painter, 2, middle: Cell / 2);
            green.Draw(painter, -slide * Cell, 0);
            red.Draw(painter, Cell, 0);
        };
    }
}
