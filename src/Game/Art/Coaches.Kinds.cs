/*
 * Chooses the picture, the wheels and the way for each kind of vehicle, and draws the kinds that
 * are more than a decorated bus. Of is the way in: it finds paint and sign, then either wraps one
 * of the Draw methods in a picture of its own or hands a roof decoration to Body. Vehicles face
 * right, with x from about -500 at the tail to 500 at the nose and y near 0 at the ground,
 * negative above it. The Draw methods paint from back to front, so later shapes hide the rough
 * ends of earlier ones. Wheels are not in these pictures: axles and wheel size go into the Coach,
 * and drawn parts such as arches and struts have to agree with them.
 */
using CoachHop.Engine;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Art;

/// <summary>A vehicle from the side with its wheels, which turn, and what it travels on if that is not the road.</summary>
public sealed record Coach(Picture Body, IReadOnlyList<float> Axles, float WheelSize = 1)
{
    /// <summary>A strip over the road, as wide as those of the <see cref="Town"/> and drawn around the same point as its ground.</summary>
    public Picture? Way { get; init; }

    /// <summary>It sways instead of trembling, and no smoke comes out of it.</summary>
    public bool Floats { get; init; }
}

public static partial class Coaches
{
    /// <summary>A coach for when no vehicle is known.</summary>
    public static Coach Plain => new(Body(Tone.Teal, "Coach Hop"), Axles);

    /// <summary>
    /// Two pairs of wheels mirrored around the middle, each pair 104 apart, shared by all kinds
    /// that run on rails.
    /// </summary>
    static readonly IReadOnlyList<float> bogies = [-340, -236, 236, 340];

    /// <summary>A vehicle in the colour and the shape of its kind.</summary>
    public static Coach Of(Vehicle vehicle)
    {
        // The kind needs at least one character, or the index throws. Only the first is raised, so
        // "city bus" gets the sign "City bus".
        var (tone, sign) = (Bodies.Paint(vehicle), char.ToUpper(vehicle.Kind[0]) + vehicle.Kind[1..]);
        // Kinds match as exact lower-case text; an unknown one still gets its own paint and sign
        // on an undecorated body. Kinds that float have an empty list of axles, and the airship
        // alone of them has no way.
        return vehicle.Kind switch
        {
            "cadillac" => new(Piece(tone, sign, canvas => DrawCar(canvas, tone, false)), [-276, 272], 0.86f),
            "limousine" => new(Piece(tone, sign, canvas => DrawCar(canvas, tone, true)), [-296, 292], 0.86f),
            "train carriage" or "metro" => new(Piece(tone, sign, canvas => DrawCarriage(canvas, tone, sign, false)), bogies, 0.7f) { Way = Rails },
            "tram" => new(Piece(tone, sign, canvas => DrawCarriage(canvas, tone, sign, true)), bogies, 0.7f) { Way = Rails },
            "aeroplane" => new(Piece(tone, sign, canvas => DrawAeroplane(canvas, tone)), [-96, -20, 300], 0.5f),
            "ferry" => new(Piece(tone, sign, canvas => DrawFerry(canvas, tone)), []) { Way = Water, Floats = true },
            "submarine" => new(Piece(tone, sign, canvas => DrawSubmarine(canvas, tone)), []) { Way = Water, Floats = true },
            "cable car" => new(Piece(tone, sign, canvas => DrawCableCar(canvas, tone)), []) { Way = Cable, Floats = true },
            "airship" => new(Piece(tone, sign, canvas => DrawAirship(canvas, tone)), []) { Floats = true },
            "fire engine" => new(Body(tone, sign, DrawLadder), Axles),
            "party bus" or "carnival bus" => new(Body(tone, sign, DrawBunting), Axles),
            "city bus" or "coach" or "school bus" => new(Body(tone, sign, DrawVents), Axles),
            _ => new(Body(tone, sign), Axles),
        };
    }

