/*
 * Show turns the level into a flat list of pictures with positions, and Draw only replays that
 * list. The list is a snapshot: a change to the level appears here only after Show is called
 * again, as LevelEditor does whenever it rebuilds the vehicle. Pictures are painted in the order
 * in which they were added, so the order of the Put calls decides what covers what.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Tools;

/// <summary>
/// Marks closed and blocked cells in the level editor. In the plan view, it also draws everything else on the floor, as flat pieces.
/// </summary>
sealed class PlanLook : Drawable
{
    static readonly Picture closedPicture = WidgetPictures.ClosedCell(Seats.CellSize, Seats.CellSize);

    /// <summary>
    /// From back to front. At is in picture coordinates, and Size is a factor, with 1 as the
    /// default.
    /// </summary>
    readonly List<(Picture Picture, SKPoint At, float Size, float Alpha)> pieces = [];

    /// <param name="level">The level to show.</param>
    /// <param name="isPlan">Whether the plan view is on.</param>
    public void Show(Blueprint level, bool isPlan)
    {
        pieces.Clear();
        // The plan is drawn in place of the floor. In the other view, the marks are drawn over the seats.
        DrawLayer = isPlan ? -3 : 1;
        // This comes before the marks below, so that closed and blocked cells stay visible on top
        // of the plan.
        if (isPlan)
            DrawPlan(level);
        foreach (var cell in Blueprint.Each(level.ClosedCells))
            Put(closedPicture, level, cell);
        foreach (var cell in Enumerable.Range(0, level.Vehicle.CellCount).Where(level.IsBlocked))
            Put(Plans.Blocked, level, cell, alpha: 0.85f);
    }

    public override void Draw(Painter painter)
    {
        foreach (var (picture, at, size, alpha) in pieces)
            painter.Draw(picture, at.X, at.Y, size, alpha: alpha);
    }

    /// <summary>
    /// Adds the layers from the bottom up: floor, seats, obstacles, tiles, hatches and finally the
    /// cell numbers, which therefore stay readable on top of a hatch.
    /// </summary>
    void DrawPlan(Blueprint level)
    {
        var design = level.Design;
        var vehicle = level.Vehicle;
        for (var cell = 0; cell < vehicle.CellCount; cell++)
            Put(Plans.Floor, level, cell);
        foreach (var seat in design.seatData)
            DrawSeat(level, seat);
        foreach (var obstacle in design.obstacleList)
            Put(Floors.Obstacle(obstacle.obstackleNumber), level, obstacle.seatAreaNumber, size: 0.8f);
        // Tile colours count from one higher than seat colours: a tile with colorIndex 3 gets the
        // tone of a seat with colorNumber 2.
        foreach (var tile in design.coloredGridDatas)
            Put(Plans.Tile(SeatLook.ToneOf(tile.colorIndex - 1)), level, tile.seatNumber);
        foreach (var hatch in design.holeObstacles)
            DrawHatch(level, hatch);
        for (var cell = 0; cell < vehicle.CellCount; cell++)
            Put(Plans.Number(cell, level.SeatOn(cell) == null && level.ObstacleOn(cell) == null), level, cell, -54, -58);
    }

    void DrawSeat(Blueprint level, SeatData seat)
    {
        var shape = seat.Shape() ?? SeatShape.Single;
        // The first match wins, so a seat that is both static and transparent is drawn as bolted.
        var kind = seat switch
        {
            { staticSeat: true } => SeatKind.Bolted,
            { transparentSeat: true } => SeatKind.Glass,
            _ => SeatKind.Plain,
        };
        // A seat whose own cell lies under a hatch is drawn fainter. The hatch itself is added
        // later, over it.
        var alpha = level.HatchOn(seat.seatNumber) == null ? 1 : 0.55f;
        Put(Plans.Seat(shape, seat.turnNumber, SeatLook.ToneOf(seat.colorNumber), kind), level, seat.seatNumber, alpha: alpha);
        if (seat.colorNumber == CustomerF.Driver)
            Put(Seats.SteeringWheel, level, seat.seatNumber, 0, 0, 0.7f);
        if (seat.colorNumber == CustomerF.Elderly)
            Put(Seats.ElderlyRail, level, seat.seatNumber, 0, 0, 0.7f);
        // Collected first so that the signs stack without gaps: a seat with only a lock and ice
        // has them at -38 and 2.
        List<Picture> signs = [];
        if (seat.isLocked)
            signs.Add(Icons.Of(Icon.Lock, 46));
        if (seat.vanish)
            signs.Add(Icons.Of(Icon.Rocket, 46));
        if (seat.split)
            signs.Add(Icons.Of(Icon.Split, 44));
        if (seat.iceCount > 0)
            signs.Add(Numbers.Of(seat.iceCount, 44, new SKColor(0xFF1D6DB5)));
        foreach (var (i, sign) in signs.Index())
            Put(sign, level, seat.seatNumber, 44, -38 + i * 40);
    }

    void DrawHatch(Blueprint level, HoleObstacleData hatch)
    {
        var anchor = level.AnchorOf(hatch);
        Put(Plans.Hatch(hatch.xSize, hatch.ySize), level, anchor);
        // Colours without passengers are dropped before the badges are laid out, which keeps the
        // row centred on the hatch. With three colours and xSize 2, x is 6, 72 and 138.
        var counts = hatch.blockSettings.colorCounts.Where(color => color.count > 0).ToList();
        foreach (var (i, color) in counts.Index())
        {
            var x = (hatch.xSize - 1) * 72 + (i - (counts.Count - 1) / 2f) * 66;
            var y = (hatch.ySize - 1) * 72 + 34;
            Put(WidgetPictures.Badge(62, SeatLook.ToneOf(color.colorIndex)), level, anchor, x, y);
            Put(Numbers.Of(color.count, 40, SeatLook.ToneOf(color.colorIndex).Deep), level, anchor, x, y);
        }
    }

    /// <summary>
    /// The offsets x and y are added to the cell's centre after its conversion to picture
    /// coordinates.
    /// </summary>
    void Put(Picture picture, Blueprint level, int cell, float x = 0, float y = 0, float size = 1, float alpha = 1)
    {
        var at = Camera.ToPicture(level.Vehicle.Centre(cell));
        pieces.Add((picture, new(at.X + x, at.Y + y), size, alpha));
    }
}
