using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>Describes how a leaderboard looks, and which parts it has.</summary>
/// <param name="Tone">The colour of the podium.</param>
public sealed record BoardLook(Tone Tone)
{
    public const float DefaultPlateTop = 776;

    /// <summary>Whether the podium has a chequered pattern, as for a race.</summary>
    public bool IsChequered { get; init; }

    /// <summary>Whether the best three players stand on a podium. Otherwise they are the first rows of the list.</summary>
    public bool HasPodium { get; init; } = true;

    /// <summary>Whether a note above the list says that the computer plays everyone else on the leaderboard.</summary>
    public bool ShowsRivalsNote { get; init; } = true;

    /// <summary>The icon beside the scores, which shows what they count.</summary>
    public Icon Icon { get; init; } = Icon.Trophy;

    /// <summary>
    /// Returns the prize for a place, counted from 1. The leaderboard shows it as a chest for the first three places, and as a gift for
    /// others. Null for a leaderboard without prizes.
    /// </summary>
    public Func<int, AnimationElement>? Prize { get; init; }

    /// <summary>Called to fill <see cref="BoardView.Scene"/>, the scene behind the leaderboard.</summary>
    public Action<SceneObject>? AddBackdrop { get; init; }

    /// <summary>Distance from the upper edge of a tall window to the plate behind the list, before the player scrolls.</summary>
    public float PlateTop { get; init; } = DefaultPlateTop;

    /// <summary>
    /// Distance from the upper edge of a tall window to the plate behind the list, when the player has scrolled it up as far as it goes.
    /// </summary>
    public float HighestPlateTop { get; init; } = 269;

    public float HeaderHeight { get; init; } = 134;

    /// <summary>
    /// Whether <see cref="BoardView.ResultArea"/>, the area for the player's result in a contest, comes before the first row of the list.
    /// </summary>
    public bool HasResultArea { get; init; }

    /// <summary>
    /// Height of the part at the lower edge of a tall window that stays free below the last row, for example because the menu's tabs cover
    /// it.
    /// </summary>
    public float CoveredHeight { get; init; } = MenuTabs.Height + 16;
}
