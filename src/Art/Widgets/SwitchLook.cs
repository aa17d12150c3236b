/*
 * Shows a switch's value as a position from 0 (off) to 1 (on). OnLateFrame moves that position
 * towards the value, and Draw only reads it.
 */
using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Draws a switch: a groove with a knob, which slides to the other side when the switch changes.</summary>
public sealed class SwitchLook : Drawable
{
    static readonly Picture on = WidgetPictures.SwitchGroove(true), off = WidgetPictures.SwitchGroove(false),
        knob = WidgetPictures.SliderKnob();

    /// <summary>
    /// Negative until the first OnLateFrame, which adopts the value without sliding.
    /// </summary>
    float part = -1;

    public override void Draw(Painter painter)
    {
        var goal = Get<Switch>() is { Value: true } ? 1 : 0;
        var shown = part < 0 ? goal : part;
        var middle = Owner.Box!.Area;
        painter.Draw(off, middle.MidX, middle.MidY);
        if (shown > 0)
            painter.Draw(on, middle.MidX, middle.MidY, alpha: shown);
        painter.Draw(knob, middle.MidX + (shown * 2 - 1) * 37, middle.MidY, 0.9f);
    }

    protected override void OnLateFrame()
    {
        var goal = Get<Switch>() is { Value: true } ? 1 : 0;
        if (part < 0)
            part = goal;
        if (part == goal)
            return;
        // A full slide takes 1/7 second. Clamping lands exactly on the goal, so the equality test
        // above can end it.
        var step = World.Clock.RealDelta * 7;
        part = part < goal ? Math.Min(goal, part + step) : Math.Max(goal, part - step);
    }
}
