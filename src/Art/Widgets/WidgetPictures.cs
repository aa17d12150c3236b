using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public enum ButtonState
{
    Up,
    Down,
    Off,
}

/// <summary>
/// Pictures of buttons, cards and other parts of the interface. Each part is drawn around its middle and has the given size. The whole
/// picture can be larger, since it includes the shadow.
/// </summary>
public static partial class WidgetPictures
{
    /// <summary>
    /// Height of a button's front side, which is visible below its face. Icons and texts therefore belong half of that height above the
    /// button's middle.
    /// </summary>
    public const float ButtonThickness = 14;

    /// <summary>How far a pressed button's face goes down.</summary>
    public const float ButtonTravel = 9;

    const float Border = 8;

    static readonly SKColor cardGround = new(0xFFFDE8C6);

    public static Picture Button(float width, float height, Tone tone, ButtonState state = ButtonState.Up)
        => Sized($"button/{tone.Name}/{state}", width, height, canvas =>
        {
            var face = state == ButtonState.Off ? Tone.Grey : tone;
            var foot = Around(width, height, Border);
            var thickness = state == ButtonState.Down ? ButtonThickness - ButtonTravel : ButtonThickness;
            foot.Top += thickness;
            if (state == ButtonState.Down)
                foot.Top += ButtonTravel;
            new Block(foot, Math.Min(44, height * 0.34f), thickness, face)
            {
                Border = Border, Gloss = state == ButtonState.Off ? 0.4f : 1, Shadow = state == ButtonState.Down ? 0.6f : 1,
            }.Draw(canvas);
        }, edge: 60, isHigh: false);

    /// <summary>A round badge for a number, an exclamation mark or a plus.</summary>
    public static Picture Badge(float size, Tone tone) => Badge(size, size, tone);

    public static Picture Badge(float width, float height, Tone tone) => Sized($"badge/{tone.Name}", width, height, canvas =>
    {
        var box = Shape.Box(Around(width, height), height / 2);
        canvas.Shadow(box, 10, 5, 0.35f);
        canvas.Fill(box, SKColors.White, new SKColor(0xFFE6ECFF));
        var inner = Shape.Box(Around(width, height, height * 0.09f), height / 2);
        canvas.Fill(inner, tone.Light, tone.Main, 0, 0.75f);
        canvas.Inside(inner, () => canvas.Line(inner, SKColors.White.Fade(0.5f), tone.Side.Fade(0.5f), 4));
    });

    /// <summary>A badge with the symbol of a passenger colour, for texts and pictures that refer to the colour.</summary>
    public static Picture ColorSymbol(SeatColorEnum color, float size) => Sized($"color-sign/{color}", size, size, canvas =>
    {
        Badge(size, Tone.Of(color)).Draw(canvas);
        ColorSymbols.Draw(canvas, Tone.Of(color), 0, 0, size * 0.6f);
    });

    /// <summary>The plate of a simple page, which has no frame, or of a panel such as the one with the boosters.</summary>
    public static Picture Panel(float width, float height, Tone? tone = null)
        => Sized($"panel/{(tone ?? Tone.Cream).Name}", width, height, canvas =>
        {
            var ground = tone ?? Tone.Cream;
            const float radius = 64, thickness = 18;
            var foot = Around(width, height);
            var body = Shape.Box(foot, radius);
            canvas.Shadow(body, 56, 26, 0.45f);
            canvas.Fill(body, ground == Tone.Cream ? new SKColor(0xFFC99E62) : ground.Deep);
            var face = Shape.Box(new(foot.Left, foot.Top, foot.Right, foot.Bottom - thickness), radius);
            canvas.Fill(face, Ink.Mix(ground.Light, ground.Main, 0.25f), ground.Main, 0, 0.8f);
            canvas.Inside(face, () => canvas.Line(face, SKColors.White.Fade(0.95f), ground.Light.Fade(0.2f), 8));
        }, edge: 100, spread: 100);

    /// <summary>A sunken card in a page, for a text, a reward or a list.</summary>
    public static Picture Card(float width, float height, Tone? tone = null)
        => Sized($"card/{(tone ?? Tone.Cream).Name}", width, height, canvas =>
        {
            var (ground, edge) = tone == null ? (cardGround, new SKColor(0xFFEACB98)) : (tone.Side, tone.Deep);
            var box = Shape.Box(Around(width, height), 44);
            canvas.Fill(box, edge);
            canvas.Inside(box, () => canvas.Fill(Shape.Box(new(-width / 2, -height / 2 + 6, width / 2, height / 2 + 40), 44), ground));
            canvas.Inside(box, () => canvas.Line(box, SKColors.Transparent, SKColors.White.Fade(tone == null ? 0.8f : 0.2f), 5));
        }, edge: 60);

