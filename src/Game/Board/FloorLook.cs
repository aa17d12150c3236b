/*
 * Paints a vehicle's floor in two parts: one baked picture of plates and walls, and the coloured
 * tiles over it. The baked picture is kept until the set of closed cells changes, while the tiles
 * are laid out once from the level design. Cell sets are bit masks in which bit n stands for cell
 * n. The panel must be set before the component is created, as the tiles are read from it then.
 */
using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Board;

/// <summary>Draws the cells of a vehicle's floor, the walls between them and the coloured tiles.</summary>
public sealed class FloorLook : Drawn
{
    Picture? floor;
    ulong drawnClosed;
    (Picture Picture, Vector2 At)[] tiles = [];

    public SeatPanel Panel { get; internal set; } = null!;

    /// <summary>A point of the vehicle's floor in the units and directions of pictures.</summary>
    public static Vector2 ToPicture(Vector2 floor) => new(floor.X * Camera.PictureUnit, -floor.Y * Camera.PictureUnit);

    public override void Draw(Painter painter)
    {
        // The expander's cells appear when its wall has moved out of the way.
        var closed = Panel.Expansion < 1 ? Panel.State.Closed | Panel.Vehicle.Expander : Panel.State.Closed;
        // The mask is remembered in the same call that bakes, so an unchanged floor is only drawn
        // again.
        if (floor == null || closed != drawnClosed)
            floor = Bake(Panel.Vehicle, drawnClosed = closed);
        painter.Draw(floor);
        foreach (var (picture, at) in tiles)
            painter.Draw(picture, at.X, at.Y);
    }

    protected override void OnCreate()
    {
        DrawLayer = -3;
        tiles = [.. Panel.State.Design.coloredGridDatas.Select(tile => (
            Floors.Tile(SeatLook.ToneOf(tile.colorIndex - 1), Panel.HasSigns), ToPicture(Panel.Vehicle.Centre(tile.seatNumber))))];
    }

    static Picture Bake(Vehicle vehicle, ulong closed)
    {
        // The picture reaches half a cell past the columns and a whole one past the rows, with one
        // more cell on the left. Four columns give -3.5 to 2.5 cells.
        var half = new Vector2(vehicle.Columns + 1, vehicle.Rows + 2) * Seats.Cell / 2;
        return new($"floor/{vehicle.Number}/{closed}", new(-half.X - Seats.Cell, -half.Y, half.X, half.Y), canvas =>
        {
            for (var cell = 0; cell < vehicle.Count; cell++)
            {
                // A mask of 4 has only bit 2 set, so cell 2 gets no plate.
                if ((closed >> cell & 1) != 0)
                    continue;
                var at = ToPicture(vehicle.Centre(cell));
                // Plates alternate like a chessboard, by whether row plus column is even.
                canvas.At(at.X, at.Y, () => Floors.Plate((vehicle.Row(cell) + vehicle.Column(cell)) % 2 == 0).Draw(canvas));
            }
            // Walls need their own pass: each straddles its cell's right edge by 9 units, and a
            // neighbour's plate drawn later would cover half of it.
            for (var cell = 0; cell < vehicle.Count; cell++)
                if ((vehicle.Walls >> cell & 1) != 0)
                {
                    var at = ToPicture(vehicle.Centre(cell));
                    new Block(SKRect.Create(at.X + Seats.Cell / 2 - 9, at.Y - Seats.Cell / 2, 18, Seats.Cell), 8, 12, Tone.Navy) { Gloss = 0 }
                        .Draw(canvas);
                }
        });
    }
}
