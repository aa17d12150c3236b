using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>The vehicle that was just filled drives onto the title of the win page, and four of its passengers cheer on the roof.</summary>
sealed class WinHeroes : Drawable
{
    const float CoachScale = 0.68f, PersonScale = 1.6f;

    /// <summary>Height above the vehicle's roof that the people on it need.</summary>
    const float PersonHeight = 180;

    /// <summary>Vertical position of the ground below the vehicle, whose wheels are half hidden behind the title.</summary>
    const float GroundY = 158;

    const float StartDelay = 0.25f, RideSeconds = 0.5f, PopUpInterval = 0.06f, PopUpSeconds = 0.32f;

    static readonly Picture halo = WidgetPictures.Halo(470, Tone.Yellow.Light.Fade(0.85f));

    readonly Picture[] people = new Picture[4];
    Coach coach = null!;
    Picture front = null!;
    float scale = 1;
    double since = double.NaN;
    bool hasBraked;

    /// <summary>Called when the vehicle has arrived.</summary>
    public Action? Arrived { get; set; }

    float Time => double.IsNaN(since) ? 0 : (float)(World.Clock.RealTime - since);

    public static WinHeroes Build(Page page, Vehicle vehicle, string sign, IReadOnlyList<Customer> passengers) =>
        page.PictureArea.Add<WinHeroes>(heroes =>
        {
            heroes.coach = Coaches.Of(vehicle, sign);
            heroes.front = heroes.coach.Front;
            for (var i = 0; i < heroes.people.Length; i++)
                heroes.people[i] = passengers[i % passengers.Count].Look.Cheering;
        });

    /// <summary>Makes the vehicle and its passengers smaller if there is too little room above the title.</summary>
    public void Fit(float room)
    {
        var highestPlace = coach.RoofPlaces.Min(spot => spot.Y) * CoachScale;
        scale = Math.Min(1, room / (PersonHeight - highestPlace));
    }

    public override void Draw(Painter painter)
    {
        var time = Time - StartDelay;
        var part = Math.Clamp(time / RideSeconds, 0, 1);
        // The vehicle drives a little too far and rolls back.
        var x = -1100 * (1 - Ease.OutBack(part));
        var swing = time < 0 ? 0 : SwingAt(time) * part;
        var shake = coach.IsFloating ? MathF.Sin(time * 1.7f) * 6 : MathF.Sin(time * 21) * 1.2f;
        painter.Draw(halo, 0, -80, alpha: Math.Clamp(time * 2, 0, 1));
        var (sin, cos) = MathF.SinCos(swing * MathF.PI / 180);
        var large = CoachScale * scale;
        var y = GroundY + shake;
        // Parts that rise above the roof, such as a funnel, are behind the people.
        if (coach.RoofEdge != null)
            painter.Draw(coach.Body, x, y, large, swing);
        foreach (var (i, picture) in people.Index())
        {
            var up = Ease.OutBack(Math.Clamp((time - RideSeconds - i * PopUpInterval) / PopUpSeconds, 0, 1));
            // People who haven't popped up yet aren't drawn, as a low vehicle wouldn't hide them.
            if (up <= 0)
                continue;
            var hop = up < 1 ? 0 : MathF.Abs(MathF.Sin(time * 5.2f + i * 1.9f)) * 16;
            // The people stay on the roof while the vehicle swings.
            var at = coach.RoofPlaces[i];
            var roofX = x + (at.X * cos - at.Y * sin) * large;
            var roofY = y + (at.X * sin + at.Y * cos) * large;
            var depth = 30 + 190 * (1 - up) - hop;
            var size = PersonScale * scale * (0.5f + up * 0.5f);
            painter.Draw(picture, roofX, roofY + depth * scale, size, swing + MathF.Sin(time * 3 + i * 2) * 3);
        }
        painter.Draw(front, x, y, large, swing);
        coach.DrawWheels(painter, x, GroundY, large);
    }

    /// <summary>Degrees by which the vehicle swings. From the moment when it brakes, the swing dies away.</summary>
    static float SwingAt(float time)
    {
        var sinceBraking = time - RideSeconds * 0.6f;
        return MathF.Exp(-Math.Max(0, sinceBraking) * 5) * MathF.Cos(sinceBraking * 15) * 2.4f;
    }

    protected override void OnFrame()
    {
        if (double.IsNaN(since) && Owner.GetAbove<Group>() is { Alpha: > 0 })
            since = World.Clock.RealTime;
        if (hasBraked || Time < StartDelay + RideSeconds)
            return;
        hasBraked = true;
        Arrived?.Invoke();
    }
}