    /// <summary>
    /// Filled once when the class is initialised, so all coaches on rails share this picture, as
    /// those on the water and the cable share theirs.
    /// </summary>
    static Picture Rails { get; } = Strip("rails", canvas =>
    {
        foreach (var y in (ReadOnlySpan<float>)[118, 206])
        {
            // The shade is 16 high and the bright rail laid over it 9, which leaves 7 units of
            // shadow showing beneath. In the other order the shade would dull the metal.
            canvas.Fill(Shape.Box(-Town.Strip / 2, y, Town.Strip, 16, 0), Ink.Shade.Fade(0.35f));
            canvas.Fill(Shape.Box(-Town.Strip / 2, y, Town.Strip, 9, 0), SKColors.White, Tone.Grey.Light);
        }
    });

    static Picture Water { get; } = Strip("water", canvas =>
    {
        canvas.Fill(Shape.Box(-Town.Strip / 2, 34, Town.Strip, 194, 0), new SKColor(0xFF7AD4FA), new SKColor(0xFF2E93E6));
        // Ripples stand 90 apart while their height steps by 53 and wraps at 140, which scatters
        // them the same way each time: i = 2 gives 62 + 106 = 168, i = 3 gives 62 + 159 % 140 =
        // 81. The twelve heights lie between 62 and 187, well inside the water, which spans 34 to
        // 228.
        for (var i = 0; i < 12; i++)
        {
            var (x, y) = (-Town.Strip / 2 + 50 + i * 90, 62 + i * 53 % 140);
            // T mirrors the control point of Q, so a hump is followed by an equal dip without a
            // kink between them.
            canvas.Line(Shape.Of($"M{x - 34} {y}Q{x - 17} {y - 12} {x} {y}T{x + 34} {y}"), SKColors.White.Fade(0.5f), 7);
        }
    });

    static Picture Cable { get; } = Strip("cable", canvas =>
    {
        canvas.Fill(Shape.Box(-Town.Strip / 2, -340, Town.Strip, 12, 0), Tone.Navy.Side);
        canvas.Fill(Shape.Box(-Town.Strip / 2, -338, Town.Strip, 3, 0), Tone.Navy.Light);
    });

    /// <summary>
    /// One set of bounds serves all the ways, so it has to hold the highest and the lowest of them:
    /// the cable starts at -340 and the water ends at 228. A new way should keep within -350 and
    /// 240.
    /// </summary>
    static Picture Strip(string name, Action<SKCanvas> draw) => new($"way/{name}", new(-Town.Strip / 2, -350, Town.Strip / 2, 240), draw);

