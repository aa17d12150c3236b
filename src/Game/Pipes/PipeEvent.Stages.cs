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
            if (Assets.PipeStages.LevelAt(Stage) is not { } id || Assets.PipeLevels.levelData.ElementAtOrDefault(id) is not { } level
                || PipeCheck.Reasons(level).Any())
            {
                Log.Error($"Stage {Stage + 1} of the pipe game has no level that can be played.");
                return null;
            }
            var turned = new Dictionary<GridCell, int>();
            foreach (var piece in Stored.GetRecord<SaveData>(TurnsKey).savedLevels.Find(it => it.levelId == id)?.pipeDirections ?? [])
                turned[piece.position] = piece.currentDirection;
            return (id, level.Turned(turned));
        }
    }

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
