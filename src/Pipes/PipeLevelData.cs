using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace CoachHop.Pipes;

/// <summary>All levels of the pipe game. A level's id is its index in the list.</summary>
public sealed class ConnectPipesLevelDesing
{
    public List<PipeLevelData> levelData = [];
}

/// <summary>
/// The design of one level. Field names are the keys of the level file. Playing a level doesn't change it: <see cref="Turned"/> returns a
/// copy with the pieces as the player has turned them.
/// </summary>
public sealed class PipeLevelData
{
    public List<PipePiece> pipes = [];

    /// <summary>
    /// Half the height of what the camera shows; see <see cref="PipeLayout.CameraSize"/>. 0 shows the board at full size.
    /// </summary>
    public float cameraSize;

    public CameraPosition camPosition;

    /// <summary>Index of the level's layout in <see cref="PipeLayout.All"/>.</summary>
    public int sceneIndex;

    /// <summary>
    /// The layout of the level's board. Throws if there is no layout with this index, which <see cref="PipeCheck"/> finds in advance.
    /// </summary>
    public PipeLayout Layout => PipeLayout.All[sceneIndex];

    /// <summary>Returns a copy of the level in which the pieces on the given cells are turned to the given facings.</summary>
    public PipeLevelData Turned(IReadOnlyDictionary<GridCell, int> facings) => new()
    {
        cameraSize = cameraSize,
        camPosition = camPosition,
        sceneIndex = sceneIndex,
        pipes = [.. pipes.Select(pipe => pipe.WithFacing(facings.GetValueOrDefault(pipe.position, pipe.desiredDirection)))],
    };
}

/// <summary>One piece of a level.</summary>
public sealed class PipePiece
{
    public GridCell position;

    [JsonConverter(typeof(StringEnumConverter))]
    public PipeType type;

    /// <summary>The name of a <see cref="PipeColor"/>. Only sources and fountains use it.</summary>
    public string color = nameof(PipeColor.Blue);

    /// <summary>The piece's facing at the start, in quarter turns clockwise.</summary>
    public int desiredDirection;

    /// <summary>Sources are numbered from 0; everything else has -1.</summary>
    public int sourceID = -1;

    public PipePiece WithFacing(int direction) =>
        new() { position = position, type = type, color = color, desiredDirection = direction & 3, sourceID = sourceID };
}

/// <summary>Column and row of a cell, counted from the lower left corner.</summary>
public record struct GridCell(int x, int y)
{
    public int x = x, y = y;
}

/// <summary>The position of a camera that looks straight down.</summary>
public record struct CameraPosition(float x, float y, float z)
{
    public float x = x, y = y, z = z;
}
