using CoachHop.Engine;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>A picture and where it lies.</summary>
public readonly record struct Placed(Picture Picture, float X, float Y);

/// <summary>
/// What lies around a vehicle: a street, rails, water, an airfield or the sky, and the area where people wait. All of it is laid out
/// around the point from which the vehicle measures and goes on for as far as is seen, so that no window is too wide for it.
/// </summary>
public static partial class Scenery
{
    /// <summary>From the edge of the floor to the waiting area.</summary>
    const float Gap = BodyPlan.Wall + 30;

    /// <summary>Width of the waiting area, and of the free ground on the other side.</summary>
    const float Width = 620;

    const float Tile = 480;

    /// <summary>The plain colour behind everything; only what differs from it is laid out.</summary>
    public static SKColor Color(Vehicle vehicle) => Of(vehicle).Ground;

    /// <summary>The ground under the vehicle, from the far left to the far right.</summary>
    /// <param name="seen">What the window shows, in picture units around the vehicle.</param>
    public static IReadOnlyList<Placed> Ground(Vehicle vehicle, SKRect seen)
    {
        var (land, plan) = (Of(vehicle), new BodyPlan(vehicle));
        var (edge, pieces) = (plan.Floor.Right + Gap, new List<Placed>());
        if (land.Marks is { } marks)
            Cover(pieces, Field(land.Name, land.Ground, marks), seen);
        if (land.Track is { } track)
            Repeat(pieces, track(plan), 0, seen);
        if (land.Marked is { } marked)
            pieces.AddRange(marked(plan).Where(piece => IsSeen(piece, seen)));
        if (land.Around is not { } around)
            return pieces;

        var (left, right) = (-edge - Width, edge + Width);
        if (around.Marks is { } details)
        {
            var field = Field(around.Name, around.Ground, details);
            Cover(pieces, field, seen with { Left = Math.Max(seen.Left, right) }, right);
            Cover(pieces, field, seen with { Right = Math.Min(seen.Right, left) }, left - Tile);
        }
        if (land.IsRoad)
            Repeat(pieces, Curb, left, seen);
        Plant(pieces, around, seen, left - 70, right + 90);
        return pieces;
    }

    /// <summary>Where people wait at one of the doors. The one at the second door moves along when the slide opens.</summary>
    public static IReadOnlyList<Placed> WaitingArea(Vehicle vehicle, int door, SKRect seen)
    {
        var (land, plan, pieces) = (Of(vehicle), new BodyPlan(vehicle), new List<Placed>());
        var (edge, side) = (plan.Floor.Right + Gap, door == 0 ? 1 : -1);
        Repeat(pieces, Bank(land, side), side * edge, seen);
        var head = plan.Middle(vehicle.Doors[door]).Y;
        pieces.AddRange(land.Props.Select(prop => new Placed(prop.Picture, side * (edge + prop.X), head + prop.Y))
            .Where(piece => IsSeen(piece, seen)));
        return pieces;
    }

    static bool IsSeen(Placed piece, SKRect seen)
    {
        var box = piece.Picture.Bounds;
        box.Offset(piece.X, piece.Y);
        return seen.IntersectsWith(box);
    }

    static Land Of(Vehicle vehicle) => vehicle.Kind switch
    {
        "train carriage" => railway,
        "metro" => underground,
        "tram" => tramway,
        "aeroplane" => airfield,
        "ferry" or "submarine" => harbour,
        "cable car" => mountain,
        "airship" => sky,
        _ => street,
    };

    /// <summary>Lays one tile beside the other until the area is full.</summary>
    static void Cover(List<Placed> pieces, Picture tile, SKRect area, float from = 0)
    {
        if (area.Width <= 0)
            return;
        for (var y = MathF.Floor(area.Top / Tile) * Tile; y < area.Bottom; y += Tile)
            for (var x = from + MathF.Floor((area.Left - from) / Tile) * Tile; x < area.Right; x += Tile)
                pieces.Add(new(tile, x, y));
    }

    static void Repeat(List<Placed> pieces, Picture strip, float x, SKRect seen)
    {
        for (var y = MathF.Floor(seen.Top / Tile) * Tile; y < seen.Bottom; y += Tile)
            pieces.Add(new(strip, x, y));
    }

    /// <summary>A few trees or clouds at places that look chosen by chance and are always the same.</summary>
    static void Plant(List<Placed> pieces, Land land, SKRect seen, float left, float right)
    {
        const float step = 330;
        for (var row = (int)MathF.Floor(seen.Top / step); row * step < seen.Bottom + step; row++)
            for (var column = (int)MathF.Floor(seen.Left / step) - 1; column * step < seen.Right + step; column++)
            {
                var chance = (uint)(row * 7919 + column * 104729) * 2654435761u >> 8;
                var (x, y) = (column * step + chance % 170, row * step + chance / 170 % 170);
                if (land.Plants.Length > 0 && chance % 5 < 3 && (x < left || x > right))
                    pieces.Add(new(land.Plants[chance / 5 % land.Plants.Length], x, y));
            }
    }

    /// <summary>A square of ground that goes on seamlessly on all sides. Tiles overlap a little, so that no gap shines through.</summary>
    static Picture Field(string name, SKColor ground, Action<SKCanvas> marks)
        => new($"scenery/{name}", new(-2, -2, Tile + 2, Tile + 2), canvas =>
        {
            canvas.Fill(Shape.Box(-2, -2, Tile + 4, Tile + 4, 0), ground);
            marks(canvas);
        });

    static Picture Bank(Land land, int side) => new($"scenery/{land.Name}-bank/{side}", side > 0 ? new(-60, -2, Width + 60, Tile + 2)
        : new(-Width - 60, -2, 60, Tile + 2), canvas =>
    {
        canvas.Scale(side, 1);
        land.Bank(canvas);
    });

    /// <summary>One kind of ground, and what stands on it.</summary>
    sealed record Land(string Name, SKColor Ground, Action<SKCanvas>? Marks, Action<SKCanvas> Bank)
    {
        public Func<BodyPlan, Picture>? Track { get; init; }

        /// <summary>What is painted on the road once, around the vehicle.</summary>
        public Func<BodyPlan, IEnumerable<Placed>>? Marked { get; init; }

        /// <summary>What follows beyond the waiting area and, on the other side, beyond the road.</summary>
        public Land? Around { get; init; }

        /// <summary>Has a curb on the other side, too.</summary>
        public bool IsRoad { get; init; }

        public Picture[] Plants { get; init; } = [];

        /// <summary>Things beside the queue: distance from the edge and from the door.</summary>
        public (Picture Picture, float X, float Y)[] Props { get; init; } = [];
    }
}
