using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Events;

/// <summary>Draws a cart with its horse and its riders, in whatever direction it drives.</summary>
sealed class CartLook(int number)
{
    /// <summary>Scale of the people, compared with those in a level.</summary>
    public const float PersonScale = 0.78f;

    /// <summary>Distance from the middle of the cart to the horse that pulls it.</summary>
    public const float HorseDistance = 300;

    /// <summary>Distance from the middle of the cart to each axle.</summary>
    const float AxleOffset = 98;

    readonly IReadOnlyList<Picture> fronts = number == 0 ? Carts.Front : Carts.RivalFront;

    static readonly Picture harness = new("cart/harness", new(-110, -40, 110, 40), canvas =>
    {
        foreach (var y in (ReadOnlySpan<int>)[-22, 22])
            canvas.Line(Shape.Of($"M-90 {y}H90"), Tone.Wood.Main, Tone.Wood.Deep, 11);
    });

    readonly List<CartRider> order = [];

    /// <summary>Index of the cart in the row of carts. 0 is the player's cart.</summary>
    public int Number => number;

    public List<CartRider> Riders { get; } = [];

    /// <summary>The cart last drove over the stones that follow the stop with this number.</summary>
    public float LastBump { get; set; }

    /// <summary>How fast the cart drives, from 0 to 1.</summary>
    public float Speed { get; set; }

    /// <summary>How much the cart shakes, from 0 to 1.</summary>
    public float Shake { get; set; }

    public static Vector2 SeatOf(CartRider rider, Vector2 cart, Vector2 heading)
    {
        var (along, across) = CartRider.SeatPositions[rider.Seat];
        return cart + Carts.Project(heading, along, across, Carts.FloorHeight + (rider.Seat == 0 ? 34 : 8));
    }

    /// <param name="way">How far the cart has driven. Its wheels turn accordingly.</param>
    public void Draw(Painter painter, (Vector2 At, Vector2 Heading) cart, (Vector2 At, Vector2 Heading) horse, float way)
    {
        var (place, heading) = cart;
        var time = (float)World.Current.Clock.RealTime;
        var bounce = Speed * (MathF.Sin(time * 23) * 3 + Shake * MathF.Abs(MathF.Sin(time * 17)) * 26);
        var isAhead = horse.At.Y <= place.Y + 1;
        if (isAhead)
            DrawHorse(painter, horse.At, horse.Heading, time);
        var pull = horse.At - place;
        painter.Draw(harness, place.X + pull.X / 2 - heading.X * 10, place.Y + pull.Y / 2 - 62, 1,
            float.RadiansToDegrees(MathF.Atan2(pull.Y, pull.X)));

        var (index, turn) = Facing(heading);
        var step = (int)(way / 9) & 3;
        DrawWheels(painter, place, heading, index, turn, step, -1);
        painter.Draw(Carts.Back[index], place.X, place.Y - bounce, 1, turn);
        order.Clear();
        foreach (var rider in Riders)
            if (rider.PositionOffCart == null)
                Insert(rider, SeatOf(rider, place, heading));
        foreach (var rider in order)
            painter.Draw(rider.SittingPicture(heading, time), rider.LastDrawnAt.X,
                rider.LastDrawnAt.Y - bounce * (1 + rider.Seat % 3 * 0.3f), PersonScale);
        painter.Draw(fronts[index], place.X, place.Y - bounce, 1, turn);
        DrawWheels(painter, place, heading, index, turn, step, 1);
        if (!isAhead)
            DrawHorse(painter, horse.At, horse.Heading, time);
    }

    /// <summary>Prepares the pictures of carts and horses for all directions in advance, before a cart turns.</summary>
    public static void Prepare(Painter painter)
    {
        for (var i = 0; i < Carts.HeadingCount; i++)
        {
            painter.Draw(Carts.Back[i], alpha: 0);
            painter.Draw(Carts.Front[i], alpha: 0);
            painter.Draw(Carts.RivalFront[i], alpha: 0);
            painter.Draw(Carts.Horse[i], alpha: 0);
        }
    }

    /// <summary>
    /// Adds a rider to the list of riders to draw. Riders who are farther away come first, so that nearer ones cover them.
    /// </summary>
    void Insert(CartRider rider, Vector2 place)
    {
        rider.LastDrawnAt = place;
        var at = order.Count;
        while (at > 0 && order[at - 1].LastDrawnAt.Y > place.Y)
            at--;
        order.Insert(at, rider);
    }

