using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Pipes;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Tools;

/// <summary>
/// Draws levels of the pipe game on the board on which they are played. The water runs while one draws, so that what is joined is seen.
/// </summary>
public sealed partial class PipeEditor : Workbench
{
    public const string Scene = "Pipe editor";

    /// <summary>The largest scales at which the board is shown in a small and in a wide window, and what its frame takes.</summary>
    const float MostSmall = 0.95f, MostWide = 1.5f, Frame = 120;

    SceneObject place = null!;
    PipeSheet sheet = null!;
    GridCell? chosen;

    /// <summary>How much room the board has in the game, while its size is being changed.</summary>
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

    /// <summary>Something was changed.</summary>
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

    /// <summary>Lays the board anew, with all the water that reaches its place.</summary>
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

    /// <summary>Shows the board as small as in the game, in a line around the room that it has there.</summary>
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

    /// <summary>What is certainly wrong is said as long as it is.</summary>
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
