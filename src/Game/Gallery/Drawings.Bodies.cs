/*
 * Draws whole vehicles for the gallery, either bare with their doors open or closed, or as a level
 * shows them, with ground, waiting lines and seated passengers. Body and Level stack the pictures
 * from the underlay upwards and share Hull for the layers in between. Level also sets up a clipped
 * window with its own scale, and Crowd adds the people to it. Vehicles are chosen by their index
 * in one list that is read on first use.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

public static partial class Drawings
{
    /// <summary>Shows four vehicles with their doors in different states.</summary>
    static Action<SKCanvas> PageOfBodies(params int[] numbers) => canvas =>
    {
        canvas.Clear(new SKColor(0xFF8493CF));
        foreach (var (i, number) in numbers.Index())
        {
            var vehicle = vehicles.Value[number];
            // Numbers at even positions go to the left and are closed, odd ones go to the right
            // and are open. Four numbers fill two rows with centres at 490 and 1440.
            canvas.At(i % 2 == 0 ? 300 : 790, i / 2 * 950 + 490, () => Body(canvas, vehicle, i % 2 == 1), 0, 0.5f);
        }
    };

    static void Body(SKCanvas canvas, Vehicle vehicle, bool open, Tone? paint = null)
    {
        Put(canvas, Art.Bodies.Underlay(vehicle, paint), 0, 0);
        Hull(canvas, vehicle, open, paint);
        foreach (var (wall, x, y) in Art.Bodies.Partitions(vehicle))
            Put(canvas, wall, x, y);
        Put(canvas, Art.Bodies.Door(vehicle, 0, open ? 1 : 0, paint), 0, 0);
        if (vehicle.Doors.Count > 1)
            canvas.At(open ? -Cell : 0, 0, () => Put(canvas, Art.Bodies.Door(vehicle, 1, 1, paint), 0, 0));
    }

    static void Hull(SKCanvas canvas, Vehicle vehicle, bool open, Tone? paint)
    {
        Put(canvas, Art.Bodies.Hull(vehicle, paint), 0, 0);
        if (open)
        {
            Put(canvas, Art.Bodies.SlideOut(vehicle, paint), 0, 0);
            Put(canvas, Art.Bodies.Sill(vehicle, paint), 0, 0);
        }
    }

    /// <summary>Shows three vehicles below each other, each as in a wide window.</summary>
    static void Wide(SKCanvas canvas, params int[] numbers)
    {
        foreach (var (i, number) in numbers.Index())
            Level(canvas, number, 1080, 636, i * 642);
    }

    /// <summary>Shows a vehicle with its passengers, as the camera shows it in a level.</summary>
    static void Level(SKCanvas canvas, int number, float width, float height, float top, bool open = false, Tone? paint = null)
    {
        var vehicle = vehicles.Value[number];
        var second = open && vehicle.Doors.Count > 1;
        var view = vehicle.View(open, second);
        // view.Size is half the visible height in world units, so half the window's height divided
        // by it gives pixels per world unit; dividing by PictureUnit turns that into a scale for
        // pictures.
        var scale = height / 2 / view.Size / Camera.PictureUnit;
        // Canvas y grows downwards, so the world's z changes its sign.
        var middle = new SKPoint(view.X * Camera.PictureUnit, -view.Z * Camera.PictureUnit);
        var seen = SKRect.Create(middle.X - width / 2 / scale, middle.Y - height / 2 / scale, width / scale, height / scale);
        canvas.Save();
        // The clip is in page coordinates and must be set before the canvas is moved and scaled.
        // It also keeps Clear inside this window, so that other windows on the page survive.
        canvas.ClipRect(SKRect.Create(0, top, width, height));
        // Brings the middle of the view to the middle of the window: for that point middle * scale
        // cancels out, and width / 2 and top + height / 2 are left.
        canvas.Translate(width / 2 - middle.X * scale, top + height / 2 - middle.Y * scale);
        canvas.Scale(scale);
        canvas.Clear(Scenery.GroundColor(vehicle));
        void Lay(IEnumerable<PlacedPicture> pieces)
        {
            foreach (var (picture, x, y) in pieces)
                Put(canvas, picture, x, y);
        }
        Lay(Scenery.Ground(vehicle, seen));
        Put(canvas, Art.Bodies.Underlay(vehicle, paint), 0, 0);
        Lay(Scenery.WaitingArea(vehicle, 0, seen));
        if (second)
            canvas.At(-Cell, 0, () => Lay(Scenery.WaitingArea(vehicle, 1, seen)));
        Hull(canvas, vehicle, open, paint);
        Put(canvas, Art.Bodies.Door(vehicle, 0, 1, paint), 0, 0);
        if (second)
            canvas.At(-Cell, 0, () => Put(canvas, Art.Bodies.Door(vehicle, 1, 1, paint), 0, 0));
        Crowd(canvas, vehicle, second);
        // Partitions come after the crowd so that they cover the passengers behind them.
        Lay(Art.Bodies.Partitions(vehicle));
        canvas.Restore();
    }

    static void Crowd(SKCanvas canvas, Vehicle vehicle, bool second)
    {
        const float aside = 2.3f * Camera.PictureUnit;
        var outfit = Art.Bodies.OutfitOf(vehicle);
        var trim = Art.Bodies.TrimOf(vehicle);
        var cellsWithoutFloor = vehicle.ClosedCells | vehicle.ExpanderCells;
        for (var cell = 0; cell < vehicle.CellCount; cell++)
        {
            var hasFloor = (cellsWithoutFloor & Vehicle.Bit(cell)) == 0;
            // Cells 1, 4, 7 and so on stay free. Of the rest, those with an even number get a
            // passenger below, so cell 2 is taken while cell 3 has an empty seat.
            if (!hasFloor || cell % 3 == 1)
                continue;
            var at = vehicle.Centre(cell) * Camera.PictureUnit;
            var tone = Tone.Passengers[cell * 5 % 7];
            var facing = cell * 3 % 4;
            Put(canvas, Art.Seats.Shadow(SeatShape.Single, facing), at.X, -at.Y);
            Put(canvas, Art.Seats.Body(SeatShape.Single, facing, tone, trim: trim), at.X, -at.Y);
            if (cell % 2 == 0)
                Put(canvas, Art.People.Of(Look.Of(cell), tone, facing, Pose.Sit, outfit: outfit), at.X, -at.Y);
            if (Art.Seats.BackrestsInFront(SeatShape.Single, facing, tone, trim: trim) is { } front)
                Put(canvas, front, at.X, -at.Y);
        }
        for (var door = 0; door < (second ? 2 : 1); door++)
        {
            var head = vehicle.Centre(vehicle.Doors[door]) * Camera.PictureUnit;
            // The first door's line stands to its right, the second's to its left and one cell
            // further, because Level shifts the second door and its waiting area by that cell.
            var lineX = door == 0 ? head.X + aside : head.X - aside - Cell;
            for (var i = 0; i < 12; i++)
            {
                var x = lineX + i % 2 * 30 - 15;
                var y = -head.Y + i * 74 + 40;
                Put(canvas, Art.People.Shadow, x, y);
                Put(canvas, Art.People.Of(Look.Of(i), Tone.Passengers[i * 3 % 7], 2, outfit: outfit), x, y);
            }
        }
    }

    /// <summary>
    /// Lazy keeps the outcome of the first read for all pages: the list if it worked, otherwise the
    /// exception, which is thrown again at each later use.
    /// </summary>
    static readonly Lazy<List<Vehicle>> vehicles = new(() => Vehicle.ReadAll(new Content().ReadText("vehicles")));
}
