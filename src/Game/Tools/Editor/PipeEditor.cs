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

    /// <summary>What a player will see of the window, while that is being changed.</summary>
    Image? sight;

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
        Open(InWork.Read());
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
        sight = null;
        var board = new PipeState(sheet.level);
        board.Settle();
        Ui.Picture(place, Pipework.Board(Layout.Columns, Layout.Rows, Pipework.Cell, board.Pieces)).At(0, 0);
        Ui.Element(place, "Pieces", 0, 0).Add<PipeLook>(it => it.Board = board);
        Ui.Element(place, "Water", 0, 0).Add<PipeWater>(it => it.Board = board);
        var marks = Ui.Element(place, "Marks", 0, 0).Add<CellMarks>();
        foreach (var end in sheet.Unfed)
            marks.Add(AreaOf(end.position), isGood: false, isLit: false);
        if (chosen is { } cell)
            marks.Add(AreaOf(cell), isGood: true, isLit: false);
        Warn();
    }

    void ShowSight()
    {
        var plan = new LockPlan(new(Engine.View.Width, Engine.View.Height), Layout.Columns, Layout.Rows, new PipeState(sheet.level).Zoom);
        sight ??= Ui.Element(place, "Sight", 0, 0).Add<Image>();
        (sight.On, sight.Picture) = (true, Pipework.Sight(plan.Window.X / plan.Scale, plan.Window.Y / plan.Scale));
        sight.Owner.LocalPosition = new(0, (plan.Middle - plan.Window.Y / 2) / plan.Scale, 0);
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
        if (sight != null && !input.IsHeld)
            sight.On = false;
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
