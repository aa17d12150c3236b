using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public enum Pose
{
    Stand,
    Sit,

    /// <summary>The first of the four pictures of a walking person, which together show two steps.</summary>
    Walk0,
    Walk1,
    Walk2,
    Walk3,
    Cheer,

    /// <summary>Sitting with both arms up.</summary>
    SitCheer,
}

/// <summary>
/// Draws people, seen from above with their faces turned up a little. They can face in the same directions as seats: away from the viewer
/// (0), to the right (1), towards the viewer (2) and to the left (3). Standing people are drawn around the point between their feet, and
/// sitting people around the middle of their place on the seat.
/// </summary>
public static partial class People
{
    static readonly SKColor trousers = new(0xFF39457E), shoes = new(0xFF222B57);

    public static Picture Of(Look look, Tone clothes, int facing, Pose pose = Pose.Stand, bool hasSymbol = false, Mood mood = Mood.Calm,
        Outfit outfit = Outfit.Patch) => Figured($"{look.Name}/{clothes.Name}/{outfit}/{facing}/{pose}/{hasSymbol}/{mood}", canvas =>
        {
            DrawLongHair(canvas, look, facing, pose);
            Body(look, clothes, facing, pose, hasSymbol, outfit).Draw(canvas);
            var neck = Neck(facing, pose);
            canvas.At(neck.X, neck.Y, () => Head(look, facing, mood).Draw(canvas));
        });

    /// <summary>
    /// A person without a head. The head is a picture of its own, to be placed at the <see cref="Neck"/>, so that people can look around.
    /// People with the same skin, clothes and outfit have the same body.
    /// </summary>
    public static Picture Body(Look look, Tone clothes, int facing, Pose pose = Pose.Stand, bool hasSymbol = false,
        Outfit outfit = Outfit.Patch)
        => Figured($"body/{look.Skin}/{clothes.Name}/{outfit}/{facing}/{pose}/{hasSymbol}", canvas =>
            DrawMirrored(canvas, facing, seen => Draw(canvas, new(look, clothes, seen, pose, hasSymbol, outfit))));

    /// <summary>
    /// Draws a view to the left (3) as the mirror image of the view to the right (1). They match, because the light comes from above.
    /// </summary>
    /// <param name="draw">Draws one of the other views: 0, 1 or 2.</param>
    static void DrawMirrored(SKCanvas canvas, int facing, Action<int> draw)
    {
        canvas.Save();
        canvas.Scale(facing == 3 ? -1 : 1, 1);
        draw(facing == 3 ? 1 : facing);
        canvas.Restore();
    }

    /// <summary>The position on a body where the middle of the head belongs.</summary>
    public static SKPoint Neck(int facing, Pose pose)
    {
        var figure = new Figure(Look.Driver, Tone.Grey, facing == 3 ? 1 : facing, pose, false);
        var hips = figure.Hips;
        var side = facing switch { 1 => 1, 3 => -1, _ => 0 };
        return new((hips.X + 3) * side, hips.Y - 74);
    }

    static Picture Figured(string name, Action<SKCanvas> draw) => new($"person/{name}", new(-76, -152, 76, 88), draw);

    /// <summary>The soft shadow under a person who stands or walks. It stays on the floor when the person hops.</summary>
    public static Picture Shadow { get; } = new("person-shadow", new(-64, -40, 64, 44),
        canvas => canvas.Shadow(Shape.Oval(0, 0, 34, 16), 16, 2, 0.45f));

    /// <summary>The ring under the first passenger of a line.</summary>
    public static Picture Ring(Tone tone) => new($"person-ring/{tone.Name}", new(-78, -50, 78, 54), canvas =>
    {
        var ring = Shape.Oval(0, 0, 56, 30);
        canvas.Fill(ring, tone.Light.Fade(0.35f));
        canvas.Line(ring, SKColors.White, 11);
        canvas.Line(ring, tone.Main, 5);
    });

    readonly record struct Figure(Look Look, Tone Clothes, int Facing, Pose Pose, bool HasSymbol, Outfit Outfit = Outfit.Patch)
    {
        public bool IsSitting => Pose is Pose.Sit or Pose.SitCheer;

        /// <summary>How far one foot is in front of the body, from -1 to 1. The other foot is as far behind it.</summary>
        public float Stride => Pose switch { Pose.Walk0 => 1, Pose.Walk2 => -1, _ => 0 };

        /// <summary>Vertical offset of the body, which is highest when the feet pass each other.</summary>
        public float Bob => Pose is Pose.Walk1 or Pose.Walk3 ? -5 : 0;

        public SKPoint Hips => IsSitting ? new(Facing == 1 ? -6 : 0, Facing == 0 ? 22 : 34) : new(0, -14 + Bob);
    }

