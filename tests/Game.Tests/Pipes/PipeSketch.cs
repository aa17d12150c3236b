using CoachHop.Pipes;

namespace CoachHop.Game.Tests.Pipes;

/// <summary>
/// Reads levels of the pipe game from text, with two characters for each cell. Pipes look like themselves. "B>" is a blue source that is
/// open to the right, and "r^" a red fountain that is open at the top.
/// </summary>
static class PipeSketch
{
    const string Pipes = "│─│─└┌┐┘....┴├┬┤", Openings = "^>v<", Colors = "BRGY";

    public static PipeLevelData Read(int layout, params string[] rows)
    {
        var level = new PipeLevelData { sceneIndex = layout };
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x * 2 < rows[y].Length; x++)
                if (Piece(rows[y][x * 2], rows[y][x * 2 + 1]) is { } piece)
                {
                    piece.position = new(x, rows.Length - 1 - y);
                    piece.sourceID = piece.type == PipeType.Start ? level.pipes.Count(it => it.type == PipeType.Start) : -1;
                    level.pipes.Add(piece);
                }
        return level;
    }

    static PipePiece? Piece(char sign, char opening)
    {
        if (sign is ' ' or '.')
            return null;
        if (Pipes.IndexOf(sign) is >= 0 and var pipe)
            return new() { type = (PipeType)(pipe / 4), desiredDirection = pipe % 4 };
        return new()
        {
            type = char.IsUpper(sign) ? PipeType.Start : PipeType.End,
            desiredDirection = Openings.IndexOf(opening),
            color = ((PipeColor)(Colors.IndexOf(char.ToUpperInvariant(sign)) + 1)).ToString()
        };
    }
}
