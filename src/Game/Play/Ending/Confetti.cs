/*
 * Throws 120 pieces of confetti once and removes them after 5.5 seconds. Throw adds the component
 * to a new element and schedules that element's destruction, while OnCreate gives each piece its
 * start, speed, spin and size. Draw then works out every position from the time elapsed since
 * creation and changes no state, so the path doesn't depend on the frame rate.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>Confetti that shoots up from both sides of the window, sails down and disappears.</summary>
public sealed class Confetti : Drawable
{
    const int PieceCount = 120;
    const float Life = 5.5f, Drag = 1.9f, Sinking = 250;

    readonly Piece[] pieces = new Piece[PieceCount];
    double since;

    /// <summary>Throws confetti behind an element, so that the text on the element stays readable.</summary>
    public static void Throw(SceneObject behind)
    {
        var it = Ui.Element(behind.Parent!, "Confetti", 0, 0).At(0, 0);
        it.SiblingIndex = behind.SiblingIndex;
        it.Add<Confetti>();
        it.Get<Confetti>()!.After(Life, it.Destroy);
    }

    public override void Draw(Painter painter)
    {
        var time = (float)(World.Clock.Time - since);
        // Drag uses up the starting speed: this factor nears 1 / 1.9, about 0.53, so a piece
        // thrown at 1000 units per second gets about 530 units far.
        var flown = (1 - MathF.Exp(-Drag * time)) / Drag;
        // Stays at 1 until two thirds of a second before the end, then falls to 0 just as the
        // element is destroyed.
        var fade = Math.Min(1, (Life - time) * 1.5f);
        foreach (var (i, piece) in pieces.Index())
        {
            // The sway grows from zero during the first second, so that pieces start exactly at
            // their origin.
            var sway = MathF.Sin(time * (2 + i % 5 * 0.5f) + i) * Math.Min(1, time) * (18 + i % 4 * 10);
            var x = piece.From.X + piece.Speed.X * flown + sway;
            // The throw dies away and leaves steady sinking, at 200 to 305 units per second
            // depending on the index.
            var y = piece.From.Y + (piece.Speed.Y - Sinking) * flown + Sinking * time * (0.8f + i % 7 * 0.07f);
            // The pieces shrink and grow as they fall, as if they tumbled.
            var width = 0.45f + 0.55f * MathF.Abs(MathF.Cos(time * (3 + i % 6) + i));
            painter.Draw(Art.Pieces.Confetti[i % Art.Pieces.Confetti.Count], x, y, piece.Size * width, piece.Spin * time + i * 40, fade);
        }
    }

    protected override void OnCreate()
    {
        since = World.Clock.Time;
        var size = World.View.Size;
        // The fixed seed makes each throw look the same in a window of the same size.
        var random = new Random(5);
        for (var i = 0; i < PieceCount; i++)
        {
            // Even pieces start beyond the left edge and fly right, odd ones the reverse.
            var side = i % 2 == 0 ? -1 : 1;
            var from = new Vector2(side * (size.X / 2 + 30), size.Y * (0.1f + 0.2f * random.NextSingle()));
            var speed = new Vector2(-side * size.X * (0.25f + 1.7f * random.NextSingle()), -size.Y * (0.75f + 1.1f * random.NextSingle()));
            pieces[i] = new(from, speed, random.Next(-240, 240), 1 + 0.7f * random.NextSingle());
        }
    }

    readonly record struct Piece(Vector2 From, Vector2 Speed, float Spin, float Size);
}
