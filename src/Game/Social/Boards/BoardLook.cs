using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>The look of a <see cref="BoardView"/>, and what it contains.</summary>
/// <param name="Tone">The colour of the podium.</param>
public sealed record BoardLook(Tone Tone)
{
    public const float UsualPlate = 776;

    /// <summary>Whether the podium has a chequered pattern, as for a race.</summary>
    public bool IsChequered { get; init; }

    /// <summary>Whether the first three stand on a podium. Otherwise they begin the list.</summary>
    public bool HasPodium { get; init; } = true;

    /// <summary>Whether the computer plays everyone else on the board. A note above the list then says so.</summary>
    public bool HasRivals { get; init; } = true;

    /// <summary>The icon beside the scores, which shows what they count.</summary>
    public Icon Icon { get; init; } = Icon.Trophy;

    /// <summary>
    /// Returns the prize of a place, counted from 1. Boards show it as a chest for the first three places, and as a gift for others. Null
    /// for a board without prizes.
    /// </summary>
    public Func<int, AnimationElement>? Prize { get; init; }

    /// <summary>Called to fill <see cref="BoardView.Scene"/> with the background of the board.</summary>
    public Action<SceneObject>? Backdrop { get; init; }

    /// <summary>Distance from the upper edge of a tall window to the list's plate, before the player scrolls.</summary>
    public float PlateTop { get; init; } = UsualPlate;

    /// <summary>Distance from the upper edge of a tall window to the list's plate when it has been pushed up as far as it goes.</summary>
    public float HighestPlateTop { get; init; } = 269;

    /// <summary>Height of <see cref="BoardView.Head"/>, the area above the list.</summary>
    public float Head { get; init; } = 134;

    /// <summary>Whether <see cref="BoardView.Lead"/> comes before the players in the list.</summary>
    public bool HasLead { get; init; }

    /// <summary>
    /// Height of the part at the lower edge of a tall window that stays free below the last row, for example because the menu's tabs cover
    /// it.
    /// </summary>
    public float CoveredHeight { get; init; } = MenuTabs.Height + 16;
}
