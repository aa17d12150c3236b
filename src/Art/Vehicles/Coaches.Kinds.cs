using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>A vehicle seen from the side: its body, its turning wheels, and what it travels on if that isn't the road.</summary>
public sealed record Coach(Picture Body, float[] Axles, float WheelScale = 1)
{
    /// <summary>Radius of an ordinary wheel, and the height of its hub above the ground. The wheel sinks in a little.</summary>
    const float WheelRadius = 62, HubHeight = 60;

    /// <summary>
    /// The strip of rails, water or the like that is drawn over the road, or null if the vehicle needs none. It has the same width and
    /// origin as the strip that shows the road.
    /// </summary>
    public Picture? Track { get; init; }

    /// <summary>Whether the vehicle sways gently, instead of trembling and leaving smoke.</summary>
    public bool IsFloating { get; init; }

    /// <summary>Whether no smoke comes out at the back: the vehicle is electric, is pulled, or has its engines elsewhere.</summary>
    public bool IsSmokeless { get; init; }

    /// <summary>
    /// Positions where four people can stand on the roof, or in an open car, measured from the ground below the vehicle's middle.
    /// </summary>
    public SKPoint[] RoofPlaces { get; init; } = PointsAlong(-430);

    /// <summary>
    /// Vertical position of the roof, if something taller such as a funnel rises behind it. People on the roof are then drawn in front of
    /// the taller part. Null for other vehicles.
    /// </summary>
    public float? RoofEdge { get; init; }

    /// <summary>
    /// The part of the vehicle that hides the feet of people on the roof: the whole body, or only the part below <see cref="RoofEdge"/>.
    /// </summary>
    public Picture Front
    {
        get
        {
            if (RoofEdge is not { } top)
                return Body;
            var bounds = Body.Bounds with { Top = top };
            return new($"{Body.Name}/front", bounds, canvas => canvas.At(0, 0, () =>
            {
                canvas.ClipRect(bounds);
                Body.Draw(canvas);
            }));
        }
    }

    /// <summary>Draws the wheels, turned by the distance that they have rolled from position 0.</summary>
    /// <param name="x">Horizontal position of the vehicle.</param>
    /// <param name="ground">Vertical position of the ground below the wheels.</param>
    public void DrawWheels(Painter painter, float x, float ground = 0, float size = 1)
    {
        var wheel = WheelScale * size;
        foreach (var axle in Axles)
            painter.Draw(Coaches.Wheel, x + axle * size, ground - HubHeight * wheel, wheel,
                float.RadiansToDegrees(x / WheelRadius / wheel));
    }

    /// <summary>
    /// Draws the vehicle as it comes to a stop, and while it waits with its engine running. It nods as it brakes, and swings back once it
    /// has stopped.
    /// </summary>
    /// <param name="time">Seconds since the vehicle set off.</param>
    /// <param name="arrival">Seconds that the vehicle takes until it has stopped.</param>
    /// <param name="leaving">How far the vehicle has driven off again, from 0 to 1. This lifts its nose.</param>
    public void DrawAtStop(Painter painter, float x, float time, float arrival, float leaving = 0, bool hasLights = false)
    {
        if (IsFloating)
        {
            painter.Draw(Body, x, 8 + MathF.Sin(time * 1.7f) * 8, turn: MathF.Sin(time * 1.1f) * 0.9f - leaving * 2);
            return;
        }
        var nod = NodAt(time, arrival, leaving);
        var puffs = IsSmokeless ? 0 : 4;
        for (var i = 0; i < puffs; i++)
        {
            var age = (time * 0.9f + i / (float)puffs) % 1;
            painter.Draw(Coaches.Puff, x - 470 - age * 120, -70 - age * 60, 0.5f + age + leaving, alpha: 0.5f * (1 - age));
        }
        if (hasLights)
            painter.Draw(Town.Beam, x + 400, -140, turn: nod);
        painter.Draw(Body, x, MathF.Sin(time * 21) * 1.6f + MathF.Sin(time * 2.1f) * 2, turn: nod);
        DrawWheels(painter, x);
    }

    /// <summary>Degrees by which the vehicle's nose is down. Negative if the nose is up.</summary>
    static float NodAt(float time, float arrival, float leaving)
    {
        var part = time / arrival;
        if (part < 1)
            return 1.6f * part * part;
        var stood = time - arrival;
        var swing = 1.6f * MathF.Exp(-stood * 4) * MathF.Cos(stood * 14);
        return swing - 2 * leaving * (1 - leaving);
    }

