/*
 * Draws an aeroplane in flight and plays on it what one step of the race has changed. PlaceRacers
 * turns the seat list into passengers, so it has to run before Play looks for the people who drop
 * out. The routines Introduce, Play and Land never draw. They only change shake, landingProgress
 * and the progress values of the passengers, and Draw works out each frame from these values and
 * the clock. A passenger whose FallProgress and LeapProgress are both 0 and who isn't gone counts
 * as seated, so these values also choose how somebody is drawn.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows the race of the turbulence event in an aeroplane with a seat for everybody in the race. People who drop out leave the plane with a
/// parachute.
/// </summary>
sealed class PlaneRide : TurbulenceView
{
    /// <summary>Scale of the plane, compared with vehicles in a level.</summary>
    const float Scale = 0.66f;

    /// <summary>
    /// Seats, their shadow and the people all use this one direction, so that a sitting person
    /// matches the seat.
    /// </summary>
    const int Facing = 2;

    static readonly Vehicle plane = new(-1, new()
    {
        Kind = "aeroplane", Nose = 2.2f, Tail = 1.6f,
        Floor = ["#....#", ".....1", "......", "......", "......", "......", "......", "......", "#....#"],
    });

    readonly Picture underlay = Bodies.Underlay(plane), hull = Bodies.Hull(plane);
    readonly Picture shadow = Seats.Shadow(SeatShape.Single, Facing), halo = WidgetPictures.Halo(150, Tone.Yellow.Light);
    readonly Picture[] clouds = [.. Enumerable.Range(0, 3).Select(Town.Cloud)];
    readonly List<Passenger> passengers = [];

    /// <summary>How much the air shakes the plane, from 0 to 1.</summary>
    float shake;

    /// <summary>How far the plane has come down to the prize, from 0 to 1.</summary>
    float landingProgress;

    protected override void PlaceRacers()
    {
        var plan = new BodyPlan(plane);
        // Zip pairs free cells and people by their order and stops at the shorter list, so the
        // floor above needs at least as many open cells as the list has people. Anyone beyond that
        // would get no passenger.
        foreach (var (cell, who) in plan.Cells(plane.Floor & ~plane.ClosedCells).Zip(News.Before.seatList))
        {
            var at = plan.Middle(cell);
            var portrait = who == TurbulenceField.You ? UserProfileManager.Portrait : Portrait.Of(who);
            // People who were already out still get a passenger, marked as gone, so that their
            // seat is drawn empty. The seat position is scaled here once, and drawing code adds it
            // to the middle of the plane as it is.
            passengers.Add(new(portrait, new Vector2(at.X, at.Y) * Scale) { Who = who, IsGone = !News.Before.Has(who) });
        }
        // Draw goes through this list in order, so people lower in the window cover those above
        // them.
        passengers.Sort((one, other) => one.Seat.Y.CompareTo(other.Seat.Y));
    }

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(PassTime(0.6));
        // If the player falls, nobody else is shown falling. Otherwise the people go in the order
        // of their numbers, as the list itself is sorted by seat.
        var fallen = News.HasFallen
            ? passengers.Where(it => it.Who == TurbulenceField.You).ToList()
            : passengers.Where(it => !it.IsGone && !News.After.Has(it.Who)).OrderBy(it => it.Who).ToList();
        if (fallen.Count > 0)
        {
            SoundManager.instance?.BusMove();
            // The sine lets the shaking swell from 0 to 1 and fade to 0 again. It lasts longer the
            // more people fall, for example 2 seconds for 5 people, and runs beside the throws
            // below.
            Tween.Value(0, 1, 1 + fallen.Count * 0.2, part => shake = MathF.Sin(part * MathF.PI), this).Ease(Ease.Linear).RealTime();
            yield return Wait.For(PassTime(0.5));
        }
        foreach (var passenger in fallen)
        {
            SoundManager.instance?.Jump();
            if (News.HasFallen)
                Fell?.Invoke();
            // The fall takes longer than the wait below, so several people are in the air at once.
            // IsGone is set only at the end, because Draw stops showing a falling person as soon
            // as it is true.
            Tween.Value(0, 1, 2.6, part => passenger.FallProgress = part, this).Ease(Ease.Linear).RealTime()
                .OnEnd(() => passenger.IsGone = true);
            yield return Wait.For(PassTime(0.2));
        }
        if (fallen.Count > 0)
            yield return Wait.For(PassTime(1.8));
        if (News.HasArrived)
            yield return Wait.For(Land());
    }

    public override void Draw(Painter painter)
    {
        var half = World.View.Size / 2;
        var time = (float)World.Clock.RealTime;
        painter.Draw(Town.Sky(), new SKRect(-half.X - 20, -half.Y - 20, half.X + 20, half.Y * 1.7f));
        for (var i = 0; i < 12; i++)
        {
            var size = 0.7f + i % 4 * 0.25f;
            // The window's height plus 200 above and 200 below, so that a cloud jumps back to the
            // top while its position is outside the window.
            var reach = half.Y * 2 + 400;
            // Larger clouds seem nearer, so they pass faster.
            var y = (i * 463 + time * (90 + i % 4 * 50)) % reach - half.Y - 200;
            // The remainder spreads the clouds over the width without chance, so each keeps its
            // column. Cloud 0 is at the left edge, and cloud 1 at 397 / 500 - 1, about -0.2 of
            // half the width.
            painter.Draw(clouds[i % 3], (i * 397 % 1000 / 500f - 1) * half.X, y, size, alpha: 0.8f);
        }
        // Slow waves keep the plane floating, fast ones are added in proportion to shake, and
        // landing moves it down by 900.
        var middle = new Vector2(MathF.Sin(time * 1.3f) * 8 + MathF.Sin(time * 31) * 9 * shake,
            -20 + MathF.Sin(time * 0.9f) * 10 + MathF.Sin(time * 27) * 13 * shake + landingProgress * 900);
        // The prize hangs at a fixed height above the plane and so comes down with it. After
        // landing it is at about -20 + 900 - 1110 = -230.
        if (landingProgress > 0)
            painter.Draw(Trail.Goal, 0, middle.Y - 1110, 1.1f);
        painter.Draw(underlay, middle.X, middle.Y, Scale);
        painter.Draw(hull, middle.X, middle.Y, Scale);
        foreach (var passenger in passengers)
            DrawSeat(painter, passenger, middle, time);
        // People in the air come in a second pass, so that they cover all seats.
        foreach (var passenger in passengers)
            if (passenger is { IsGone: false, FallProgress: > 0 })
                DrawFalling(painter, passenger, middle + passenger.Seat);
            else if (passenger.LeapProgress > 0)
                DrawLeaping(painter, passenger, middle, time);
            else if (passenger is { IsGone: false, Who: TurbulenceField.You })
                painter.Draw(YouTag, middle.X + passenger.Seat.X, middle.Y + passenger.Seat.Y - 50 + 6 * MathF.Sin(time * 4));
    }

    void DrawSeat(Painter painter, Passenger passenger, Vector2 middle, float time)
    {
        var at = middle + passenger.Seat;
        var isSeated = passenger is { IsGone: false, FallProgress: 0, LeapProgress: 0 };
        painter.Draw(shadow, at.X, at.Y, Scale);
        if (passenger.Who == TurbulenceField.You && isSeated)
            painter.Draw(halo, at.X, at.Y, Scale * (1 + 0.08f * MathF.Sin(time * 5)));
        painter.Draw(isSeated ? passenger.SeatPicture : passenger.EmptySeatPicture, at.X, at.Y, Scale);
        // The X position shifts the wave, so that neighbours in a row don't bounce in step.
        if (isSeated)
            painter.Draw(passenger.SittingPicture, at.X, at.Y - shake * MathF.Abs(MathF.Sin(time * 15 + at.X)) * 9, Scale);
    }

    /// <summary>Draws a passenger who is thrown up out of the seat, then over the side of the plane and away behind it.</summary>
    static void DrawFalling(Painter painter, Passenger passenger, Vector2 seat)
    {
        // The throw upwards is complete at a progress of about 0.29, and the way outwards starts
        // at about 0.27. At 0.5, up is 1 and away 0.35, so the person is 147 to the side and about
        // 45 below the seat.
        var up = Math.Min(1, passenger.FallProgress * 3.4f);
        var away = Math.Clamp(passenger.FallProgress * 1.5f - 0.4f, 0, 1);
        var goesLeft = seat.X == 0 ? passenger.Who % 2 == 0 : seat.X < 0;
        var side = goesLeft ? -1 : 1;
        var x = seat.X + side * away * 420;
        var y = seat.Y - MathF.Sin(up * MathF.PI / 2) * 90 + away * away * 1100;
        var size = Scale * (1 + 0.35f * up - 0.5f * away);
        // The parachute opens during the last 60% of the way up and is drawn first, so that it is
        // behind the person.
        if (up > 0.4f)
            painter.Draw(Parachute, x, y - 60 * size, size * Ease.OutBack(Math.Min(1, (up - 0.4f) / 0.6f)),
                side * 7 * MathF.Sin(passenger.FallProgress * 14));
        painter.Draw(passenger.CheeringPicture, x, y, size);
    }

    static void DrawLeaping(Painter painter, Passenger passenger, Vector2 middle, float time)
    {
        var part = passenger.LeapProgress;
        // X doesn't follow the plane but Y does, just as the prize is drawn, so people stay on
        // their spot while the plane sways.
        var to = new Vector2(passenger.LandingPosition.X, middle.Y + passenger.LandingPosition.Y);
        // The arc adds nothing at the start and the end, and 260 in the middle of the leap.
        var at = Vector2.Lerp(middle + passenger.Seat, to, part) - new Vector2(0, 4 * part * (1 - part) * 260);
        var hop = part < 1 ? 0 : MathF.Abs(MathF.Sin(time * 6 + passenger.Who)) * 24;
        painter.Draw(passenger.CheeringPicture, at.X, at.Y - hop, Scale * (1 + 0.25f * part));
    }

    /// <summary>Explains on the first flight who is aboard, and shows the prize that waits at the end.</summary>
    protected override IEnumerator<Wait> Introduce()
    {
        if (!World.Preferences.TryMarkFirstTime("turbulanceTut"))
            yield break;
        yield return Wait.For(PassTime(0.6));
        yield return Wait.For(Tell($"{Turbulence.RacerCount} are aboard. Every level that you win shakes some of the others out."));
        // Shows the landing in advance. It has to be taken back below, because Play starts in
        // flight and Land lowers the plane again.
        yield return Wait.For(PassTime(2, part => landingProgress = Ease.InOutSine(part)));
        yield return Wait.For(Tell("Whoever is still aboard here shares the coins!"));
        yield return Wait.For(PassTime(2, part => landingProgress = 1 - Ease.InOutSine(part)));
    }

    IEnumerator<Wait> Tell(string text)
    {
        var card = Ui.Element(Owner, "Card", 860, 230).At(0, -430);
        card.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Tile(w, h, Tone.Cream));
        Ui.Label(card, text, 48).In(780, 180, wrap: true).At(0, 0);
        card.PopUp();
        yield return Wait.For(PassTime(3.4));
        card.Destroy();
    }

    /// <summary>Lands the plane at the prize, where everybody who is still aboard jumps out.</summary>
    IEnumerator<Wait> Land()
    {
        yield return Wait.For(PassTime(1.9, part => landingProgress = Ease.InOutSine(part)));
        SoundManager.instance?.PlayWinSound();
        // The lowest number lands in the middle and the others alternate, for example 102 to the
        // right, then 134 to the left. Three rows keep neighbours apart.
        foreach (var (i, passenger) in passengers.Where(it => News.After.Has(it.Who)).OrderBy(it => it.Who).Index())
        {
            var side = i % 2 == 0 ? -1 : 1;
            var x = i == 0 ? 0 : side * (70 + i * 32);
            passenger.LandingPosition = new(x, -1010 + i % 3 * 36);
            // Never 0, as that would count as still seated.
            Tween.Value(0, 1, 0.7, part => passenger.LeapProgress = Math.Max(0.001f, part), this).Ease(Ease.Linear).RealTime();
            SoundManager.instance?.Jump();
            yield return Wait.For(PassTime(0.15));
        }
        yield return Wait.For(PassTime(2));
    }

    static Picture Parachute { get; } = new("parachute", new(-150, -250, 150, 30), canvas =>
    {
        for (var i = -2; i <= 2; i++)
            canvas.Line(Shape.Of($"M{i * 52} -128L{i * 7} 0"), Tone.Navy.Side.Fade(0.7f), 4);
        // The lower edge consists of five arcs, each 48 wide.
        var dome = Shape.Of("M-120 -120C-120 -270 120 -270 120 -120"
            + "Q96 -146 72 -120Q48 -146 24 -120Q0 -146 -24 -120Q-48 -146 -72 -120Q-96 -146 -120 -120Z")
            .Expanded(4);
        canvas.Shadow(dome, 16, 8, 0.3f);
        canvas.Fill(dome, Tone.Red.Light, Tone.Red.Main);
        canvas.Inside(dome, () =>
        {
            canvas.Fill(Shape.Of("M-72 -110C-72 -200 -40 -240 0 -246C-16 -220 -24 -180 -24 -110Z"), SKColors.White);
            canvas.Fill(Shape.Of("M72 -110C72 -200 40 -240 0 -246C16 -220 24 -180 24 -110Z"), SKColors.White);
            canvas.Line(dome, SKColors.White.Fade(0.6f), Tone.Red.Side.Fade(0.5f), 8);
        });
    });

    /// <param name="seat">The position of the seat, from the middle of the plane.</param>
    sealed class Passenger(Portrait person, Vector2 seat)
    {
        /// <summary>
        /// Number of the person in the race, which also settles the order of falling and landing.
        /// </summary>
        public int Who { get; init; }
        public Vector2 Seat => seat;
        public Picture SeatPicture { get; } = Seats.Body(SeatShape.Single, Facing, person.Clothes);
        public Picture EmptySeatPicture { get; } = Seats.Body(SeatShape.Single, Facing, Tone.Grey);
        public Picture SittingPicture { get; } = People.Of(person.Look, person.Clothes, Facing, Pose.Sit);
        public Picture CheeringPicture { get; } = People.Of(person.Look, person.Clothes, Facing, Pose.Cheer);

        /// <summary>How much of the fall out of the plane is done, from 0 to 1.</summary>
        public float FallProgress { get; set; }

        /// <summary>How much of the leap to the prize is done, from 0 to 1.</summary>
        public float LeapProgress { get; set; }

        /// <summary>
        /// Position at which the passenger lands near the prize: X from the middle of the window, Y from the middle of the plane.
        /// </summary>
        public Vector2 LandingPosition { get; set; }

        /// <summary>
        /// True from the start for people who were out before, and otherwise set when a fall ends.
        /// It stays false for those who leap to the prize.
        /// </summary>
        public bool IsGone { get; set; }
    }
}
