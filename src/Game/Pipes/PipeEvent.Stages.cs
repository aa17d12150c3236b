using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

// The level of each stage, and what changes when the player plays it. Changes that belong together are made in the same frame, so that they
// are stored together.
partial class PipeEvent
{
    const string TurnsKey = "PipeDirectionSave";

    /// <summary>
    /// The id and the design of the current stage's level. The pieces face as the player has left them. Null if no level can be played.
    /// </summary>
    internal static (int Id, PipeLevelData Level)? Level
    {
        get
        {
            // A stage that the player has begun keeps its level, even if the settings name another one by now.
            var begun = Stored.GetRecord<SaveData>(TurnsKey).savedLevels.Find(it => LevelOf(it.levelId) != null);
            var id = begun?.levelId ?? Assets.PipeStages.LevelAt(Stage) ?? -1;
            if (LevelOf(id) == null)
            {
                Log.Warning($"The pipe game's settings name no level that can be played at stage {Stage + 1}, so the first set holds.");
                id = Stage;
            }
            if (LevelOf(id) is not { } level)
            {
                Log.Error($"The pipe game has no level for stage {Stage + 1}.");
                return null;
            }
            var turned = new Dictionary<GridCell, int>();
            foreach (var piece in begun?.pipeDirections ?? [])
                turned[piece.position] = piece.currentDirection;
            return (id, level.Turned(turned));
        }
    }

    /// <summary>Returns a level by its id, or null if it's missing or <see cref="PipeCheck"/> finds a fault in it.</summary>
    internal static PipeLevelData? LevelOf(int id) =>
        Assets.PipeLevels.levelData.ElementAtOrDefault(id) is { } level && !PipeCheck.FindFaults(level).Any() ? level : null;

    /// <summary>Takes a move for a quarter turn, and stores how all pieces face now.</summary>
    internal static void RecordTurn(int level, PipeState board)
    {
        AddMoves(-1);
        var directions = board.Facings().Select(it => new PipeDirectionData { position = it.Key, currentDirection = it.Value });
        var begun = new SavedPipeDirection { levelId = level, pipeDirections = [.. directions] };
        Stored.SetRecord(TurnsKey, new SaveData { savedLevels = [begun] });
    }

    /// <summary>Ends the current stage, which the player has solved. If this opens a chest, the player gets its prizes.</summary>
    /// <param name="turns">Quarter turns that the player has made since opening the stage, for the report.</param>
    /// <returns>The chest that the stage has opened, or null.</returns>
    internal static PipeChest? CompleteStage(int turns)
    {
        Events?.FlowControlStageCompleted(Stage, turns);
        GoTo(Stage + 1);
        MissionManager.RaiseProgress(MissionID.FlowControlStage, Stage);
        var chest = Stage % StagesPerChest == 0 ? Chests.ElementAtOrDefault(Stage / StagesPerChest - 1) : null;
        if (chest != null)
        {
            Rewards.Grant(chest.Contents, "FlowControl");
            // The chest's prizes fly to their counters later, in the menu. Moves for the pipe game don't, because the player uses them
            // here.
            var brought = Rewards.Sum([chest.Contents]);
            brought.flowControlTurn = 0;
            PendingRewards.Add(brought);
            Events?.FlowControlChestEarned(chest.Number);
        }
        if (Stage == StageCount)
            ReportEnd();
        return chest;
    }

    static void ForgetTurns() => Stored.Delete(TurnsKey);
}