    /// <summary>Draws the whole vehicle while it stands still.</summary>
    public void Draw(SKCanvas canvas)
    {
        Body.Draw(canvas);
        foreach (var axle in Axles)
            canvas.At(axle, -HubHeight * WheelScale, () => Coaches.Wheel.Draw(canvas), scale: WheelScale);
    }

    public static SKPoint[] PointsAlong(float y, float middle = -12, float apart = 185, float slope = 0) =>
        [.. Enumerable.Range(0, 4).Select(i => new SKPoint(middle + (i - 1.5f) * apart, y + (i - 1.5f) * slope))];
}

// The side view of each kind of vehicle, and what some vehicles need in place of a road, such as rails or water.
public static partial class Coaches
{
    /// <summary>An ordinary coach in any colour.</summary>
    public static Coach Plain(Tone tone, string sign) => new(Body(tone, sign), Axles);

    /// <summary>The side view of a vehicle, in the colour and the shape of its kind.</summary>
    /// <param name="sign">The text on the vehicle, if it has room for one. By default, this is the name of its kind.</param>
    public static Coach Of(Vehicle vehicle, string? sign = null)
    {
        var tone = Bodies.ToneOf(vehicle);
        sign ??= vehicle.Title;
        var name = $"{vehicle.Kind}/{sign}";
        return vehicle.Kind switch
        {
            "convertible" => new(Piece(tone, name, canvas => DrawCar(canvas, tone, false)), [-276, 272], 0.86f)
                { RoofPlaces = Coach.PointsAlong(-214, -220, 130), RoofEdge = -222 },
            "limousine" => new(Piece(tone, name, canvas => DrawCar(canvas, tone, true)), [-296, 292], 0.86f)
                { RoofPlaces = [new(-235, -325), new(-105, -340), new(25, -340), new(155, -325)] },
            "train carriage" => new(Piece(tone, name, canvas => DrawCarriage(canvas, tone, sign)), bogies, 0.7f)
                { Track = Rails, IsSmokeless = true, RoofPlaces = Coach.PointsAlong(-490) },
            "metro" => new(Piece(tone, name, canvas => DrawMetro(canvas, tone, sign)), bogies, 0.7f)
                { Track = Rails, IsSmokeless = true, RoofPlaces = Coach.PointsAlong(-424, -70, 170) },
            "tram" => new(Piece(tone, name, canvas => DrawTram(canvas, tone, sign)), bogies, 0.7f)
                { Track = WiredRails, IsSmokeless = true, RoofPlaces = Coach.PointsAlong(-430, 0, 190), RoofEdge = -426 },
            "aeroplane" => new(Piece(tone, name, canvas => DrawAeroplane(canvas, tone)), [-96, -20, 300], 0.5f)
                { IsSmokeless = true, RoofPlaces = Coach.PointsAlong(-376, 60, 160) },
            "ferry" => new(Piece(tone, name, canvas => DrawFerry(canvas, tone)), [])
                { Track = Water, IsFloating = true, RoofPlaces = [new(-280, -340), new(-100, -430), new(45, -430), new(232, -340)],
                    RoofEdge = -440 },
            "submarine" => new(Piece(tone, name, canvas => DrawSubmarine(canvas, tone)), [])
                { Track = Water, IsFloating = true, RoofPlaces = [new(-325, -288), new(-195, -332), new(195, -340), new(335, -322)] },
            "cable car" => new(Piece(tone, name, canvas => DrawCableCar(canvas, tone)), [])
                { Track = Cable, IsFloating = true, RoofPlaces = Coach.PointsAlong(-420, 0, 165), RoofEdge = -424 },
            "airship" => new(Piece(tone, name, canvas => DrawAirship(canvas, tone)), [])
                { Track = Air, IsFloating = true, RoofPlaces = [new(-278, -522), new(-93, -540), new(93, -540), new(278, -522)] },
            "minivan" => OnRoad(DrawMinivan, [-252, 272], 0.84f) with { RoofPlaces = Coach.PointsAlong(-352, -110, 140) },
            "minibus" => OnRoad(DrawMinibus, [-262, 296]) with { RoofPlaces = Coach.PointsAlong(-462, -110, 165) },
            "camper van" => OnRoad(DrawCamper, [-254, 262], 0.9f) with { RoofPlaces = Coach.PointsAlong(-450, -40, 160, 45) },
            "school bus" => OnRoad(DrawSchoolBus, [-250, 356]) with { RoofPlaces = Coach.PointsAlong(-450, -110, 175) },
            "country bus" => OnRoad(DrawCountryBus, [-262, 342]) with { RoofPlaces = Coach.PointsAlong(-430, -32, 175) },
            "city bus" => OnRoad(DrawCityBus, [-330, 400], 0.9f) with { RoofPlaces = Coach.PointsAlong(-448) },
            "coach" => OnRoad(DrawTravelCoach, [-352, -218, 396], 0.9f) with { RoofPlaces = Coach.PointsAlong(-500, -40) },
            "fire engine" => OnRoad(DrawFireEngine, [-282, 326], 1.05f) with
                { RoofPlaces = Coach.PointsAlong(-420, -150, 158), RoofEdge = -420 },
            "party bus" => OnRoad(DrawPartyBus, Axles) with { RoofPlaces = Coach.PointsAlong(-444, -85, 148), RoofEdge = -450 },
            "carnival bus" => OnRoad(DrawCarnivalBus, Axles) with
                { RoofPlaces = [new(-370, -412), new(-220, -460), new(100, -460), new(250, -412)] },
            _ => Plain(tone, sign),
        };

        Coach OnRoad(Action<SKCanvas, Tone, string> draw, float[] axles, float wheelScale = 1) => new(Piece(tone, name, canvas =>
        {
            draw(canvas, tone, sign);
            DrawArches(canvas, axles, wheelScale, tone);
        }), axles, wheelScale);
    }

