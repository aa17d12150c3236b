using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Pipes;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Tools;

/// <summary>
/// An editor for levels of the pipe game. It shows the board as in the game, with water in the pipes that are connected to a source.
/// </summary>
public sealed partial class PipeEditor : Workbench
{
    public const string Scene = "Pipe editor";

    /// <summary>
    /// `MostSmall`: Largest scale of the board in a small window. `MostWide`: Largest scale in a wide window. `Frame`: Room for the board's
    /// frame.
    /// </summary>
    const float MostSmall = 0.95f, MostWide = 1.5f, Frame = 120;

    SceneObject place = null!;
    PipeSheet sheet = null!;
    GridCell? chosen;

    /// <summary>
    /// A line around the room that the board has in the game. It's visible while the designer sets how much of that room the board fills.
    /// </summary>
    Image outline = null!;

    protected override int Id => sheet.id;
    protected override string Kind => "Stage";
    protected override bool IsSaved => InWork.IsSaved;
    protected override bool HasChoice => chosen != null;

    PipeLayout Layout => sheet.level.Layout;

    protected override void OnCreate()
    {
        base.OnCreate();
        var canvas = Ui.Canvas("Board", Layer.Street);
        Ui.Edges(canvas, "Floor", isWide: true).Add<Plate>(it => it.Make = Harbour.Floor);
        place = Ui.Element(canvas, "Place", 0, 0);
        Open(InWork.Resume(work => PipeCheck.Reasons(work.level, isInWork: true)));
    }

    protected override void FitView()
    {
        var (low, high) = Room;
        var (size, room) = (new Vector2(Layout.Columns, Layout.Rows) * Pipework.Cell + new Vector2(Frame), high - low);
        var scale = Math.Min(IsWide ? MostWide : MostSmall, Math.Min(room.X / size.X, room.Y / size.Y));
        place.LocalScale = new(scale, scale, 1);
        place.LocalPosition = new((low + high) / 2, 0);
    }

    void Open(PipeSheet opened)
    {
        (sheet, chosen) = (opened, null);
        Show();
        FitView();
        Refresh();
    }

    /// <summary>Stores and shows a change.</summary>
    void Apply()
    {
        InWork.Store(sheet);
        Say(null);
        Show();
        Refresh();
    }

    void Choose(GridCell? cell)
    {
        chosen = cell;
        Show();
        Refresh();
    }

    /// <summary>Rebuilds the board, with water wherever it can flow.</summary>
    void Show()
    {
        place.DestroyChildren();
        var board = new PipeState(sheet.level);
        board.Settle();
        Ui.Picture(place, Pipework.Board(Layout.Columns, Layout.Rows, Pipework.Cell, board.Pieces)).At(0, 0);
        Ui.Element(place, "Pieces", 0, 0).Add<PipeLook>(it => it.Board = board);
        Ui.Element(place, "Water", 0, 0).Add<PipeWater>(it => it.Board = board);
        outline = Ui.Picture(place, Pipework.Room(Layout.Columns * Pipework.Cell + Frame / 2, Layout.Rows * Pipework.Cell + Frame / 2)).At(0, 0);
        outline.On = false;
        var marks = Ui.Element(place, "Marks", 0, 0).Add<CellMarks>();
        foreach (var end in sheet.Unfed)
            marks.Add(AreaOf(end.position), isGood: false, isLit: false);
        if (chosen is { } cell)
            marks.Add(AreaOf(cell), isGood: true, isLit: false);
        Warn();
    }

    /// <summary>
    /// Shows how much of its room the board fills in the game: a line marks the room, and the board is scaled to match.
    /// </summary>
    void ShowOutline()
    {
        var zoom = new PipeState(sheet.level).Zoom;
        outline.On = true;
        outline.Owner.LocalScale = new(1 / zoom, 1 / zoom, 1);
        FitView();
        place.LocalScale *= zoom;
    }

    void HideOutline()
    {
        if (!outline.On)
            return;
        outline.On = false;
        FitView();
    }

    SKRect AreaOf(GridCell cell) => SKRect.Create((cell.x - Layout.Columns / 2f) * Pipework.Cell, (Layout.Rows / 2f - cell.y - 1) * Pipework.Cell,
        Pipework.Cell, Pipework.Cell);

    /// <summary>Shows a warning as long as there is a fountain without a source of its colour.</summary>
    void Warn()
    {
        if (sheet.Unfed.FirstOrDefault() is { } end)
            Say($"{end.color} has no source");
    }

    protected override void OnRead() => Warn();

    protected override void UseMouseAndKeys(bool hasKeys)
    {
        var input = World.Input;
        if (!input.IsHeld)
            HideOutline();
        if (input.WentDown && !World.Touch.IsTaken)
        {
            var at = place.ToLocal(new(input.Pointer, 0)) / Pipework.Cell;
            var cell = new GridCell((int)MathF.Floor(at.X + Layout.Columns / 2f), (int)MathF.Floor(at.Y + Layout.Rows / 2f));
            Choose(Layout.Has(cell) && chosen != cell ? cell : null);
        }
        if (hasKeys && input.KeyWentDown(Key.R))
            Turn();
    }

    void Turn()
    {
        if (chosen is not { } cell || sheet.On(cell) == null)
            return;
        sheet.Turn(cell);
        Apply();
    }
}
