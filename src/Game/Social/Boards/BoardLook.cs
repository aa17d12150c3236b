using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>What tells one board from another. Heights are counted from the upper edge of the window.</summary>
/// <param name="Tone">The colour of its podium.</param>
public sealed record BoardLook(Tone Tone)
{
    public const float UsualPlate = 776;

    /// <summary>The podium belongs to a race.</summary>
    public bool IsChequered { get; init; }

    /// <summary>Whether the first three stand on a podium. Otherwise they begin the list.</summary>
    public bool HasPodium { get; init; } = true;

    /// <summary>Whether the computer plays all others, which the list then says.</summary>
    public bool HasRivals { get; init; } = true;

    /// <summary>What the scores count.</summary>
    public Icon Sign { get; init; } = Icon.Trophy;

    /// <summary>What a place wins, from 1: a chest for the first three, a gift for others.</summary>
    public Func<int, AnimationElement>? Prize { get; init; }

    /// <summary>Puts what stands behind the podium into <see cref="BoardView.Scene"/>.</summary>
    public Action<SceneObject>? Backdrop { get; init; }

    /// <summary>Where the list's plate begins, and how far up it can be pushed.</summary>
    public float Plate { get; init; } = UsualPlate;

    /// <inheritdoc cref="Plate"/>
    public float Highest { get; init; } = 269;

    /// <summary>Room on the plate above the list, for <see cref="BoardView.Head"/>.</summary>
    public float Head { get; init; } = 134;

    /// <summary>Something else comes first on the plate: <see cref="BoardView.Lead"/>.</summary>
    public bool HasLead { get; init; }

    /// <summary>What something else covers at the lower edge of the window.</summary>
    public float CoveredHeight { get; init; } = MenuTabs.Height + 16;
}
