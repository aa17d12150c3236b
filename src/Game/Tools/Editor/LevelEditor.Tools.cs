/*
 * Offers the tools for the chosen cell and decides what the selection part of the panel shows.
 * FillSelectionTools calls FillCell, which uses the field toolSet to pick the general tools or the
 * page for a tile, ice, a bench or a hatch. Whether a tool is chosen or disabled is worked out
 * from level and the brush while the panel is filled. Its action then changes level and passes any
 * refusal to Apply, or calls Open to turn to another page.
 */
using System.Globalization;
using CoachHop.Art;
using CoachHop.Board;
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

    string AreaText => cell < 0 ? "Selected Area= NULL" : $"Selected Area= Area {cell}";

    /// <summary>
    /// A wide window shows the cell's tools and the passenger lines together, so it gets a heading
    /// even if no cell is chosen. A small one shows the line only if a door is chosen. Choose sets
    /// a cell or a door but not both, so there the two don't compete for room.
    /// </summary>
    protected override void FillSelectionTools(ToolPanel panel)
    {
        if (cell >= 0)
            FillCell(panel);
        else if (panel.IsWide)
            panel.AddHeading("Seat Settings", AreaText);
        if (panel.IsWide)
            FillLines(panel);
        else if (door >= 0)
            FillLine(panel, door);
    }

    void FillCell(ToolPanel panel)
    {
        var seat = level.SeatOn(cell);
        // The conditions guard against a page that has lost its subject. If toolSet is still Ice
        // but the seat is gone, the default case shows the general tools, and FillIce never gets a
        // null seat.
        switch (toolSet)
        {
            case ToolSet.Tile:
                FillTile(panel);
                break;
            case ToolSet.Ice when seat != null:
                FillIce(panel, seat);
                break;
            case ToolSet.Bench when seat != null:
                FillBench(panel, seat);
                break;
            case ToolSet.Hatch when level.HatchOn(cell) is { } hatch:
                FillHatch(panel, hatch);
                break;
            default:
                // A free cell gets the hatch tool in the place of Remove. On a cell with a seat,
                // FloorTools adds the hatch tool instead, so it doesn't appear twice; a cell with
                // an obstacle has none.
                var isFree = seat == null && level.ObstacleOn(cell) == null;
                panel.AddHeading("Seat Settings", AreaText);
                panel.AddPlates([.. ColorTools(seat), TurnTool(seat)]);
                panel.AddPlates([.. ShapeTools(seat), isFree ? HatchTool : RemoveTool]);
                panel.AddPlates([.. seat == null ? ObstacleTools : MarkTools(seat), .. FloorTools(seat)]);
                break;
        }
    }

    Picture Face(SeatShape shape, int facing, int color, SeatKind kind = SeatKind.Plain) =>
        Seats.Whole(shape, facing, SeatLook.ToneOf(color), kind, trim: panel!.Trim);

    /// <summary>
    /// The position in Tone.Passengers is the colour number that Paint stores. The tools stay
    /// enabled without a seat, because Paint then adds one in that colour. They're disabled for a
    /// grey seat, which Paint leaves as it is, and for a personal seat, whose colorNumber stands
    /// for a person.
    /// </summary>
    IEnumerable<Tool> ColorTools(SeatData? seat) => Tone.Passengers.Select((tone, color) =>
        new Tool($"Paint {tone.Name}", Face(SeatShape.Single, 2, color), () => Paint(color))
        {
            IsChosen = seat != null && seat.colorNumber == color && !seat.staticSeat,
            IsDisabled = seat != null && (seat.staticSeat || Blueprint.IsPersonal(seat)),
        });

    /// <summary>
    /// Without a seat the tool stays enabled, because Turn then changes the direction of the brush.
    /// </summary>
    Tool TurnTool(SeatData? seat) =>
        Tool.Button("Turn", Icon.Reload, Tone.Blue, Turn) with { Key = "R", IsDisabled = seat != null && Blueprint.IsPersonal(seat) };

    IEnumerable<Tool> ShapeTools(SeatData? seat)
    {
        var isPersonal = seat != null && Blueprint.IsPersonal(seat);
        // A personal seat marks no shape as chosen, although it's a single one, because choosing a
        // shape would turn it into an ordinary seat. Without a seat, the brush's shape is marked,
        // as that is what the next seat gets.
        var chosen = isPersonal ? (SeatShape?)null : seat?.Shape() ?? BrushShape;
        // The colorNumber of a personal seat is no colour, so the faces are drawn with the brush,
        // whose colour ChooseShape would give the seat.
        var model = seat == null || isPersonal ? brush : seat;
        foreach (var (shape, name) in shapes)
        {
            var face = Face(shape, model.turnNumber, model.colorNumber);
            yield return new(name, face, () => ChooseShape(shape)) { IsChosen = chosen == shape };
        }
        yield return new("Driver", FaceOf(CustomerF.Driver), () => PutPersonalSeat(CustomerF.Driver))
        {
            IsChosen = seat?.colorNumber == CustomerF.Driver,
        };
        yield return new("Elderly", FaceOf(CustomerF.Elderly), () => PutPersonalSeat(CustomerF.Elderly))
        {
            IsChosen = seat?.colorNumber == CustomerF.Elderly,
        };
    }

    static readonly (SeatShape, string)[] shapes =
    [
        (SeatShape.Single, "Single"), (SeatShape.Double, "Double"), (SeatShape.Triple, "Triple"), (SeatShape.Four, "Four"),
        (SeatShape.FirstClass, "First class"),
    ];

    Tool RemoveTool => Tool.Button("Remove", Icon.Close, Tone.Red, Clear);

    Tool HatchTool => new("Hatch", HatchFace, OpenHatch) { IsChosen = level.HatchOn(cell) != null };

    /// <summary>Opens the tools for the hatch over the chosen cell. If there is no hatch, adds one first.</summary>
    void OpenHatch()
    {
        // PutHatch returns null on success, just like the case in which a hatch is there already.
        // So the hatch tools open in both cases, while a refusal goes to Apply and leaves the page
        // as it is.
        var refusal = level.HatchOn(cell) == null ? level.PutHatch(cell) : null;
        Apply(refusal);
        if (refusal == null)
            Open(ToolSet.Hatch);
    }

    static Picture HatchFace { get; } = new("tool-hatch", new(-72, -72, 72, 72), canvas =>
    {
        // The order matters: the pit is drawn first, so that the two halves of the hatch lie over
        // it.
        Floors.Pit(1, 1).Draw(canvas);
        Floors.HatchHalf(1, 1, true).Draw(canvas);
        Floors.HatchHalf(1, 1, false).Draw(canvas);
    });

    /// <summary>
    /// Kinds count from 0 but names from 1, so kind 0 is called "Luggage 1".
    /// </summary>
    IEnumerable<Tool> ObstacleTools => Enumerable.Range(0, DesignCheck.ObstacleKindCount).Select(kind =>
        new Tool($"Luggage {kind + 1}", Floors.Obstacle(kind), () => Apply(level.PutObstacle(cell, kind)))
        {
            IsChosen = level.ObstacleOn(cell)?.obstackleNumber == kind,
        });

    IEnumerable<Tool> MarkTools(SeatData seat)
    {
        // For a personal seat, colorNumber is a person, so the previews use colour 0 instead.
        var color = Blueprint.IsPersonal(seat) ? 0 : seat.colorNumber;
        // The letters have to agree with markKeys, from which PressKeys takes the keys. The zipper
        // has no entry there and therefore no letter.
        yield return MarkTool("Grey", SeatMarks.Grey, Face(SeatShape.Single, 2, color, SeatKind.Bolted), "Z");
        yield return MarkTool("Lock", SeatMarks.Locked, Icons.Of(Icon.Lock, 90), "X");
        yield return MarkTool("Rocket", SeatMarks.Rocket, Icons.Of(Icon.Rocket, 90), "C");
        yield return MarkTool("Zipper", SeatMarks.Zipper, Seats.Zipper(0) with { SolidArea = new(30, -66, 114, 60) }, null);
        yield return MarkTool("Glass", SeatMarks.Transparent, Face(SeatShape.Single, 2, color, SeatKind.Glass), "M");
        yield return new("Ice", Icons.Of(Icon.Snowflake, 90), () => Open(ToolSet.Ice))
        {
            IsChosen = seat.iceCount > 0, IsDisabled = !Blueprint.CanFreeze(seat), Count = seat.iceCount > 0 ? seat.iceCount : null,
        };

        // IsDisabled asks Blueprint.CanHave, as PressKeys does before it calls Toggle, so the tool
        // and its key allow the same marks.
        Tool MarkTool(string name, SeatMarks mark, Picture face, string? key) => new(name, face, () => Toggle(mark))
        {
            Key = key, IsChosen = Blueprint.Has(seat, mark), IsDisabled = !Blueprint.CanHave(seat, mark),
        };
    }

    /// <summary>
    /// Returns the tools for the floor of the chosen cell. If there is a seat on it, they include the tool for the hatch over it and, in
    /// the metro, the tool for its base and armrests.
    /// </summary>
    IEnumerable<Tool> FloorTools(SeatData? seat)
    {
        var tile = level.TileOn(cell);
        // A tile stores its colour plus 1, so colorIndex 3 is shown in tone 2. Without a tile, the
        // tool shows tileColor, the colour that was laid last.
        var tone = SeatLook.ToneOf(tile == null ? tileColor : tile.colorIndex - 1);
        yield return new("Tile", Floors.Tile(tone), () => Open(ToolSet.Tile)) { IsChosen = tile != null };
        yield return new("Blocked", Plans.Blocked, ToggleBlocked) { Key = "B", IsChosen = level.IsBlocked(cell) };
        if (seat != null && level.Design.seatPanelNumber == Metro)
            yield return new("Bench", Seats.Bench(SeatShape.Single, 2), () => Open(ToolSet.Bench))
            {
                IsDisabled = !Blueprint.CanHaveParts(seat),
            };
        if (seat != null)
            yield return HatchTool;
    }

    /// <summary>
    /// Open closes a page that is already open, but for None both of its branches give None, so
    /// this leads back to the general tools from any page.
    /// </summary>
    Tool DoneTool => Tool.Button("Done", Icon.Check, Tone.Green, () => Open(ToolSet.None));

    void FillTile(ToolPanel panel)
    {
        panel.AddHeading("Tile", AreaText);
        // Null if there is no tile, which equals no colour, so no tool is marked as chosen. The
        // letter N goes to the colour that the key would lay.
        var there = level.TileOn(cell)?.colorIndex - 1;
        var tiles = Tone.Passengers.Select((tone, color) => new Tool($"Tile {tone.Name}", Floors.Tile(tone), () => LayTile(color))
        {
            IsChosen = there == color, Key = color == tileColor ? "N" : null,
        });
        panel.AddPlates([.. tiles, DoneTool]);
    }

    void FillIce(ToolPanel panel, SeatData seat)
    {
        panel.AddHeading("Ice", AreaText);
        var field = MakeNumberField(panel, "Ice count", seat.iceCount, 240, count =>
        {
            // Has to be reset before Apply, so that the general tools come back once a number has
            // been entered.
            toolSet = ToolSet.None;
            Apply(level.Change(seat, it => Blueprint.Freeze(it, count)));
        });
        panel.Place(field, 0, 240, 104, 6);
        var style = TextStyles.Plain(40) with { HorizontalAlign = TextAlign.Start };
        var label = Ui.Label(panel.Body, "passengers until it breaks", style: style).In(panel.Width - 270, 104, wrap: true);
        panel.Place(label.Owner, 270, panel.Width - 270, 104, 6);
        panel.AddGap(130);
        // The designer opens these tools to type a number, so the field has the focus from the start.
        World.Touch.Focused = field.Get<TextInput>();
    }

    void FillBench(ToolPanel panel, SeatData seat)
    {
        var design = level.Design;
        panel.AddHeading("Bench", AreaText);
        // Each list holds the numbers of the seats that have this part. TogglePart gets the
        // design's own list, so the change goes straight into the design.
        panel.AddPlates(PartTool("Base", Seats.Bench(SeatShape.Single, 2), design.seatAltList),
            PartTool("Left armrest", ArmrestFace(Armrest.Left), design.seatLeftArmList),
            PartTool("Right armrest", ArmrestFace(Armrest.Right), design.seatRightArmList), DoneTool);

        Picture ArmrestFace(Armrest arm)
        {
            var plain = Face(SeatShape.Single, 0, 0);
            // The copy gets a name of its own, so that the plain seat and the two armrests don't
            // share one name for different drawings. It draws the plain seat first and the blue
            // arm over it.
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

        Tool PartTool(string name, Picture face, List<int> list) =>
            new(name, face, () => TogglePart(list)) { IsChosen = list.Contains(seat.seatNumber) };

        // Leaves toolSet alone, so the page stays open for further parts until Done is pressed.
        void TogglePart(List<int> list)
        {
            level.TogglePart(seat, list);
            Apply();
        }
    }

    /// <summary>Creates a field for a whole number. Any other text counts as 0, and 0 is shown as an empty field.</summary>
    static SceneObject MakeNumberField(ToolPanel panel, string name, int now, float width, Action<int> take)
    {
        var input = Ui.Input(panel.Body, "0", now > 0 ? $"{now}" : "", Submit, 3, width);
        input.Owner.Name = name;
        return input.Owner;

        void Submit(string text)
        {
            // NumberStyles.None accepts digits only, and TryParse sets the number to 0 when it
            // fails. So "12" gives 12, while "-5", " 7" and an empty text give 0, and take never
            // gets a negative number.
            _ = int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number);
            take(number);
        }
    }
}
