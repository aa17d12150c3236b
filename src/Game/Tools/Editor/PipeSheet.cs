using CoachHop.Engine;
using CoachHop.Pipes;

namespace CoachHop.Game.Tools;

/// <summary>A level of the pipe game that is being edited, with its number.</summary>
public sealed class PipeSheet
{
    /// <summary>The index of the level among all levels of the pipe game. A new level comes after the last one.</summary>
    public int id;

    public PipeLevelData level = new();

    public static PipeSheet Empty(int id, int layout)
    {
        var place = PipeLayout.All[layout];
        return new() { id = id, level = new() { sceneIndex = layout, cameraSize = place.CameraSize, camPosition = place.Camera } };
    }

    public static PipeSheet Of(int id, PipeLevelData level) =>
        new() { id = id, level = RecordJson.Read<PipeLevelData>(RecordJson.Write(level))! };

    public PipePiece? PieceOn(GridCell cell) => level.pipes.Find(piece => piece.position == cell);

    /// <summary>Puts a piece on a cell, in place of the one that was there.</summary>
    public void Put(GridCell cell, PipeType kind, int facing, PipeColor color)
    {
        Remove(cell);
        level.pipes.Add(new()
        {
            position = cell, type = kind, desiredDirection = facing, color = color.ToString(),
            sourceID = kind == PipeType.Start ? FindFreeSourceId() : -1,
        });
    }

    int FindFreeSourceId()
    {
        var id = 0;
        while (level.pipes.Exists(piece => piece.sourceID == id))
            id++;
        return id;
    }

    public void Remove(GridCell cell) => level.pipes.RemoveAll(piece => piece.position == cell);

    public void Turn(GridCell cell)
    {
        if (PieceOn(cell) is { } piece)
            piece.desiredDirection = (piece.desiredDirection + 1) & 3;
    }

    /// <summary>The fountains that can't get any water, because there is no source of their colour.</summary>
    public IEnumerable<PipePiece> Unfed => level.pipes.Where(end => end.type == PipeType.End
        && !level.pipes.Exists(source => source.type == PipeType.Start && source.color == end.color));
}
