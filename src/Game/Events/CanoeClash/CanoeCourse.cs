using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// Where everything lies on the river of a race, in a window of any shape. The canoes start above the shelf at the lower edge and finish
/// under the bridge. Places are those of drawings: from the middle of the window, y down.
/// </summary>
readonly record struct CanoeCourse(Vector2 Window, int Goal)
{
    public const int Lanes = 5;

    /// <summary>What the land keeps at least on each side.</summary>
    const float Land = 96;

    /// <summary>The visible part of the shelf with the crews' names.</summary>
    public const float Shelf = 306;

    /// <summary>From the upper edge of the window to the middle of the bridge.</summary>
    public const float BridgeDepth = 356;

    public static CanoeCourse Of(World world, int goal) => new(world.View.Size, goal);

    /// <summary>From the middle of the river to each bank.</summary>
    public float Half => Math.Clamp(Window.X / 2 - Land, 400, 640);

    public float Lane => Half * 2 / Lanes;

    /// <summary>Of the canoes.</summary>
    public float Size => Math.Min(Lane / 176, 1.3f);

    public float Bridge => BridgeDepth - Window.Y / 2;

    /// <summary>The rows of spectators along a bank: nothing grows there.</summary>
    public SKRect Stand => new(Half, Bridge + 130, Half + 400, Bridge + 950);

    public SKRect Seen => new(-Window.X / 2, -Window.Y / 2, Window.X / 2, Window.Y / 2);

    /// <summary>Where the bows of those who have arrived lie, so that their crews are seen above the bridge.</summary>
    float Rest => Bridge - 172 - Art.Canoes.Bow * Size;

    /// <summary>From one buoy to the next.</summary>
    public float Leg => BowAt(0) - BowAt(1);

    /// <summary>The bows lie here after so many wins. Those who have arrived rest beyond the bridge.</summary>
    public float BowAt(float wins)
    {
        var (start, line) = (Window.Y / 2 - Shelf - 340 * Size, Bridge + Art.Finish.Front + 44);
        return wins <= Goal ? start + (line - start) * wins / Goal : line + (Rest - line) * (wins - Goal);
    }

    public float LaneX(int lane) => (lane - (Lanes - 1) / 2f) * Lane;
}