    static void DrawWheels(Painter painter, Vector2 place, Vector2 heading, int index, float turn, int step, int near)
    {
        var goesLeft = heading.X < 0;
        // If the cart drives to the right, its right side is nearer to the viewer.
        var side = goesLeft ? -near : near;
        var picture = Carts.Wheels[index * 4 + (goesLeft ? 3 - step : step)];
        foreach (var along in (ReadOnlySpan<float>)[-AxleOffset, AxleOffset])
        {
            var wheel = place + Carts.Project(heading, along, side * (Carts.Width / 2 + 9), 0);
            painter.Draw(picture, wheel.X, wheel.Y, 1, turn);
        }
    }

    void DrawHorse(Painter painter, Vector2 place, Vector2 heading, float time)
    {
        var (index, turn) = Facing(heading);
        var trot = MathF.Abs(MathF.Sin(time * 11)) * 9 * Speed;
        for (var i = 0; i < 4; i++)
        {
            var swing = MathF.Sin(time * 11 + (i is 0 or 3 ? 0 : MathF.PI)) * Speed;
            var along = (i < 2 ? -52 : 48) + swing * 6;
            var across = i % 2 == 0 ? -26 : 26;
            var hip = place + Carts.Project(heading, along, across, 76);
            var lift = Math.Max(0, swing) * 10 * Math.Abs(heading.Y);
            painter.Draw(Carts.Leg, hip.X, hip.Y - trot - lift, 1, -swing * 30 * heading.X);
        }
        painter.Draw(Carts.Horse[index], place.X, place.Y - trot, 1, turn);
    }

    /// <summary>Returns the picture that fits a direction best, and the few degrees by which it still has to be turned.</summary>
    static (int Index, float Turn) Facing(Vector2 heading)
    {
        var degrees = float.RadiansToDegrees(MathF.Atan2(Math.Abs(heading.Y), heading.X));
        var index = Math.Clamp((int)MathF.Round(degrees / Carts.DegreesPerHeading), 0, Carts.HeadingCount - 1);
        return (index, index * Carts.DegreesPerHeading - degrees);
    }
}

/// <summary>A person in the race who sits on a cart or has left it.</summary>
sealed class CartRider(Portrait person, int seat)
{
    /// <summary>
    /// The seats of a cart, measured from its middle. The first seat is in front, and on the first cart it is the player's.
    /// </summary>
    public static readonly IReadOnlyList<(float Along, float Across)> SeatPositions =
    [
        (122, 0), (58, -56), (58, 0), (58, 56), (-2, -56), (-2, 0), (-2, 56), (-62, -56), (-62, 0), (-62, 56), (-122, 0),
    ];

    readonly Picture[] sittingPictures = [.. new[] { 1, 2, 3 }.Select(facing => People.Of(person.Look, person.Clothes, facing, Pose.Sit))];

    public int Seat => seat;
    public Portrait Person => person;

    /// <summary>The number of the rider's portrait, or null for the player.</summary>
    public int? Who { get; init; }
    public Picture LandedPicture => sittingPictures[1];
    public Picture CheeringPicture { get; } = People.Of(person.Look, person.Clothes, 2, Pose.Cheer);

    /// <summary>Position of the rider after leaving the cart, or null before that.</summary>
    public Vector2? PositionOffCart { get; set; }

    public Vector2 LeapStart { get; set; }
    public Vector2 LastDrawnAt { get; set; }

    /// <summary>How much of a leap off the cart is done, from 0 to 1.</summary>
    public float LeapProgress { get; set; }

    /// <summary>Degrees by which the rider turns during a leap.</summary>
    public float Spin { get; set; }
    public bool IsHappy { get; set; }

    /// <summary>Whether the rider has left the cart or is about to.</summary>
    public bool IsLeaving { get; set; }

    /// <summary>
    /// Returns the picture of the sitting rider. On a cart that drives to the left or right, the rider sometimes looks ahead and sometimes
    /// at the viewer. Otherwise the rider always looks at the viewer.
    /// </summary>
    public Picture SittingPicture(Vector2 heading, double time) =>
        Math.Abs(heading.X) < 0.6f || (time * 0.35 + seat * 0.37) % 1 < 0.45 ? sittingPictures[1] : sittingPictures[heading.X > 0 ? 0 : 2];
}
