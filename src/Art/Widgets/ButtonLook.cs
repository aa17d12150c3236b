/*
 * Turns the button's state into a picture, a scale and an offset of the face. OnLateFrame reads
 * the state and moves depth towards its goal, then Place applies the result to the face. Draw
 * scales the plate by the same depth, so that plate and face shrink together.
 */
using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Draws a button, which sinks in under the finger and springs back when the finger leaves.</summary>
public sealed class ButtonLook : Drawable
{
    /// <summary>The spring that moves a released button back. The button swings a little too far first.</summary>
    const float Stiffness = 900, Damping = 26;

    /// <summary>
    /// Indexed by the number of the state, so the states must stay within 0 to 2. A change of size
    /// or tone empties it.
    /// </summary>
    readonly Picture?[] pictures = new Picture?[3];
    Vector2 size;
    ButtonState state;
    /// <summary>
    /// Depth is 1 when fully pressed and 0 at rest. It drops below 0 while the button swings too
    /// far, which makes Scale exceed 1.
    /// </summary>
    float depth, speed;

    public Tone Tone
    {
        get;
        set
        {
            field = value;
            Array.Clear(pictures);
        }
    } = Tone.Green;

    /// <summary>The parent of the button's icon and text, which moves down with them while the button is pressed.</summary>
    public Box Face { get; set; } = null!;

    public Image? Icon { get; set; }
    public Label? Text { get; set; }

    public override void Draw(Painter painter)
    {
        if (size != Owner.Box!.Size)
            Array.Clear(pictures);
        size = Owner.Box.Size;
        var picture = pictures[(int)state] ??= Plate.Fit((w, h) => WidgetPictures.Button(w, h, Tone, state), size);
        // Half the change goes to each side, which keeps the middle in place: at depth 1, a width
        // of 200 loses 5 per side and becomes 190.
        painter.Draw(picture, SKRect.Inflate(Owner.Box.Area, size.X * (Scale - 1) / 2, size.Y * (Scale - 1) / 2));
    }

    float Scale => 1 - 0.05f * depth;

    protected override void OnCreate() => Place();

    protected override void OnLateFrame()
    {
        var now = ReadState();
        var goal = now == ButtonState.Down ? 1 : 0;
        // The exact comparisons work because Spring ends on exactly 1 or 0.
        if (now == state && depth == goal && speed == 0)
            return;
        var wasOff = state == ButtonState.Off;
        var isOff = now == ButtonState.Off;
        if (Text != null && isOff != wasOff)
            Text.Style = Text.Style with { Outline = (isOff ? Tone.Grey : Tone).Deep };
        state = now;
        // The cap keeps the spring's steps at 0.0125 seconds or less after a slow frame, as long
        // steps could make it unstable.
        Spring(goal, Math.Min(World.Clock.RealDelta, 0.05f));
        Place();
    }

    ButtonState ReadState() => Owner.GetAbove<Button>() switch
    {
        { IsInteractable: false } => ButtonState.Off,
        { IsPressed: true } => ButtonState.Down,
        _ => ButtonState.Up,
    };

    void Spring(float goal, float seconds)
    {
        if (goal == 1)
        {
            // Takes a sixteenth of a second from rest.
            depth = Math.Min(1, depth + seconds * 16);
            speed = 0;
            return;
        }
        const int steps = 4;
        for (var i = 0; i < steps; i++)
        {
            speed += (-Stiffness * depth - Damping * speed) * seconds / steps;
            depth += speed * seconds / steps;
        }
        if (Math.Abs(depth) < 0.01f && Math.Abs(speed) < 0.2f)
            depth = speed = 0;
    }

    void Place()
    {
        var sunk = state == ButtonState.Down ? WidgetPictures.ButtonTravel : 0;
        Face.Offset = new(0, WidgetPictures.ButtonThickness / 2 - sunk);
        Face.Owner.LocalScale = new(Scale);
    }
}
