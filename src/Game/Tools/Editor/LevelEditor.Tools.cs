using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Tools;

// The tools for the chosen cell. Those that can't be used on it are pale.
partial class LevelEditor
{
    /// <summary>
    /// Number of the metro, whose seats are along the walls. Only for this vehicle does the editor offer bases and armrests.
    /// </summary>
    const int Metro = 12;

    string Area => cell < 0 ? "Selected Area= NULL" : $"Selected Area= Area {cell}";

    protected override void FillChoice(ToolPanel panel)
    {
        if (cell >= 0)
            FillCell(panel);
        else if (panel.IsWide)
            panel.Heading("Seat Settings", Area);
        if (panel.IsWide)
            FillLines(panel);
        else if (door >= 0)
            FillLine(panel, door);
    }

    void FillCell(ToolPanel panel)
    {
        var seat = level.SeatOn(cell);
        switch (drawer)
        {
            case Drawer.Tile:
                FillTile(panel);
                break;
            case Drawer.Ice when seat != null:
                FillIce(panel, seat);
                break;
            case Drawer.Bench when seat != null:
                FillBench(panel, seat);
                break;
            case Drawer.Hatch when level.HatchOn(cell) is { } hatch:
                FillHatch(panel, hatch);
                break;
            default:
                panel.Heading("Seat Settings", Area);
                panel.Plates([.. Colors(seat), Turning(seat)]);
                panel.Plates([.. Shapes(seat), seat == null && level.ObstacleOn(cell) == null ? Hatching : Removing]);
                panel.Plates([.. seat == null ? Obstacles : Marks(seat), .. Floor(seat)]);
                break;
        }
    }

    Picture Face(SeatShape shape, int facing, int color, SeatKind kind = SeatKind.Plain) =>
        Seats.Whole(shape, facing, SeatLook.ToneOf(color), kind, trim: panel!.Trim);

    IEnumerable<Tool> Colors(SeatData? seat) => Tone.Passengers.Select((tone, color) =>
        new Tool($"Paint {tone.Name}", Face(SeatShape.Single, 2, color), () => Paint(color))
        {
            IsChosen = seat != null && seat.colorNumber == color && !seat.staticSeat,
            IsOff = seat is { staticSeat: true } || seat != null && Blueprint.IsPersonal(seat),
        });

    Tool Turning(SeatData? seat) =>
        Tool.Button("Turn", Icon.Reload, Tone.Blue, Turn) with { Key = "R", IsOff = seat != null && Blueprint.IsPersonal(seat) };

    IEnumerable<Tool> Shapes(SeatData? seat)
    {
        var isPersonal = seat != null && Blueprint.IsPersonal(seat);
        var chosen = isPersonal ? (SeatShape?)null : seat?.Shape() ?? BrushShape;
        var (facing, color) = seat == null || isPersonal ? (brush.turnNumber, brush.colorNumber) : (seat.turnNumber, seat.colorNumber);
        foreach (var (shape, name) in shapes)
            yield return new(name, Face(shape, facing, color), () => ChooseShape(shape)) { IsChosen = chosen == shape };
        yield return new("Driver", FaceOf(CustomerF.Driver), () => Reserve(CustomerF.Driver))
        {
            IsChosen = seat?.colorNumber == CustomerF.Driver,
        };
        yield return new("Elderly", FaceOf(CustomerF.Elderly), () => Reserve(CustomerF.Elderly))
        {
            IsChosen = seat?.colorNumber == CustomerF.Elderly,
        };
    }

    static readonly (SeatShape, string)[] shapes =
    [
        (SeatShape.Single, "Single"), (SeatShape.Double, "Double"), (SeatShape.Triple, "Triple"), (SeatShape.Four, "Four"),
        (SeatShape.FirstClass, "First class"),
    ];

    Tool Removing => Tool.Button("Remove", Icon.Close, Tone.Red, Clear);

    /// <summary>Opens the tools for the hatch over the chosen cell. If there is no hatch, adds one first.</summary>
    Tool Hatching => new("Hatch", HatchFace, () =>
    {
        var refusal = level.HatchOn(cell) != null ? null : level.PutHatch(cell);
        Apply(refusal);
        if (refusal == null)
            Open(Drawer.Hatch);
    }) { IsChosen = level.HatchOn(cell) != null };

    static Picture HatchFace { get; } = new("tool-hatch", new(-72, -72, 72, 72), canvas =>
    {
        Floors.Pit(1, 1).Draw(canvas);
        Floors.Wing(1, 1, true).Draw(canvas);
        Floors.Wing(1, 1, false).Draw(canvas);
    });

    IEnumerable<Tool> Obstacles => Enumerable.Range(0, DesignCheck.ObstacleModels).Select(kind =>
        new Tool($"Luggage {kind + 1}", Floors.Obstacle(kind), () => Apply(level.PutObstacle(cell, kind)))
        {
            IsChosen = level.ObstacleOn(cell)?.obstackleNumber == kind,
        });

