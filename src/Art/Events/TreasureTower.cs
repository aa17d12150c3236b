using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>A tower in the clouds whose floors are full of prizes, and the basket in which the player goes up.</summary>
public static class TreasureTower
{
    public const float Height = 1526, FloorHeight = 330;

    /// <summary>Horizontal positions, measured from the middle of the scene. `SignX` is that of the signs beside the floors.</summary>
    public const float TowerX = -22, BasketX = -352, SignX = 326;

    /// <summary>Distance from the lower edge of the scene to the lowest floor.</summary>
    public const float BaseHeight = 112;

    const float HalfWidth = 214, Ledge = 236;

    /// <summary>
    /// `WindowDistance`: Distance from the middle of a floor to the windows on its left and right. `HookHeight`: Height of the pole for the
    /// floor's sign, measured from the middle of the floor.
    /// </summary>
    const float WindowDistance = 146, HookHeight = 110;

    /// <summary>
    /// Fills the whole page with a sky, and returns that sky. Elements that are added to it are cut off at the rims of the page.
    /// </summary>
    public static SceneObject Build(Page page)
    {
        var sky = PageScene.Build(page, ground, isWhole: true);
        sky.Add<Mask>(mask => mask.Radius = 57);
        return sky;
    }

    /// <summary>A floor of the tower, drawn around its middle.</summary>
    /// <param name="kinds">
    /// Number of different prizes on the floor, or 3 if there are more. If there is only one, the floor has a window on each side of it.
    /// </param>
    /// <param name="variant">0, 1 or 2, so that neighbouring floors look a little different.</param>
    public static Picture Floor(Tone tone, int kinds, int variant) => new($"tower/{tone.Name}/{kinds}/{variant}", new(-270, -190, 270, 190), canvas =>
    {
        const float half = FloorHeight / 2;
        DrawWall(canvas, tone, -half, FloorHeight);
        for (var i = 0; i < 7; i++)
            canvas.Fill(Shape.Box(-190 + (i * 97 + variant * 61) % 330, -120 + i * 41 % 250, 52, 22, 8), tone.Light.Fade(0.22f));
        if (kinds == 1)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                canvas.At(side * WindowDistance, 0, () => DrawWindow(canvas, () => canvas.Line(Shape.Of("M0 -60V90M-40 22H40"), SKColors.White, 7)));
        var width = kinds switch { 1 => 200, 2 => 380, _ => 400 };
        Tone[] cloths = [Tone.Red, Tone.Blue, Tone.Orange];
        DrawAwning(canvas, width, kinds == 1 ? 7 : 11, cloths[variant]);
        // If there are three prizes or more, they are smaller, so the flowers below them are higher.
        DrawFlowers(canvas, width, kinds < 3 ? 106 : 82);
        var ledge = Shape.Box(-Ledge, -half - 16, 2 * Ledge, 32, 14);
        canvas.Fill(ledge.Moved(0, 12), SKColors.Black.Fade(0.18f));
        canvas.Fill(ledge, SKColors.White, Tone.Cream.Side, 0.3f);
    });

    static void DrawAwning(SKCanvas canvas, int width, int stripeCount, Tone cloth)
    {
        var stripe = width / (float)stripeCount;
        for (var i = 0; i < stripeCount; i++)
        {
            var tone = i % 2 == 0 ? cloth : Tone.Pearl;
            var left = i * stripe - width / 2f;
            var piece = Shape.Of($"M{left} -136h{stripe}v30a{stripe / 2} {stripe / 2} 0 0 1 {-stripe} 0Z");
            canvas.Fill(piece.Moved(0, 7), SKColors.Black.Fade(0.2f));
            canvas.Fill(piece, tone.Light, tone.Main);
        }
        canvas.Fill(Shape.Box(-width / 2f - 4, -144, width + 8, 14, 7), SKColors.White, Tone.Pearl.Side);
    }

