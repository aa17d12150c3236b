using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Tools;

/// <summary>
/// An editor for levels. After every change, the design of the level is stored, and the vehicle is rebuilt from it as in the game.
/// </summary>
public sealed partial class LevelEditor : Workbench
{
    public const string SceneName = "Level editor";

    /// <summary>A set of tools that replaces the usual ones for the chosen cell, because there isn't room for both.</summary>
    enum ToolSet { None, Tile, Ice, Bench, Hatch }

    /// <summary>
    /// `LineRoom`: Room beside the vehicle for each line of passengers. `Margin`: Room on the other sides of the vehicle.
    /// </summary>
    const float LineRoom = 2, Margin = 0.45f;

    const float MaxScaleNarrow = 0.85f, MaxScaleWide = 1.42f;

    static readonly (string, Picture)[] views =
        [("Game", Coaches.Thumbnail(Tone.Orange, 84)), ("Plan", Icons.Of(Icon.List, 70))];

    Blueprint level = null!;
    SeatPanel? panel;
    SceneObject floor = null!;
    EditorLines lines = null!;
    CellMarks marks = null!;
    PlanLook plan = null!;
    (int Vehicle, bool SecondDoor) laid = (-1, false);

    /// <summary>
    /// Numbers of the chosen cell, of the door whose line is chosen, and of the chosen passenger in that line. Each is -1 if there is none.
    /// </summary>
    int cell = -1, door = -1, passenger = -1;

    ToolSet toolSet;

    /// <summary>
    /// The cells because of which the last change was refused. They stay marked until the message about the refusal disappears.
    /// </summary>
    ulong refusedCells;

    protected override int Id => level.Design.ID;
    protected override string Kind => "Level";
    protected override bool IsSaved => CurrentDraft.IsSaved;
    protected override bool HasSelection => cell >= 0 || door >= 0;
    protected override IReadOnlyList<(string, Picture)> Views => views;

    static IReadOnlyList<Vehicle> Vehicles => LevelManager.instance!.Vehicles;

    protected override void OnCreate()
    {
        base.OnCreate();
        floor = new SceneObject("Floor");
        plan = floor.Add<PlanLook>();
        marks = floor.Add<CellMarks>();
        lines = floor.Add<EditorLines>();
        hover = new SceneObject("Landing", floor).Add<Image>(image => image.DrawLayer = 1);
        Open(CurrentDraft.Resume(work => DesignCheck.FindFaults(work, Vehicles, isInWork: true)));
    }

    protected override void ShowView() => Show();

    protected override void FitView()
    {
        var vehicle = level.Vehicle;
        var left = vehicle.MinX - (vehicle.ExpanderCells == 0 ? 0 : Vehicle.Pitch) - (vehicle.Doors.Count > 1 ? LineRoom : Margin);
        var half = Vehicle.Pitch / 2;
        var low = new Vector2(left - half, vehicle.MinZ - half - Margin);
        var high = new Vector2(vehicle.MaxX + half + LineRoom, vehicle.MaxZ + half + Margin);
        Fit(low, high, IsWide ? MaxScaleWide : MaxScaleNarrow);
        lines.VisibleBottom = World.Find<Camera>()!.ToWorld(Room.Low).Z;
        MarkCells();
    }

    /// <summary>Shows another design in the editor.</summary>
    void Open(LevelDesign design)
    {
        level = new(design, Vehicles);
        cell = -1;
        door = -1;
        passenger = -1;
        toolSet = ToolSet.None;
        Show();
        FitView();
        Refresh();
    }

    /// <summary>Stores and shows a change or, if it was refused, shows why.</summary>
    void Apply(Refusal? refusal = null)
    {
        if (refusal == null)
        {
            CurrentDraft.Store(level.Design);
            Show();
            SetMessage(null);
        }
        else
        {
            refusedCells = refusal.Cells;
            SetMessage(refusal.Reason);
            MarkCells();
            marks.Shake();
        }
        Refresh();
    }

    protected override void OnMessageRemoved()
    {
        refusedCells = 0;
        MarkCells();
    }

    /// <summary>Rebuilds the vehicle. In the plan view, its floor is empty, and <see cref="PlanLook"/> draws flat pieces on it.</summary>
    void Show()
    {
        var design = level.Design;
        var isPlan = View == 1;
        panel?.Owner.Destroy();
        panel = new SceneObject("Vehicle").Add<SeatPanel>();
        var shown = isPlan ? new() { seatPanelNumber = design.seatPanelNumber, secondDoor = design.secondDoor } : design;
        panel.CreateScene(level.Vehicle, shown, []);
        panel.ExtraOpened(true);
        panel.ManuelDoorOpened(design.secondDoor);
        if (laid != (design.seatPanelNumber, design.secondDoor))
        {
            laid = (design.seatPanelNumber, design.secondDoor);
            World.Find<Street>()!.Fit(panel);
        }
        plan.Show(level, isPlan);
        MarkCells();
    }

    /// <summary>Marks the chosen cell, passenger or line, and the cells that are in the way of a change.</summary>
    void MarkCells()
    {
        marks.Clear();
        foreach (var barred in Blueprint.Each(refusedCells))
            marks.Add(AreaOf(Vehicle.Bit(barred)), isGood: false, IsLit(barred));
        if (cell >= 0)
            marks.Add(AreaOf(CellsAt(cell)), isGood: true, IsLit(cell));
        lines.Show(level, panel!, door, passenger);
        if (door >= 0)
            marks.AddLight(lines.AreaOf(door));
    }

    bool IsLit(int at) => View == 0 || level.SeatOn(at) == null;

    /// <summary>
    /// Returns the cells that are marked if this cell is chosen: all cells of the seat on it or, while the tools for hatches are open, all
    /// cells under the hatch. Without a seat or hatch, that's the cell alone.
    /// </summary>
    ulong CellsAt(int at)
    {
        if (toolSet == ToolSet.Hatch && level.HatchOn(at) is { } hatch)
            return hatch.affectedSeatAreaNumbers.Aggregate(0UL, (all, covered) => all | Vehicle.Bit(covered));
        return level.SeatOn(at) is { } seat ? level.CellsOf(seat) : Vehicle.Bit(at);
    }

    SKRect AreaOf(ulong cells)
    {
        var area = SKRect.Empty;
        foreach (var each in Blueprint.Each(cells))
        {
            var at = Camera.ToPicture(level.Vehicle.Centre(each));
            var one = SKRect.Create(at.X - Seats.CellSize / 2, at.Y - Seats.CellSize / 2, Seats.CellSize, Seats.CellSize);
            area = area.IsEmpty ? one : SKRect.Union(area, one);
        }
        return area;
    }

    Vector2 Pointed => panel!.ToFloorPoint(World.Find<Camera>()!.ToWorld(World.Input.Pointer));
}