    /// <summary>
    /// Position of people's feet as they board, measured from the ground below the vehicle's middle. If a vehicle has no door, people climb
    /// in over its side or from above.
    /// </summary>
    public static SKPoint DoorOf(Vehicle vehicle) => vehicle.Kind switch
    {
        "minivan" => new(-126, -80),
        "minibus" or "convertible" => new(91, -100),
        "school bus" => new(59, -100),
        "camper van" => new(103, -110),
        "country bus" => new(195, -100),
        "fire engine" => new(97, -100),
        "limousine" => new(134, -100),
        "aeroplane" => new(277, -165),
        "train carriage" => new(235, -120),
        "city bus" => new(277, -80),
        "metro" => new(79, -110),
        "tram" => new(251, -110),
        "ferry" => new(330, -214),
        "cable car" => new(245, -100),
        "coach" => new(267, -95),
        "submarine" => new(-5, -400),
        "airship" => new(108, -75),
        "carnival bus" => new(238, -190),
        _ => new(219, -100),
    };

    static (Look, Tone, int)? Rider(int number) => (Look.Of(number), Tone.Passengers[number * 3 % 7], 1);

    static Picture Rails { get; } = Strip("rails", DrawRails);

    /// <summary>Rails with the overhead wire for a tram.</summary>
    static Picture WiredRails { get; } = Strip("wired-rails", canvas =>
    {
        DrawRails(canvas);
        canvas.Fill(Shape.Box(Town.Left, -347, Town.FullWidth, 5, 0), Tone.Navy.Side);
    });

    static void DrawRails(SKCanvas canvas)
    {
        foreach (var y in (ReadOnlySpan<float>)[118, 206])
        {
            canvas.Fill(Shape.Box(Town.Left, y, Town.FullWidth, 16, 0), new SKColor(0xFF54609F));
            canvas.Fill(Shape.Box(Town.Left, y, Town.FullWidth, 9, 0), SKColors.White, Tone.Grey.Light);
        }
    }

    static Picture Water { get; } = Strip("water", canvas =>
    {
        canvas.Fill(Shape.Box(Town.Left, 34, Town.FullWidth, 258, 0), new SKColor(0xFF7AD4FA), new SKColor(0xFF2E93E6));
        for (var i = 0; i < 16; i++)
        {
            var x = -Town.StripWidth / 2 + 40 + i * 67;
            var y = 62 + i * 53 % 210;
            canvas.DrawWrapped(() =>
                canvas.Line(Shape.Of($"M{x - 34} {y}Q{x - 17} {y - 12} {x} {y}T{x + 34} {y}"), SKColors.White.Fade(0.5f), 7));
        }
    });

