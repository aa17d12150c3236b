using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public readonly record struct PlacedPicture(Picture Picture, float X, float Y);

/// <summary>
/// Lays out the surroundings of a vehicle: a street, rails, water, an airfield or the sky, and the area where people wait. Positions are
/// measured from the vehicle's origin. The ground fills all that the window shows, however wide that is.
/// </summary>
public static partial class Scenery
{
    /// <summary>Distance from the edge of the vehicle's floor to the waiting area.</summary>
    const float WaitingAreaGap = BodyPlan.WallWidth + 30;

    /// <summary>
    /// Width of the waiting area on the right of the vehicle. On the left, the road, the tracks or the like usually have the same width.
    /// </summary>
    const float WaitingAreaWidth = 626;

    /// <summary>Width of the narrow pavement or platform on the left of a road or a railway.</summary>
    const float FarSideWidth = 190;

    const float TileSize = 480;

    /// <summary>How far shadows on the ground reach into the next strip, and ground tiles into the next tile.</summary>
    const float Overlap = 8;

    /// <summary>Least distance from plants to the area of the vehicle, which includes its road or tracks and the waiting area.</summary>
    const float ClearDistance = 130;

    /// <summary>The plain background colour of a vehicle's surroundings. Only ground that differs from it needs pictures.</summary>
    public static SKColor GroundColor(Vehicle vehicle) => LandOf(vehicle).Ground;

    /// <summary>The ground under and around the vehicle, as far as the window shows it.</summary>
    /// <param name="seen">The area that the window shows, in picture units from the vehicle's origin.</param>
    public static IReadOnlyList<PlacedPicture> Ground(Vehicle vehicle, SKRect seen, Season season = Season.Usual)
    {
        var land = LandOf(vehicle, season);
        var plan = new BodyPlan(vehicle);
        var edge = plan.Floor.Right + WaitingAreaGap;
        var pieces = new List<PlacedPicture>();
        if (land.DrawMarks is { } marks)
            Cover(pieces, Field(land.Name, land.Ground, marks), seen);
        if (land.Track is { } track)
            Repeat(pieces, track(plan), 0, seen);
        if (land.SecondTrack is { } second && seen.Left < -edge)
            Repeat(pieces, second(plan), -edge - WaitingAreaWidth / 2, seen);
        if (land.FixedPieces is { } makeFixedPieces)
            pieces.AddRange(makeFixedPieces(plan).Where(piece => IsSeen(piece, seen)));

        var left = -edge - land.RoadWidth - (land.HasFarSide ? FarSideWidth : 0);
        var right = edge + WaitingAreaWidth;
        if (land.Around is { } around)
        {
            LayField(pieces, land, around, seen with { Right = Math.Min(seen.Right, left) }, left - TileSize);
            if (land.HasFarSide && seen.Left < left + FarSideWidth)
                LayBank(pieces, land, -1, FarSideWidth, left + FarSideWidth, seen);
            Plant(pieces, around, seen, left - ClearDistance, float.MaxValue);
        }
        if ((land.Behind ?? land.Around) is { } behind)
        {
            LayField(pieces, land, behind, seen with { Left = Math.Max(seen.Left, right) }, right);
            Plant(pieces, behind, seen, float.MinValue, right + ClearDistance);
        }
        return pieces;
    }

    /// <summary>
    /// The area where people wait at one of the doors. The caller moves the area at the second door aside while the vehicle's extra column
    /// slides out.
    /// </summary>
    /// <param name="vehicle">The vehicle in play.</param>
    /// <param name="door">0 for the door on the right, 1 for the one on the left.</param>
    /// <param name="seen">The area that the window shows, in picture units from the vehicle's origin.</param>
    /// <param name="covered">Areas that things beside the line must not touch, because they would be partly hidden there.</param>
    /// <param name="season">The season that the ground shows.</param>
    public static IReadOnlyList<PlacedPicture> WaitingArea(
        Vehicle vehicle, int door, SKRect seen, IReadOnlyList<SKRect>? covered = null, Season season = Season.Usual)
    {
        var land = LandOf(vehicle, season);
        var plan = new BodyPlan(vehicle);
        var pieces = new List<PlacedPicture>();
        var edge = plan.Floor.Right + WaitingAreaGap;
        var side = door == 0 ? 1 : -1;
        var width = WaitingAreaWidth;
        // On the left, the waiting area also covers the narrow pavement or platform, and ends where that ends.
        if (door > 0 && land.HasFarSide)
            width += FarSideWidth;
        LayBank(pieces, land, side, width, side * edge, seen);

        var doorY = plan.Middle(vehicle.Doors[door]).Y;
        var props = land.Props.Select(prop => new PlacedPicture(prop.Picture, side * (edge + prop.X), doorY + prop.Y));
        pieces.AddRange(props.Where(HasRoom).DistinctBy(prop => prop.Picture));
        return pieces;

        bool HasRoom(PlacedPicture prop)
        {
            if (!IsSeen(prop, seen))
                return false;
            return covered == null || !covered.Any(area => IsSeen(prop, area));
        }
    }

    static bool IsSeen(PlacedPicture piece, SKRect seen)
    {
        var box = piece.Picture.Bounds;
        box.Offset(piece.X, piece.Y);
        return seen.IntersectsWith(box);
    }

    static Land LandOf(Vehicle vehicle, Season season = Season.Usual) => vehicle.Kind switch
    {
        "train carriage" => railways[(int)season],
        "metro" => underground,
        "tram" => tramways[(int)season],
        "aeroplane" => airfield,
        "ferry" or "submarine" => harbour,
        "cable car" => mountain,
        "airship" => sky,
        _ => streets[(int)season],
    };