    /// <summary>A raised card for shop offers, rows of a list and the like.</summary>
    public static Picture Tile(float width, float height, Tone tone) => Sized($"tile/{tone.Name}", width, height, canvas =>
    {
        var foot = Around(width, height);
        foot.Top += 10;
        new Block(foot, Math.Min(40, height / 3), 10, tone) { Gloss = 0, Shadow = 0.7f }.Draw(canvas);
    }, edge: 60);

    /// <summary>The band behind the title of a simple page. Its ends fold back behind the page.</summary>
    public static Picture Ribbon(float width, float height, Tone tone) => Sized($"ribbon/{tone.Name}", width, height, canvas =>
    {
        var band = Around(width, height - 26);
        band.Offset(0, -13);
        DrawFold(-1);
        DrawFold(1);
        band.Top += 14;
        new Block(band, 30, 14, tone) { Gloss = 0.55f, Shadow = 0.9f }.Draw(canvas);

        void DrawFold(int side)
        {
            var outer = side * (width / 2 - 26);
            var inner = outer - side * 34;
            var fold = Shape.Of($"M{outer} {height / 2 - 40} L{inner} {height / 2 - 40} L{inner} {height / 2}Z");
            canvas.Fill(fold, Ink.Mix(tone.Deep, SKColors.Black, 0.25f));
        }
    });

    /// <summary>The pill-shaped plate behind a counter or a clock.</summary>
    public static Picture Pill(float width, float height, Tone? tone = null)
        => Sized($"pill/{(tone ?? Tone.Navy).Name}", width, height, canvas =>
        {
            var ground = tone ?? Tone.Navy;
            var body = Shape.Box(Around(width, height), height / 2);
            canvas.Shadow(body, 14, 6, 0.3f);
            canvas.Fill(body, ground.Deep);
            var face = Shape.Box(new(-width / 2, -height / 2, width / 2, height / 2 - 6), height / 2);
            canvas.Fill(face, Ink.Mix(ground.Main, ground.Side, 0.35f), ground.Main, 0, 0.9f);
            canvas.Inside(face, () => canvas.Line(face, ground.Light.Fade(0.9f), ground.Main.Fade(0), 5));
        });

    /// <summary>
    /// A counter without its number, as a single picture: the icon is at the left end and, if wanted, a plus at the right end.
    /// </summary>
    public static Picture Counter(float width, Icon icon, bool plus)
    {
        const float height = 84;
        var pill = Pill(width - 30, 68);
        var sign = Icons.Of(icon, 92);
        var more = Icons.Of(Icon.Plus, 40);
        var badge = Badge(58, Tone.Green);
        return Sized($"counter/{icon}/{plus}", width, height, canvas =>
        {
            canvas.At(15, 0, () => pill.Draw(canvas));
            canvas.At(-width / 2 + 44, -2, () => sign.Draw(canvas));
            if (!plus)
                return;
            canvas.At(width / 2 - 34, -2, () => badge.Draw(canvas));
            canvas.At(width / 2 - 34, -3, () => more.Draw(canvas));
        });
    }

    /// <summary>
    /// Makes a picture that is drawn around the middle of a box of the given size. The size becomes a part of the name, since pictures with
    /// the same name count as the same picture. With an <paramref name="edge"/>, the picture can be stretched: the edge keeps its width,
    /// and the part inside it grows.
    /// </summary>
    /// <param name="isHigh">Whether the picture can be stretched in height, too.</param>
    static Picture Sized(string name, float width, float height, Action<SKCanvas> draw, float edge = 0, float spread = 44,
        bool isHigh = true)
    {
        var solid = Around(width, height);
        SKRect? middle = null;
        if (edge > 0 && width > edge * 2)
        {
            var canGrowHigher = isHigh && height > edge * 2;
            middle = SKRect.Inflate(solid, -edge, canGrowHigher ? -edge : 0);
        }
        var bounds = Around(width, height, -spread);
        bounds.Offset(0, spread / 4);
        return new($"{name}/{width:0.#}x{height:0.#}", bounds, draw) { SolidArea = solid, StretchArea = middle };
    }

    static SKRect Around(float width, float height, float inset = 0)
        => new(-width / 2 + inset, -height / 2 + inset, width / 2 - inset, height / 2 - inset);
}
