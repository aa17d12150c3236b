/*
 * Builds the scenery of the street as separate pictures, from the far skyline through the shops
 * and the ground to clouds, trees, bushes and the bus stop. The tables of houses and shops hold
 * the layout. Windows, ShopWindow and FarWindows turn it into positions, which the pictures by day
 * share with the lights laid over them at night, so a change there moves both together. StripOf
 * and StripBounds give the strips their common width. Variants are chosen by the remainder of a
 * kind, and the name holds that remainder and, where it matters, the season.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// The street in which vehicles wait in the menu. It's made of strips that are as wide as the canvas. The two ends of a strip match, so
/// that it can be repeated side by side to fill any window. The ground is drawn around the middle of its upper edge, the other strips
/// around the middle of their lower edge.
/// </summary>
public static partial class Town
{
    /// <summary>
    /// The tables of shops and houses spell out the ends, -540 and 540, as plain numbers, so they
    /// must be redone if this width changes.
    /// </summary>
    public const float StripWidth = 1080;

    /// <summary>
    /// Left end and width of shapes that run through a whole strip. They reach beyond its ends, which would otherwise be blurred.
    /// </summary>
    internal const float Left = -StripWidth / 2 - 36, FullWidth = StripWidth + 72;

    /// <summary>The colour of the pavement at its lower end.</summary>
    public static SKColor PavementColor(Season season = Season.Usual) => season == Season.Winter ? new(0xFFCFE0F4) : new(0xFFEED6AE);

    static readonly SKColor haze = new(0xFFBFE6FF);

    /// <summary>
    /// The lights at night use this edge too: an upper window whose bottom reaches below it stays
    /// dark, because the awning covers it.
    /// </summary>
    const float AwningTop = -166;

    /// <summary>
    /// X is the left side. Each shop starts where the one before it ends, from -540 to 540, so a
    /// new width means moving the shops after it.
    /// </summary>
    static readonly (float X, float Width, float Height, Tone Wall, Tone Awning)[] shops =
    [
        (-540, 250, 300, Tone.Pink, Tone.Red), (-290, 210, 370, Tone.Cream, Tone.Blue), (-80, 270, 280, Tone.Yellow, Tone.Green),
        (190, 190, 390, Tone.Blue, Tone.Orange), (380, 160, 310, Tone.Orange, Tone.Purple),
    ];

    /// <summary>
    /// Neighbours overlap by 5 to 10 units, so that no sky shows between them, and the last house
    /// ends exactly at 540.
    /// </summary>
    static readonly (float X, float Width, float Height)[] houses =
    [
        (-540, 120, 230), (-430, 90, 330), (-345, 140, 190), (-215, 100, 390), (-120, 130, 250), (0, 80, 300), (75, 150, 200),
        (215, 96, 420), (305, 120, 270), (420, 120, 350),
    ];

    public static Picture Cloud(int kind) => new($"cloud/{kind % 3}", new(-210, -130, 210, 80), canvas =>
    {
        var puffs = (kind % 3) switch
        {
            0 => Shape.Disc(-70, -10, 58).Union(Shape.Disc(10, -46, 72)).Union(Shape.Disc(92, -6, 50))
                .Union(Shape.Box(-150, -16, 300, 62, 31)),
            1 => Shape.Disc(-30, -22, 52).Union(Shape.Disc(44, -14, 42)).Union(Shape.Box(-110, -12, 220, 50, 25)),
            _ => Shape.Disc(-96, -6, 46).Union(Shape.Disc(-26, -40, 60)).Union(Shape.Disc(62, -30, 50))
                .Union(Shape.Box(-170, -14, 330, 56, 28)),
        };
        canvas.Fill(puffs, SKColors.White, new SKColor(0xFFE0F1FF), 0.3f);
        canvas.Inside(puffs, () => canvas.Line(puffs, SKColors.White, new SKColor(0xFFC5E2FA).Fade(0.9f), 10));
    });

    /// <summary>Houses far away, which are pale in the haze.</summary>
    public static Picture Skyline { get; } = StripOf("skyline", 460, canvas =>
    {
        // The box ends at 40 but the strip at 20, so the rounded lower corners, which begin near
        // 22, stay out of the picture.
        foreach (var (x, width, height) in houses)
            canvas.Fill(Shape.Box(x, -height, width + 4, height + 40, 14), new SKColor(0xFFA9D4F7), new SKColor(0xFFD3EEFF));
        foreach (var window in FarWindows())
            canvas.Fill(window, SKColors.White.Fade(0.55f));
    });

    /// <summary>The shops behind the road.</summary>
    public static Picture Shops { get; } = StripOf("shops", 440, canvas =>
    {
        foreach (var (x, width, height, wall, awning) in shops)
            DrawShop(canvas, x, width, height, wall.Washed(haze, 0.42f), awning);
    });

    /// <summary>The road, with a pavement behind it and another in front.</summary>
    public static Picture Ground(Season season = Season.Usual) => new($"ground/{season}", StripBounds(0, 1400), canvas =>
    {
        var isSnowy = season == Season.Winter;
        canvas.Fill(Shape.Box(Left, 0, FullWidth, 40, 0), new SKColor(isSnowy ? 0xFFF6FAFF : 0xFFF4E3C6), new SKColor(isSnowy ? 0xFFC9DAF0 : 0xFFE2CBA5));
        canvas.Fill(Shape.Box(Left, 36, FullWidth, 200, 0), new SKColor(0xFF7F8FD0), new SKColor(0xFF6474B8));
        // Five dashes of 128 stand 216 apart, with gaps of 88. The first begins 44 after the left
        // end and the last stops 44 before the right one, so the rhythm carries on across the
        // seam.
        for (var i = 0; i < 5; i++)
            canvas.Fill(Shape.Box(-StripWidth / 2 + 44 + i * StripWidth / 5, 92, 128, 14, 7), SKColors.White.Fade(0.75f));
        canvas.Fill(Shape.Box(Left, 226, FullWidth, 18, 0), SKColors.White);
        canvas.Fill(Shape.Box(Left, 242, FullWidth, 22, 0), new SKColor(isSnowy ? 0xFFB4C8E4 : 0xFFD3BC97));
        canvas.Fill(Shape.Box(Left, 262, FullWidth, 1140, 0), new SKColor(isSnowy ? 0xFFF4F9FF : 0xFFFBEBCF), PavementColor(season));
        DrawStones(canvas, new SKColor(isSnowy ? 0xFFBFD3EC : 0xFFE0C596).Fade(0.75f));
    });

    public static Picture Tree(int kind, Season season = Season.Usual) => new($"street-tree/{kind % 2}/{season}", new(-190, -440, 190, 50), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, 4, 74, 14), 16, 0, 0.4f);
        if (season == Season.Summer)
        {
            // The longest leaf ends at 26 + 150 + 7 = 183 units from the middle, just within the
            // picture's 190.
            DrawPalm(canvas, kind % 2 == 0 ? 1 : -1);
            return;
        }
        var leaves = season switch
        {
            Season.Autumn when kind % 2 == 0 => Tone.Orange,
            Season.Autumn => Tone.Yellow,
            Season.Winter => Tone.Pearl,
            _ => Tone.Green,
        };
        // Both branches and the trunk end inside either form of the crown, which is painted
        // afterwards and hides their tips.
        canvas.Line(Shape.Of("M0 0V-150M0 -110L-34 -160M0 -90L30 -150"), new SKColor(0xFFB9783F), new SKColor(0xFF7E4C22), 24);
        var crown = kind % 2 == 0
            ? Shape.Disc(0, -262, 92).Union(Shape.Disc(-66, -206, 66)).Union(Shape.Disc(66, -204, 68))
            : Shape.Disc(0, -240, 104).Union(Shape.Disc(0, -320, 66));
        canvas.Fill(crown, leaves.Light, leaves.Main, 0.05f, 0.7f);
        canvas.Inside(crown, () =>
        {
            canvas.Fill(Shape.Disc(-34, -306, 26), SKColors.White.Fade(0.28f));
            canvas.Line(crown, SKColors.White.Fade(0.5f), leaves.Side, 14);
        });
    });

    public static Picture Bush(int kind, Season season = Season.Usual) => new($"bush/{kind % 2}/{season}", new(-190, -170, 190, 80), canvas =>
    {
        var green = season == Season.Winter ? Tone.Pearl : Tone.Green;
        var leaves = kind % 2 == 0
            ? Shape.Disc(-86, -40, 62).Union(Shape.Disc(0, -76, 82)).Union(Shape.Disc(92, -44, 64)).Union(Shape.Box(-140, -46, 290, 60, 26))
            : Shape.Disc(-60, -52, 70).Union(Shape.Disc(44, -44, 60)).Union(Shape.Box(-124, -46, 230, 60, 26));
        canvas.Shadow(leaves, 22, 12, 0.35f);
        canvas.Fill(leaves, green.Light, green.Main, 0.05f, 0.8f);
        canvas.Inside(leaves, () => canvas.Line(leaves, SKColors.White.Fade(0.5f), green.Side, 14));
        if (season == Season.Autumn)
        {
            DrawPumpkin(canvas, -66, -20, 1.1f);
            DrawPumpkin(canvas, 46, -12, 0.85f);
            return;
        }
        foreach (var (i, x) in new[] { -82, -16, 56 }.Index())
        {
            // The product is taken before the remainder, which gives 0, 37 and 24, so the three
            // stand at -78, -41 and -54.
            var y = -78 + i * 37 % 50;
            if (season == Season.Winter)
                canvas.Fill(Shape.Disc(x, y, 12), Tone.Red.Light, Tone.Red.Main);
            else
                DrawBlossom(canvas, x, y, (i + kind) % 2 == 0 ? Tone.Pink : Tone.Yellow);
        }
    });

    static void DrawBlossom(SKCanvas canvas, float x, float y, Tone petals)
    {
        canvas.Fill(Shape.Star(x, y, 19, 10, 5).Expanded(4), SKColors.White, petals.Light);
        canvas.Fill(Shape.Disc(x, y, 7), petals.Side);
    }

    /// <summary>The bus stop, at which the line of passengers begins. Its sign is round, so that nobody takes it for a button.</summary>
    public static Picture BusStop { get; } = new("bus-stop", new(-80, -420, 80, 40), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, 2, 34, 10), 12, 0, 0.45f);
        canvas.Line(Shape.Of("M0 0V-300"), Tone.Grey.Light, Tone.Grey.Side, 13);
        canvas.Fill(Shape.Oval(0, 0, 27, 9), Tone.Grey.Side);
        canvas.Fill(Shape.Box(-38, -262, 76, 58, 8), SKColors.White, Tone.Grey.Light);
        canvas.Line(Shape.Of("M-22 -244H22M-22 -232H22M-22 -220H4"), Tone.Navy.Light, 5);
        canvas.Shadow(Shape.Disc(0, -330, 62), 10, 5, 0.35f);
        canvas.Fill(Shape.Disc(0, -330, 62), Tone.Green.Main, Tone.Green.Side);
        canvas.Fill(Shape.Disc(0, -330, 49), Tone.Yellow.Light, Tone.Yellow.Main);
        canvas.At(0, -330, () => Icons.Of(Icon.Bus, 70).Draw(canvas));
    });

    static void DrawShop(SKCanvas canvas, float x, float width, float height, Tone wall, Tone awning)
    {
        canvas.Fill(Shape.Box(x, -height, width, height + 20, 16), wall.Light, wall.Main);
        canvas.Fill(Shape.Box(x - 4, -height - 8, width + 8, 26, 12), SKColors.White, wall.Light);
        foreach (var window in Windows(x, width, height))
        {
            canvas.Fill(Shape.Box(SKRect.Inflate(window, 5, 6), 12), SKColors.White.Fade(0.9f));
            canvas.Fill(Shape.Box(window, 9), new SKColor(0xFF7FC0EE), new SKColor(0xFFBFE6FF));
        }
        canvas.Fill(Shape.Box(ShopWindow(x, width), 12), new SKColor(0xFF8BCBF2), new SKColor(0xFFE3F6FF));
        canvas.Fill(Shape.Box(x + width - 78, -116, 50, 120, 10), wall.Side, wall.Deep);
        // A shop 250 wide gets 7 stripes of 34 units, and one 160 wide gets 4 of 37. The awning
        // comes last because it covers the top of the shop window and the door.
        var stripes = (int)(width / 34);
        for (var i = 0; i < stripes; i++)
        {
            var left = x + 6 + i * (width - 12) / stripes;
            var part = (width - 12) / stripes;
            var (above, below) = i % 2 == 0 ? (awning.Main, awning.Side) : (SKColors.White, new SKColor(0xFFE3E9F7));
            canvas.Fill(Shape.Of($"M{left} {AwningTop}H{left + part}V-118A{part / 2} {part / 2} 0 0 1 {left} -118Z"), above, below);
        }
    }

    /// <summary>The windows above a shop.</summary>
    static IEnumerable<SKRect> Windows(float x, float width, float height)
    {
        // Rows are compared with a fraction and so round up: a height of 300 gives 110 / 84 = 1.3,
        // hence two rows. The second spans -177 to -123 and is partly behind the awning. The
        // lights pick windows by their index, so the order of the loops decides which are lit.
        var columns = (int)(width / 78);
        for (var row = 0; row < (height - 190) / 84; row++)
            for (var column = 0; column < columns; column++)
                yield return SKRect.Create(x + (column + 0.5f) * width / columns - 23, -height + 39 + row * 84, 46, 54);
    }

    static SKRect ShopWindow(float x, float width) => new(x + 18, -122, x + width - 18, 0);

    /// <summary>
    /// Nothing here is random, so the windows by day and their lights at night match. The sum of
    /// row, column and position leaves out about a third of them. The house at -540 lacks its first
    /// window, as -540 divides by 3. A negative remainder does no harm, since it is only compared
    /// with zero.
    /// </summary>
    static IEnumerable<SKPath> FarWindows()
    {
        foreach (var (x, width, height) in houses)
            for (var row = 0; row < height / 46 - 1; row++)
                for (var column = 0; column < (int)(width / 34); column++)
                    if ((row * 7 + column * 5 + (int)x) % 3 != 0)
                        yield return Shape.Box(x + 14 + column * 32, -height + 22 + row * 46, 16, 24, 5);
    }

    static void DrawStones(SKCanvas canvas, SKColor line)
    {
        float y = 264, height = 74;
        for (var row = 0; y < 1400; row++)
        {
            canvas.Fill(Shape.Box(Left, y, FullWidth, 5, 0), line);
            // Even rows have joints 180 apart, shifted by half a stone, and odd rows have them 216
            // apart. Both patterns divide the strip evenly and so continue in the next one. An odd
            // row has a joint at either end, and the right one, from 540 to 545, fits into the 6
            // extra units of the strip.
            var (count, first) = row % 2 == 0 ? (6, 0.5f) : (5, 0);
            for (var i = 0; i <= count; i++)
                canvas.Fill(Shape.Box(-StripWidth / 2 + (i + first) * StripWidth / count, y, 5, height, 0), line);
            // Move on by the height just drawn before it grows, or the upright joints would no
            // longer meet the next row.
            y += height;
            // The stones look larger the nearer they are to the viewer.
            height *= 1.12f;
        }
    }

    internal static Picture StripOf(string name, float height, Action<SKCanvas> draw) => new(name, StripBounds(-height, 20), draw);

    /// <summary>A strip reaches a little under the next one, so that no seam shows between them.</summary>
    internal static SKRect StripBounds(float top, float bottom) => new(-StripWidth / 2, top, StripWidth / 2 + 6, bottom);

    /// <summary>Draws a thing that may cross an edge of its strip. What is cut off there appears at the opposite edge.</summary>
    internal static void DrawWrapped(this SKCanvas canvas, Action draw)
    {
        // A thing from 530 to 570 is cut at 540, and its copy one strip to the left shows the rest
        // from -540 to -510. The action runs three times, so it must draw the same each time.
        foreach (var side in (ReadOnlySpan<int>)[-1, 0, 1])
            canvas.At(side * StripWidth, 0, draw);
    }
}