    static Picture Cable { get; } = Strip("cable", canvas =>
    {
        canvas.Fill(Shape.Box(Town.Left, -340, Town.FullWidth, 12, 0), Tone.Navy.Side);
        canvas.Fill(Shape.Box(Town.Left, -338, Town.FullWidth, 3, 0), Tone.Navy.Light);
    });

    /// <summary>Clouds in place of the road.</summary>
    static Picture Air { get; } = Strip("air", canvas =>
    {
        canvas.Fill(Shape.Box(Town.Left, 34, Town.FullWidth, 258, 0), new SKColor(0xFFDDF0FF), new SKColor(0xFF9CD4FA));
        for (var i = -1; i <= 18; i++)
            canvas.Fill(Shape.Disc(-Town.StripWidth / 2 + 30 + i * 60, 44 + (i + 3) % 3 * 14, 44 + (i + 3) * 5 % 3 * 9),
                SKColors.White, new SKColor(0xFFDDF0FF).Fade(0.4f));
        for (var i = 0; i < 7; i++)
            canvas.Fill(Shape.Oval(-Town.StripWidth / 2 + 75 + i * 154, 170 + i * 53 % 80, 70, 17), SKColors.White.Fade(0.55f));
    });

    static Picture Strip(string name, Action<SKCanvas> draw) => new($"way/{name}", Town.StripBounds(-350, 300), draw);

    static void DrawCar(SKCanvas canvas, Tone tone, bool closed)
    {
        canvas.Shadow(Shape.Oval(0, 4, 480, 22), 30, 0, 0.5f);
        var (back, front) = closed ? (-300, 232) : (-190, 190);
        if (closed)
        {
            var roof = Shape.Of("M-330 -206C-300 -330 -260 -346 -200 -346H130C190 -346 216 -320 262 -206Z").Expanded(4);
            canvas.Fill(roof, tone.Light, tone.Main);
            canvas.Inside(roof, () => canvas.Line(roof, SKColors.White.Fade(0.6f), tone.Side.Fade(0.2f), 9));
            foreach (var (i, x) in new[] { -284, -154, -24 }.Index())
                DrawWindow(canvas, Shape.Box(x, -322, 114, 106, 18), tone, i % 2 == 0 ? Rider(i + 3) : null, x + 56);
            DrawWindow(canvas, Shape.Box(106, -322, 88, 106, 18), tone, (Look.Driver, Tone.Blue, 1), 150);
        }
        else
        {
            (float, Look, Tone)[] riders = [(-120, Look.Of(1), Tone.Yellow), (0, Look.Of(4), Tone.Blue), (110, Look.Driver, Tone.Navy)];
            foreach (var (x, look, clothes) in riders)
                canvas.At(x, -176, () => People.Of(look, clothes, 1).Draw(canvas), scale: 1.4f);
            canvas.Line(Shape.Of("M214 -216L176 -332"), Tone.Grey.Light, Tone.Grey.Side, 12);
            canvas.Fill(Shape.Of("M206 -216L172 -322L232 -232Z"), new SKColor(0xFFC9EEFF).Fade(0.7f));
        }
        var body = Shape.Of($"M-468 -240L-440 -218L{back} -214H{front}L400 -204C452 -198 466 -170 466 -130V-66H-462V-150Z").Expanded(8);
        canvas.Fill(body, tone.Light, tone.Main, 0, 0.6f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Box(-480, -150, 960, 14, 0), SKColors.White.Fade(0.9f));
            canvas.Fill(Shape.Box(-480, -104, 960, 60, 0), tone.Side.Fade(0.5f), tone.Deep.Fade(0.6f));
            canvas.Line(body, SKColors.White.Fade(0.75f), tone.Side.Fade(0.2f), 10);
        });
        canvas.Line(Shape.Of($"M{front - 26} -196V-90M{front - 170} -196V-90"), tone.Side.Fade(0.8f), 5);
        canvas.Fill(Shape.Box(front - 70, -186, 34, 10, 5), SKColors.White, Tone.Grey.Main);
        DrawArches(canvas, closed ? (ReadOnlySpan<float>)[-296, 292] : [-276, 272], 0.86f, tone);
        DrawLights(canvas, 428, -186, 44);
        canvas.Fill(Shape.Box(-476, -212, 24, 44, 11), Tone.Red.Light, Tone.Red.Main);
        foreach (var x in (ReadOnlySpan<float>)[-484, 396])
            canvas.Fill(Shape.Box(x, -88, 92, 28, 14), SKColors.White, Tone.Grey.Side);
    }
}
