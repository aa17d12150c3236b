using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>
/// Draws the parts of the pipe game's scene that don't move: the sea, the wall, the floor of the canal lock and the tray under the pipes.
/// They are drawn before everything else, so that all of them can be kept as one picture.
/// </summary>
sealed class LockGround : Drawable
{
    readonly List<PlacedPicture> pieces = [];
    LockPlan plan;

    public PipeState Board { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var now = LockPlan.Of(World, Board);
        if (now != plan)
        {
            plan = now;
            Lay();
        }
        foreach (var (picture, x, y) in pieces)
            painter.Draw(picture, x, y);
    }

    void Lay()
    {
        var visibleArea = plan.VisibleArea;
        pieces.Clear();
        pieces.AddRange(Scenery.Promenade(visibleArea with { Top = Harbour.WallEnd }));
        pieces.Add(new(Harbour.Wall(visibleArea.Left, visibleArea.Right), 0, 0));
        pieces.Add(new(Harbour.Basin(visibleArea.Bottom), 0, 0));
        pieces.Add(new(Pipework.Board(plan.Columns, plan.Rows, plan.CellSize, Board.PieceCells), 0, plan.BoardMiddleY));
    }
}
