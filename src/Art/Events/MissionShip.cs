/*
 * Draws and animates a ship on the sea. Build adds three layers in order: the fixed background,
 * the ship, and the swaying water in front of it. It returns the ship, which must be the parent
 * given to AddDeck so that the decks bob along with the hull. LightUp takes a deck made by AddDeck
 * and lays dark panes over its painted windows. Painting and panes both get their positions from
 * WindowsOf, which keeps them aligned.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The scene of the captain's missions event: a ship with a deck for each stage.</summary>
public static class MissionShip
{
    /// <summary>
    /// `Height`: Height of the scene. `LowestDeckY`: Distance from the scene's lower edge to the middle of the lowest deck.
    /// </summary>
    const float Height = 700, SeaHeight = 150, LowestDeckY = 222;

    /// <summary>
    /// Listed from the lowest deck up, with Above measured from LowestDeckY. A deck's box is 96
    /// high, so steps of 98 and 99 keep the boxes from overlapping.
    /// </summary>
    static readonly (float Width, float Above)[] decks = [(660, 0), (550, 98), (405, 197)];

    /// <summary>Builds the scene, and returns the ship, which bobs on the waves.</summary>
    public static SceneObject Build(Page page)
    {
        var scene = PageScene.Build(page, ground);
        var ship = Ui.Element(scene, "Ship", PageScene.Width, Height).At(0, 0);
        Ui.UnscaledPicture(ship, hull);
        ship.MoveLocalYTo(5, 1.5).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
        // The middle is half the height plus 9, so the sea ends 9 above the scene's lower edge and
        // leaves the white line drawn by PageScene.Ground visible.
        var sea = Ui.Element(scene, "Sea", PageScene.Width, SeaHeight + 30).At(0, (SeaHeight + 30) / 2 + 9, 0.5f, 0);
        sea.Add<Mask>();
        // The water is 960 wide and the scene 906. Swaying by 14 to either side stays within the
        // spare 27, so the ends of the picture don't come into view.
        Ui.UnscaledPicture(sea, water).At(-14, 0).MoveLocalXTo(14, 1.5).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
        return ship;
    }

    /// <summary>
    /// Adds a deck for a stage of the event. The deck is yellow while the page shows the missions of its stage. Otherwise, the deck of a
    /// locked stage is dark and empty.
    /// </summary>
    public static SceneObject AddDeck(SceneObject ship, int number, bool isShown, bool isLocked)
    {
        // A number outside the table takes the nearest deck's width and place, but the label still
        // follows the number: 5 gives the top deck with the text "Stage 6".
        var (width, above) = decks[Math.Clamp(number, 0, decks.Length - 1)];
        // Being shown comes before being locked, so a locked stage that is shown gets a yellow
        // deck with lit windows.
        var tone = isShown ? Tone.Yellow
            : isLocked ? Tone.Grey
            : Tone.Pearl;
        var it = Ui.Picture(ship, Deck(width, tone)).At(0, LowestDeckY + above, 0.5f, 0).Owner;
        Ui.Label(it, $"Stage {number + 1}", style: TextStyles.On(tone == Tone.Pearl ? Tone.Blue : tone, 52)).In(230, 80).At(0, 4);
        return it;
    }

    /// <summary>Makes the windows of a deck light up one after the other.</summary>
    public static void LightUp(SceneObject deck)
    {
        const double begin = 0.7, apart = 0.06;
        // The deck isn't drawn anew. Its windows must already be painted lit, so it can't be a
        // grey deck, and each dark pane hides one window until it fades. On the widest deck, the
        // four panes start to fade after 0.70, 0.76, 0.82 and 0.88 seconds.
        foreach (var (i, x) in WindowsOf(deck.Box!.Size.X).Index())
        {
            // Here y grows upwards, so 8 matches the painted windows, which run from -38 to 22
            // with y growing downwards and have their middle at -8.
            var pane = Ui.Picture(deck, darkWindow).At(x, 8);
            pane.FadeTo(0, 0.12).Delay(begin + i * apart).RealTime().OnEnd(pane.Owner.Destroy);
        }
    }

    static readonly Picture darkWindow = new("deck-dark", new(-32, -32, 32, 32),
        canvas => canvas.Fill(Shape.Box(-31, -31, 62, 62, 21), Tone.Navy.Side, Tone.Navy.Main));

    /// <summary>
    /// Returns the horizontal positions of a deck's windows, from left to right. The middle of the deck is left free for its name.
    /// </summary>
    static IEnumerable<float> WindowsOf(float width)
    {
        const float edge = 52, apart = 84, name = 140;
        // Rounding up counts the windows whose middle is more than 140 from the deck's middle. A
        // width of 660 gives 138 / 84 = 1.64, so 2 on each side, at distances 278 and 194. Widths
        // up to 384 give none.
        var count = (int)MathF.Ceiling((width / 2 - edge - name) / apart);
        for (var i = 0; i < count; i++)
            yield return edge - width / 2 + i * apart;
        // Counts down to keep the order from left to right, which LightUp needs for its sequence.
        for (var i = count - 1; i >= 0; i--)
            yield return width / 2 - edge - i * apart;
    }

    static Picture Deck(float width, Tone tone)
    {
        const float height = 96;
        var box = new SKRect(-width / 2, -height / 2, width / 2, height / 2);
        return new($"deck/{width}/{tone.Name}", SKRect.Inflate(box, 20, 24), canvas =>
        {
            new Block(box, 26, 12, tone) { Gloss = 0.7f, Shadow = 0.7f }.Draw(canvas);
            // Starting from the width gives a deck the same numbers each time it's drawn. With
            // 660, the windows get 661 to 664, and 663 is divisible by 3, so the third one stays
            // empty.
            var number = (int)width;
            foreach (var x in WindowsOf(width))
            {
                var pane = Shape.Box(x - 30, -38, 60, 60, 20);
                canvas.Fill(pane.Expanded(5), tone.Side);
                if (tone == Tone.Grey)
                {
                    canvas.Fill(pane, Tone.Navy.Side, Tone.Navy.Main);
                    continue;
                }
                canvas.Fill(pane, tone == Tone.Yellow ? new SKColor(0xFFFFF9D8) : new SKColor(0xFF8AD0F8), new SKColor(0xFFE2F5FF));
                number++;
                var isEmpty = number % 3 == 0;
                if (isEmpty)
                    continue;
                var rider = People.Of(Look.Of(number), Tone.Passengers[number % 7], 2, mood: Mood.Joy);
                canvas.Inside(pane, () => canvas.At(x, 48, () => rider.Draw(canvas), scale: 0.72f));
            }
        }) { SolidArea = box };
    }

    static readonly Picture hull = new("mission-ship", new(-PageScene.Width / 2, -Height / 2, PageScene.Width / 2, Height / 2), canvas =>
    {
        const float low = Height / 2 - SeaHeight;
        foreach (var x in (ReadOnlySpan<float>)[-104, 18])
        {
            canvas.Fill(Shape.Box(x, low - 400, 78, 120, 6), Tone.Red.Light, Tone.Red.Main);
            canvas.Fill(Shape.Box(x, low - 372, 78, 28, 0), SKColors.White);
            canvas.Fill(Shape.Box(x - 5, low - 408, 88, 22, 8), Tone.Navy.Main, Tone.Navy.Deep);
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Line(Shape.Of($"M{side * 90} {low - 400}Q{side * 270} {low - 300} {side * 388} {low - 130}"), SKColors.White, 4);
            for (var i = 0; i < 8; i++)
            {
                // The flags hang on the rope because the curve's three points are repeated here,
                // so change both together. The first flag has part 0.0625, which puts it at about
                // x 112, 387 above the water line.
                var part = (i + 0.5f) / 8;
                var x = PointOnCurve(90, 270, 388, part);
                var y = PointOnCurve(-400, -300, -130, part);
                var tone = Tone.Passengers[i % 7];
                canvas.Fill(Shape.Of($"M{side * x - 15} {low + y}h30l-15 34Z").Expanded(2), tone.Light, tone.Main);
            }
        }
        // The hull reaches about 40 below the water line, where the waves cover it, so its flat
        // underside stays hidden while the ship bobs.
        var body = Shape.Of($"M-398 {low - 128}H322Q372 {low - 132} 416 {low - 172}Q404 {low - 40} 366 {low + 40}H-366Q-392 {low - 20} -398 {low - 128}Z").Expanded(4);
        canvas.Fill(body, Tone.Navy.Main, Tone.Navy.Side, 0, 0.6f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Box(-460, low - 34, 920, 90, 0), Tone.Red.Light, Tone.Red.Main);
            canvas.Fill(Shape.Box(-460, low - 42, 920, 9, 0), SKColors.White);
            canvas.Line(body, Tone.Navy.Light, Tone.Navy.Deep, 9);
        });

        // One coordinate of a point on the rope, which is drawn as a curve with a control point.
        static float PointOnCurve(float from, float control, float to, float part)
        {
            var rest = 1 - part;
            return from * rest * rest + 2 * control * part * rest + to * part * part;
        }
    });

    static readonly Picture ground = PageScene.Ground("captain", Height, canvas =>
    {
        const float half = PageScene.Width / 2, low = Height / 2 - SeaHeight;
        canvas.Fill(Shape.Box(-half, -Height / 2, PageScene.Width, Height, 0), new SKColor(0xFF3E9BF5), new SKColor(0xFFC9ECFF), 0, 0.7f);
        canvas.At(316, low - 330, () =>
        {
            WidgetPictures.Rays(1000, SKColors.White.Fade(0.4f)).Draw(canvas);
            canvas.Glow(Shape.Disc(0, 0, 170), default, 170, Tone.Yellow.Light.Fade(0.8f), Tone.Yellow.Light.Fade(0));
            canvas.Fill(Shape.Disc(0, 0, 58), new SKColor(0xFFFFF6C0), Tone.Yellow.Light);
        });
        canvas.At(-360, low - 210, () => Town.Cloud(0).Draw(canvas), scale: 0.7f);
        canvas.At(380, low - 120, () => Town.Cloud(1).Draw(canvas), scale: 0.6f);
        canvas.Fill(Shape.Of($"M330 {low - 20}Q400 {low - 110} 470 {low - 90}V{low}H330Z"), Tone.Green.Light, Tone.Green.Main);
        canvas.Fill(Shape.Box(-half, low - 30, PageScene.Width, SeaHeight + 60, 0), new SKColor(0xFF6CC8F8), new SKColor(0xFF2B86E0));
    });

    /// <summary>The waves in front of the ship, drawn around the middle of their visible part.</summary>
    static readonly Picture water = new("mission-sea", new(-480, -100, 480, 100), canvas =>
    {
        const float top = -72;
        var sea = Shape.Path(path =>
        {
            path.MoveTo(-480, 100);
            path.LineTo(-480, top);
            for (var x = -480; x < 480; x += 80)
                path.QuadTo(new(x + 40, top + 26), new(x + 80, top));
            path.LineTo(480, 100);
            path.Close();
        });
        canvas.Fill(sea, new SKColor(0xFF3FA4F2), new SKColor(0xFF1E70CE));
        canvas.Inside(sea, () => canvas.Line(sea, SKColors.White, SKColors.White.Fade(0), 12));
        for (var i = 0; i < 9; i++)
        {
            // The remainder scatters the ripples between y -18 and 71, the same way each time: i =
            // 2 gives 106 % 90 = 16, so y is -2.
            var (x, y) = (-420 + i * 104, -18 + i * 53 % 90);
            canvas.Line(Shape.Of($"M{x - 26} {y}Q{x - 13} {y - 9} {x} {y}T{x + 26} {y}"), SKColors.White.Fade(0.35f), 6);
        }
    });
}
