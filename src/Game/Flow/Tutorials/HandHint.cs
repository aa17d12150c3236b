using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;

namespace CoachHop.Game.Flow;

/// <summary>
/// A drawn hand that shows again and again how to drag a seat to another cell. As long as it is there, the player can pick up no other
/// seat.
/// </summary>
public sealed class HandHint : Drawable
{
    const float ComeSeconds = 0.35f, PressSeconds = 0.25f, RestSeconds = 0.3f, GoSeconds = 0.3f, PauseSeconds = 0.35f;

    double startTime;

    /// <summary>The cells over which the hand drags the seat, on a way around other seats.</summary>
    List<int>? way;

    public int StartTile { get; set; }
    public int EndTile { get; set; }
    public float DragSeconds { get; set; } = 1.1f;

    /// <summary>Whether the player can put the seat down only on the cell that the hand shows.</summary>
    public bool IsStrict { get; set; }

    /// <summary>The first move of a level's stored solution, as the seat's old and new cell. Null if there is no solution.</summary>
    public static (int StartTile, int EndTile)? ReadFirstMove(int level)
    {
        var move = World.Current.Content.ReadText($"Levels/{level}", ".moves")?.Split(' ', 2)[0].Split('>');
        return move is [var from, var to] && int.TryParse(from, out var start) && int.TryParse(to, out var end) ? (start, end) : null;
    }

    public static HandHint Build(SceneObject parent, (int StartTile, int EndTile) move) =>
        Ui.Element(parent, "Hand", 0, 0).Add<HandHint>(it => (it.StartTile, it.EndTile) = move);

    public bool AllowsPick(int cell) => cell == StartTile;

    public bool AllowsDrop(int cell) => !IsStrict || cell == EndTile;

    public override void Draw(Painter painter)
    {
        if (Manager.instance is not { selectedSeat: null, seatPanel: { IsAlive: true } panel } || World.Find<Camera>() is not { } camera)
            return;
        var time = (float)((World.Clock.RealTime - startTime)
            % (ComeSeconds + PressSeconds + DragSeconds + RestSeconds + GoSeconds + PauseSeconds));
        var come = TakePhase(ref time, ComeSeconds);
        var press = TakePhase(ref time, PressSeconds);
        var glide = TakePhase(ref time, DragSeconds);
        _ = TakePhase(ref time, RestSeconds);
        var go = TakePhase(ref time, GoSeconds);
        var at = PointAt(panel, camera, Ease.InOutSine(glide));
        var lifted = Math.Max(1 - press, go);
        if (press > 0 && go < 1)
            painter.Draw(Hints.Ring, at.X, -at.Y, 0.5f + 0.5f * press, alpha: (1 - go) * press);
        painter.Draw(Hints.Hand, at.X + lifted * 26, -at.Y + lifted * 34, 1 + lifted * 0.12f, alpha: come * (1 - go));
    }

    /// <summary>The position of the hand on the canvas after a given part of its drag: 0 is the start, 1 the end.</summary>
    public Vector2 PointAt(SeatPanel panel, Camera camera, float part)
    {
        way ??= WayOn(panel.State);
        var progress = part * (way.Count - 1);
        var cell = (int)progress;
        var from = panel.Vehicle.Centre(way[cell]);
        var to = panel.Vehicle.Centre(way[Math.Min(cell + 1, way.Count - 1)]);
        var point = Vector2.Lerp(from, to, progress - cell);
        return camera.ToCanvas(panel.Owner.ToWorld(SeatPanel.OnFloor(point)));
    }

    protected override void OnCreate() => startTime = World.Clock.RealTime;

    // The hand is hidden while the player drags a seat, and begins again afterwards.
    protected override void OnFrame()
    {
        if (Manager.instance?.selectedSeat != null)
            startTime = World.Clock.RealTime;
    }

    /// <summary>
    /// How much of a phase of the animation has passed, from 0 to 1. Subtracts the phase from the time, so that the next call can measure
    /// the next phase.
    /// </summary>
    static float TakePhase(ref float time, float length)
    {
        var part = Math.Clamp(time / length, 0, 1);
        time -= length;
        return part;
    }

    /// <summary>
    /// The cells from the start to the end of the move. If the design was changed after its solution was stored, the move may no longer be
    /// possible. The hand then goes straight to the last cell.
    /// </summary>
    List<int> WayOn(BoardState board)
    {
        var seat = board.SeatAt(StartTile);
        var isPossible = seat >= 0 && (board.FindReachableCells(seat) & Vehicle.Bit(EndTile)) != 0;
        return isPossible ? board.FindDragPath(seat, EndTile) : [StartTile, EndTile];
    }
}