    /// <summary>
    /// Draws the limousine if closed, otherwise the cadillac with its passengers in the open. The
    /// body, the door lines and the handle are placed from back and front, so the two cars share
    /// the rest of the code.
    /// </summary>
    static void DrawCar(SKCanvas canvas, Tone tone, bool closed)
    {
        canvas.Shadow(Shape.Oval(0, 4, 480, 22), 30, 0, 0.5f);
        var (back, front) = (closed ? -300 : -190, closed ? 232 : 190);
        if (closed)
        {
            var roof = Shape.Of("M-330 -206C-300 -330 -260 -346 -200 -346H130C190 -346 216 -320 262 -206Z").Swollen(4);
            canvas.Fill(roof, tone.Light, tone.Main);
            // The outline is stroked within its own shape, so just the inner half of the line
            // shows, as a bright rim. The other bodies get their rims in the same way.
            canvas.Inside(roof, () => canvas.Line(roof, SKColors.White.Fade(0.6f), tone.Side.Fade(0.2f), 9));
            // Windows start 130 apart and are 114 wide, leaving posts of 16. The last is cut to 88
            // because the roof slopes down there. Windows 0 and 2 have a passenger; null leaves
            // the others empty.
            foreach (var (i, x) in new[] { -284, -154, -24, 106 }.Index())
                DrawWindow(canvas, Shape.Box(x, -322, i == 3 ? 88 : 114, 106, 18), tone, i is 0 or 2 ? (Look.Of(i + 3), Tone.Passengers[i + 2], 1) : null, x + 56);
        }
        else
        {
            // The people come before the body, whose upper edge at about -214 then hides them from
            // the chest down, and before the windscreen, which is half clear and lies over the
            // driver.
            foreach (var (x, look, clothes) in ((float, Look, Tone)[])[(-120, Look.Of(1), Tone.Yellow), (0, Look.Of(4), Tone.Blue), (110, Look.Driver, Tone.Navy)])
                canvas.At(x, -176, () => People.Of(look, clothes, 1).Draw(canvas), scale: 1.4f);
            canvas.Line(Shape.Of("M214 -216L176 -332"), Tone.Grey.Light, Tone.Grey.Side, 12);
            canvas.Fill(Shape.Of("M206 -216L172 -322L232 -232Z"), new SKColor(0xFFC9EEFF).Fade(0.7f));
        }
        var body = Shape.Of($"M-468 -240L-440 -218L{back} -214H{front}L400 -204C452 -198 466 -170 466 -130V-66H-462V-150Z").Swollen(8);
        canvas.Fill(body, tone.Light, tone.Main, 0, 0.6f);
        canvas.Inside(body, () =>
        {
            // The stripes run from -480 to 480, a little beyond the body on both sides, so that
            // they reach its curved ends; Inside keeps them to its outline.
            canvas.Fill(Shape.Box(-480, -150, 960, 14, 0), SKColors.White.Fade(0.9f));
            canvas.Fill(Shape.Box(-480, -104, 960, 60, 0), tone.Side.Fade(0.5f), tone.Deep.Fade(0.6f));
            canvas.Line(body, SKColors.White.Fade(0.75f), tone.Side.Fade(0.2f), 10);
        });
        // Both door lines hang on front and are 144 apart: 206 and 62 in the closed car, 164 and
        // 20 in the open one. The handle lies between them, near the forward line.
        canvas.Line(Shape.Of($"M{front - 26} -196V-90M{front - 170} -196V-90"), tone.Side.Fade(0.8f), 5);
        canvas.Fill(Shape.Box(front - 70, -186, 34, 10, 5), SKColors.White, Tone.Grey.Main);
        // These positions and the size repeat the axles and the wheel size that Of gives the two
        // cars. Change both together, or the wheels will stand beside their arches.
        DrawArches(canvas, closed ? [-296, 292] : [-276, 272], 0.86f, tone);
        DrawLights(canvas, 428, -186, 44);
        canvas.Fill(Shape.Box(-476, -212, 24, 44, 11), Tone.Red.Light, Tone.Red.Main);
        foreach (var x in (ReadOnlySpan<float>)[-484, 396])
            canvas.Fill(Shape.Box(x, -88, 92, 28, 14), SKColors.White, Tone.Grey.Side);
    }

