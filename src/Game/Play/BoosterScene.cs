/*
 * Draws a looping demonstration of one booster on a card. Build creates the card and a scaled
 * stage on it, and passes the booster's slot to the scene. Draw turns the clock into a time within
 * the loop and hands it to the method for that slot. Those methods work out every position, angle
 * and opacity from that time alone, mostly through Between, so nothing is carried over from frame
 * to frame.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>Plays in a few seconds, again and again, what a booster does.</summary>
public sealed class BoosterScene : Drawn
{
    /// <summary>
    /// Loop mustn't be shorter than the last time used in the scenes, 3.6, or their endings are cut
    /// off.
    /// </summary>
    const float Width = 780, Height = 400, Loop = 3.6f, Cell = Seats.Cell;

    /// <summary>Seats face the player, so that he sees who sits on them.</summary>
    const int Facing = 2;

    static readonly Picture plate = Floors.Plate(false), darkPlate = Floors.Plate(true);
    static readonly Picture clock = Icons.Of(Icon.Clock, 230), flake = Icons.Of(Icon.Snowflake, 150), ice = Frost.Coat(196, 196);
    static readonly Picture standing = People.Of(Look.Of(3), Tone.Blue, Facing);
    static readonly Picture sitting = People.Of(Look.Of(3), Tone.Blue, Facing, Pose.Sit);
    static readonly Picture brush = Icons.Of(Icon.Brush, 130);

    double begun;

    public int Slot { get; set; }

    public static void Build(SceneObject parent, int slot)
    {
        var card = Ui.Element(parent, "Scene", Width, Height).At(0, 0);
        card.Add<Plate>(it => it.Make = (width, height) => Widgets.Card(width, height));
        var stage = Ui.Element(card, "Stage", 0, 0).At(0, 0);
        stage.LocalScale = new(1.2f);
        stage.Add<BoosterScene>(it => it.Slot = slot);
    }

    public override void Draw(Painter painter)
    {
        // Counting from begun lets the scene start at its beginning. After 8.2 seconds, two loops
        // of 3.6 are over and time is 1.
        var time = (float)((World.Clock.RealTime - begun) % Loop);
        switch (Slot)
        {
            case NoADSControl.Freeze: DrawFreeze(painter, time); break;
            case NoADSControl.Jump: DrawJump(painter, time); break;
            case NoADSControl.Brush: DrawBrush(painter, time); break;
            default: DrawArea(painter, time); break;
        }
    }

    protected override void OnCreate() => begun = World.Clock.RealTime;

    /// <summary>A snowflake lands on the clock, which stops ticking.</summary>
    static void DrawFreeze(Painter painter, float time)
    {
        // The ice forms from 1.2, when the flake lands, and the subtracted part takes it away
        // again by 3.5, before the loop restarts.
        var (fall, coat) = (Ease.InQuad(Between(time, 0.7f, 1.2f)), Between(time, 1.2f, 1.6f) - Between(time, 3.2f, 3.5f));
        var tick = coat > 0 ? 0 : MathF.Sin(time * 18) * 4;
        // Half a sine wave makes the clock swell by up to 6% when it is hit, and brings it back to
        // its normal size.
        painter.Draw(clock, 0, 4, 1 + 0.06f * MathF.Sin(Between(time, 1.2f, 1.45f) * MathF.PI), tick);
        painter.Draw(ice, 0, 14, 0.9f + 0.1f * coat, alpha: coat);
        var seen = Between(time, 0.4f, 0.7f) - Between(time, 1.2f, 1.5f);
        painter.Draw(flake, (1 - fall) * 190, -(1 - fall) * 120 + 12, 1 - 0.2f * fall, fall * 200, seen);
    }

    /// <summary>Others are in the way, but he leaps over them.</summary>
    static void DrawJump(Painter painter, float time)
    {
        DrawFloor(painter, 3, -Cell / 2);
        DrawSeat(painter, Tone.Yellow, -Cell / 2);
        DrawSeat(painter, Tone.Blue, -Cell * 1.5f);
        DrawSeat(painter, Tone.Yellow, Cell / 2);
        var leap = Ease.InOutSine(Between(time, 0.9f, 1.7f));
        // He starts at 1.7 cells and lands at -1.5, exactly on the blue seat.
        var x = Cell * 1.7f - leap * Cell * 3.2f;
        var y = -MathF.Sin(leap * MathF.PI) * 120 - leap * 8;
        // Fading out at the end hides his return to the start when the loop begins again.
        painter.Draw(leap >= 1 ? sitting : standing, x, y, alpha: 1 - Between(time, 3.3f, 3.6f));
    }

    /// <summary>The brush sweeps over a grey seat, which then can be moved.</summary>
    static void DrawBrush(Painter painter, float time)
    {
        DrawFloor(painter, 3, 0);
        var (sweep, slide) = (Between(time, 0.6f, 1.7f), Ease.InOutSine(Between(time, 2.1f, 2.8f)));
        // The seat stays one cell left of the middle until the sweep is over, and then slides to
        // one cell right of it.
        var x = (slide - 0.5f) * Cell * 2;
        if (sweep < 1)
            DrawSeat(painter, Tone.Grey, x, SeatKind.Bolted);
        var canvas = painter.Canvas;
        canvas.Save();
        // The pink seat shows only left of the brush. The edge moves from x - Cell / 2 to x + Cell
        // / 2, so at a sweep of 0.25 a quarter of the cell is uncovered.
        canvas.ClipRect(new(x - Cell, -Cell, x - Cell / 2 + sweep * Cell, Cell), SKClipOperation.Intersect, true);
        if (sweep > 0)
            DrawSeat(painter, Tone.Pink, x);
        // Without this, the clip would also cut the brush, which is centred on its edge.
        canvas.Restore();
        if (sweep is > 0 and < 1)
            painter.Draw(brush, x - Cell / 2 + sweep * Cell, -40 + 18 * MathF.Sin(sweep * 16), 1, 16 * MathF.Sin(sweep * 16));
    }

    /// <summary>One more column slides out of the vehicle's side, and a seat moves over.</summary>
    static void DrawArea(Painter painter, float time)
    {
        // OutBack overshoots 1 before it settles, so the opacity below has to be clamped.
        var open = Ease.OutBack(Between(time, 0.7f, 1.2f)) - Between(time, 3.3f, 3.6f);
        var slide = Ease.InOutSine(Between(time, 1.6f, 2.3f));
        // Drawn before the floor, the new column starts hidden under the floor's left column at 0
        // and comes out from beneath it.
        painter.Draw(plate, -open * Cell, 0, alpha: Math.Clamp(open * 3, 0, 1));
        DrawFloor(painter, 2, Cell / 2);
        DrawSeat(painter, Tone.Green, -slide * Cell);
        DrawSeat(painter, Tone.Red, Cell);
    }

    static void DrawFloor(Painter painter, int columns, float middle)
    {
        // The columns are centred on middle: three around 0 lie at -Cell, 0 and Cell, with the
        // dark plate between two light ones.
        for (var column = 0; column < columns; column++)
            painter.Draw(column % 2 == 0 ? plate : darkPlate, middle + (column - (columns - 1) / 2f) * Cell);
    }

    static void DrawSeat(Painter painter, Tone tone, float x, SeatKind kind = SeatKind.Plain)
    {
        // The shadow goes first so that the body covers it.
        painter.Draw(Seats.Shadow(SeatShape.Single, Facing), x);
        painter.Draw(Seats.Body(SeatShape.Single, Facing, tone, kind), x);
    }

    /// <summary>How much of a stretch of time has passed, from 0 to 1.</summary>
    static float Between(float time, float from, float to) => Math.Clamp((time - from) / (to - from), 0, 1);
}