    static void Draw(SKCanvas canvas, Figure figure)
    {
        if (figure.IsSitting)
            canvas.Shadow(Shape.Oval(figure.Hips.X, 26, 42, 24), 18, 4, 0.5f);
        else
            DrawLegs(canvas, figure);
        canvas.At(figure.Hips.X, figure.Hips.Y, () => DrawUpper(canvas, figure));
    }

    static void DrawLegs(SKCanvas canvas, Figure figure)
    {
        DrawLeg(canvas, figure, -1);
        DrawLeg(canvas, figure, 1);
    }

    static void DrawLeg(SKCanvas canvas, Figure figure, int side)
    {
        var sideways = figure.Facing == 1;
        var ahead = figure.Stride * side;
        var (x, y) = sideways ? (ahead * 15, side * 2 - 4f) : (side * 13f, ahead * (figure.Facing == 0 ? -6 : 6) - 4);
        var isLifted = figure.Pose switch { Pose.Walk1 => side < 0, Pose.Walk3 => side > 0, _ => false };
        if (isLifted)
            y -= 7;
        canvas.Line(Shape.Of($"M{side * (sideways ? 3 : 12)} -26L{x} {y - 6}"), trousers, 20);
        canvas.Fill(Shape.Oval(x + (sideways ? 4 : 0), y, sideways ? 15 : 12, 9), Ink.Mix(shoes, SKColors.White, 0.2f), shoes);
    }

    /// <summary>Draws a person from the hips up to the neck. The hips are at the origin.</summary>
    static void DrawUpper(SKCanvas canvas, Figure figure)
    {
        var clothes = figure.Clothes;
        var near = figure.Facing == 1;
        if (near)
            DrawArm(canvas, figure, -1);
        var body = near
            ? Shape.Of("M-24 -4C-29 -26 -24 -58 0 -58C24 -58 29 -26 24 -4C21 8 -21 8 -24 -4Z")
            : Shape.Of("M-30 -4C-35 -28 -30 -58 0 -58C30 -58 35 -28 30 -4C26 9 -26 9 -30 -4Z");
        canvas.Fill(body, clothes.Light, clothes.Main, 0.05f, 0.55f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(body, clothes.Side.Fade(0), clothes.Side.Fade(0.85f), 0.6f, 1);
            canvas.Line(body, SKColors.White.Fade(0.4f), SKColors.Transparent, 5);
            canvas.Fill(Shape.Oval(near ? 4 : 0, -50, 25, 12), clothes.Deep.Fade(0.45f));
        });
        if (!figure.HasSymbol)
            DrawOutfit(canvas, figure, body);
        if (!near)
            DrawArm(canvas, figure, -1);
        DrawArm(canvas, figure, 1);
        if (figure.HasSymbol)
            ColorSymbols.Draw(canvas, clothes, near ? -2 : 0, -24, 27);
        else
            DrawNeckwear(canvas, figure);
    }

    static void DrawArm(SKCanvas canvas, Figure figure, int side)
    {
        var swing = -figure.Stride * side;
        var (x, y, handX, handY) = (figure.Facing, figure.Pose) switch
        {
            (_, Pose.Cheer or Pose.SitCheer) => (side * 29f, -42f, side * 44f, -78f),
            (1, Pose.Sit) => (side * 3f, -38f, 20f, -17f + side * 4),
            (1, _) => (side * 3f, -40f, swing * 22 + 4, -10f + side * 3),
            (_, Pose.Sit) => (side * 31f, -38f, side * 30f, -3f),
            _ => (side * 32f, -38f, side * 38f, -10 + swing * (figure.Facing == 0 ? -8 : 8)),
        };
        var clothes = figure.Clothes;
        var skin = figure.Look.Skin;
        canvas.Fill(Shape.Disc(handX, handY + 3, 10.5f), Ink.Mix(skin, SKColors.White, 0.12f), Ink.Mix(skin, SKColors.Black, 0.1f));
        var sleeve = Shape.Of($"M{x} {y}L{x + (handX - x) * 0.72f} {y + (handY - y) * 0.72f}").Stroked(21);
        canvas.Fill(sleeve, clothes.Main, clothes.Side);
        canvas.Inside(sleeve, () =>
        {
            canvas.Line(sleeve, clothes.Light.Fade(0.8f), SKColors.Transparent, 5);
            if (!figure.HasSymbol)
                DrawCuffs(canvas, figure.Outfit, x, y, handX, handY);
        });
    }
}