    /// <summary>
    /// Draws the train carriage, the metro and the tram. The flag adds nothing but the current
    /// collector on the roof; the shape of the shell and the colour of its band follow from the
    /// tone.
    /// </summary>
    static void DrawCarriage(SKCanvas canvas, Tone tone, string sign, bool tram)
    {
        canvas.Shadow(Shape.Oval(0, 4, 480, 20), 30, 0, 0.5f);
        // Drawn before the shell, which covers the lower part of the box on the roof.
        if (tram)
        {
            canvas.Line(Shape.Of("M-60 -430L30 -486L-40 -540M-90 -542H20"), Tone.Navy.Side, 10);
            canvas.Fill(Shape.Box(-120, -446, 150, 30, 10), Tone.Grey.Light, Tone.Grey.Side);
        }
        canvas.Fill(Shape.Box(-430, -92, 860, 50, 16), Tone.Navy.Main, Tone.Navy.Deep);
        // A green vehicle gets a box with two equal ends, any other tone a shell with a sloping
        // nose on the right. A new paint for a kind can therefore change its shape as well.
        var shell = tone == Tone.Green ? Shape.Box(-456, -430, 912, 360, 46)
            : Shape.Of("M-456 -74V-380Q-456 -430 -406 -430H330C420 -430 440 -330 464 -190V-74Z").Swollen(6);
        canvas.Fill(shell, tone.Light, tone.Main, 0, 0.5f);
        canvas.Inside(shell, () =>
        {
            var band = tone == Tone.Steel ? Tone.Orange : tone == Tone.Green ? Tone.Yellow : Tone.Cream;
            canvas.Fill(Shape.Box(-480, -190, 980, 30, 0), band.Light, band.Main);
            canvas.Fill(Shape.Box(-480, -110, 980, 60, 0), tone.Side.Fade(0.6f), tone.Deep.Fade(0.6f));
            canvas.Line(shell, SKColors.White.Fade(0.75f), tone.Side.Fade(0.3f), 12);
        });
        // The fourth window ends at 60 and the fifth starts at 214, which leaves room for the
        // door. The last is narrower to fit the nose and holds the driver.
        foreach (var (i, x) in new[] { -424, -298, -172, -46, 214, 328 }.Index())
            DrawWindow(canvas, Shape.Box(x, -372, i == 5 ? 84 : 106, 138, 22), tone, i switch
            {
                0 => (Look.Of(2), Tone.Purple, 1), 2 => (Look.Of(5), Tone.Green, 2), 4 => (Look.Of(9), Tone.Orange, 1), 5 => (Look.Driver, Tone.Navy, 1),
                _ => null,
            }, x + 50);
        // DrawDoor takes no position, so the canvas is moved to bring the door into the gap
        // between the windows.
        canvas.At(-86, 0, () => DrawDoor(canvas, tone));
        DrawSign(canvas, sign);
        DrawLights(canvas, 432, -150, 36);
    }

