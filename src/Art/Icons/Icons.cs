/*
 * Turns an icon and a size into a picture that is drawn in a design box of 100 units and scaled.
 * Draw first asks WhiteShape for an outline. If there is one, it is filled in white over a shadow,
 * with a slash or a small cross for the icons that mean "off"; otherwise DrawThing paints the icon
 * in its own colours. The outlines come from path data, stroked lines, letters of the font and a
 * few computed shapes, joined and cut with path operations.
 */
using System.Text;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// The order matters: IsWhite counts everything before Coin as white. A new white icon belongs
/// above Coin and needs a case in WhiteShape, and a coloured one belongs at Coin or later and needs
/// a case in DrawThing.
/// </summary>
public enum Icon
{
    // White icons for buttons.
    Pause, Play, Close, Back, Next, Up, Down, Plus, Minus, Check, Gear, Sound, SoundOff, Music, MusicOff, Vibration, VibrationOff, Eye,
    Person, People, Info, Question, Alert, Home, List, Search, Edit, Send, Share, Reload, Copy, Mail, Chat, Video, VideoOff, Photo, Menu,
    Exit, Area, Jump, Split,

    // Coloured icons.
    Coin, Coins, Heart, EndlessHeart, Clock, Hourglass, Lock, Key, Star, EmptyStar, Gift, Bus, Snowflake, Brush, Rocket, Trophy, GoldMedal,
    SilverMedal, BronzeMedal, Chest, OpenChest, SilverChest, OpenSilverChest, WoodenChest, OpenWoodenChest, Crown, Ticket,
    GoldenTicket, Calendar, Shield, Gem, Shop, Flag, Hand, Wheel, Helm, Sweet, Lollipop, GummyBear, Canoe, Cart,
    SunKey, PumpkinKey, SnowKey, GemKey,
    Ladder, Badge,
    Valve, Bend,
    Compass, Tasks,
}

/// <summary>
/// Draws icons in a box of a chosen size, around its middle. White icons need a coloured ground, and the others have colours of their own.
/// The fingertip of <see cref="Icon.Hand"/> isn't in the middle, but 0.1 of the size to the left and 0.42 of the size above it.
/// </summary>
public static partial class Icons
{
    /// <summary>Size of the box in which icons are designed. They are then scaled to the size that the caller wants.</summary>
    const float DesignSize = 100;

    /// <summary>Whether an icon is white, so that it needs a coloured ground to be visible.</summary>
    public static bool IsWhite(Icon icon) => icon < Icon.Coin;

    /// <summary>
    /// The name of the picture holds the icon and the size with at most one decimal, so 59.52
    /// becomes 59.5.
    /// </summary>
    public static Picture Of(Icon icon, float size = 96)
    {
        // The bounds are wider than the icon, because shadows, outlines and corner signs go beyond
        // the design box: the cross of VideoOff reaches x = 52 in design units, where the box ends
        // at 50 and the bounds at 62. For a size of 96, the bounds end at 59.52 from the middle.
        var half = size * 0.62f;
        return new($"icon/{icon}/{size:0.#}", new(-half, -half, half, half),
            canvas => canvas.At(0, 0, () => Draw(canvas, icon), scale: size / DesignSize))
        {
            // The solid area leaves out that margin and is exactly the size asked for, so that
            // layouts can place the icon by it.
            SolidArea = new(-size / 2, -size / 2, size / 2, size / 2),
        };
    }

    static void Draw(SKCanvas canvas, Icon icon)
    {
        // The choice depends on whether there is a shape, not on IsWhite. A white icon without a
        // case in WhiteShape would end up in DrawThing and stay invisible.
        if (WhiteShape(icon) is { } sign)
        {
            canvas.Fill(sign.Moved(0, 5), Ink.Shade.Fade(0.38f));
            canvas.Fill(sign, SKColors.White, new SKColor(0xFFE9EFFF), 0.5f);
            // The icon for "no video" has a small red cross in one corner, instead of a slash like the others. A slash would hide the
            // triangle, and the icon would look like a plain plate.
            if (icon == Icon.VideoOff)
                DrawBan(canvas, 27, 24);
            if (icon is Icon.SoundOff or Icon.MusicOff or Icon.VibrationOff)
            {
                var slash = Shape.Of("M-32 -32 L32 32");
                // Three strokes on the same line, from wide to narrow, give a white band of 3.5
                // and a dark edge of 2.5 on both sides of the red. The band keeps the slash apart
                // from the white sign.
                canvas.Line(slash, Tone.Red.Deep, 21);
                canvas.Line(slash, SKColors.White, 16);
                canvas.Line(slash, Tone.Red.Light, Tone.Red.Main, 9);
            }
        }
        else
            DrawThing(canvas, icon);
    }

