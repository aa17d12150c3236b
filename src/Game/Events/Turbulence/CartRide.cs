using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows the race of the turbulence event as carts that drive up a hill. The player sits in front on the first cart, and the other carts
/// follow.
/// </summary>
sealed class CartRide : TurbulenceView
{
    /// <summary>Seconds for which the carts drive if they go only to the next stop.</summary>
    const double LegSeconds = 3.6;

    /// <summary>Distance from one cart to the next. 1 is the way between two stops.</summary>
    const float Gap = 0.62f;

    /// <summary>Scale of the view, small enough to show the next stop.</summary>
    const float ViewScale = 0.875f;

    readonly List<(Picture Picture, float X, float Y, float Size)>[] props;
    readonly Picture[] signs, reachedSigns;
    readonly List<CartLook> carts = [];

    /// <summary>Riders who have left their cart.</summary>
    readonly List<CartRider> loose = [];

    /// <summary>Position of the first cart on the road. 0 is the first stop, 1 the second.</summary>
    float at;

    /// <summary>
    /// The point of the road that the view shows, measured like <see cref="at"/>. When the player has been thrown off, the view stays there
    /// and the carts drive on.
    /// </summary>
    float eye;

    public CartRide()
    {
        props = [.. Enumerable.Range(-1, Turbulence.Goal + 3).Select(stop => Trail.PropsOf(Math.Max(0, stop)).ToList())];
        signs = [.. Enumerable.Range(0, Turbulence.Goal + 1).Select(stop => Trail.Sign(stop, false))];
        reachedSigns = [.. Enumerable.Range(0, Turbulence.Goal + 1).Select(stop => Trail.Sign(stop, true))];
    }

    /// <summary>
    /// Seconds from one stop to the next. A drive over several stops is faster, so that the player doesn't get tired of it.
    /// </summary>
    double SecondsPerStop => LegSeconds * (1 + 2.0 / Math.Max(1, News.To - News.From)) / 3;

    /// <summary>
    /// The Y position that is shown in the middle of the window. It is a little below the player's cart, so that the cart appears midway
    /// between the counters at the top and the panel at the bottom.
    /// </summary>
    float EyeLevel => Trail.At(eye).At.Y + 42;

