using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Pipes;

/// <summary>
/// The days in which the pipe game can be played. A run has up to fifteen stages, and every third one opens a chest. Turning a pipe costs a
/// move; won levels pay with them, more for every win in a row. <see cref="PipeVisit"/> plays a stage.
/// </summary>
public static partial class PipeEvent
{
    public const int MostStages = 15;

    /// <summary>Stages for one chest.</summary>
    public const int ChestStages = 3;

    static EventManager? Events => EventManager.instance;

    /// <summary>A run is open, and the player still has stages to play.</summary>
    public static bool IsRunning => IsOn && IsOpen && Stage < Stages;

    /// <summary>Until the run ends.</summary>
    public static TimeSpan Left => Begun is { } start ? Calendar.From(start).End - Now : TimeSpan.Zero;

    /// <summary>There is time for those stages as well. Once it is up, the next menu ends the run and takes its moves away.</summary>
    public static bool CanBePlayed => IsRunning && Left > TimeSpan.Zero;

    /// <summary>What the next win multiplies the moves by.</summary>
    public static int Multiplier => Settings.Multipliers[Math.Clamp(State.multiplierStage, 0, Settings.Multipliers.Count - 1)];

    /// <summary>A lost level takes the player back to the first multiplier.</summary>
    public static bool IsAtStake => IsRunning && State.multiplierStage != 0;

    /// <summary>What the next win pays.</summary>
    public static int NextMoves => CanBePlayed ? Settings.basePoint * Multiplier : 0;

    /// <summary>What wins in a row pay; the last of these stays.</summary>
    public static IReadOnlyList<int> Pays => [.. Settings.Multipliers.Select(factor => Settings.basePoint * factor)];

    /// <summary>The chests of a run in their order.</summary>
    public static IReadOnlyList<PipeChest> Chests => [.. ChestTable.rewards.Take(Stages / ChestStages).Select((chest, i) =>
        new PipeChest(i, chest.chestID, Rewards.Sum(chest.rewards), i < Stage / ChestStages ? RewardState.Taken : RewardState.Plain))];

    /// <summary>
    /// Ends a run that is over and begins the next one. Moves that come between two runs, as prizes of other events, stay for the next.
    /// </summary>
    public static void Settle()
    {
        if (!IsOn)
            return;
        // One that began ahead of now has seen a wrong clock, and ends like one that is over.
        if (Begun is { } start && !Calendar.From(start).Holds(Now))
            End();
        if (Begun == null && Calendar.Latest(Now) is var run && run.Holds(Now))
        {
            (Begun, IsUnderway) = (run.Start, true);
            Events?.FlowControlStarted();
        }
        // Progress from another computer brings its run along.
        IsOpen = Begun != null;
        // A run that was switched off goes on, with the moves that have come meanwhile.
        if (CanBePlayed && State.movesAhead > 0)
            Change(state => (state.moveRights, state.movesAhead) = (state.moveRights.Plus(state.movesAhead), 0));
    }

    /// <summary>A level is won.</summary>
    public static void Won()
    {
        if (!IsRunning)
            return;
        var moves = NextMoves;
        Change(state =>
        {
            state.moveRights = state.moveRights.Plus(moves);
            state.multiplierStage = Math.Clamp(state.multiplierStage + 1, 0, Settings.Multipliers.Count - 1);
        });
    }

    /// <summary>A level is lost for good.</summary>
    public static void Lost()
    {
        if (State.multiplierStage != 0)
            Change(state => state.multiplierStage = 0);
    }

    public static void AddMoves(int count) => Change(state =>
    {
        // A run that can't be played now could end before they are used, and would take them away.
        if (count > 0 && Begun != null && !CanBePlayed)
            state.movesAhead = state.movesAhead.Plus(count);
        else
            state.moveRights = Math.Max(0, state.moveRights.Plus(count));
    });

    /// <summary>Ends the run without a result. The next menu begins the one that is open now.</summary>
    public static void BeginAnew()
    {
        if (Begun != null)
            End();
        Settle();
    }

    /// <summary>Goes to a stage of the run, from 0.</summary>
    public static void GoTo(int stage)
    {
        Change(state => state.stage = Math.Clamp(stage, 0, Stages));
        ForgetTurns();
    }

    /// <summary>The player has solved all stages, or the time is up.</summary>
    static void Finish()
    {
        if (!IsUnderway)
            return;
        IsUnderway = false;
        Events?.FlowControlFinished();
    }

    static void End()
    {
        Finish();
        var next = new MiniGameState();
        next.moveRights = next.moveRights.Plus(State.movesAhead);
        (Begun, IsOpen, State) = (null, false, next);
        ForgetTurns();
    }
}

/// <param name="Number">From 0.</param>
/// <param name="Kind">How precious it looks, from 0.</param>
public sealed record PipeChest(int Number, int Kind, AnimationElement Contents, RewardState State);
