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
    {
        if (arm == Armrest.None)
            return null;
        return Piece($"seat-arm/{shape}/{facing}/{arm}/{tone.Name}/{kind}", shape, facing, canvas => DrawPainted(canvas, kind, () =>
        {
            var foot = FootOf(arm, shape, facing);
            var seatTone = ToneOf(tone, kind);
            canvas.Shadow(Shape.Box(foot, 10), 8, 4, 0.4f, seatTone.Deep);
            new Block(foot, 10, 17, seatTone) { Gloss = 0, Shadow = 0, Rim = 3.5f }.Draw(canvas);
        }));
    }

    static SKRect FootOf(Armrest arm, SeatShape shape, int facing)
    {
        const float width = 21;
        var box = SolidArea(shape, facing);
        if (facing is 0 or 2)
        {
            // If the passenger looks at the viewer, the right armrest is on the left of the picture.
            var rightmost = facing == 0 ? Armrest.Right : Armrest.Left;
            var left = arm == rightmost ? box.Right - width : box.Left;
            return SKRect.Create(left, box.Top + 40, width, box.Height - 68);
        }
        var top = IsNear(arm, facing) ? box.Bottom - width - 10 : box.Top + 12;
        return SKRect.Create(box.Left + 30, top, box.Width - 60, width);
    }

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
