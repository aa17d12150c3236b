using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Board;

// How a seat moves: in the player's hand, when it lands, and when somebody sits down on it.
partial class Seat
{
    /// <summary>Height above the floor at which a seat floats while the player drags it.</summary>
    const float HandHeight = 0.42f;

    /// <summary>How far a dragged seat leans, in degrees. Its speed is measured in units per second.</summary>
    const float LeanPerSpeed = 0.7f, MaxLean = 7;

    /// <summary>How much shorter a seat looks for each degree that it leans forwards or back, as a fraction of its length.</summary>
    const float Shortening = 0.009f;

    Tween? bounce;
    float lean;

    /// <summary>Degrees by which the seat leans back while it's dragged to the front. Negative while it's dragged to the back.</summary>
    internal float BackwardLean { get; private set; }

    /// <summary>
    /// The position of the seat's anchor cell on the vehicle's floor. While the seat moves, this can be between two cells of the floor.
    /// </summary>
    public Vector2 Anchor
    {
        get => new Vector2(Owner.LocalPosition.X, Owner.LocalPosition.Z) - MiddleOffset;
        private set => Owner.LocalPosition = SeatPanel.OnFloor(value + MiddleOffset, Owner.LocalPosition.Y);
    }

    /// <summary>The position of the seat when it rests on its cells.</summary>
    Vector3 Home => SeatPanel.OnFloor(Panel.Vehicle.Centre(seatNumber) + MiddleOffset);

    /// <summary>
    /// Lifts the seat into the player's hand. A seat that is still gliding to its cells is put there first. Otherwise, the drag could begin
    /// above other seats.
    /// </summary>
    public void Seleccted()
    {
        StopMoving();
        Anchor = Panel.Vehicle.Centre(seatNumber);
        look.DrawLayer = 1;
        Owner.MoveLocalYTo(HandHeight, 0.14).Ease(Ease.OutBack);
        Owner.ScaleTo(1.05f, 0.14).Ease(Ease.OutBack);
    }

    /// <summary>Moves the dragged seat towards the finger, over free cells only. The faster the seat moves, the more it leans.</summary>
    public void Follow(Vector2 target, float frameTime)
    {
        if (frameTime <= 0)
            return;
        var before = Anchor;
        Anchor = SeatDrag.Follow(Panel.State, before, target, frameTime);
        var targetLean = (Anchor - before) / frameTime * LeanPerSpeed;
        var change = 1 - MathF.Exp(-14 * frameTime);
        lean += (Math.Clamp(targetLean.X, -MaxLean, MaxLean) - lean) * change;
        BackwardLean += (Math.Clamp(targetLean.Y, -MaxLean, MaxLean) - BackwardLean) * change;
        Owner.LocalAngles = new(0, 0, lean);
        var scale = Owner.LocalScale;
        var length = 1 - MathF.Abs(BackwardLean) * Shortening;
        Owner.LocalScale = scale with { Y = scale.X * length };
    }

    /// <summary>Puts the seat down on its cells, where it bounces.</summary>
    public void Land()
    {
        Straighten();
        var home = Home;
        var glide = Math.Min(0.3, 0.11 + 0.04 * (home - Owner.LocalPosition).Length());
        Owner.MoveLocalXTo(home.X, glide);
        Owner.MoveLocalZTo(home.Z, glide);
        Owner.MoveLocalYTo(0, glide + 0.01).Ease(Ease.InQuad).OnEnd(Rest);
    }

    /// <summary>Makes the seat glide back to where the player picked it up.</summary>
    public void Deselected()
    {
        Straighten();
        var home = Home;
        Owner.MoveLocalXTo(home.X, 0.26).Ease(Ease.InOutQuad);
        Owner.MoveLocalZTo(home.Z, 0.26).Ease(Ease.InOutQuad);
        Owner.MoveLocalYTo(0, 0.14).Delay(0.22).Ease(Ease.InQuad).OnEnd(Rest);
    }

    internal void SnapToCells()
    {
        StopMoving();
        lean = 0;
        BackwardLean = 0;
        look.DrawLayer = look.RestingLayer;
        Owner.LocalAngles = Vector3.Zero;
        Owner.LocalScale = Vector3.One;
        Owner.LocalPosition = Home;
    }

    /// <summary>Shows the seat above its cells while it comes down at the start of a level.</summary>
    internal void HoverAt(float height, float alpha)
    {
        Owner.LocalPosition = Home with { Y = height };
        look.Alpha = alpha;
    }

    /// <summary>Makes the seat sink as if under a weight, and spring back.</summary>
    internal void Bounce(float depth = 0.07f)
    {
        bounce?.Kill();
        bounce = new Tween(Owner, 0.38, null, t =>
        {
            var swing = depth * (1 - t) * (1 - t) * MathF.Cos(t * 2.5f * MathF.PI);
            Owner.LocalScale = new(1 + swing * 0.6f, 1 - swing, 1);
        }).Ease(Ease.Linear);
    }

    /// <summary>Makes this single seat, which was half of a double seat, hop away from the other half.</summary>
    internal void HopAside(Seat other)
    {
        var home = Home;
        var away = home - other.Owner.LocalPosition;
        if (away.LengthSquared() > 0.01f)
            away = Vector3.Normalize(away);
        Owner.LocalPosition = home - away * 0.06f;
        Owner.JumpLocalTo(home, 0.35f, 1, 0.3).OnEnd(Rest);
    }

    void Rest()
    {
        look.DrawLayer = look.RestingLayer;
        Bounce();
        Thump();
    }

    /// <summary>Shows a ring that spreads over the floor from where the seat has come down.</summary>
    void Thump()
    {
        var ring = new SceneObject("Thump", Panel.Owner) { LocalPosition = Home, LocalScale = new(0.7f) };
        var image = ring.Add<Image>(it =>
        {
            it.Picture = Pieces.Thump;
            it.DrawLayer = -1;
            it.Alpha = 0.8f;
        });
        ring.ScaleTo(1 + 0.35f * State.Shape.CellCount(), 0.32).Ease(Ease.OutCubic).OnEnd(ring.Destroy);
        image.FadeTo(0, 0.32);
    }

    void Straighten()
    {
        StopMoving();
        lean = 0;
        var from = BackwardLean;
        new Tween(Owner, 0.2, null, part => BackwardLean = from * (1 - part));
        Owner.TurnTo(Vector3.Zero, 0.2).Ease(Ease.OutBack);
        Owner.ScaleTo(1, 0.12);
    }

    void StopMoving()
    {
        World.Tweens.Kill(Owner);
        bounce = null;
    }
}