    protected override void PlaceRacers()
    {
        Owner.LocalScale = new(ViewScale);
        at = eye = News.From;
        carts.Add(new(0));
        carts[0].Riders.Add(new(UserProfileManager.Portrait, 0));
        foreach (var (i, who) in News.Before.racingAvatarList.Index())
            carts[0].Riders.Add(new(Portrait.Of(who), i + 1) { Who = who });
        // People next to each other in the list drop out of the race together. They sit in different carts, as otherwise a whole cart could
        // become empty.
        var otherCartCount = (News.Before.avatarList.Count + CartRider.SeatPositions.Count - 1) / CartRider.SeatPositions.Count;
        for (var cart = 1; cart <= otherCartCount; cart++)
            carts.Add(new(cart));
        foreach (var (i, who) in News.Before.avatarList.Index())
            carts[1 + i % otherCartCount].Riders.Add(new(Portrait.Of(who), i / otherCartCount) { Who = who });
        foreach (var cart in carts)
            cart.LastBump = MathF.Floor(PositionOf(cart) - Trail.BumpPosition);
    }

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(PassTime(0.5));
        if (News.HasFallen)
        {
            // The others drive on and leave the player behind.
            StartRoutine(Drive(at + 1.9f, at + Trail.BumpPosition));
            yield return Wait.For(PassTime(4));
            yield break;
        }
        while (at < News.To)
            yield return Wait.For(Drive(at + 1, at + 1));
        // Makes sure that nobody who has dropped out of the race is still sitting on a cart.
        foreach (var cart in carts)
            Throw(cart);
        if (News.HasArrived)
            yield return Wait.For(Celebrate());
        else if (News.From != News.To)
            yield return Wait.For(FillFreeSeats());
    }

    public override void Draw(Painter painter)
    {
        var half = World.View.Size / 2 / ViewScale;
        var middle = EyeLevel;
        painter.Draw(Trail.Ground, new SKRect(-half.X - 20, -10 * Trail.Rise - middle, half.X + 20, 2 * Trail.Rise - middle));
        var first = Math.Max(0, (int)(-(middle + half.Y) / Trail.Rise) - 1);
        var last = Math.Min(Turbulence.Goal, (int)(-(middle - half.Y) / Trail.Rise) + 1);
        DrawRoad(painter, first, Math.Min(last, Turbulence.Goal - 1), middle, half.X);
        for (var stop = last + 1; stop >= first - 1; stop--)
        {
            DrawStop(painter, stop, middle, half.X);
            foreach (var cart in carts)
                if (MathF.Floor(0.35f - Trail.At(PositionOf(cart)).At.Y / Trail.Rise) == stop)
                    DrawCart(painter, cart, middle);
        }
        foreach (var rider in loose)
            if (rider.PositionOffCart is { } place)
                DrawThrownOut(painter, rider, place - new Vector2(0, middle));
        if (carts[0].Riders.Find(rider => rider.Who == null) is { PositionOffCart: null } you)
            painter.Draw(YouTag, you.LastDrawnAt.X, you.LastDrawnAt.Y - 84 + 6 * MathF.Sin((float)World.Clock.RealTime * 4));
        CartLook.Prepare(painter);
    }

    static void DrawRoad(Painter painter, int first, int last, float middle, float half)
    {
        DrawEnd(0, -middle);
        DrawEnd((Turbulence.Goal + 1) % 2, -Turbulence.Goal * Trail.Rise - middle);
        for (var stop = first; stop <= last; stop++)
            painter.Draw(Trail.Borders[(stop + 1) % 2], 0, -stop * Trail.Rise - middle);
        for (var stop = first; stop <= last; stop++)
        {
            painter.Draw(Trail.Roads[(stop + 1) % 2], 0, -stop * Trail.Rise - middle);
            var stones = Trail.At(stop + Trail.BumpPosition).At;
            painter.Draw(Trail.Stones, stones.X, stones.Y - middle);
        }

        void DrawEnd(int side, float y)
        {
            var end = Trail.Ends[side];
            var reach = Math.Max(half + 20, 600);
            var area = end.Bounds with { Top = end.Bounds.Top + y, Bottom = end.Bounds.Bottom + y };
            painter.Draw(end, side == 0 ? area with { Left = -reach } : area with { Right = reach });
        }
    }

    void DrawStop(Painter painter, int stop, float middle, float half)
    {
        var side = stop % 2 == 0 ? 1 : -1;
        var y = -stop * Trail.Rise - middle;
        if (stop == Turbulence.Goal)
            painter.Draw(Trail.Goal, 0, y - 190);
        foreach (var (picture, x, up, size) in props[stop + 1])
            if (Math.Abs(x) < half + 150 && (stop < Turbulence.Goal || Math.Abs(x) > 600)
                && !HidesFirstRoad(side * x, up - stop * Trail.Rise))
                painter.Draw(picture, side * x, y + up, size);
        if (stop is > 0 and < Turbulence.Goal)
            painter.Draw(stop <= eye + 0.05f ? reachedSigns[stop] : signs[stop], -side * 265, y - 118);
    }

    /// <summary>Whether a plant at this position would be on the straight road before the first bend, or hide the carts there.</summary>
    static bool HidesFirstRoad(float x, float y) => x < 0 && y is > -140 and < 330;

    void DrawCart(Painter painter, CartLook cart, float middle)
    {
        var position = PositionOf(cart);
        cart.Draw(painter, Seen(Trail.At(position)), Seen(Trail.At(position + Trail.DistanceInStops(CartLook.HorseDistance))),
            position * 1400);

        (Vector2, Vector2) Seen((Vector2 At, Vector2 Heading) it) => (it.At - new Vector2(0, middle), it.Heading);
    }

    static void DrawThrownOut(Painter painter, CartRider rider, Vector2 place)
    {
        if (rider.LeapProgress < 1)
        {
            painter.Draw(rider.CheeringPicture, place.X, place.Y, CartLook.PersonScale, rider.Spin * rider.LeapProgress);
            return;
        }
        painter.Draw(People.Shadow, place.X, place.Y, CartLook.PersonScale);
        var hop = rider.IsHappy ? MathF.Abs(MathF.Sin((float)World.Current.Clock.RealTime * 6 + rider.Seat)) * 26 : 0;
        painter.Draw(rider.IsHappy ? rider.CheeringPicture : rider.LandedPicture, place.X, place.Y - hop, CartLook.PersonScale);
    }

    float PositionOf(CartLook cart) => at - cart.Number * Gap;

    /// <summary>
    /// Makes the carts drive to a point of the road and no farther, however long a frame takes. At the stones on the way, riders who drop
    /// out of the race are thrown off.
    /// </summary>
    /// <param name="to">Where the first cart stops, measured like <see cref="at"/>.</param>
    /// <param name="seen">Where the view stops following the first cart, measured like <see cref="at"/>.</param>
    IEnumerator<Wait> Drive(float to, float seen)
    {
        var from = at;
        SoundManager.instance?.BusMove();
        yield return Wait.For(PassTime(SecondsPerStop * (to - from), time =>
        {
            var part = Ease.InOutSine(time);
            at = from + part * (to - from);
            eye = Math.Min(at, seen);
            foreach (var cart in carts)
                Shake(cart, Math.Min(1, 5 * Math.Min(part, 1 - part)));
        }));
    }

    void Shake(CartLook cart, float speed)
    {
        var way = PositionOf(cart) - Trail.BumpPosition;
        cart.Speed = speed;
        cart.Shake = way < -0.5f ? 0 : Math.Max(0, 1 - Math.Abs(way - MathF.Round(way)) * 9);
        if (MathF.Floor(way) <= cart.LastBump)
            return;
        cart.LastBump = MathF.Floor(way);
        Throw(cart);
    }

    /// <summary>Throws riders off a cart if they are no longer in the race. They land beside the road.</summary>
    void Throw(CartLook cart)
    {
        var lost = cart.Riders.Where(rider => !rider.IsLeaving && IsOut(rider)).ToList();
        foreach (var (i, rider) in lost.Index())
        {
            if (rider.Who == null)
                Fell?.Invoke();
            var lastStop = (int)Math.Max(0, PositionOf(cart));
            Leap(cart, rider, Trail.Landing(lastStop, i + cart.Number * 3), after: i * 0.1, seconds: 1, height: 320);
        }

        bool IsOut(CartRider rider) => rider.Who is { } who ? !News.After.Has(who) : News.HasFallen;
    }

    /// <summary>Makes a rider jump or fall off a cart in an arc.</summary>
    void Leap(CartLook cart, CartRider rider, Vector2 to, double after, double seconds, float height, bool isHappy = false)
    {
        rider.IsLeaving = true;
        Tween.Value(0, 1, seconds, Fly, this).Ease(Ease.Linear).Delay(after).RealTime()
            .OnStart(LeaveSeat).OnEnd(() => SoundManager.instance?.SoftHaptic());

        void LeaveSeat()
        {
            cart.Riders.Remove(rider);
            loose.Add(rider);
            var (place, heading) = Trail.At(PositionOf(cart));
            rider.LeapStart = CartLook.SeatOf(rider, place, heading);
            rider.IsHappy = isHappy;
            rider.Spin = isHappy ? 0 : to.X < rider.LeapStart.X ? -360 : 360;
            SoundManager.instance?.Jump();
        }

        void Fly(float part)
        {
            rider.LeapProgress = part;
            rider.PositionOffCart = Vector2.Lerp(rider.LeapStart, to, part) - new Vector2(0, 4 * part * (1 - part) * height);
        }
    }

    /// <summary>Makes riders of the other carts jump to the free seats on the first cart.</summary>
    IEnumerator<Wait> FillFreeSeats()
    {
        var free = new Queue<int>(Enumerable.Range(1, Turbulence.CartRivalCount).Except(carts[0].Riders.Select(rider => rider.Seat)));
        foreach (var cart in carts.Skip(1))
            foreach (var rider in cart.Riders.Where(rider => News.After.racingAvatarList.Contains(rider.Who!.Value)).ToList())
            {
                if (!free.TryDequeue(out var seat))
                    continue;
                var (place, heading) = Trail.At(at);
                var there = new CartRider(rider.Person, seat) { Who = rider.Who };
                Leap(cart, rider, CartLook.SeatOf(there, place, heading), after: 0, seconds: 0.7, height: 260, isHappy: true);
                Tween.Call(0.7, () =>
                {
                    loose.Remove(rider);
                    carts[0].Riders.Add(there);
                    SoundManager.instance?.CustomerSit();
                }, this).RealTime();
                yield return Wait.For(PassTime(0.12));
            }
        yield return Wait.For(PassTime(0.8));
    }

    /// <summary>Makes everybody on the first cart jump off and cheer around the prize.</summary>
    IEnumerator<Wait> Celebrate()
    {
        var (place, _) = Trail.At(at);
        SoundManager.instance?.PlayWinSound();
        foreach (var (i, rider) in carts[0].Riders.Where(rider => !rider.IsLeaving).ToList().Index())
        {
            var side = i % 2 == 0 ? -1 : 1;
            // The first rider lands in the middle, and the others on both sides.
            var spot = i == 0 ? new Vector2(0, -130) : new Vector2(side * (60 + i * 34), -150 + i % 3 * 34);
            Leap(carts[0], rider, place + spot, after: i * 0.1, seconds: 0.8, height: 200, isHappy: true);
        }
        yield return Wait.For(PassTime(3.4));
    }
}
