using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>
/// One stage of the pipe game, from the moment in which its scene opens to its end. The scene draws the <see cref="Board"/>, hands taps to
/// <see cref="Turn"/>, lets time pass with <see cref="Advance"/> and shows what has come of it. All of that is stored already.
/// </summary>
public sealed class PipeVisit
{
    /// <summary>What a trial has to begin with, so that no level can end one.</summary>
    const int TrialMoves = 99;

    readonly int level;

    PipeVisit(int level, PipeLevelData design)
    {
        this.level = level;
        Board = new(design);
    }

    public PipeState Board { get; }

    /// <summary>The stage that is played, from 0, also when it's solved.</summary>
    public int Stage { get; } = PipeEvent.Stage;

    /// <summary>A level that a tester or designer tries. It costs and earns nothing.</summary>
    public bool IsTrial => level < 0;

    /// <summary>The scene that comes after this one when the player leaves.</summary>
    public string BackTo { get; private init; } = "Main";

    /// <summary>Quarter turns that the player has made in this visit.</summary>
    public int Turns { get; private set; }

    public int Moves => IsTrial ? Math.Max(1, TrialMoves - Turns) : PipeEvent.Moves;

    /// <summary>The stage is solved and counts, whatever happens to the game now.</summary>
    public bool IsSolved { get; private set; }

    /// <summary>What the solved stage has opened. It has been given already.</summary>
    public PipeChest? Chest { get; private set; }

    /// <summary>The time is up, and the player has to leave; but a solved stage is shown to its end.</summary>
    public bool IsOver => !IsTrial && !IsSolved && PipeEvent.Left <= TimeSpan.Zero;

    /// <summary>Another stage follows this one.</summary>
    public bool HasNext => !IsTrial && PipeEvent.CanBePlayed;

    /// <summary>Begins the present stage, or what is to be tried. There is none when all are solved or the level is missing.</summary>
    public static PipeVisit? Begin()
    {
        var trial = World.Current.Shared<Trial>();
        if (trial.Level is { } tried)
        {
            trial.Level = null;
            return new(-1, tried) { BackTo = trial.BackTo };
        }
        return PipeEvent.IsRunning && PipeEvent.Level is var (id, level) ? new(id, level) : null;
    }

    /// <summary>The next visit plays this level, which needs no place in the game and has no <see cref="PipeCheck.Reasons"/>.</summary>
    public static void Try(PipeLevelData level, string backTo) =>
        (World.Current.Shared<Trial>().Level, World.Current.Shared<Trial>().BackTo) = (level, backTo);

    /// <summary>Turns a piece for a move. Returns false when it can't be turned now or no move is left.</summary>
    public bool Turn(int cell)
    {
        if (Moves <= 0 || IsOver || !Board.Turn(cell))
            return false;
        Turns++;
        if (!IsTrial)
            PipeEvent.Turned(level, Board);
        return true;
    }

    public void Advance(double seconds)
    {
        Board.Advance(seconds);
        if (IsSolved || !Board.IsSolved)
            return;
        IsSolved = true;
        if (!IsTrial)
            Chest = PipeEvent.Solved(Turns);
    }

    /// <summary>The player has seen what was in the chest.</summary>
    public void Collect() => EventManager.instance?.FlowControlChestClaimed(Chest!.Number);

    /// <summary>The player goes back to the menu.</summary>
    public void Leave()
    {
        if (!IsTrial)
            EventManager.instance?.FlowControlClosed(Turns);
    }

    sealed class Trial
    {
        public PipeLevelData? Level { get; set; }
        public string BackTo { get; set; } = "";
    }
}
