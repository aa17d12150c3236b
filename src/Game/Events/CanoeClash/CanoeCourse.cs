using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// Computes where everything is on the river of a race, in a window of any shape. The canoes start above the shelf at the lower edge and
/// finish at the bridge. Positions are measured from the middle of the window, and Y grows downwards.
/// </summary>
readonly record struct CanoeCourse(Vector2 Window, int Goal)
{
    public const int Lanes = 5;

    /// <summary>Width of the land on each side of the river. Wide windows show more of it, and very narrow ones less.</summary>
    const float Land = 96;

    /// <summary>Visible height of the shelf with the names of the crews.</summary>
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

    /// <summary>The area of the spectators on the right bank. Nothing grows there, nor in the same area on the left.</summary>
    public SKRect Stand => new(Half, Bridge + 130, Half + 400, Bridge + 950);

    public SKRect Seen => new(-Window.X / 2, -Window.Y / 2, Window.X / 2, Window.Y / 2);

    /// <summary>The position of the bow of a canoe that has arrived. It is so far beyond the bridge that the crew isn't hidden.</summary>
    float Rest => Bridge - 172 - Art.Canoes.Bow * Size;

    /// <summary>Distance from one buoy to the next.</summary>
    public float Leg => BowAt(0) - BowAt(1);

    /// <summary>
    /// Returns where the bow of a canoe is after this many wins. Canoes that have arrived count as one win beyond <see cref="Goal"/> and
    /// rest behind the bridge.
    /// </summary>
    public float BowAt(float wins)
    {
        var (start, line) = (Window.Y / 2 - Shelf - 340 * Size, Bridge + Art.Finish.Front + 44);
        return wins <= Goal ? start + (line - start) * wins / Goal : line + (Rest - line) * (wins - Goal);
    }

    public float LaneX(int lane) => (lane - (Lanes - 1) / 2f) * Lane;
}
