using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// Computes where everything is in the scene of a canoe race, for a window of any shape. The canoes start above the panel at the lower edge
/// and finish at the bridge. Positions are measured from the middle of the window, and Y grows downwards.
/// </summary>
readonly record struct CanoeCourse(Vector2 Window, int Goal)
{
    public const int Lanes = 5;

    /// <summary>Width of the land on each side of the river. Wide windows show more of it, and very narrow ones less.</summary>
    const float Land = 96;

    /// <summary>Visible height of the panel at the lower edge, which shows the names of the crews.</summary>
    public const float Shelf = 306;

    /// <summary>Distance from the upper edge of the window to the middle of the bridge.</summary>
    public const float BridgeDepth = 356;

    public static CanoeCourse Of(World world, int goal) => new(world.View.Size, goal);

    /// <summary>Distance from the middle of the river to each bank.</summary>
    public float Half => Math.Clamp(Window.X / 2 - Land, 400, 640);

    public float Lane => Half * 2 / Lanes;

    /// <summary>Scale of the canoes.</summary>
    public float Size => Math.Min(Lane / 176, 1.3f);

    public float Bridge => BridgeDepth - Window.Y / 2;

    /// <summary>The area of the spectators on the right bank. No plants grow there, nor in the same area on the left bank.</summary>
    public SKRect Stand => new(Half, Bridge + 130, Half + 400, Bridge + 950);

    public SKRect Seen => new(-Window.X / 2, -Window.Y / 2, Window.X / 2, Window.Y / 2);

    /// <summary>
    /// Y position of the bow of a canoe that has finished. It is so far beyond the bridge that the bridge doesn't hide the crew.
    /// </summary>
    float Rest => Bridge - 172 - Art.Canoes.Bow * Size;

    /// <summary>Distance from one buoy to the next.</summary>
    public float Leg => BowAt(0) - BowAt(1);

    /// <summary>
    /// Returns the Y position of a canoe's bow after this many won levels. A canoe that has finished counts as having one win more than
    /// <see cref="Goal"/>, and rests behind the bridge.
    /// </summary>
    public float BowAt(float wins)
    {
        var (start, line) = (Window.Y / 2 - Shelf - 340 * Size, Bridge + Art.Finish.Front + 44);
        return wins <= Goal ? start + (line - start) * wins / Goal : line + (Rest - line) * (wins - Goal);
    }

    public float LaneX(int lane) => (lane - (Lanes - 1) / 2f) * Lane;
}
