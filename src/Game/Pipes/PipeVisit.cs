using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>
/// One stage of the pipe game, from the moment when its scene opens to its end. The scene draws the <see cref="Board"/>, calls
/// <see cref="Turn"/> for taps and <see cref="Advance"/> for the time that passes, and shows the results. The results are already stored by
/// then.
/// </summary>
public sealed class PipeVisit
{
    /// <summary>
    /// Moves at the start of a trial, in which a tester or designer tries a level. The last move is never used up, so that any level can be
    /// tried to its end.
    /// </summary>
    const int TrialMoves = 99;

    readonly int level;

    PipeVisit(int level, PipeLevelData design)
    {
        this.level = level;
        Board = new(design);
    }

    public PipeState Board { get; }

    /// <summary>The stage in play, from 0. It stays the same when the stage is solved.</summary>
    public int Stage { get; } = PipeEvent.Stage;

    /// <summary>Whether a tester or designer only tries a level. That costs no moves and brings no prizes.</summary>
    public bool IsTrial => level < 0;

    public string ReturnScene { get; private init; } = "Main";

    /// <summary>Quarter turns that the player has made since opening the stage.</summary>
    public int Turns { get; private set; }

    public int MovesLeft => IsTrial ? Math.Max(1, TrialMoves - Turns) : PipeEvent.MovesLeft;

    /// <summary>
    /// Whether the stage is solved. A solved stage counts even if the player closes the game before the flood and the chest have been
    /// shown.
    /// </summary>
    public bool IsSolved { get; private set; }

    /// <summary>The chest that the solved stage has opened, or null. The player has already got its prizes.</summary>
    public PipeChest? Chest { get; private set; }

    /// <summary>
    /// Whether the event run's time is up, so that the player has to leave. If the stage is already solved, its end is still shown.
    /// </summary>
    public bool IsTimeUp => !IsTrial && !IsSolved && PipeEvent.TimeLeft <= TimeSpan.Zero;

    /// <summary>Whether the player can play another stage after this one.</summary>
    public bool HasNext => !IsTrial && PipeEvent.CanBePlayed;

    /// <summary>
    /// Begins the current stage, or the level that was passed to <see cref="PrepareTrial"/>. Returns null if the event isn't running, all
    /// stages are solved, or the level is missing.
    /// </summary>
    public static PipeVisit? Begin()
    {
        var trial = World.Current.Shared<Trial>();
        if (trial.Level is { } tried)
        {
            trial.Level = null;
            return new(-1, tried) { ReturnScene = trial.ReturnScene };
        }
        return PipeEvent.IsRunning && PipeEvent.Level is var (id, level) ? new(id, level) : null;
    }

    /// <summary>
    /// Makes the next call of <see cref="Begin"/> open the given level for a trial. The level needn't be one of the game's own, but
    /// <see cref="PipeCheck"/> must find no fault in it.
    /// </summary>
    public static void PrepareTrial(PipeLevelData level, string returnScene)
    {
        var trial = World.Current.Shared<Trial>();
        trial.Level = level;
        trial.ReturnScene = returnScene;
    }

    /// <summary>
    /// Turns a piece by a quarter, which costs a move. Returns false if the piece can't be turned now or no move is left.
    /// </summary>
    public bool Turn(int cell)
    {
        if (MovesLeft <= 0 || IsTimeUp || !Board.Turn(cell))
            return false;
        Turns++;
        if (!IsTrial)
            PipeEvent.RecordTurn(level, Board);
        return true;
    }

    public void Advance(double seconds)
    {
        Board.Advance(seconds);
        if (IsSolved || !Board.IsSolved)
            return;
        IsSolved = true;
        if (!IsTrial)
            Chest = PipeEvent.CompleteStage(Turns);
    }

    /// <summary>Reports that the player has collected the prizes of the chest.</summary>
    public void ReportCollected() => EventManager.instance?.FlowControlChestClaimed(Chest!.Number);

    public void ReportLeaving()
    {
        if (!IsTrial)
            EventManager.instance?.FlowControlClosed(Turns);
    }

    sealed class Trial
    {
        public PipeLevelData? Level { get; set; }
        public string ReturnScene { get; set; } = "";
    }
}