    /// <summary>
    /// The position is the middle of the sign. The white disc is 5 larger than the red one, which
    /// separates it from the white shape behind.
    /// </summary>
    static void DrawBan(SKCanvas canvas, float x, float y)
    {
        canvas.Fill(Shape.Disc(x, y, 25), SKColors.White);
        canvas.Fill(Shape.Disc(x, y, 20), Tone.Red.Light, Tone.Red.Main);
        canvas.Line(Shape.Of($"M{x - 10} {y - 10}L{x + 10} {y + 10}M{x + 10} {y - 10}L{x - 10} {y + 10}"), SKColors.White, 8);
    }

    /// <summary>
    /// Returns the outline of a white icon, or null for any other icon. An "off" icon has the same
    /// outline as its "on" icon, because Draw adds the mark. The order of the path operations
    /// counts: in People, the two persons at the back are first cut by the front person expanded by
    /// 5, and then the front person is added, which leaves a gap of 5 around it. The dots in Chat
    /// and List are very short strokes that get their size from the stroke width.
    /// </summary>
    static SKPath? WhiteShape(Icon icon) => icon switch
    {
        Icon.Pause => Line("M-14 -22V22M14 -22V22", 18),
        Icon.Play => Shape.Of("M-15 -24L25 0L-15 24Z").Expanded(9),
        Icon.Close => Line("M-22 -22L22 22M22 -22L-22 22", 17),
        Icon.Back => Line("M10 -26L-16 0L10 26", 17),
        Icon.Next => Line("M-10 -26L16 0L-10 26", 17),
        Icon.Up => Line("M0 28V-24M-24 0L0 -26L24 0", 15),
        Icon.Down => Line("M0 -28V24M-24 0L0 24L24 0", 15),
        Icon.Plus => Line("M0 -27V27M-27 0H27", 19),
        Icon.Minus => Line("M-26 0H26", 18),
        Icon.Check => Line("M-28 2L-9 21L28 -20", 17),
        Icon.Gear => Gear(),
        Icon.Sound or Icon.SoundOff =>
            Shape.Of("M-36 -10H-22L-4 -25V25L-22 10H-36Z").Expanded(5).Union(Line("M13 -12Q21 0 13 12M26 -23Q42 0 26 23", 8)),
        Icon.Music or Icon.MusicOff =>
            Line("M-14 22V-24L24 -32V14M-14 -12L24 -20", 9).Union(Shape.Oval(-22, 23, 13, 10)).Union(Shape.Oval(16, 15, 13, 10)),
        Icon.Vibration or Icon.VibrationOff => Shape.Box(-17, -33, 34, 66, 9).Without(Shape.Box(-10, -25, 20, 42, 4))
            .Union(Line("M-28 -17V17M28 -17V17M-41 -8V8M41 -8V8", 7)),
        Icon.Eye => Shape.Of("M-42 0Q0 -46 42 0Q0 46 -42 0Z").Expanded(3).Without(Shape.Disc(0, 0, 16)).Union(Shape.Disc(0, 0, 9)),
        Icon.Person => Person(0, 0, 1),
        Icon.People => Person(-24, -8, 0.62f).Union(Person(24, -8, 0.62f)).Without(Person(0, 8, 0.8f).Expanded(5))
            .Union(Person(0, 8, 0.8f)),
        Icon.Info => Shape.Disc(0, -26, 10).Union(Line("M0 -3V27", 17)),
        Icon.Question => Letter('?'),
        Icon.Alert => Letter('!'),
        Icon.Home => Shape.Of("M0 -32L35 -2H25V30H9V10H-9V30H-25V-2H-35Z").Expanded(4),
        Icon.List => Line("M-10 -22H32M-10 0H32M-10 22H32", 11).Union(Line("M-31 -22H-30M-31 0H-30M-31 22H-30", 13)),
        Icon.Search => Shape.Disc(-7, -7, 28).Without(Shape.Disc(-7, -7, 16)).Union(Line("M16 16L32 32", 15)),
        Icon.Edit => Shape.Of("M-31 31L-25 11L-7 29Z").Expanded(2).Union(Shape.Of("M-19 5L12 -26L28 -10L-3 21Z").Expanded(3)),
        Icon.Send => Shape.Of("M-36 -6L36 -34L14 34L-2 10Z").Expanded(4).Without(Line("M34 -32L-4 8", 4)),
        Icon.Share =>
            Line("M-24 0L20 -24M-24 0L20 24", 8).Union(Shape.Disc(-24, 0, 13)).Union(Shape.Disc(22, -25, 13)).Union(Shape.Disc(22, 25, 13)),
        Icon.Reload => Line("M25 -17A30 30 0 1 0 30 6", 11).Union(Shape.Of("M33 -34V-8H7Z").Expanded(3)),
        Icon.Copy => Shape.Box(-30, -34, 44, 52, 9).Without(Shape.Box(-19, -21, 55, 63, 12)).Union(Shape.Box(-13, -15, 44, 52, 9)),
        Icon.Mail => Shape.Box(-38, -28, 76, 56, 11).Without(Line("M-36 -22L0 6L36 -22", 7)),
        Icon.Chat => Shape.Box(-38, -34, 76, 56, 20)
            .Union(Shape.Of("M-18 16L-22 36L4 18Z").Expanded(3)).Without(Line("M-17 -6H-16.9M0 -6H0.1M17 -6H17.1", 11)),
        Icon.Video or Icon.VideoOff => Shape.Box(-40, -30, 80, 60, 15).Without(Shape.Of("M-9 -13L14 0L-9 13Z").Expanded(4)),
        Icon.Photo => Shape.Box(-38, -32, 76, 64, 13).Without(Shape.Disc(-17, -13, 8))
            .Without(Shape.Of("M-27 20L-9 2L2 12L14 -6L28 20Z").Expanded(2)),
        Icon.Menu => Line("M-26 -20H26M-26 0H26M-26 20H26", 12),
        Icon.Exit => Line("M2 -30H-28V30H2", 12).Union(Line("M-6 0H32M18 -16L34 0L18 16", 12)),
        Icon.Area => Shape.Box(-40, -38, 32, 20, 6).Union(Shape.Box(-40, -10, 32, 20, 6)).Union(Shape.Box(-40, 18, 32, 20, 6))
            .Union(Line("M20 -18V18M2 0H38", 14)),
        Icon.Jump =>
            Line("M-36 12C-30 -42 12 -42 22 4", 13).Union(Shape.Of("M2 -2L40 -8L26 22Z").Expanded(4))
                .Union(Line("M-36 32H-22M12 34H36", 9)),
        Icon.Split =>
            Line("M0 -34V-26M0 -10V-2M0 14V22M0 34V35", 7).Union(Line("M-12 0H-34M-24 -13L-37 0L-24 13M12 0H34M24 -13L37 0L24 13", 11)),
        _ => null,
    };

