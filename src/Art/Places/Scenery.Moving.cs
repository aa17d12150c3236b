using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Things that move around a vehicle, and the fog into which some vehicles drive off.
public static partial class Scenery
{
    /// <summary>A ring on the water. The caller makes it grow and fade where something has touched the surface.</summary>
    public static Picture Ring { get; } = new("scenery/ring", new(-110, -110, 110, 110), canvas =>
    {
        canvas.Line(Shape.Disc(0, 0, 96), SKColors.White.Fade(0.75f), 12);
        canvas.Line(Shape.Disc(0, 0, 70), SKColors.White.Fade(0.35f), 8);
    });

    public static Picture Buoy { get; } = new("scenery/buoy", new(-70, -110, 70, 70), canvas =>
    {
        canvas.Fill(Shape.Oval(0, 26, 60, 26), SKColors.White.Fade(0.4f));
        canvas.Fill(Shape.Oval(0, 20, 46, 24), Tone.Red.Side);
        canvas.Fill(Shape.Of("M-40 14Q-30 -40 -14 -62H14Q30 -40 40 14Q0 40 -40 14Z"), Tone.Red.Light, Tone.Red.Main);
        canvas.Fill(Shape.Of("M-32 -16Q0 6 32 -16L26 -36Q0 -18 -26 -36Z"), SKColors.White);
        canvas.Fill(Shape.Disc(0, -76, 15), Tone.Yellow.Light, Tone.Yellow.Main);
    });

    /// <summary>Horizontal distance from the middle of a ship's leftmost ordinary column to the buoy on the left of its bow.</summary>
    public static float BuoyDistance(Vehicle vehicle) => vehicle.Kind == "submarine" ? 140 : 10;

    /// <summary>Fog that is thickest at the upper edge of the window and thins out further down.</summary>
    public static Picture Fog(SKColor color) => new($"scenery/fog/{color}", new(0, 0, 100, 400), canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 400), [color, color.WithAlpha(235), color.WithAlpha(0)], [0, 0.4f, 1],
            SKShaderTileMode.Clamp);
        canvas.DrawRect(new(0, 0, 100, 400), paint);
        paint.Shader.Dispose();
    });

    public static bool IsOnWater(Vehicle vehicle) => LandOf(vehicle) == harbour;
    public static bool IsInSky(Vehicle vehicle) => LandOf(vehicle) == sky;

    /// <summary>The colour of the fog into which a vehicle drives off, or null if there is no fog.</summary>
    public static SKColor? FogOf(Vehicle vehicle) => vehicle.Kind switch
    {
        "metro" => new(0xFF3D4780),
        "cable car" => new(0xFFF4F8FF),
        _ => null
    };

    /// <summary>A cloud for the sky far below an airship. The caller draws it small and pale.</summary>
    public static Picture CloudBelow { get; } = Cloud(0);
}
