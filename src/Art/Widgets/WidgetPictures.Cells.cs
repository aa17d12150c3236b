using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>What shows prizes and praises offers.</summary>
public static partial class WidgetPictures
{
    /// <summary>The ground of a prize: a square with a white rim, lit from within.</summary>
    public static Picture Cell(float size, Tone tone) => Sized($"cell/{tone.Name}", size, size, canvas =>
    {
        const float thickness = 7, rim = 7;
        var radius = size * 0.25f;
        var foot = Around(size, size);
        var body = Shape.Box(foot, radius);
        canvas.Shadow(body, 14, 6, 0.35f);
        canvas.Fill(body, tone.Deep);
        var top = foot with { Bottom = foot.Bottom - thickness };
        canvas.Fill(Shape.Box(top, radius), SKColors.White, new SKColor(0xFFE6ECFF), 0.6f);
        var ground = Shape.Box(SKRect.Inflate(top, -rim, -rim), radius - rim);
        canvas.Fill(ground, tone.Main, Ink.Mix(tone.Main, tone.Side, 0.6f), 0.3f);
        canvas.Inside(ground, () =>
        {
            canvas.At(0, -thickness, () => Rays(size * 0.8f, SKColors.White.Fade(0.22f)).Draw(canvas), 15);
            canvas.Glow(ground, new(0, -thickness), size * 0.5f, tone.Light.Fade(0.85f), tone.Light.Fade(0));
            canvas.Line(ground, tone.Side, tone.Light.Fade(0.6f), 6);
        });
    });

    /// <summary>A label with a jagged edge that shouts a word at an offer.</summary>
    public static Picture Sticker(float size, Tone tone) => Sized($"sticker/{tone.Name}", size, size, canvas =>
    {
        var edge = Shape.Star(0, 0, size * 0.43f, size * 0.37f, 18).Swollen(size * 0.015f);
        var whole = edge.Swollen(size * 0.04f);
        canvas.Shadow(whole, 16, 8, 0.4f);
        canvas.Fill(whole.Moved(0, size * 0.035f), tone.Deep);
        canvas.Fill(whole, SKColors.White);
        canvas.Fill(edge, tone.Light, tone.Main, 0.1f, 0.6f);
        canvas.Inside(edge, () => canvas.Fill(Shape.Oval(0, -size * 0.24f, size * 0.34f, size * 0.17f), SKColors.White.Fade(0.3f),
            SKColors.White.Fade(0.05f)));
    });

    /// <summary>Somebody's face in a frame.</summary>
    /// <param name="clothes">What the person wears. It also lights the ground, so that two people with one look are told apart.</param>
    public static Picture Portrait(Look look, Tone frame, float size, Tone? clothes = null)
    {
        var name = $"portrait/{look.Name}/{clothes?.Name}/{frame.Name}";
        return Sized(name, size, size, canvas =>
        {
            var (foot, radius) = (Around(size, size), size * 0.3f);
            var (thickness, rim) = (size * 0.05f, size * 0.075f);
            var body = Shape.Box(foot, radius);
            canvas.Shadow(body, 12, 5, 0.3f);
            canvas.Fill(body, frame.Deep);
            var top = foot with { Bottom = foot.Bottom - thickness };
            var face = Shape.Box(top, radius);
            canvas.Fill(face, frame.Light, frame.Main, 0, 0.6f);
            canvas.Inside(face, () => canvas.Line(face, SKColors.White.Fade(0.7f), SKColors.White.Fade(0.1f), 4));
            var view = Shape.Box(SKRect.Inflate(top, -rim, -rim), radius - rim);
            var ground = clothes?.Light ?? new SKColor(0xFF8FD0F5);
            canvas.Fill(view, Ink.Mix(ground, SKColors.White, 0.7f), ground);
            var person = People.Of(look, clothes ?? (frame == Tone.Yellow ? Tone.Blue : Tone.Orange), 2);
            // Hair that stands up needs more room.
            var reach = look.Hair is Hair.Afro or Hair.Spiky or Hair.Curly or Hair.Bun ? 114 : 102;
            canvas.Inside(view, () => canvas.At(0, size * 86 / reach, () => person.Draw(canvas), 0, size / reach));
            canvas.Inside(view, () => canvas.Line(view, frame.Side.Fade(0.8f), frame.Side.Fade(0.2f), 5));
        });
    }
}