    IEnumerable<Tool> Marks(SeatData seat)
    {
        var color = Blueprint.IsPersonal(seat) ? 0 : seat.colorNumber;
        yield return Mark("Grey", SeatMarks.Grey, Face(SeatShape.Single, 2, color, SeatKind.Bolted), "Z");
        yield return Mark("Lock", SeatMarks.Locked, Icons.Of(Icon.Lock, 90), "X");
        yield return Mark("Rocket", SeatMarks.Rocket, Icons.Of(Icon.Rocket, 90), "C");
        yield return Mark("Zipper", SeatMarks.Zipper, Seats.Zipper(0) with { Solid = new(30, -66, 114, 60) }, null);
        yield return Mark("Glass", SeatMarks.Transparent, Face(SeatShape.Single, 2, color, SeatKind.Glass), "M");
        yield return new("Ice", Icons.Of(Icon.Snowflake, 90), () => Open(Drawer.Ice))
        {
            IsChosen = seat.iceCount > 0, IsOff = !Blueprint.CanFreeze(seat), Count = seat.iceCount > 0 ? seat.iceCount : null,
        };

        Tool Mark(string name, SeatMarks mark, Picture face, string? key) => new(name, face, () => Toggle(mark))
        {
            Key = key, IsChosen = Blueprint.Has(seat, mark), IsOff = !Blueprint.CanHave(seat, mark),
        };
    }

    /// <summary>
    /// Returns the tools for the floor of the chosen cell. If there is a seat on it, they include the tool for the hatch over it and, in
    /// the metro, the tool for its base and armrests.
    /// </summary>
    IEnumerable<Tool> Floor(SeatData? seat)
    {
        var tile = level.TileOn(cell);
        var tone = SeatLook.ToneOf(tile?.colorIndex - 1 ?? tileColor);
        yield return new("Tile", Floors.Tile(tone), () => Open(Drawer.Tile)) { IsChosen = tile != null };
        yield return new("Blocked", Plans.Blocked, Block) { Key = "B", IsChosen = level.IsBlocked(cell) };
        if (seat != null && level.Design.seatPanelNumber == Metro)
            yield return new("Bench", Seats.Bench(SeatShape.Single, 2), () => Open(Drawer.Bench)) { IsOff = !Blueprint.HasParts(seat) };
        if (seat != null)
            yield return Hatching;
    }

    Tool Back => Tool.Button("Done", Icon.Check, Tone.Green, () => Open(Drawer.None));

    void FillTile(ToolPanel panel)
    {
        panel.Heading("Tile", Area);
        var there = level.TileOn(cell)?.colorIndex - 1;
        panel.Plates([.. Tone.Passengers.Select((tone, color) => new Tool($"Tile {tone.Name}", Floors.Tile(tone), () => LayTile(color))
        {
            IsChosen = there == color, Key = color == tileColor ? "N" : null,
        }), Back]);
    }

    void FillIce(ToolPanel panel, SeatData seat)
    {
        panel.Heading("Ice", Area);
        var field = Number("Ice count", seat.iceCount, 240, count =>
        {
            drawer = Drawer.None;
            Apply(level.Change(seat, it => Blueprint.Freeze(it, count)));
        }, panel);
        panel.Place(field, 0, 240, 104, 6);
        var letters = Letters.Plain(40) with { Across = TextAlign.Start };
        var label = Ui.Label(panel.Body, "passengers until it breaks", style: letters).In(panel.Width - 270, 104, wrap: true);
        panel.Place(label.Owner, 270, panel.Width - 270, 104, 6);
        panel.Gap(130);
        // The designer opens these tools to type a number, so the field has the focus from the start.
        World.Touch.Focused = field.Get<TextInput>();
    }

    void FillBench(ToolPanel panel, SeatData seat)
    {
        var design = level.Design;
        panel.Heading("Bench", Area);
        panel.Plates(Part("Base", Seats.Bench(SeatShape.Single, 2), design.seatAltList),
            Part("Left armrest", Armed(Armrest.Left), design.seatLeftArmList),
            Part("Right armrest", Armed(Armrest.Right), design.seatRightArmList), Back);

        Picture Armed(Armrest arm)
        {
            var plain = Face(SeatShape.Single, 0, 0);
            return plain with
            {
                Name = $"{plain.Name}/{arm}",
                Draw = canvas =>
                {
                    plain.Draw(canvas);
                    Seats.Arm(SeatShape.Single, 0, arm, Tone.Blue)!.Draw(canvas);
                },
            };
        }

        Tool Part(string name, Picture face, List<int> list) => new(name, face, () =>
        {
            level.TogglePart(seat, list);
            Apply();
        }) { IsChosen = list.Contains(seat.seatNumber) };
    }

    /// <summary>Creates a field for a whole number. Any other text counts as 0, and 0 is shown as an empty field.</summary>
    static SceneObject Number(string name, int now, float width, Action<int> take, ToolPanel panel)
    {
        var input = Ui.Input(panel.Body, "0", now > 0 ? $"{now}" : "", text =>
        {
            _ = int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number);
            take(number);
        }, 3, width);
        input.Owner.Name = name;
        return input.Owner;
    }
}