    /// <summary>
    /// Turns a line into the area that it covers, so that it can be filled, joined and cut like the
    /// other shapes.
    /// </summary>
    static SKPath Line(string data, float width) => Shape.Of(data).Stroked(width);

    internal static SKPath Letter(char letter)
    {
        var glyph = Typeface.Bold[new Rune(letter)];
        var outline = new SKPath();
        var box = glyph.Outline.TightBounds;
        // Centres the visible outline rather than the letter's place on the text line. The
        // translation is in the font's units, so it has to come before the scaling: a middle at
        // 300 moves to 0 first and stays there when everything shrinks to a tenth. The result goes
        // into a new path, and the glyph keeps its own.
        glyph.Outline.Transform(SKMatrix.CreateTranslation(-box.MidX, -box.MidY).PostConcat(SKMatrix.CreateScale(0.1f, 0.1f)), outline);
        return outline;
    }

    static SKPath Gear()
    {
        var teeth = Shape.Path(path =>
        {
            for (var i = 0; i < 8; i++)
            {
                // Spokes are an eighth of a turn apart. The first points straight down, to (0,
                // 31), and the second goes to about (21.9, 21.9).
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / 8);
                path.MoveTo(0, 0);
                path.LineTo(sin * 31, cos * 31);
            }
        });
        // The hole is cut last because the spokes start in the middle and would otherwise fill it.
        return teeth.Stroked(14).Union(Shape.Disc(0, 0, 28)).Without(Shape.Disc(0, 0, 12));
    }

    /// <summary>
    /// Scaling comes before moving, so x and y are plain design units: Person(24, -8, 0.62f) has
    /// its middle at x = 24, not at 14.88.
    /// </summary>
    static SKPath Person(float x, float y, float size) =>
        Shape.Disc(0, -17, 17).Union(Shape.Of("M-30 32C-30 -2 30 -2 30 32Q0 40 -30 32Z").Expanded(2)).Scaled(size).Moved(x, y);
}
