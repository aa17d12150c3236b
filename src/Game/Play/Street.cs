using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>The ground of a level: the road under the vehicle and the pavement where passengers wait.</summary>
public sealed class Street : Drawn
{
    const float Slab = 240;

    static readonly Picture pavement = new("pavement", new(-40, -2, 722, Slab + 2), canvas =>
    {
        canvas.Fill(Shape.Box(-40, 0, 60, Slab, 0), new SKColor(0xFF4A5AA2));
        canvas.Fill(Shape.Box(0, -2, 722, Slab + 4, 0), new SKColor(0xFFF3E2C4));
        for (var x = 0; x < 3; x++)
            for (var y = 0; y < 2; y++)
                canvas.Fill(Shape.Box(34 + x * 230 + y * 70, y * 120 + 5, 222, 112, 16), new SKColor(0xFFFBEFD8), new SKColor(0xFFF7E8CC));
        canvas.Fill(Shape.Box(0, -2, 26, Slab + 4, 0), SKColors.White, new SKColor(0xFFF4EEE2));
    });

    static readonly Picture stripe = new("lane", new(-8, 0, 8, 90), canvas =>
        canvas.Fill(Shape.Box(-7, 0, 14, 90, 7), SKColors.White.Fade(0.45f)));

    float right = 3, left = -3;
    bool isBothSided;

    /// <summary>Lays the pavement along the doors of a vehicle.</summary>
    public void Fit(SeatPanel panel)
    {
        const float gap = 1.12f;
        (right, left, isBothSided) = (panel.Vehicle.MaxX + gap, panel.Vehicle.MinX - gap, panel.secondDoor);
    }

    public override void Draw(Painter painter)
    {
        for (var y = -10; y < 10; y++)
        {
            painter.Draw(pavement, right * Camera.PictureUnit, y * Slab);
            if (isBothSided)
                painter.Draw(pavement, left * Camera.PictureUnit, y * Slab, 1, 180);
            else
                painter.Draw(stripe, left * Camera.PictureUnit - 30, y * Slab);
        }
    }

    protected override void OnCreate()
    {
        DrawLayer = -9;
        World.Screen.Background = new(0xFF7182C9);
    }
}
