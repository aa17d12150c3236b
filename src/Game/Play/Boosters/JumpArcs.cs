using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>
/// Draws dots that leap from the first passenger in line to the possible seats, while the player chooses a seat for the jump booster.
/// </summary>
public sealed class JumpArcs : Drawable
{
    /// <summary>Approximate distance between two dots on their way to the same seat.</summary>
    const float Gap = 0.42f;

    /// <summary>Approximate speed of the dots, in world units per second.</summary>
    const float Speed = 1.3f;

    static readonly Picture dot = new("jump-dot", new(-16, -16, 16, 16), canvas =>
    {
        canvas.Fill(Shape.Disc(0, 0, 14), Tone.Orange.Deep);
        canvas.Fill(Shape.Disc(0, 0, 10), SKColors.White);
    });

    public override void Draw(Painter painter)
    {
        if (Manager.instance is not { jump: true, seatPanel: { } panel } level)
            return;
        var door = level.JumpDoor;
        if (door < 0 || level.customerControl.FirstInLine(door) is not { } head)
            return;
        var stands = head.Owner.Position;
        // The passenger is behind the layer that darkens the level. So the passenger is drawn a second time, in front of that layer.
        var seen = Camera.ToPicture(stands);
        head.Look.DrawOn(painter, seen.X, seen.Y, 0);
        var from = stands + new Vector3(0, 0.8f, 0);
        var phase = (float)World.Clock.Time * Speed / Gap % 1;
        // A seat on several cells gets only one arc.
        var markedSeats = 0UL;
        for (var cell = 0; cell < panel.Vehicle.CellCount; cell++)
        {
            if ((level.BoosterCells >> cell & 1) == 0)
                continue;
            var seatBit = 1UL << panel.State.SeatAt(cell);
            if ((markedSeats & seatBit) != 0)
                continue;
            markedSeats |= seatBit;
            var to = panel.Owner.ToWorld(SeatPanel.OnFloor(panel.Vehicle.Centre(cell), 0.3f));
            DrawArc(painter, from, to, phase);
        }
    }

    protected override void OnCreate() => DrawLayer = 5;

    static void DrawArc(Painter painter, Vector3 from, Vector3 to, float phase)
    {
        var length = (to - from).Length();
        var height = 0.7f + 0.35f * length;
        var dots = (int)(length * 1.3f / Gap) + 3;
        for (var i = 0; i < dots; i++)
        {
            var part = (i + phase) / dots;
            var at = Vector3.Lerp(from, to, part);
            at.Y += 4 * height * part * (1 - part);
            var seen = Camera.ToPicture(at);
            painter.Draw(dot, seen.X, seen.Y, 0.55f + 0.35f * part, alpha: Math.Min(1, Math.Min(part, 1 - part) * 8));
        }
    }
}
