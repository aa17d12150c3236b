using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Pipes;

/// <summary>
/// The event in which players can play the pipe game. An event run has up to fifteen stages, and every third one opens a chest. Each
/// quarter turn of a pipe costs a move. Players get moves for winning levels, and more of them for several wins in a row.
/// <see cref="PipeVisit"/> plays a stage.
/// </summary>
public static partial class PipeEvent
{
    public const int MaxStages = 15, StagesPerChest = 3;

    static EventManager? Events => EventManager.instance;

    /// <summary>Whether an event run is open and the player still has stages to play.</summary>
    public static bool IsRunning => IsUnlocked && HasOpenRun && Stage < StageCount;

    /// <summary>Time until the event run ends, or zero if there is none. It's negative when the time is up.</summary>
    public static TimeSpan TimeLeft => RunStart is { } start ? Calendar.RunFrom(start).End - Now : TimeSpan.Zero;

    /// <summary>
    /// Whether the player has stages to play and time for them. When the time is up, the event run ends the next time the player comes to
    /// the menu, and the remaining moves are lost.
    /// </summary>
    public static bool CanBePlayed => IsRunning && TimeLeft > TimeSpan.Zero;

    /// <summary>The number by which the moves of the next win are multiplied.</summary>
    public static int Multiplier => Settings.Multipliers[Math.Clamp(State.multiplierStage, 0, Settings.Multipliers.Count - 1)];

    /// <summary>Whether the player would lose the multiplier with the next lost level. The first multiplier can't be lost.</summary>
    public static bool IsAtStake => CanBePlayed && State.multiplierStage != 0;

    /// <summary>Moves that the player gets for the next win.</summary>
    public static int NextMoves => CanBePlayed ? Settings.basePoint * Multiplier : 0;

    /// <summary>Moves for the first win in a row, for the second, and so on. All further wins bring as many as the last one.</summary>
    public static IReadOnlyList<int> MovesPerWin => [.. Settings.Multipliers.Select(factor => Settings.basePoint * factor)];

    /// <summary>The chests of an event run, in the order in which the stages open them.</summary>
    public static IReadOnlyList<PipeChest> Chests => [.. ChestTable.rewards.Take(StageCount / StagesPerChest).Select(ChestOf)];

    static PipeChest ChestOf(RewardData chest, int number)
    {
        var state = number < Stage / StagesPerChest ? RewardState.Taken : RewardState.Plain;
        return new(number, chest.chestID, Rewards.Sum(chest.rewards), state);
    }

    /// <summary>
    /// Ends an event run whose time is over, and begins the next one if it is due. Moves that the player gets between two event runs, such
    /// as prizes of other events, are kept for the next one.
    /// </summary>
    public static void Settle()
    {
        if (!IsUnlocked)
            return;
        // If the stored start is in the future, the clock was wrong when the event run began. The run then ends as if its time were over.
        if (RunStart is { } start && !Calendar.RunFrom(start).Contains(Now))
            End();
        if (RunStart == null)
            BeginIfDue();
        // Progress from another computer contains the start of its event run, but not whether that is open.
        HasOpenRun = RunStart != null;
        // If the event run was switched off for a while, it goes on now, with the moves that the player has got meanwhile.
        if (CanBePlayed && State.movesAhead > 0)
            Change(state =>
            {
                state.moveRights = state.moveRights.AddSaturating(state.movesAhead);
                state.movesAhead = 0;
            });
    }

    static void BeginIfDue()
    {
        var run = Calendar.LatestRun(Now);
        if (!run.Contains(Now))
            return;
        RunStart = run.Start;
        IsStartReported = true;
        Events?.FlowControlStarted();
    }

    /// <summary>Gives the player the moves for a won level, and goes on to the next multiplier.</summary>
    public static void OnLevelWon()
    {
        if (!IsRunning)
            return;
        var moves = NextMoves;
        Change(state =>
        {
            state.moveRights = state.moveRights.AddSaturating(moves);
            state.multiplierStage = Math.Clamp(state.multiplierStage + 1, 0, Settings.Multipliers.Count - 1);
        });
    }

    /// <summary>Goes back to the first multiplier after a level that the player has begun but not won.</summary>
    public static void OnLevelLost()
    {
        if (State.multiplierStage != 0)
            Change(state => state.multiplierStage = 0);
    }

    public static void AddMoves(int count) => Change(state =>
    {
        // If the event run can't be played now, the new moves are kept for later. Otherwise, they would be lost if the run ended before the
        // player could use them.
        if (count > 0 && RunStart != null && !CanBePlayed)
            state.movesAhead = state.movesAhead.AddSaturating(count);
        else
            state.moveRights = Math.Max(0, state.moveRights.AddSaturating(count));
    });

    /// <summary>Ends the event run before its time, for testers, and begins the one that is due now.</summary>
    public static void BeginAnew()
    {
        if (RunStart != null)
            End();
        Settle();
    }

    /// <summary>Goes to a stage of the event run, counted from 0. The pieces face as they did at the beginning of that stage.</summary>
    public static void GoTo(int stage)
    {
        Change(state => state.stage = Math.Clamp(stage, 0, StageCount));
        ForgetTurns();
    }

    /// <summary>
    /// Reports the end of the event run, when the player has solved all stages or the time is up. Each end is reported only once.
    /// </summary>
    static void ReportEnd()
    {
        if (!IsStartReported)
            return;
        IsStartReported = false;
        Events?.FlowControlFinished();
    }

    static void End()
    {
        ReportEnd();
        var next = new MiniGameState();
        next.moveRights = next.moveRights.AddSaturating(State.movesAhead);
        RunStart = null;
        HasOpenRun = false;
        State = next;
        ForgetTurns();
    }
}

/// <param name="Number">The number of the chest in its event run, from 0.</param>
/// <param name="Kind">How valuable the chest looks: 0 for wood, 1 for silver, and gold from 2.</param>
public sealed record PipeChest(int Number, int Kind, AnimationElement Contents, RewardState State);
