using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>How the pieces face in the stage that the player has begun.</summary>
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
