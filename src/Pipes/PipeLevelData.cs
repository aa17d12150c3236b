using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace CoachHop.Pipes;

/// <summary>All levels of the pipe game. A level's place in the list is its id.</summary>
public sealed class ConnectPipesLevelDesing
{
    public List<PipeLevelData> levelData = [];
}

/// <summary>
/// Everything that is fixed about one level. Field names are the keys of the level file. Nothing in it changes while it is played:
/// what the player has turned is laid over it with <see cref="Turned"/>.
/// </summary>
public sealed class PipeLevelData
{
    public List<PipePiece> pipes = [];

    /// <summary>How much the picture shows; see <see cref="PipeLayout"/>.</summary>
    public float cameraSize;

    public CameraPlace camPosition;

    /// <summary>On which of the layouts the pieces stand.</summary>
    public int sceneIndex;

    /// <summary>The layout that the level names. Only a level without <see cref="PipeCheck.Reasons"/> has one for sure.</summary>
    public PipeLayout Layout => PipeLayout.All[sceneIndex];

    /// <summary>The same level with other facings for the pieces on some of its cells.</summary>
    public PipeLevelData Turned(IReadOnlyDictionary<GridCell, int> facings) => new()
    {
        cameraSize = cameraSize,
        camPosition = camPosition,
        sceneIndex = sceneIndex,
        pipes = [.. pipes.Select(pipe => pipe.Facing(facings.GetValueOrDefault(pipe.position, pipe.desiredDirection)))],
    };
}

/// <summary>One piece of a level.</summary>
public sealed class PipePiece
{
    public GridCell position;

    [JsonConverter(typeof(StringEnumConverter))]
    public PipeType type;

    /// <summary>The name of a <see cref="PipeColor"/>. It counts for sources and ends alone.</summary>
    public string color = nameof(PipeColor.Blue);

    /// <summary>How the piece stands at first, in quarter turns clockwise.</summary>
    public int desiredDirection;

    /// <summary>Sources are numbered from 0; everything else has -1.</summary>
    public int sourceID = -1;

    public PipePiece Facing(int direction) =>
        new() { position = position, type = type, color = color, desiredDirection = direction & 3, sourceID = sourceID };
}

/// <summary>Column and row of a cell, counted from the lower left corner.</summary>
public record struct GridCell(int x, int y)
{
    public int x = x, y = y;
}

/// <summary>Where a camera stands that looks straight down.</summary>
public record struct CameraPlace(float x, float y, float z)
{
    public float x = x, y = y, z = z;
}