    /// <summary>Adds the land further away from the vehicle, unless it looks like the ground under the vehicle.</summary>
    static void LayField(List<PlacedPicture> pieces, Land land, Land around, SKRect area, float from)
    {
        var looksTheSame = around.DrawMarks == land.DrawMarks && around.Ground == land.Ground;
        if (around.DrawMarks is { } marks && !looksTheSame)
            Cover(pieces, Field(around.Name, around.Ground, marks), area, from);
    }

    /// <summary>Fills an area with tiles. Every second column is shifted. Otherwise, players would notice the rows.</summary>
    static void Cover(List<PlacedPicture> pieces, Picture tile, SKRect area, float from = 0)
    {
        if (area.Width <= 0)
            return;
        // One unit is subtracted at the right end. Otherwise, a rounding error could add a column of tiles there, over other ground.
        for (var column = (int)MathF.Floor((area.Left - from) / TileSize); from + column * TileSize < area.Right - 1; column++)
        {
            var shift = column % 2 == 0 ? 0 : TileSize / 2;
            for (var y = TopOfTileAt(area.Top - shift) + shift; y < area.Bottom; y += TileSize)
                pieces.Add(new(tile, from + column * TileSize, y));
        }
    }

    static void Repeat(List<PlacedPicture> pieces, Picture strip, float x, SKRect seen)
    {
        for (var y = TopOfTileAt(seen.Top); y < seen.Bottom; y += TileSize)
            pieces.Add(new(strip, x, y));
    }

    static float TopOfTileAt(float y) => MathF.Floor(y / TileSize) * TileSize;

    static void LayBank(List<PlacedPicture> pieces, Land land, int side, float width, float x, SKRect seen)
    {
        Repeat(pieces, Shade(side), x, seen);
        Repeat(pieces, Shade(-side), x + side * width, seen);
        Repeat(pieces, Bank(land, side, width), x, seen);
    }

    /// <summary>Adds a few trees, clouds or the like, at positions that look random but are always the same.</summary>
    static void Plant(List<PlacedPicture> pieces, Land land, SKRect seen, float left, float right)
    {
        const float step = 330;
        for (var row = (int)MathF.Floor(seen.Top / step); row * step < seen.Bottom + step; row++)
            for (var column = (int)MathF.Floor(seen.Left / step) - 1; column * step < seen.Right + step; column++)
            {
                var random = PseudoRandom(row, column);
                var x = column * step + random % 170;
                var y = row * step + random / 170 % 170;
                var isClear = x < left || x > right;
                if (land.Plants.Length > 0 && random % 5 < land.Density && isClear)
                    pieces.Add(new(land.Plants[random / 5 % land.Plants.Length], x, y));
            }
    }

    static uint PseudoRandom(int row, int column)
    {
        var mixed = (uint)(row * 374761393 + column * 668265263);
        mixed = (mixed ^ mixed >> 13) * 1274126177;
        return (mixed ^ mixed >> 16) >> 4;
    }

    /// <summary>
    /// A square tile of ground that continues seamlessly on all sides. Tiles overlap a little, so that there are no gaps between them.
    /// </summary>
    static Picture Field(string name, SKColor ground, Action<SKCanvas> marks)
        => new($"scenery/{name}", new(-Overlap, -Overlap, TileSize + Overlap, TileSize + Overlap), canvas =>
        {
            canvas.Fill(Shape.Box(-Overlap, -Overlap, TileSize + 2 * Overlap, TileSize + 2 * Overlap, 0), ground);
            marks(canvas);
        });

    static Picture Bank(Land land, int side, float width) => new($"scenery/{land.Name}-bank/{side}/{width}",
        OnSide(side, new(-60, -2, width + 60, TileSize + 2)), canvas =>
    {
        canvas.Scale(side, 1);
        land.DrawWaitingArea(canvas, width);
    });

    /// <summary>Returns an area on the right (side 1), or its mirror image on the left (side -1).</summary>
    static SKRect OnSide(int side, SKRect area) => side > 0 ? area : new(-area.Right, area.Top, -area.Left, area.Bottom);

    /// <summary>One kind of ground, and what is on it.</summary>
    /// <param name="DrawWaitingArea">Draws a waiting area of the given width.</param>
    sealed record Land(string Name, SKColor Ground, Action<SKCanvas>? DrawMarks, Action<SKCanvas, float> DrawWaitingArea)
    {
        public Func<BodyPlan, Picture>? Track { get; init; }

        /// <summary>Things at fixed positions around the vehicle, such as road markings. They aren't repeated over the ground.</summary>
        public Func<BodyPlan, IEnumerable<PlacedPicture>>? FixedPieces { get; init; }

        /// <summary>The land further away from the vehicle, on both sides.</summary>
        public Land? Around { get; init; }

        /// <summary>The land on the right, beyond the waiting area, if it differs from <see cref="Around"/>.</summary>
        public Land? Behind { get; init; }

        /// <summary>The track for the opposite direction, if there is one.</summary>
        public Func<BodyPlan, Picture>? SecondTrack { get; init; }

        /// <summary>Width of the road, the tracks or the like on the left of the vehicle.</summary>
        public float RoadWidth { get; init; } = WaitingAreaWidth;

        /// <summary>Whether there is a narrow pavement or platform on the left, beyond the road or the tracks.</summary>
        public bool HasFarSide { get; init; }

        public Picture[] Plants { get; init; } = [];

        /// <summary>Average number of plants for every five possible positions.</summary>
        public int Density { get; init; } = 3;

        /// <summary>
        /// Things beside the line of passengers, with their distances from the edge of the waiting area and from the door. If a thing is
        /// listed more than once, it's put only in the first of these positions that is free.
        /// </summary>
        public (Picture Picture, float X, float Y)[] Props { get; init; } = [];
    }
}
