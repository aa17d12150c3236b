using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Drawings for the editor of pipe levels.
public static partial class Pipework
{
    /// <summary>A small picture that shows how many columns and rows a board has.</summary>
    public static Picture Grid(int columns, int rows)
    {
        const float cell = 11, dot = 8;
        return new($"pipes/grid/{columns}x{rows}", new(-44, -48, 44, 48), canvas =>
        {
            for (var i = 0; i < columns * rows; i++)
                canvas.Fill(Shape.Box((i % columns - columns / 2f) * cell, (i / columns - rows / 2f) * cell, dot, dot, 2), Tone.Blue.Main);
        });
    }

    /// <summary>A dashed outline that shows designers how much room a board has in the game.</summary>
    public static Picture RoomOutline(float width, float height) => new($"pipes/room/{width:0}x{height:0}",
        new(-width / 2 - 6, -height / 2 - 6, width / 2 + 6, height / 2 + 6), canvas =>
    {
        using var pen = Ink.Pen(8);
        using var dashes = SKPathEffect.CreateDash([30, 24], 0);
        pen.Color = SKColors.White;
        pen.PathEffect = dashes;
        canvas.DrawPath(Shape.Box(-width / 2, -height / 2, width, height, 30), pen);
    });
}
