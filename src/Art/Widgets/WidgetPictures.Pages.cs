using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Framed pages: the frame, the banner behind the title, and rays of light.
public static partial class WidgetPictures
{
    /// <summary>Width of the rim of a framed page.</summary>
    public const float PageRimWidth = 27;

    /// <summary>Height of a framed page's front side, which can be seen below the rim.</summary>
    public const float FrameThickness = 22;

    /// <summary>The plate of a framed page: a light area inside a frame of toy plastic, which has a groove all around.</summary>
    /// <param name="isTinted">
    /// Whether the area inside the frame is tinted with the frame's colour, more strongly towards the bottom.
    /// </param>
    public static Picture Frame(float width, float height, Tone tone, bool isTinted = false) => Sized(
        $"frame/{tone.Name}/{isTinted}", width, height, canvas =>
    {
        const float radius = 84;
        var foot = Around(width, height);
        var body = Shape.Box(foot, radius);
        canvas.Shadow(body, 56, 26, 0.45f);
        canvas.Fill(body, tone.Side, tone.Deep, 0.5f, 0.9f);
        var top = foot with { Bottom = foot.Bottom - FrameThickness };
        var face = Shape.Box(top, radius);
        canvas.Fill(face, Ink.Mix(tone.Light, tone.Main, 0.35f), tone.Main, 0.2f, 0.8f);
        canvas.Inside(face, () => canvas.Line(face, SKColors.White.Fade(0.75f), tone.Light.Fade(0.5f), 7));
        canvas.Line(Shape.Box(SKRect.Inflate(top, -15, -15), radius - 15), tone.Side, 6);

        var field = Shape.Box(SKRect.Inflate(top, -PageRimWidth, -PageRimWidth), radius - PageRimWidth);
        var (above, below) = (new SKColor(0xFFFFFDF8), new SKColor(0xFFFBE7C6));
        if (isTinted)
        {
            above = Ink.Mix(above, tone.Light, 0.22f);
            below = Ink.Mix(below, tone.Light, 0.62f);
        }
        canvas.Fill(field, above, below, 0.25f, 0.68f);
        canvas.Inside(field, () => canvas.Line(field, isTinted ? tone.Main.Fade(0.5f) : new SKColor(0xFFD9C29C), SKColors.White, 7));
    }, edge: 130, spread: 100);

    /// <summary>Rays of light that fall from behind a page's title onto its tinted area. They start at the origin of the picture.</summary>
    public static Picture Fan { get; } = new("page-fan", new(-440, 0, 440, 600), canvas =>
    {
        const int rays = 9;
        var shape = Shape.Path(path =>
        {
            for (var i = 0; i < rays; i++)
            {
                var ray = i - (rays - 1) / 2f;
                path.MoveTo(0, 0);
                AddCorner(ray - 0.26f);
                AddCorner(ray + 0.26f);
                path.Close();
            }

            void AddCorner(float ray)
            {
                var (sin, cos) = MathF.SinCos(ray * 0.3f);
                path.LineTo(sin * 1400, cos * 1400);
            }
        });
        canvas.Save();
        canvas.ClipRect(new(-440, 0, 440, 600));
        canvas.Glow(shape, default, 600, SKColors.White.Fade(0.9f), SKColors.White.Fade(0));
        canvas.Restore();
    });

    /// <summary>The arched band of cloth behind a page's title. Its ends are folded back and notched.</summary>
    public static Picture Banner(float width, float height, Tone tone) => Sized($"banner/{tone.Name}", width, height, canvas =>
    {
        const float arch = 26, tail = 88, drop = 40, fold = 58, thickness = 12;
        var half = width / 2 - tail;
        var top = -height / 2 + arch;
        var bottom = height / 2 - drop - thickness;
        DrawEnd(-1);
        DrawEnd(1);
        var band = Band(top, bottom).Expanded(3);
        canvas.Shadow(Band(top, bottom + thickness), 22, 10, 0.4f);
        canvas.Fill(Band(bottom - 30, bottom + thickness).Expanded(3), tone.Deep);
        canvas.Fill(band, Ink.Mix(tone.Light, tone.Main, 0.3f), tone.Main, 0.1f, 0.7f);
        canvas.Inside(band, () =>
        {
            canvas.Line(band, SKColors.White.Fade(0.85f), tone.Side.Fade(0.2f), 6);
            DrawSeam(top + 20, SKColors.White.Fade(0.5f));
            DrawSeam(top + 23, tone.Side.Fade(0.35f));
            DrawSeam(bottom - 20, tone.Side.Fade(0.8f));
            DrawSeam(bottom - 17, tone.Light.Fade(0.35f));
        });

        void DrawEnd(int side)
        {
            var inner = side * (half - fold);
            var outer = side * width / 2;
            var notch = side * (width / 2 - 38);
            var (high, low) = (top + drop, bottom + thickness + drop);
            var end = Shape.Of($"M{inner} {high}L{outer} {high - 4}L{notch} {(high + low) / 2}L{outer} {low}L{inner} {low}Z");
            canvas.Shadow(end, 16, 8, 0.35f);
            canvas.Fill(end, tone.Main, tone.Side, 0, 0.9f);
            canvas.Inside(end, () => canvas.Line(end, tone.Light.Fade(0.8f), tone.Deep.Fade(0.4f), 5));
            canvas.Fill(Shape.Of($"M{side * half} {bottom}L{inner} {bottom}L{inner} {low}Z"), Ink.Mix(tone.Deep, SKColors.Black, 0.3f));
        }

        SKPath Band(float above, float below) => Shape.Of(
            $"M{-half} {above}Q0 {above - 2 * arch} {half} {above}V{below}Q0 {below - 2 * arch} {-half} {below}Z");

        void DrawSeam(float y, SKColor color) => canvas.Line(Shape.Of($"M{-half} {y}Q0 {y - 2 * arch} {half} {y}"), color, 3);
    });
}
