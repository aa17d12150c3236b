using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Art;

/// <summary>The bar of the menu and the ground of its pages.</summary>
public static partial class WidgetPictures
{
    /// <summary>The bar on which the tabs stand.</summary>
    public static Picture Dock(float width, float height) => Sized("dock", width, height, canvas =>
    {
        var body = Shape.Box(Around(width, height), 44);
        canvas.Shadow(body, 34, -8, 0.35f);
        canvas.Fill(body, new SKColor(0xFF5567B4), Tone.Navy.Main, 0, 0.4f);
        canvas.Inside(body, () => canvas.Line(body, new SKColor(0xFF8FA0E4), Tone.Navy.Main, 10));
    }, 80);

    /// <summary>The open tab.</summary>
    public static Picture DockTile(float width, float height) => Sized("dock-tile", width, height, canvas =>
    {
        var body = Shape.Box(Around(width, height), 40);
        canvas.Shadow(body, 26, 4, 0.45f);
        canvas.Fill(body, Tone.Blue.Light, Tone.Blue.Main, 0, 0.6f);
        canvas.Inside(body, () => canvas.Line(body, SKColors.White.Fade(0.8f), Tone.Blue.Side, 8));
    }, 70);

    /// <summary>What lies behind a page that fills the window.</summary>
    public static Picture Wall { get; } = new("wall", new(-8, -512, 8, 512), canvas =>
        canvas.Fill(Shape.Box(-8, -512, 16, 1024, 0), new SKColor(0xFF62B4FF), new SKColor(0xFF2C6FE0))) { Middle = new(-4, -508, 4, 508) };
}
