using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// The surroundings of the canal lock in the pipe game, which only wide windows show.
public static partial class Scenery
{
    /// <summary>A promenade on each side of the canal lock, and a park behind it.</summary>
    /// <param name="seen">The visible area below the harbour's wall, measured from the middle of the window's upper edge.</param>
    public static IReadOnlyList<PlacedPicture> Promenade(SKRect seen)
    {
        var pieces = new List<PlacedPicture>();
        var park = Harbour.PromenadeEnd + 24;
        if (seen.Right <= Harbour.QuayEnd + 30)
            return pieces;
        var field = Field(meadow.Name, meadow.Ground, meadow.DrawMarks!);
        Cover(pieces, field, seen with { Left = park }, park);
        Cover(pieces, field, seen with { Right = -park }, -park - TileSize);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Repeat(pieces, Planks(side), 0, seen);
            foreach (var (picture, x, y) in (PlacedPicture[])
                [
                    new(Lamp, 1000, 190), new(Crates, 690, 190), new(Bench, 964, 400), new(Luggage, 800, 390), new(Bench, 964, 820),
                    new(side < 0 ? Dog : Luggage, 690, 950), new(Lamp, 1000, 1010), new(Bench, 964, 1230),
                ])
                if (seen.Top + y < seen.Bottom - 100)
                    pieces.Add(new(picture, side * x, seen.Top + y));
            foreach (var (i, x, y) in ((int, float, float)[])[(0, 920, 610), (1, 790, 640), (2, 670, 600)])
            {
                var number = i + (side > 0 ? 3 : 0);
                pieces.Add(new(People.Shadow, side * x, seen.Top + y));
                var look = Look.Of(number + 9);
                var clothes = Tone.Passengers[number * 3 % 7];
                var person = i == 1 ? People.Of(look, clothes, 2, Pose.Cheer) : People.Of(look, clothes, side > 0 ? 3 : 1);
                pieces.Add(new(person, side * x, seen.Top + y));
            }
        }
        AddPark(pieces, seen, park + 120);
        return pieces;
    }

    static void AddPark(List<PlacedPicture> pieces, SKRect seen, float from)
    {
        Picture[] plants = [Bush(1), Bush(0), Pine, Bush(1), Bush(2), Bush(0), Bush(1), Pine];
        for (var (i, y) = (0, seen.Top + 150); y < seen.Bottom + 60; i++, y += 150)
            for (var (column, x) = (0, from + i * 190 % 280); x < seen.Right + 120; column++, x += 330)
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    pieces.Add(new(plants[(i + column * 3) % plants.Length], side * x, y + (side > 0 ? 40 : 0) + column % 2 * 50));
    }

    static Picture Planks(int side) => new($"scenery/promenade/{side}", side > 0
        ? new(Harbour.QuayEnd + 28, -2, Harbour.PromenadeEnd + 40, TileSize + 2)
        : new(-Harbour.PromenadeEnd - 40, -2, -Harbour.QuayEnd - 28, TileSize + 2), canvas =>
    {
        canvas.Scale(side, 1);
        var left = Harbour.QuayEnd + 26;
        var width = Harbour.PromenadeEnd - Harbour.QuayEnd - 26;
        canvas.Fill(Shape.Box(left, -4, width, TileSize + 8, 0), new SKColor(0xFFF5E3C2));
        for (var y = 0f; y < TileSize; y += 120)
            canvas.Line(Shape.Of($"M{left} {y}H{left + width}"), new SKColor(0xFFE4C99A), 4);
        canvas.Fill(Shape.Box(left, -4, 12, TileSize + 8, 0), new SKColor(0xFFE0C08C));
        canvas.Fill(Shape.Box(left + width, -4, 24, TileSize + 8, 0), SKColors.White);
        canvas.Fill(Shape.Box(left + width + 22, -4, 8, TileSize + 8, 0), new SKColor(0xFFC9D1EC));
    });
}
