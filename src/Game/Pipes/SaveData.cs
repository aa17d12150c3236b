using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>How the player has left the pieces of the stage in work.</summary>
public sealed class SaveData
{
    public List<SavedPipeDirection> savedLevels = [];
}

public sealed class SavedPipeDirection
{
    public int levelId;
    public List<PipeDirectionData> pipeDirections = [];
}

public sealed class PipeDirectionData
{
    public GridCell position;
    public int currentDirection;
}
