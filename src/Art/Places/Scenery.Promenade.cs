/*
 * Fills the space beside the canal lock when the window is wide enough to show it. Promenade
 * collects placed pictures in one list, starting with the grass and continuing with planks, props,
 * people and park plants on both sides. Positions are written for the right side and mirrored for
 * the left, through a side of -1 or a negated x. Heights of props, people and plants count from
 * seen.Top, so they move with the visible area.
 */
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
        if (seen.Right <= Harbour.QuayEnd + 30)
            return [];
        var pieces = new List<PlacedPicture>();
        var park = Harbour.PromenadeEnd + 24;
        var field = Field(meadow.Name, meadow.Ground, meadow.DrawMarks!);
        Cover(pieces, field, seen with { Left = park }, park);
        // Starts one tile further left, so that the tile's right end meets the promenade at -park.
        Cover(pieces, field, seen with { Right = -park }, -park - TileSize);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Repeat(pieces, Planks(side), 0, seen);
            AddProps(pieces, seen, side);
            AddPeople(pieces, seen, side);
        }
        AddPark(pieces, seen, park + 120);
        return pieces;
    }

    static void AddProps(List<PlacedPicture> pieces, SKRect seen, int side)
    {
        PlacedPicture[] props =
        [
            new(Lamp, 1000, 190), new(Crates, 690, 190), new(Bench, 964, 400), new(Luggage, 800, 390), new(Bench, 964, 820),
            new(side < 0 ? Dog : Luggage, 690, 950), new(Lamp, 1000, 1010), new(Bench, 964, 1230),
        ];
        // Props too close to the lower end are left out. With seen from 200 to 1100, y must stay
        // below 800, so the bench at 820 and everything after it is dropped.
        foreach (var (picture, x, y) in props)
            if (seen.Top + y < seen.Bottom - 100)
                pieces.Add(new(picture, side * x, seen.Top + y));
    }

    /// <summary>Adds three people: one who cheers, between two who look at the canal lock.</summary>
    static void AddPeople(List<PlacedPicture> pieces, SKRect seen, int side)
    {
        var inwards = side > 0 ? 3 : 1;
        var first = side > 0 ? 3 : 0;
        Add(first, 920, 610, inwards, Pose.Stand);
        Add(first + 1, 790, 640, 2, Pose.Cheer);
        Add(first + 2, 670, 600, inwards, Pose.Stand);

        void Add(int number, float x, float y, int facing, Pose pose)
        {
            // The left side has numbers 0 to 2 and the right side 3 to 5. number * 3 % 7 then
            // gives 0, 3, 6, 2, 5 and 1, so no two people use the same entry.
            var person = People.Of(Look.Of(number + 9), Tone.Passengers[number * 3 % 7], facing, pose);
            pieces.Add(new(People.Shadow, side * x, seen.Top + y));
            pieces.Add(new(person, side * x, seen.Top + y));
        }
    }

    static void AddPark(List<PlacedPicture> pieces, SKRect seen, float from)
    {
        Picture[] plants = [Bush(1), Bush(0), Pine, Bush(1), Bush(2), Bush(0), Bush(1), Pine];
        var row = 0;
        for (var y = seen.Top + 150; y < seen.Bottom + 60; y += 150)
        {
            var column = 0;
            // Rows are shifted by 0, 190, 100, 10 and so on, so that the plants don't line up. One
            // limit serves both x and -x, since x is measured from the middle of the window.
            for (var x = from + row * 190 % 280; x < seen.Right + 120; x += 330)
            {
                var plant = plants[(row + column * 3) % plants.Length];
                var shift = column % 2 * 50;
                pieces.Add(new(plant, -x, y + shift));
                pieces.Add(new(plant, x, y + 40 + shift));
                column++;
            }
            row++;
        }
    }

    static Picture Planks(int side) => new($"scenery/promenade/{side}",
        OnSide(side, new(Harbour.QuayEnd + 28, -2, Harbour.PromenadeEnd + 40, TileSize + 2)), canvas =>
    {
        // Mirrors the left side, so the coordinates below describe the right one only. left +
        // width is exactly PromenadeEnd, where the white border starts.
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
