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
    public const string SceneName = "Pipe editor";

    const float MaxScaleNarrow = 0.95f, MaxScaleWide = 1.5f;

    /// <summary>Room for the board's frame.</summary>
    const float Frame = 120;

    SceneObject boardRoot = null!;
    PipeSheet sheet = null!;
    GridCell? chosen;

    /// <summary>
    /// A line around the room that the board has in the game. It's visible while the designer sets how much of that room the board fills.
    /// </summary>
    Image outline = null!;

    protected override int Id => sheet.id;
    protected override string Kind => "Stage";
    protected override bool IsSaved => CurrentDraft.IsSaved;
    protected override bool HasSelection => chosen != null;

    PipeLayout Layout => sheet.level.Layout;

    protected override void OnCreate()
    {
        base.OnCreate();
        var canvas = Ui.Canvas("Board", Layer.Street);
        Ui.Edges(canvas, "Floor", isWide: true).Add<Plate>(it => it.Make = Harbour.Floor);
        boardRoot = Ui.Element(canvas, "Place", 0, 0);
        Open(CurrentDraft.Resume(work => PipeCheck.FindFaults(work.level, isInWork: true)));
    }

    protected override void FitView()
    {
        var (low, high) = Room;
        var size = new Vector2(Layout.Columns, Layout.Rows) * Pipework.CellSize + new Vector2(Frame);
        var room = high - low;
        var scale = Math.Min(IsWide ? MaxScaleWide : MaxScaleNarrow, Math.Min(room.X / size.X, room.Y / size.Y));
        boardRoot.LocalScale = new(scale, scale, 1);
        boardRoot.LocalPosition = new((low + high) / 2, 0);
    }

    void Open(PipeSheet opened)
    {
        sheet = opened;
        chosen = null;
        Show();
        FitView();
        Refresh();
    }

    /// <summary>Stores and shows a change.</summary>
    void Apply()
    {
        CurrentDraft.Store(sheet);
        SetMessage(null);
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
        boardRoot.DestroyChildren();
        var board = new PipeState(sheet.level);
        board.Settle();
        Ui.Picture(boardRoot, Pipework.Board(Layout.Columns, Layout.Rows, Pipework.CellSize, board.PieceCells)).At(0, 0);
        Ui.Element(boardRoot, "Pieces", 0, 0).Add<PipeLook>(it => it.Board = board);
        Ui.Element(boardRoot, "Water", 0, 0).Add<PipeWater>(it => it.Board = board);
        var outlineSize = new Vector2(Layout.Columns, Layout.Rows) * Pipework.CellSize + new Vector2(Frame / 2);
        outline = Ui.Picture(boardRoot, Pipework.RoomOutline(outlineSize.X, outlineSize.Y)).At(0, 0);
        outline.IsEnabled = false;
        var marks = Ui.Element(boardRoot, "Marks", 0, 0).Add<CellMarks>();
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
        outline.IsEnabled = true;
        outline.Owner.LocalScale = new(1 / zoom, 1 / zoom, 1);
        FitView();
        boardRoot.LocalScale *= zoom;
    }

    void HideOutline()
    {
        if (!outline.IsEnabled)
            return;
        outline.IsEnabled = false;
        FitView();
    }

    SKRect AreaOf(GridCell cell)
    {
        var left = (cell.x - Layout.Columns / 2f) * Pipework.CellSize;
        var top = (Layout.Rows / 2f - cell.y - 1) * Pipework.CellSize;
        return SKRect.Create(left, top, Pipework.CellSize, Pipework.CellSize);
    }

    /// <summary>Shows a warning as long as there is a fountain without a source of its colour.</summary>
    void Warn()
    {
        if (sheet.Unfed.FirstOrDefault() is { } end)
            SetMessage($"{end.color} has no source");
    }

    protected override void OnMessageRemoved() => Warn();

    protected override void UseMouseAndKeys(bool hasKeys)
    {
        var input = World.Input;
        if (!input.IsPointerHeld)
            HideOutline();
        if (input.PointerWentDown && !World.Touch.IsTaken)
        {
            var at = boardRoot.ToLocal(new(input.Pointer, 0)) / Pipework.CellSize;
            var cell = new GridCell((int)MathF.Floor(at.X + Layout.Columns / 2f), (int)MathF.Floor(at.Y + Layout.Rows / 2f));
            Choose(Layout.Has(cell) && chosen != cell ? cell : null);
        }
        if (hasKeys && input.KeyWentDown(Key.R))
            Turn();
    }

    void Turn()
    {
        if (chosen is not { } cell || sheet.PieceOn(cell) == null)
            return;
        sheet.Turn(cell);
        Apply();
    }
}
