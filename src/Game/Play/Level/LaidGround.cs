using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>
/// The pictures that make up the ground around a vehicle. When the level's next vehicle comes, its ground appears over the old one, which
/// then fades out.
/// </summary>
sealed class LaidGround
{
    const float Seconds = 0.6f;

    IReadOnlyList<PlacedPicture> before = [];
    double begun = double.NegativeInfinity;

    public IReadOnlyList<PlacedPicture> Pieces { get; set; } = [];

    /// <param name="time">When the ground of the next vehicle begins to appear, on the game's clock.</param>
    /// <param name="aside">How far the old ground was shifted to the left. It stays there while it fades out.</param>
    public void Renew(double time, float aside = 0)
    {
        before = [.. Pieces.Select(piece => piece with { X = piece.X - aside })];
        begun = time;
        Pieces = [];
    }

    public void Draw(Painter painter, double time, float aside = 0, bool isBlank = false)
    {
        var part = (float)(time - begun) / Seconds;
        if (part < 1)
            Draw(painter, before, Math.Min(1, 2 - 2 * part), 0, isBlank);
        Draw(painter, Pieces, Math.Clamp(2 * part, 0, 1), aside, isBlank);
    }

    static void Draw(Painter painter, IReadOnlyList<PlacedPicture> pieces, float alpha, float aside, bool isBlank)
    {
        for (var i = 0; i < pieces.Count; i++)
            if (!isBlank || !Scenery.IsRoadWriting(pieces[i].Picture))
                painter.Draw(pieces[i].Picture, pieces[i].X - aside, pieces[i].Y, alpha: alpha);
    }
}