    static void DrawAeroplane(SKCanvas canvas, Tone tone)
    {
        canvas.Shadow(Shape.Oval(0, 4, 440, 20), 34, 0, 0.45f);
        // The rear strut at -58 stands midway between the axles at -96 and -20, the front one on
        // the axle at 300, so they must move with the axles in Of. The body, drawn later, hides
        // their upper ends.
        canvas.Line(Shape.Of("M-58 -120V-30M300 -120V-30"), Tone.Grey.Side, 16);
        var fin = Shape.Of("M-440 -560H-360L-238 -330H-430Z").Swollen(8);
        canvas.Fill(fin, Tone.Blue.Light, Tone.Blue.Main);
        canvas.Inside(fin, () => canvas.Line(Shape.Of("M-470 -500H-200"), SKColors.White, 14));
        var body = Shape.Of("M-470 -350C-380 -372 -320 -378 -240 -378H240C380 -378 470 -310 496 -246C476 -172 380 -108 220 -108H-120C-300 -112 -420 -250 -470 -350Z").Swollen(6);
        canvas.Fill(body, SKColors.White, tone.Main, 0, 0.6f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Of("M-480 -196C-200 -226 200 -226 520 -196V-80H-480Z"), Tone.Blue.Light, Tone.Blue.Main);
            canvas.Line(Shape.Of("M-480 -198C-200 -228 200 -228 520 -198"), SKColors.White, 9);
            canvas.Fill(Shape.Box(-480, -140, 1000, 60, 0), Tone.Blue.Side.Fade(0.6f));
            canvas.Line(body, SKColors.White, Tone.Blue.Side.Fade(0.3f), 10);
        });
        // Each window is 62 wide, so -269 is the middle of the first, 31 from its left edge at
        // -300. The sixth ends at 202, short of the door at 240.
        for (var i = 0; i < 6; i++)
            DrawWindow(canvas, Shape.Box(-300 + i * 88, -338, 62, 86, 28), tone, i is 1 or 4 ? (Look.Of(i + 2), Tone.Passengers[i], 1) : null, -269 + i * 88);
        DrawWindow(canvas, Shape.Of("M340 -340H372C410 -326 434 -300 446 -270H340Z").Swollen(6), tone, (Look.Driver, Tone.Navy, 1), 378);
        var door = Shape.Box(240, -344, 74, 196, 26);
        canvas.Fill(door.Swollen(5), tone.Side);
        canvas.Fill(door, SKColors.White, tone.Main);
        canvas.Fill(Shape.Box(256, -322, 42, 50, 16), new SKColor(0xFF7FC8F5), new SKColor(0xFFC9EEFF));
        var engine = Shape.Box(-40, -140, 190, 84, 40);
        canvas.Fill(engine, Tone.Blue.Light, Tone.Blue.Side);
        canvas.Fill(Shape.Oval(138, -98, 20, 37), SKColors.White, Tone.Grey.Main);
        canvas.Fill(Shape.Oval(140, -98, 12, 28), Tone.Navy.Deep);
        // The near wing comes last because it passes in front of the engine. Its copy, moved down
        // by 8, shows as the thickness of the edge.
        var wing = Shape.Of("M150 -190L-40 -196L-270 -92L-210 -84Z").Swollen(9);
        canvas.Fill(wing.Moved(0, 8), tone.Side);
        canvas.Fill(wing, SKColors.White, tone.Main);
    }

    static void DrawFerry(SKCanvas canvas, Tone tone)
    {
        DrawChimney(canvas, -150);
        // The upper deck comes first and reaches 10 below the top of the lower one, which covers
        // the seam; the hull then does the same to the lower deck. The upper deck in turn hides
        // the foot of the chimney.
        foreach (var (box, windows) in ((SKRect, int)[])[(new(-240, -440, 160, -330), 4), (new(-340, -340, 250, -200), 5)])
        {
            var deck = Shape.Box(box, 24);
            canvas.Fill(deck, SKColors.White, tone.Main);
            canvas.Inside(deck, () => canvas.Line(deck, SKColors.White, tone.Side, 10));
            for (var i = 0; i < windows; i++)
            {
                // Centres each window in an equal share of the deck: the upper one is 400 wide
                // with 4 windows, so they stand at -190, -90, 10 and 110.
                var x = box.Left + (i + 0.5f) * box.Width / windows;
                // Adding the number of windows gives the decks different faces: 5 and 7 above, 6
                // and 8 below.
                DrawWindow(canvas, Shape.Box(x - 38, box.Top + 22, 76, 66, 16), Tone.Blue, i % 2 == 1 ? (Look.Of(i + windows), Tone.Passengers[i], 1) : null, x);
            }
        }
        var hull = Shape.Of("M-470 -214H400C440 -214 476 -232 504 -250C492 -150 440 -40 390 -8H-410C-450 -40 -470 -130 -470 -214Z").Swollen(6);
        canvas.Fill(hull, SKColors.White, tone.Main);
        canvas.Inside(hull, () =>
        {
            canvas.Fill(Shape.Box(-500, -186, 1040, 26, 0), Tone.Blue.Light, Tone.Blue.Main);
            canvas.Fill(Shape.Box(-500, -70, 1040, 80, 0), Tone.Red.Main, Tone.Red.Side);
            canvas.Line(hull, SKColors.White, tone.Side.Fade(0.4f), 10);
        });
        for (var i = 0; i < 6; i++)
        {
            canvas.Fill(Shape.Disc(-360 + i * 124, -116, 26), Tone.Blue.Side);
            canvas.Fill(Shape.Disc(-360 + i * 124, -116, 19), new SKColor(0xFF7FC8F5), new SKColor(0xFFD9F4FF));
        }
        // Comes last so that the water closes over the bottom of the hull.
        DrawSpray(canvas, 420);
    }

    static void DrawSubmarine(SKCanvas canvas, Tone tone)
    {
        canvas.Line(Shape.Of("M-20 -420V-510H40"), tone.Side, 20);
        canvas.Fill(Shape.Box(34, -528, 26, 38, 10), Tone.Navy.Main, Tone.Navy.Deep);
        var tower = Shape.Of("M-130 -320L-100 -440H90L130 -320Z").Swollen(12);
        canvas.Fill(tower, Tone.Red.Light, Tone.Red.Main);
        // Two blades, 52 above and below the axis at -176. The tail cone and then the body are
        // painted over what is in front of them.
        foreach (var turn in (ReadOnlySpan<int>)[-1, 1])
            canvas.Fill(Shape.Oval(-502, -176 + turn * 52, 17, 48), Tone.Orange.Light, Tone.Orange.Side);
        canvas.Fill(Shape.Of("M-400 -176L-486 -290V-62Z").Swollen(10), Tone.Red.Light, Tone.Red.Side);
        var body = Shape.Of("M-470 -176C-440 -300 -260 -346 -60 -346H180C380 -346 488 -270 488 -176C488 -82 380 -10 180 -10H-60C-260 -10 -440 -52 -470 -176Z");
        canvas.Fill(body, tone.Light, tone.Main, 0, 0.6f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Box(-500, -84, 1000, 90, 0), tone.Side.Fade(0.7f), tone.Deep.Fade(0.7f));
            canvas.Line(body, SKColors.White.Fade(0.8f), tone.Side.Fade(0.2f), 14);
        });
        // The last porthole is the driver's and larger, 86 against 60. With its ring of 12 it
        // begins at 132, just clear of the one before, which ends at 122.
        foreach (var (i, x) in new[] { -270, -110, 50, 230 }.Index())
        {
            var size = i == 3 ? 86 : 60;
            canvas.Fill(Shape.Disc(x, -190, size + 12), SKColors.White, Tone.Grey.Main);
            DrawWindow(canvas, Shape.Disc(x, -190, size), tone, i switch
            {
                0 => (Look.Of(3), Tone.Pink, 1), 3 => (Look.Driver, Tone.Navy, 1), _ => i == 2 ? (Look.Of(8), Tone.Green, 2) : null,
            }, x, i == 3 ? -76 : -86);
        }
        DrawSpray(canvas, 400);
    }

    static void DrawCableCar(SKCanvas canvas, Tone tone)
    {
        // The shadow lies lower and is fainter than under the cars, which makes the cabin seem to
        // hang above the ground.
        canvas.Shadow(Shape.Oval(0, 30, 330, 16), 40, 0, 0.35f);
        // The arms start a little below the top of the cabin, so the cabin covers their lower
        // ends.
        canvas.Line(Shape.Of("M-150 -404L-60 -530M150 -404L60 -530"), Tone.Navy.Main, 18);
        canvas.Fill(Shape.Box(-110, -560, 220, 40, 18), Tone.Navy.Light, Tone.Navy.Side);
        foreach (var x in (ReadOnlySpan<float>)[-76, 76])
            canvas.Fill(Shape.Disc(x, -566, 24), SKColors.White, Tone.Grey.Side);
        var cabin = Shape.Of("M-330 -410H330C380 -320 380 -170 330 -60H-330C-380 -170 -380 -320 -330 -410Z").Swollen(14);
        canvas.Fill(cabin, tone.Light, tone.Main, 0, 0.5f);
        canvas.Inside(cabin, () =>
        {
            canvas.Fill(Shape.Box(-400, -176, 800, 24, 0), SKColors.White);
            canvas.Fill(Shape.Box(-400, -100, 800, 80, 0), tone.Side.Fade(0.7f), tone.Deep.Fade(0.7f));
            canvas.Line(cabin, SKColors.White.Fade(0.8f), tone.Side.Fade(0.2f), 14);
        });
        foreach (var (i, x) in new[] { -316, -166, 30 }.Index())
            DrawWindow(canvas, Shape.Box(x, -376, 128, 160, 28), tone, i == 1 ? null : (Look.Of(i + 6), Tone.Passengers[i + 1], 2), x + 64);
        canvas.At(22, 0, () => DrawDoor(canvas, tone));
    }

    static void DrawAirship(SKCanvas canvas, Tone tone)
    {
        canvas.Shadow(Shape.Oval(0, 34, 380, 16), 44, 0, 0.3f);
        // Mirrors one fin around the axis of the hull at -390, to -540 above and -240 below. The
        // hull then hides their roots.
        foreach (var way in (ReadOnlySpan<int>)[-1, 1])
        {
            var fin = Shape.Of($"M-300 -390L-500 {-390 + way * 150}L-540 {-390 + way * 130}L-470 -390Z").Swollen(10);
            canvas.Fill(fin, Tone.Blue.Light, Tone.Blue.Main);
        }
        var hull = Shape.Oval(0, -390, 520, 172);
        canvas.Fill(hull, tone.Light, tone.Main, 0, 0.6f);
        canvas.Inside(hull, () =>
        {
            // Cuts a smaller oval from a larger one to leave a ring 38 thick at the middle: 56
            // less 18, then 134 less 96. Both ovals keep the full length of the hull, so the bands
            // run together at nose and tail.
            foreach (var half in (ReadOnlySpan<float>)[34, 112])
                canvas.Fill(Shape.Oval(0, -390, 520, half + 22).Without(Shape.Oval(0, -390, 520, half - 16)), SKColors.White, Tone.Cream.Main);
            // The hull less a copy raised by 46 leaves a crescent along the belly, as shade.
            canvas.Fill(hull.Without(hull.Moved(0, -46)), tone.Deep.Fade(0.35f));
            canvas.Line(hull, SKColors.White.Fade(0.85f), tone.Side.Fade(0.3f), 14);
        });
        canvas.Line(Shape.Of("M-190 -236V-180M210 -236V-180"), Tone.Navy.Main, 12);
        var gondola = Shape.Of("M-290 -196H290C330 -196 330 -150 300 -100C280 -64 250 -50 210 -50H-230C-270 -50 -290 -120 -290 -196Z").Swollen(8);
        canvas.Fill(gondola, Tone.Blue.Light, Tone.Blue.Main);
        canvas.Inside(gondola, () => canvas.Line(gondola, SKColors.White.Fade(0.8f), Tone.Blue.Side, 12));
        for (var i = 0; i < 5; i++)
            DrawWindow(canvas, Shape.Box(-262 + i * 108, -176, 92, 82, 20), Tone.Blue, i is 0 or 2 or 4 ? (i == 4 ? Look.Driver : Look.Of(i), Tone.Passengers[i + 1], 1) : null,
                -216 + i * 108, -26);
    }

    /// <summary>
    /// Shares its signature with DrawVents and DrawBunting, since Of passes all three to Body as
    /// roof decorations. Their heights count from Roof.
    /// </summary>
    static void DrawLadder(SKCanvas canvas, Tone tone)
    {
        canvas.Line(Shape.Of($"M-400 {Roof - 40}H250M-400 {Roof - 12}H250"), SKColors.White, Tone.Grey.Main, 10);
        // Fourteen rungs from -380 to 244, just inside the rails, which end at 250. Each is 28
        // long, the distance between the rails.
        for (var x = -380; x < 250; x += 48)
            canvas.Line(Shape.Of($"M{x} {Roof - 40}v28"), Tone.Grey.Light, 8);
        var beacon = Shape.Box(282, Roof - 34, 70, 46, 20);
        canvas.Shadow(beacon, 34, 0, 0.8f, Tone.Blue.Light);
        canvas.Fill(beacon, Tone.Blue.Light, Tone.Blue.Main);
    }

    static void DrawVents(SKCanvas canvas, Tone tone)
    {
        foreach (var (x, width) in ((float, float)[])[(-300, 200), (60, 150)])
            new Block(SKRect.Create(x, Roof - 26, width, 50), 18, 0, Tone.Cream) { Shadow = 0, Gloss = 0.6f }.Draw(canvas);
    }

    static void DrawBunting(SKCanvas canvas, Tone tone)
    {
        canvas.Line(Shape.Of($"M-410 {Roof + 6}V{Roof - 66}M0 {Roof + 6}V{Roof - 66}M340 {Roof + 6}V{Roof - 66}"), Tone.Grey.Light, 9);
        canvas.Line(Shape.Of($"M-410 {Roof - 62}Q-205 {Roof + 10} 0 {Roof - 62}Q170 {Roof + 10} 340 {Roof - 62}"), SKColors.White, 5);
        for (var i = 0; i < 14; i++)
        {
            var x = -388 + i * 55;
            // Where the flag hangs in its half of the string, from 0 to 1. Flags 0 to 6 belong to
            // the left half and 7 to 13 to the right.
            var part = (i < 7 ? i : i - 7) / 6f;
            // A parabola that follows the sagging string: flags at the ends of a half start at
            // Roof - 58, and the middle one, with part 0.5, at Roof - 24. The string itself is at
            // Roof - 62 and Roof - 26 there, so changing its curve means changing this too.
            var y = Roof - 58 + 34 * (1 - (part * 2 - 1) * (part * 2 - 1));
            // Steps of 3 through seven colours give 0, 3, 6, 2, 5, 1, 4, so each half shows every
            // colour once and neighbours differ.
            var colour = Tone.Passengers[i * 3 % 7];
            canvas.Fill(Shape.Of($"M{x - 20} {y}h40l-20 40Z").Swollen(2), colour.Light, colour.Main);
        }
    }

    static void DrawChimney(SKCanvas canvas, float x)
    {
        // The top is shifted 12 to the left of the foot, so the chimney leans back. The bands
        // inside are 160 wide to cover it despite the slant.
        var chimney = Shape.Of($"M{x - 40} -430L{x - 52} -540H{x + 28}L{x + 40} -430Z").Swollen(6);
        canvas.Fill(chimney, Tone.Red.Light, Tone.Red.Main);
        canvas.Inside(chimney, () =>
        {
            canvas.Fill(Shape.Box(x - 80, -500, 160, 24, 0), SKColors.White);
            canvas.Fill(Shape.Box(x - 80, -560, 160, 28, 0), Tone.Navy.Deep);
        });
    }

    /// <summary>Waves close over the keel and foam at the bow.</summary>
    static void DrawSpray(SKCanvas canvas, float bow)
    {
        const string crest = "M-570 8Q-540 -30 -480 -16T-400 -16T-320 -16T-240 -16T-160 -16T-80 -16T0 -16T80 -16T160 -16T240 -16T320 -16T400 -16T480 -16Q540 -30 570 8";
        // Z closes the crest along y = 8 for the fill. The white line uses the open path, or it
        // would also run along the bottom of the water.
        canvas.Fill(Shape.Of(crest + "Z"), new SKColor(0xFF48A8EC), new SKColor(0xFF2E93E6));
        canvas.Line(Shape.Of(crest), SKColors.White.Fade(0.85f), 9);
        var foam = Shape.Disc(bow, -16, 22).And(Shape.Disc(bow + 32, -30, 28)).And(Shape.Disc(bow + 70, -16, 20)).And(Shape.Disc(bow + 98, -4, 12));
        canvas.Fill(foam, SKColors.White, new SKColor(0xFFCDEBFC));
    }

    static void DrawArches(SKCanvas canvas, ReadOnlySpan<int> axles, float size, Tone tone)
    {
        foreach (var x in axles)
        {
            // Width and height of the arch grow with the wheel, while its foot stays at -54. For
            // 0.86 it is about 127 wide and its control points lie at -129, which puts the top
            // near -110.
            var half = 74 * size;
            canvas.Fill(Shape.Of($"M{x - half} -54C{x - half} {-150 * size} {x + half} {-150 * size} {x + half} -54Z"), tone.Deep);
        }
    }

    static void DrawLights(SKCanvas canvas, float x, float y, float size)
    {
        // Corners of half the size turn the square into a circle around x and y. The yellow shadow
        // acts as a glow and has to lie under the rim and the lamp.
        var lamp = Shape.Box(x - size / 2, y - size / 2, size, size, size / 2);
        canvas.Shadow(lamp, 20, 0, 0.8f, Tone.Yellow.Light);
        canvas.Fill(lamp.Swollen(4), Tone.Grey.Side);
        canvas.Fill(lamp, SKColors.White, Tone.Yellow.Main);
    }
}