    /// <summary>Draws a box of flowers with its upper edge at <paramref name="top"/>.</summary>
    static void DrawFlowers(SKCanvas canvas, int width, int top)
    {
        canvas.Fill(Shape.Box(-width / 2f, top, width, 20, 8), Tone.Wood.Main, Tone.Wood.Side);
        for (var x = -width / 2f + 14; x < width / 2f - 8; x += 25)
            canvas.Fill(Shape.Disc(x, top - 4, 14), Tone.Green.Light, Tone.Green.Main);
        for (var i = 0; i < width / 60; i++)
            canvas.Fill(Shape.Star(-width / 2f + 34 + i * 62, top - 7, 12, 6).Expanded(2), i % 2 == 0 ? SKColors.White : Tone.Pink.Light);
    }

    /// <summary>The part of the tower that carries the lowest floor.</summary>
    public static Picture Foot(Tone tone) => new($"tower-foot/{tone.Name}", new(-270, -20, 270, 400), canvas =>
    {
        DrawWall(canvas, tone, 0, 400);
        canvas.Fill(Shape.Box(-Ledge, -16, 2 * Ledge, 32, 14), SKColors.White, Tone.Cream.Side, 0.3f);
    });

    /// <summary>The roof on top of the last floor.</summary>
    public static Picture Roof { get; } = new("tower-roof", new(-270, -250, 270, 30), canvas =>
    {
        canvas.Line(Shape.Of("M0 -232V-150"), Tone.Steel.Main, 12);
        canvas.Fill(Shape.Of("M4 -226Q40 -246 70 -228T118 -226V-180Q90 -168 66 -182T4 -178Z").Expanded(2), Tone.Red.Light, Tone.Red.Main);
        var roof = Shape.Of("M0 -170Q80 -70 246 0H-246Q-80 -70 0 -170Z").Expanded(8);
        canvas.Fill(roof.Moved(0, 8), Tone.Red.Deep);
        canvas.Fill(roof, Tone.Red.Light, Tone.Red.Main);
        canvas.Inside(roof, () =>
        {
            for (var row = 0; row < 5; row++)
                for (var x = -260 + row % 2 * 24; x < 260; x += 48)
                    canvas.Line(Shape.Of($"M{x} {-126 + row * 30}a24 20 0 0 0 48 0"), Tone.Red.Side, 5);
        });
    });

    /// <summary>
    /// Adds a person at one of the two windows of a floor with a single prize. The person looks at the player's basket while
    /// <paramref name="moves"/> returns true.
    /// </summary>
    public static void AddGuest(SceneObject floor, int number, Func<bool> moves)
    {
        var look = Look.Of(number * 3 + 1);
        var clothes = Tone.Passengers[(number * 2 + 3) % 7];
        var side = number % 2 * 2 - 1;
        Ui.Element(floor, "Guest", 0, 0).At(TowerX + side * WindowDistance, 0).Add<TowerGuest>(guest =>
        {
            guest.Ahead = Guest(look, clothes, 2);
            guest.Aside = Guest(look, clothes, 3);
            guest.LooksAside = moves;
        });
    }

    static Picture Guest(Look look, Tone clothes, int facing) => new($"tower-guest/{look.Name}/{clothes.Name}/{facing}", new(-52, -72, 52, 100),
        canvas => DrawWindow(canvas, () =>
            canvas.At(0, 118, () => People.Of(look, clothes, facing, mood: Mood.Joy).Draw(canvas), scale: 1.05f)));

    /// <summary>Hangs up the sign beside a floor, and returns its board, which hangs on chains from a pole.</summary>
    public static SceneObject AddSign(SceneObject place)
    {
        Ui.UnscaledPicture(place, pole).At(0, HookHeight);
        var swing = Ui.Element(place, "Swing", 0, 0).At(0, HookHeight);
        Ui.UnscaledPicture(swing, chains);
        return Ui.Element(swing, "Board", 212, 112).At(0, -HookHeight);
    }

    /// <summary>Makes a sign swing away from the tower and disappear.</summary>
    public static void SwingOut(SceneObject sign)
    {
        var swing = sign.Child("Swing")!;
        new Sequence(swing).Append(swing.TurnTo(new(0, 0, -10), 0.08)).Append(swing.TurnTo(new(0, 0, 80), 0.26).Ease(Ease.InOutSine)).RealTime();
        sign.Add<Group>().FadeTo(0, 0.12).Delay(0.22).RealTime().OnEnd(sign.Destroy);
    }

