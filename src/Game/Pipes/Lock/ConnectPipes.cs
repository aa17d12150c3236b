using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>Plays a stage of the pipe game: passes the player's taps to the rules, and shows the results with sounds and effects.</summary>
sealed class ConnectPipes : Touchable
{
    /// <summary>
    /// Seconds after which the sound of running water starts at a low pitch again, if the water has reached no other pipe. Before that, the
    /// pitch rises with each pipe that the water enters.
    /// </summary>
    const double PitchResetSeconds = 0.6;

    readonly Queue<FlowEvent> events = new();
    double lastEntry = double.NegativeInfinity;
    int pipesInRow;
    bool isTimeUpShown;
    LockPlan plan;

    public PipeVisit Visit { get; set; } = null!;
    public LockState Lock { get; set; } = null!;
    public PipeLook Look { get; set; } = null!;
    public PipeDisplay Display { get; set; } = null!;
    public StageEnd End { get; set; } = null!;

    PipeState Board => Visit.Board;

    /// <summary>Takes the player back to the scene from which the pipe game was opened.</summary>
    public void Leave()
    {
        if (World.Scenes.IsLeaving)
            return;
        Visit.ReportLeaving();
        World.Scenes.Load(Visit.ReturnScene);
    }

    /// <summary>Turns a piece of pipe as soon as the finger touches it, not when the finger is lifted.</summary>
    protected override void OnPress(Vector2 at)
    {
        if (Visit.MovesLeft <= 0 && !Visit.IsSolved)
        {
            Display.SayNoMoves();
            return;
        }
        if (CellAt(at) is not { } cell || !Visit.Turn(cell))
            return;
        SoundManager.instance?.PipeTurns();
        Display.ShowMoves();
    }

    protected override void OnCreate()
    {
        Board.Events = events;
        Place();
    }

    protected override void OnLateFrame() => Place();

    protected override void OnFrame()
    {
        Visit.Advance(World.Clock.Delta);
        while (events.TryDequeue(out var happened))
            Show(happened);
        if (Visit.IsTimeUp && !isTimeUpShown && !Ui.IsAnyPageOpen && !World.Scenes.IsLeaving)
            SayTimeIsUp();
    }

    void SayTimeIsUp()
    {
        isTimeUpShown = true;
        var page = Ui.Page("Time's up!", Tone.Teal, Tone.Orange, canClose: false);
        Ui.Icon(page.PictureArea, Icon.Clock, 300).At(0, 0);
        Ui.Label(page.Body, "The water is off for now. Thank you for your help!", maxWidth: 740);
        Ui.Button(page.Body, "OK", Tone.Green, page.Close, 560, 168);
        page.Closed += Leave;
        page.Open();
    }

    void Show(in FlowEvent happened)
    {
        switch (happened.Kind)
        {
            // Water makes no sound until the player has turned a pipe.
            case FlowEventKind.Entered when Visit.Turns > 0:
                pipesInRow = happened.Time - lastEntry < PitchResetSeconds ? pipesInRow + 1 : 0;
                lastEntry = happened.Time;
                SoundManager.instance?.WaterRuns(pipesInRow);
                break;
            case FlowEventKind.EndFull when Visit.Turns > 0:
                Lock.CheersUntil = World.Clock.Time + 1.2;
                Burst.Sparkle(Look.Owner, Look.PieceAt(happened.Cell).Position);
                SoundManager.instance?.FountainPlays();
                break;
            case FlowEventKind.Arrived:
                End.Play();
                break;
        }
    }

    void Place()
    {
        var now = LockPlan.Of(World, Board);
        if (now == plan)
            return;
        plan = now;
        Owner.LocalScale = new(plan.Scale, plan.Scale, 1);
        Owner.LocalPosition = new(0, -plan.BoardMiddleY, 0);
    }

    int? CellAt(Vector2 point)
    {
        var at = Owner.ToLocal(new(point, 0));
        var layout = Board.Layout;
        var x = at.X / Pipework.CellSize + layout.Columns / 2f;
        var y = at.Y / Pipework.CellSize + layout.Rows / 2f;
        GridCell cell = new((int)MathF.Floor(x), (int)MathF.Floor(y));
        return layout.Has(cell) ? layout.CellAt(cell) : null;
    }
}
