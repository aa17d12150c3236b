using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The side of a seat that has an armrest, as seen by the passenger on the seat.</summary>
public enum Armrest
{
    None,
    Left,
    Right,
}

public static partial class Seats
{
    /// <summary>Whether the armrest is between the viewer and the passenger, so that it must be drawn over the passenger.</summary>
    public static bool IsNear(Armrest arm, int facing) => (arm, facing) is (Armrest.Right, 1) or (Armrest.Left, 3);

    public static Picture? Arm(SeatShape shape, int facing, Armrest arm, Tone tone, SeatKind kind = SeatKind.Plain)
        => arm == Armrest.None ? null
        : Piece($"seat-arm/{shape}/{facing}/{arm}/{tone.Name}/{kind}", shape, facing, canvas => DrawPainted(canvas, kind, () =>
        {
            const float width = 21, height = 17;
            var box = SolidArea(shape, facing);
            var foot = facing switch
            {
                0 or 2 when arm == Armrest.Right == (facing == 0) => new(box.Right - width, box.Top + 40, box.Right, box.Bottom - 28),
                0 or 2 => new(box.Left, box.Top + 40, box.Left + width, box.Bottom - 28),
                _ when IsNear(arm, facing) => new(box.Left + 30, box.Bottom - width - 10, box.Right - 30, box.Bottom - 10),
                _ => new SKRect(box.Left + 30, box.Top + 12, box.Right - 30, box.Top + 12 + width),
            };
            canvas.Shadow(Shape.Box(foot, 10), 8, 4, 0.4f, ToneOf(tone, kind).Deep);
            new Block(foot, 10, height, ToneOf(tone, kind)) { Gloss = 0, Shadow = 0, Rim = 3.5f }.Draw(canvas);
        }));

    /// <summary>A steel base that reaches to the cell's edges, so that neighbouring seats seem to stand on one bench.</summary>
    public static Picture Bench(SeatShape shape, int facing) => Piece($"seat-bench/{shape}/{facing}", shape, facing, canvas =>
    {
        const float lip = 16, height = 12;
        var box = SolidArea(shape, facing);
        var bounds = CellBounds(shape, facing);
        var foot = facing % 2 == 0
            ? new SKRect(bounds.Left, box.Top + 34, bounds.Right, box.Bottom + lip)
            : new(box.Left - lip, bounds.Top + 8, box.Right + lip, bounds.Bottom + 8);
        canvas.Shadow(Shape.Box(foot, 8), 12, 6, 0.4f);
        new Block(foot, 8, height, Tone.Steel.Shaded) { Gloss = 0, Shadow = 0, Rim = 3 }.Draw(canvas);
        foreach (var x in (ReadOnlySpan<float>)[foot.Left + 12, foot.Right - 12])
            canvas.Fill(Shape.Disc(x, foot.Bottom - height - 7, 4), SKColors.White);
    });
}