    static readonly Picture pole = new("tower-pole", new(-130, -20, 120, 20), canvas =>
    {
        canvas.Line(Shape.Of("M-112 0H92"), Tone.Navy.Main, 13);
        canvas.Fill(Shape.Disc(98, 0, 12), Tone.Yellow.Light, Tone.Yellow.Side);
    });

    static readonly Picture chains = new("tower-chains", new(-80, 0, 80, 80),
        canvas => canvas.Line(Shape.Of("M-64 4V70M64 4V70"), Tone.Steel.Side, 7));

    /// <summary>The player in the basket, which hangs on two ropes. It's drawn around the middle of the basket's upper edge.</summary>
    public static Picture Rider(Portrait you) => new($"tower-basket/{you.Name}", new(-110, -1500, 110, 140), canvas =>
    {
        canvas.Line(Shape.Of("M-62 -1490V20M62 -1490V20"), Tone.Wood.Side, 11);
        canvas.Line(Shape.Of("M-64 -1490V20M60 -1490V20"), Tone.Wood.Light, 4);
        canvas.At(0, 58, () => People.Of(you.Look, you.Clothes, 2, Pose.Cheer, mood: Mood.Joy).Draw(canvas), scale: 1.25f);
        var basket = Shape.Of("M-76 0H76L60 100H-60Z").Expanded(6);
        canvas.Shadow(basket, 12, 6, 0.3f);
        canvas.Fill(basket, Tone.Red.Light, Tone.Red.Main);
        canvas.Inside(basket, () =>
        {
            for (var x = -70; x < 80; x += 28)
                canvas.Line(Shape.Of($"M{x} 0L{x * 0.8f} 110"), Tone.Red.Side.Fade(0.5f), 7);
            canvas.Line(basket, SKColors.White.Fade(0.6f), Tone.Red.Side, 8);
        });
        canvas.Fill(Shape.Box(-88, -14, 176, 24, 11), Tone.Red.Light, Tone.Red.Side);
        using var text = new TextLayout("You", TextStyles.On(Tone.Red, 46));
        canvas.At(-text.BoxSize.Width / 2, 54 - text.BoxSize.Height / 2, () => text.Draw(canvas));
    });

    /// <summary>Draws a wall that looks round, because it's light near the middle and dark at the sides.</summary>
    static void DrawWall(SKCanvas canvas, Tone tone, float top, float height)
    {
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = SKShader.CreateLinearGradient(new(-HalfWidth, 0), new(HalfWidth, 0),
            [tone.Side, tone.Main, tone.Light, tone.Main, tone.Side], [0, 0.14f, 0.36f, 0.62f, 0.9f], SKShaderTileMode.Clamp);
        canvas.DrawRect(SKRect.Create(-HalfWidth, top, 2 * HalfWidth, height), paint);
        paint.Shader.Dispose();
    }

    static void DrawWindow(SKCanvas canvas, Action drawInside)
    {
        var pane = Shape.Of("M-38 86V-20a38 38 0 0 1 76 0V86Z");
        canvas.Fill(pane.Expanded(9), SKColors.White, Tone.Pearl.Main);
        canvas.Fill(pane, new SKColor(0xFFFFE28A), new SKColor(0xFFFFF4C8));
        canvas.Inside(pane, () =>
        {
            drawInside();
            canvas.Line(pane, Tone.Orange.Deep.Fade(0.35f), SKColors.White.Fade(0.2f), 7);
        });
    }

    static readonly Picture ground = PageScene.Ground("tower", Height, canvas =>
    {
        const float half = PageScene.Width / 2, low = Height / 2;
        canvas.Fill(Shape.Box(-half, -low, PageScene.Width, Height, 0), new SKColor(0xFF3F86EE), new SKColor(0xFFCBE9FF), 0, 0.85f);
        canvas.At(0, 40, () => WidgetPictures.Rays(1300, SKColors.White.Fade(0.3f)).Draw(canvas));
        canvas.At(0, low - 20, () => Town.Skyline.Draw(canvas), scale: 0.55f);
        foreach (var (kind, x, y, size) in ((int, float, float, float)[])
            [(0, -330, -250, 0.55f), (1, 380, -330, 0.6f), (2, 370, 150, 0.5f), (1, -390, 250, 0.5f)])
            canvas.At(x, y, () => Town.Cloud(kind).Draw(canvas), scale: size);
    }, isWhole: true);
}
