using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// Computes where everything is in the scene of a canoe race, for a window of any shape. The canoes start above the panel at the lower edge
/// and finish at the bridge. Positions are measured from the middle of the window, and Y grows downwards.
/// </summary>
readonly record struct CanoeCourse(Vector2 WindowSize, int Goal)
{
    public const int LaneCount = 5;

    /// <summary>Width of the land on each side of the river. Wide windows show more of it, and very narrow ones less.</summary>
    const float BankWidth = 96;

    /// <summary>Visible height of the panel at the lower edge, which shows the names of the crews.</summary>
    public const float ShelfHeight = 306;

    /// <summary>Distance from the upper edge of the window to the middle of the bridge.</summary>
    public const float BridgeDistance = 356;

    public static CanoeCourse Of(World world, int goal) => new(world.View.Size, goal);

    /// <summary>Distance from the middle of the river to each bank.</summary>
    public float HalfWidth => Math.Clamp(WindowSize.X / 2 - BankWidth, 400, 640);

    public float LaneWidth => HalfWidth * 2 / LaneCount;

    public float CanoeScale => Math.Min(LaneWidth / 176, 1.3f);

    public float BridgeY => BridgeDistance - WindowSize.Y / 2;

    /// <summary>The area of the spectators on the right bank. No plants grow there, nor in the same area on the left bank.</summary>
    public SKRect SpectatorArea => new(HalfWidth, BridgeY + 130, HalfWidth + 400, BridgeY + 950);

    public SKRect VisibleArea => new(-WindowSize.X / 2, -WindowSize.Y / 2, WindowSize.X / 2, WindowSize.Y / 2);

    /// <summary>
    /// Y position of the bow of a canoe that has finished. It is so far beyond the bridge that the bridge doesn't hide the crew.
    /// </summary>
    float RestY => BridgeY - 172 - Art.Canoes.HalfLength * CanoeScale;

    public float BuoySpacing => BowAt(0) - BowAt(1);

    /// <summary>
    /// Returns the Y position of a canoe's bow after this many won levels. A canoe that has finished counts as having one win more than
    /// <see cref="Goal"/>, and rests behind the bridge.
    /// </summary>
    public float BowAt(float wins)
    {
        var start = WindowSize.Y / 2 - ShelfHeight - 340 * CanoeScale;
        var line = BridgeY + Art.Finish.FrontDistance + 44;
        return wins <= Goal ? start + (line - start) * wins / Goal : line + (RestY - line) * (wins - Goal);
    }

    public float LaneX(int lane) => (lane - (LaneCount - 1) / 2f) * LaneWidth;
}
