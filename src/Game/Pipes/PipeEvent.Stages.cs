using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>What playing a stage changes, each step in one frame.</summary>
partial class PipeEvent
{
    const string TurnsKey = "PipeDirectionSave";

    /// <summary>The level of the present stage as the player has left it, with its id, or none when it's missing.</summary>
    internal static (int Id, PipeLevelData Level)? Level
    {
        get
        {
            // What was begun keeps its level, whichever set is played by now.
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

    /// <summary>A level by its id, unless it's missing or can't be built.</summary>
    internal static PipeLevelData? LevelOf(int id) =>
        Assets.PipeLevels.levelData.ElementAtOrDefault(id) is { } level && !PipeCheck.Reasons(level).Any() ? level : null;

    /// <summary>Pays for a quarter turn and keeps how all pieces face now.</summary>
    internal static void Turned(int level, PipeState board)
    {
        AddMoves(-1);
        Stored.SetRecord(TurnsKey, new SaveData
        {
            savedLevels =
            [
                new()
                {
                    levelId = level,
                    pipeDirections = [.. board.Facings().Select(it => new PipeDirectionData { position = it.Key, currentDirection = it.Value })],
                },
            ],
        });
    }

    /// <summary>The present stage is solved.</summary>
    /// <param name="turns">The player's turns in this visit, for the report.</param>
    /// <returns>The chest that it has opened.</returns>
    internal static PipeChest? Solved(int turns)
    {
        Events?.FlowControlStageCompleted(Stage, turns);
        GoTo(Stage + 1);
        MissionManager.Reach(MissionID.FlowControlStage, Stage);
        var chest = Stage % ChestStages == 0 ? Chests.ElementAtOrDefault(Stage / ChestStages - 1) : null;
        if (chest != null)
        {
            Rewards.Grant(chest.Contents, "FlowControl");
            // Moves have arrived where they are needed.
            var brought = Rewards.Sum([chest.Contents]);
            brought.flowControlTurn = 0;
            BroughtRewards.Add(brought);
            Events?.FlowControlChestEarned(chest.Number);
        }
        if (Stage == Stages)
            Finish();
        return chest;
    }

    static void ForgetTurns() => Stored.Delete(TurnsKey);
}
