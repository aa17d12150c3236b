using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>How a seat feels: in the hand, when it lands, when somebody sits down on it.</summary>
partial class Seat
{
    /// <summary>How high it hangs in the hand.</summary>
    const float HandHeight = 0.42f;

    /// <summary>Degrees of lean for a speed of one unit a second, and the most.</summary>
    const float Leaning = 0.7f, MostLean = 7;

    /// <summary>Leaning forwards or back it is seen shortened: by this part of its length for each degree.</summary>
    const float Shortening = 0.009f;

    Tween? bounce;
    float lean;

    /// <summary>Degrees by which it leans back because it is dragged to the front.</summary>
    internal float LeanBack { get; private set; }

    /// <summary>The anchor's point on the vehicle's floor, wherever the seat is right now.</summary>
    public Vector2 Anchor
    {
        get => new Vector2(Owner.LocalPosition.X, Owner.LocalPosition.Z) - Middle;
        private set => Owner.LocalPosition = SeatPanel.OnFloor(value + Middle, Owner.LocalPosition.Y);
    }

    /// <summary>Where it stands on the board.</summary>
    Vector3 Home => SeatPanel.OnFloor(Panel.Vehicle.Centre(seatNumber) + Middle);

    /// <summary>Comes up into the hand, from its cells even if it is still gliding there: it must not begin above others.</summary>
    public void Seleccted()
    {
        StopMoving();
        Anchor = Panel.Vehicle.Centre(seatNumber);
        look.DrawLayer = 1;
        Owner.MoveLocalYTo(HandHeight, 0.14).Ease(Ease.OutBack);
        Owner.ScaleTo(1.05f, 0.14).Ease(Ease.OutBack);
    }

    /// <summary>Follows the finger over free cells and leans with its speed.</summary>
    public void Follow(Vector2 target, float frameTime)
    {
        if (frameTime <= 0)
            return;
        var before = Anchor;
        Anchor = SeatDrag.Follow(Panel.State, before, target, frameTime);
        var way = (Anchor - before) / frameTime * Leaning;
        var change = 1 - MathF.Exp(-14 * frameTime);
        lean += (Math.Clamp(way.X, -MostLean, MostLean) - lean) * change;
        LeanBack += (Math.Clamp(way.Y, -MostLean, MostLean) - LeanBack) * change;
        Owner.LocalAngles = new(0, 0, lean);
        Owner.LocalScale = Owner.LocalScale with { Y = Owner.LocalScale.X * (1 - MathF.Abs(LeanBack) * Shortening) };
    }

    /// <summary>Comes down on its cells and bounces.</summary>
    public void Land()
    {
        Straighten();
        var home = Home;
        var glide = Math.Min(0.3, 0.11 + 0.04 * (home - Owner.LocalPosition).Length());
        Owner.MoveLocalXTo(home.X, glide);
        Owner.MoveLocalZTo(home.Z, glide);
        Owner.MoveLocalYTo(0, glide + 0.01).Ease(Ease.InQuad).OnEnd(Rest);
    }

    /// <summary>Glides back to where it was picked up.</summary>
    public void Deselected()
    {
        Straighten();
        var home = Home;
        Owner.MoveLocalXTo(home.X, 0.26).Ease(Ease.InOutQuad);
        Owner.MoveLocalZTo(home.Z, 0.26).Ease(Ease.InOutQuad);
        Owner.MoveLocalYTo(0, 0.14).Delay(0.22).Ease(Ease.InQuad).OnEnd(Rest);
    }

    /// <summary>Stands on its cells at once, without a movement.</summary>
    internal void StandStill()
    {
        StopMoving();
        (lean, LeanBack, look.DrawLayer) = (0, 0, look.Ground);
        Owner.LocalAngles = Vector3.Zero;
        Owner.LocalScale = Vector3.One;
        Owner.LocalPosition = Home;
    }

    /// <summary>Is on its way down to its cells when a level begins.</summary>
    internal void Hang(float height, float alpha)
    {
        Owner.LocalPosition = Home with { Y = height };
        look.Alpha = alpha;
    }

    /// <summary>Gives way under a weight and springs back.</summary>
    internal void Bounce(float depth = 0.07f)
    {
        bounce?.Kill();
        bounce = new Tween(Owner, 0.38, null, t =>
        {
            var swing = depth * (1 - t) * (1 - t) * MathF.Cos(t * 2.5f * MathF.PI);
            Owner.LocalScale = new(1 + swing * 0.6f, 1 - swing, 1);
        }).Ease(Ease.Linear);
    }

    /// <summary>A single seat that was half of a double one moves away from the other half and settles.</summary>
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
        look.DrawLayer = look.Ground;
        Bounce();
        Thump();
    }

    /// <summary>A ring runs outwards on the floor from where it came down.</summary>
    void Thump()
    {
        var ring = new SceneObject("Thump", Panel.Owner) { LocalPosition = Home, LocalScale = new(0.7f) };
        var image = ring.Add<Image>(it => (it.Picture, it.DrawLayer, it.Alpha) = (Pieces.Thump, -1, 0.8f));
        ring.ScaleTo(1 + 0.35f * State.Shape.Cells(), 0.32).Ease(Ease.OutCubic).OnEnd(ring.Destroy);
        image.FadeTo(0, 0.32);
    }

    void Straighten()
    {
        StopMoving();
        lean = 0;
        var from = LeanBack;
        new Tween(Owner, 0.2, null, part => LeanBack = from * (1 - part));
        Owner.TurnTo(Vector3.Zero, 0.2).Ease(Ease.OutBack);
        Owner.ScaleTo(1, 0.12);
    }

    void StopMoving()
    {
        World.Tweens.Kill(Owner);
        bounce = null;
    }
}
