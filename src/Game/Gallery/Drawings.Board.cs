/*
 * Paints gallery pages with sample board pictures: seats with and without passengers, overlays,
 * floor pieces, small effects and people in several poses. A page method first clears the canvas,
 * mostly through Floor, which wipes everything drawn before it, and then puts pictures on a grid
 * whose cells X and Y turn into canvas coordinates. Nothing is sorted by depth: what is drawn
 * later covers what came before, so the order of calls is part of each picture. Seat and
 * SeatWithArmrest hold that order for a seat and its people.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

public static partial class Drawings
{
    /// <summary>
    /// The seats' own cell size is used, so floors, seats and the doors that shift by one cell all
    /// keep to the same grid.
    /// </summary>
    const float Cell = Art.Seats.CellSize;

    /// <summary>Covers the page with floor plates, one for each cell.</summary>
    static void Floor(SKCanvas canvas, int columns, int rows)
    {
        canvas.Clear(new SKColor(0xFFC6D0EC));
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
                Put(canvas, Floors.Plate((row + column) % 2 == 0), X(column), Y(row));
    }

    /// <summary>
    /// Column 0 lies 108 from the edge. Fractions fall between cells, so X(1.5f) is halfway between
    /// columns 1 and 2.
    /// </summary>
    static float X(float column) => 108 + column * Cell;
    static float Y(float row) => 108 + row * Cell;

    /// <summary>
    /// Layers a seat from back to front: shadow, body, people with facing 0, the backrests in
    /// front, then everyone else. The people are numbers of places on the seat, and without them it
    /// stays empty. As they come last, a caller that names places must also write out the kind and
    /// the symbol.
    /// </summary>
    static void Seat(SKCanvas canvas, float column, float row, SeatShape shape, int facing, Tone tone, SeatKind kind = SeatKind.Plain,
        bool hasSymbol = false, params int[] people)
    {
        var (x, y) = (X(column), Y(row));
        Put(canvas, Art.Seats.Shadow(shape, facing), x, y);
        Put(canvas, Art.Seats.Body(shape, facing, tone, kind, hasSymbol), x, y);
        // The direction is asked for each place, as it depends on the place as well as on the
        // seat. Those with facing 0 must be painted before the front backrests, which then cover
        // them.
        Sit(people.Where(place => shape.FacingOf(facing, place) == 0));
        if (Art.Seats.BackrestsInFront(shape, facing, tone, kind) is { } front)
            Put(canvas, front, x, y);
        Sit(people.Where(place => shape.FacingOf(facing, place) != 0));

        void Sit(IEnumerable<int> places)
        {
            foreach (var place in places)
            {
                var at = Art.Seats.Middle(shape, facing, place);
                var looks = shape.FacingOf(facing, place);
                if (shape == SeatShape.FirstClass)
                    Put(canvas, Art.People.FeetUp(facing), x, y);
                // The look follows from the cell and the place, so a page comes out the same each
                // time: column 3, row 3, place 1 gives 9 + 15 + 1 = 25.
                Put(canvas, Art.People.Of(Look.Of((int)(column * 3 + row * 5 + place)), tone, looks, Pose.Sit, hasSymbol),
                    x + at.X, y + at.Y);
            }
        }
    }

    static void Seats(SKCanvas canvas)
    {
        Floor(canvas, 7, 13);
        for (var i = 0; i < 7; i++)
        {
            Seat(canvas, i, 0, SeatShape.Single, 2, Tone.Passengers[i]);
            Seat(canvas, i, 1, SeatShape.Single, i % 4, Tone.Passengers[(i + 3) % 7]);
            Seat(canvas, i, 2, SeatShape.Single, i % 4, Tone.Passengers[i], SeatKind.Plain, false, 0);
        }
        // The cell given is where a longer seat starts; the rest reaches into neighbouring cells
        // on a side set by the facing. Check for overlaps when one is moved or turned.
        Seat(canvas, 0, 3, SeatShape.Double, 0, Tone.Blue);
        Seat(canvas, 3, 3, SeatShape.Double, 2, Tone.Red, SeatKind.Plain, false, 1);
        Seat(canvas, 4, 3, SeatShape.Double, 1, Tone.Green, SeatKind.Plain, false, 0);
        Seat(canvas, 5, 4, SeatShape.Double, 3, Tone.Purple);
        Seat(canvas, 6, 3, SeatShape.Double, 1, Tone.Yellow, SeatKind.Plain, false, 0, 1);
        Seat(canvas, 0, 4, SeatShape.Triple, 0, Tone.Orange, SeatKind.Plain, false, 1);
        Seat(canvas, 2, 5, SeatShape.Triple, 2, Tone.Pink, SeatKind.Plain, false, 0, 2);
        Seat(canvas, 3, 5, SeatShape.Triple, 1, Tone.Blue);
        Seat(canvas, 4, 7, SeatShape.Triple, 3, Tone.Green, SeatKind.Plain, false, 1);
        Seat(canvas, 5, 5, SeatShape.Four, 0, Tone.Red, SeatKind.Plain, false, 0, 2);
        Seat(canvas, 1, 7, SeatShape.Four, 2, Tone.Purple);
        Seat(canvas, 1, 8, SeatShape.Four, 1, Tone.Orange, SeatKind.Plain, false, 0);
        Seat(canvas, 5, 8, SeatShape.Four, 3, Tone.Yellow);
        Seat(canvas, 2, 9, SeatShape.FirstClass, 0, Tone.Purple);
        Seat(canvas, 3, 8, SeatShape.FirstClass, 2, Tone.Green);
        Seat(canvas, 0, 10, SeatShape.FirstClass, 1, Tone.Red);
        Seat(canvas, 3, 10, SeatShape.FirstClass, 3, Tone.Blue);
        Seat(canvas, 4, 11, SeatShape.FirstClass, 0, Tone.Pink, SeatKind.Plain, false, 0);
        Seat(canvas, 5, 10, SeatShape.FirstClass, 2, Tone.Orange, SeatKind.Plain, false, 0);
        Seat(canvas, 0, 11, SeatShape.FirstClass, 1, Tone.Yellow, SeatKind.Plain, false, 0);
        Seat(canvas, 3, 11, SeatShape.FirstClass, 3, Tone.Green, SeatKind.Plain, false, 0);
        for (var i = 0; i < 4; i++)
            Seat(canvas, i, 12, SeatShape.Single, i, Tone.Grey, SeatKind.Bolted);
        Seat(canvas, 4, 12, SeatShape.Double, 0, Tone.Grey, SeatKind.Bolted);
        Seat(canvas, 6, 12, SeatShape.Single, 2, Tone.Glass, SeatKind.Glass);
        SeatWithArmrest(canvas, 3, 4, 0, Armrest.Right, Tone.Blue);
        SeatWithArmrest(canvas, 2, 6, 1, Armrest.Right, Tone.Yellow);
        SeatWithArmrest(canvas, 2, 7, 1, Armrest.Left, Tone.Red);
        SeatWithArmrest(canvas, 4, 8, 2, Armrest.Left, Tone.Pink);
        SeatWithArmrest(canvas, 4, 9, 2, Armrest.Right, Tone.Green);
        SeatWithArmrest(canvas, 6, 10, 3, Armrest.Left, Tone.Orange);
        SeatWithArmrest(canvas, 6, 11, 3, Armrest.Right, Tone.Purple);
    }

    /// <summary>
    /// Shows a person on a single seat with one armrest. Whether the arm is near decides its layer:
    /// a far arm goes on before the person, a near one after the person and the front backrest, so
    /// that it covers both.
    /// </summary>
    static void SeatWithArmrest(SKCanvas canvas, float column, float row, int facing, Armrest arm, Tone tone)
    {
        var isNear = Art.Seats.IsNear(arm, facing);
        var rest = Art.Seats.Arm(SeatShape.Single, facing, arm, tone)!;
        Put(canvas, Art.Seats.Body(SeatShape.Single, facing, tone), X(column), Y(row));
        if (!isNear)
            Put(canvas, rest, X(column), Y(row));
        Put(canvas, Art.People.Of(Look.Of((int)column), tone, facing, Pose.Sit), X(column), Y(row));
        if (Art.Seats.BackrestsInFront(SeatShape.Single, facing, tone) is { } front)
            Put(canvas, front, X(column), Y(row));
        if (isNear)
            Put(canvas, rest, X(column), Y(row));
    }

    static void SpecialSeats(SKCanvas canvas)
    {
        Floor(canvas, 7, 13);
        for (var i = 0; i < 7; i++)
        {
            Seat(canvas, i, 0, SeatShape.Single, i % 4, Tone.Passengers[i], SeatKind.Plain, true);
            Seat(canvas, i, 1, SeatShape.Single, i % 4, Tone.Passengers[i], SeatKind.Plain, true, 0);
            Put(canvas, Floors.Tile(Tone.Passengers[i], i > 3), X(i), Y(2));
        }
        // The glass seats come after the loop so that they lie over the tiles. Columns 1 and 4
        // show both variants of the tile, as i > 3 is false for the first and true for the second.
        Seat(canvas, 1, 2, SeatShape.Single, 2, Tone.Glass, SeatKind.Glass);
        Seat(canvas, 4, 2, SeatShape.Single, 0, Tone.Glass, SeatKind.Glass);

        Seat(canvas, 0, 3, SeatShape.Single, 2, Tone.Red);
        Put(canvas, Art.Seats.Lock, X(0), Y(3));
        Seat(canvas, 1, 3, SeatShape.Double, 0, Tone.Purple);
        // A double seat from column 1 with facing 0 reaches into column 2, so its middle is at
        // 1.5. With facing 2 it reaches to the left, which puts the number for column 5 at 4.5,
        // and with facing 1 downwards, hence row 3.5 below.
        Put(canvas, Art.Seats.Lock, X(1.5f), Y(3));
        Seat(canvas, 3, 3, SeatShape.Single, 2, Tone.Yellow);
        Put(canvas, Art.Seats.Ice(SeatShape.Single, 2, 1), X(3), Y(3));
        DrawText(canvas, "3", X(3), Y(3), 88, SKColors.White, new SKColor(0xFF1D6DB5));
        Seat(canvas, 5, 3, SeatShape.Double, 2, Tone.Orange);
        Put(canvas, Art.Seats.Ice(SeatShape.Double, 2, 3), X(5), Y(3));
        DrawText(canvas, "12", X(4.5f), Y(3), 88, SKColors.White, new SKColor(0xFF1D6DB5));
        Seat(canvas, 6, 3, SeatShape.Double, 1, Tone.Green);
        Put(canvas, Art.Seats.Ice(SeatShape.Double, 1, 0), X(6), Y(3));
        DrawText(canvas, "5", X(6), Y(3.5f), 88, SKColors.White, new SKColor(0xFF1D6DB5));

        Seat(canvas, 0, 4, SeatShape.Single, 0, Tone.Blue);
        Put(canvas, Art.Seats.Rockets(SeatShape.Single, 0), X(0), Y(4));
        Seat(canvas, 2, 4, SeatShape.Double, 2, Tone.Red, SeatKind.Plain, false, 0);
        Put(canvas, Art.Seats.Rockets(SeatShape.Double, 2), X(2), Y(4));
        Seat(canvas, 3, 4, SeatShape.Double, 0, Tone.Pink);
        Put(canvas, Art.Seats.Zipper(0), X(3), Y(4));
        Seat(canvas, 5, 4, SeatShape.Double, 1, Tone.Purple);
        Put(canvas, Art.Seats.Zipper(1, 0.5f), X(5), Y(4));
        Put(canvas, Art.People.Of(Look.Driver, Tone.Navy, 2, Pose.Sit), X(0), Y(5));
        Put(canvas, Art.Seats.SteeringWheel, X(0), Y(5.2f));
        Put(canvas, Art.People.Of(Look.Driver, Tone.Navy, 0, Pose.Sit), X(1), Y(5));
        Seat(canvas, 2, 5, SeatShape.Single, 2, Tone.Cream);
        Put(canvas, Art.Seats.ElderlyRail, X(2), Y(5));
        Put(canvas, Art.People.Of(Look.Elderly, Tone.Teal, 2, Pose.Sit), X(3), Y(5));
        // The outline goes under the seat, so only the rim beyond the seat's edge stays visible.
        Put(canvas, Art.Seats.Outline(SeatShape.Single, 2, SKColors.White), X(4), Y(5));
        Seat(canvas, 4, 5, SeatShape.Single, 2, Tone.Pink);
        Put(canvas, Floors.Target(Cell, Cell, true), X(6), Y(5));

        Put(canvas, Floors.Pit(3, 2), X(0), Y(6));
        // Both halves go to the same position as the pit and are painted over it; the pit at
        // column 3 gets no hatch.
        Put(canvas, Floors.HatchHalf(3, 2, true), X(0), Y(6));
        Put(canvas, Floors.HatchHalf(3, 2, false), X(0), Y(6));
        Put(canvas, Floors.CounterPlate(Tone.Red), X(0.5f), Y(6.5f));
        DrawText(canvas, "4", X(0.5f) + 22, Y(6.5f) - 4, 60, SKColors.White, Tone.Red.Deep);
        Put(canvas, Floors.CounterPlate(Tone.Blue, true), X(1.5f), Y(6.5f));
        DrawText(canvas, "8", X(1.5f) + 22, Y(6.5f) - 4, 60, SKColors.White, Tone.Blue.Deep);
        Put(canvas, Floors.Pit(2, 2), X(3), Y(6));
        for (var i = 0; i < 4; i++)
            Put(canvas, Floors.Obstacle(i), X(5 + i % 2), Y(6 + i / 2));

        for (var i = 0; i < 7; i++)
        {
            Seat(canvas, i, 8, SeatShape.Single, i % 4, Tone.Passengers[i]);
            Put(canvas, Art.Seats.Ice(SeatShape.Single, i % 4, i % 4), X(i), Y(8));
            DrawText(canvas, $"{i + 2}", X(i), Y(8), 88, SKColors.White, new SKColor(0xFF1D6DB5));
        }
        for (var i = 0; i < 5; i++)
        {
            ShowHat(i, Look.Of(i), Tone.Passengers[i], 2, Pose.Stand, 9.6f);
            ShowHat(i, Look.Of(i + 1), Tone.Passengers[(i + 3) % 7], (i + 1) % 4, Pose.Sit, 10.6f);
        }
        for (var i = 0; i < 7; i++)
        {
            var pose = i switch { < 4 => Pose.Stand, 4 => Pose.Walk0, _ => Pose.Sit };
            Put(canvas, Art.People.Hidden((i + 2) % 4, pose), X(i), Y(11.8f));
        }
        for (var i = 0; i < 4; i++)
            Put(canvas, Art.Seats.Screen(i * 60), X(5 + i % 2), Y(9.4f + i / 2));

        // Puts a person and a hat together. The number is both the column and the hat, and the hat
        // goes to the neck, whose offset depends on facing and pose.
        void ShowHat(int number, Look look, Tone tone, int facing, Pose pose, float row)
        {
            Put(canvas, Art.People.Of(look, tone, facing, pose), X(number), Y(row));
            var neck = Art.People.Neck(facing, pose);
            Put(canvas, Art.People.WornHat((Hat)number, tone, facing), X(number) + neck.X, Y(row) + neck.Y);
        }
    }

    static void Pieces(SKCanvas canvas)
    {
        canvas.Clear(navy);
        IReadOnlyList<Picture>[] rows =
        [
            Art.Pieces.Ice, Art.Pieces.Metal, Art.Pieces.Confetti, Art.Pieces.Smoke, [.. Tone.Passengers.Select(Art.Pieces.Spark)],
            Art.Pieces.CoinFrames, [Art.Pieces.Dust, Art.Pieces.Thump, Art.Pieces.Flame, Art.Pieces.Snooze],
            [.. Tone.Passengers.Select(Art.Pieces.Sparkle)],
        ];
        // The index of the row that starts with Dust in the list above; it must change when rows
        // are added or removed before that one. Its pictures stand 210 apart instead of 150.
        const int wideRow = 6;
        foreach (var (row, pictures) in rows.Index())
            foreach (var (column, picture) in pictures.Index())
            {
                var distance = row == wideRow ? 210 : 150;
                Put(canvas, picture, 90 + column * distance, 100 + row * 160);
                // Each picture appears again further down at half size, turned 20 degrees more per
                // column: row 2, column 3 lies at (540, 1544), turned by 60.
                canvas.At(90 + column * 150, 1420 + row * 62, () => picture.Draw(canvas), turn: column * 20, scale: 0.5f);
            }
    }

    static Action<SKCanvas> PageOfPeople(int first) => canvas =>
    {
        Floor(canvas, 7, 13);
        void Stand(float column, float row, int look, Tone tone, int facing, Pose pose = Pose.Stand, bool hasSymbol = false)
        {
            Put(canvas, Art.People.Shadow, X(column), Y(row) + 40);
            Put(canvas, Art.People.Of(Look.Of(look), tone, facing, pose, hasSymbol), X(column), Y(row) + 40);
        }
        for (var look = 0; look < 12; look++)
            for (var facing = 0; facing < 4; facing++)
            {
                var tone = Tone.Passengers[(look + facing) % 7];
                // Integer division splits the looks into two blocks of six, the second one lower
                // by four rows of 1.05, which is 4.2: look 8 with facing 1 stands at column 2.2,
                // row 5.25.
                Stand(look % 6 * 1.1f, facing * 1.05f + look / 6 * 4.2f, look + first, tone, (facing + 2) % 4);
            }
        for (var row = 0; row < 3; row++)
            for (var i = 0; i < 6; i++)
            {
                // Adding i to Walk0 relies on four walking poses following each other in the enum.
                var pose = i switch { < 4 => Pose.Walk0 + i, 4 => Pose.Cheer, _ => Pose.Stand };
                Stand(i * 1.1f, 8.6f + row * 1.1f, row + 2 + first, Tone.Passengers[row * 2], facing: 2 - row, pose, hasSymbol: i == 5);
            }
        // The ring must come before the person to lie under the feet, and it needs the same 40
        // that Stand adds to the row's position.
        Put(canvas, Art.People.Ring(Tone.Blue), X(0.4f), Y(12) + 40);
        Stand(0.4f, 12, 3, Tone.Blue, 2);
    };
}
