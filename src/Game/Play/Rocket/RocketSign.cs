using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>A flying rocket that points up, with its flame.</summary>
public sealed class RocketSign : Drawable
{
    static readonly Picture body = Icons.Of(Icon.Rocket, 170);

    public override void Draw(Painter painter)
    {
        painter.Draw(Pieces.Flame, 0, 58, 1.2f + 0.3f * MathF.Sin((float)World.Clock.Time * 55));
        // The rocket on the icon points to the upper right, so it's turned to point up.
        painter.Draw(body, turn: -45);
    }
}
