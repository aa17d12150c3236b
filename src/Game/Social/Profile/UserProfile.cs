using CoachHop.Art;

namespace CoachHop.Game.Social;

/// <summary>
/// The player's name, portrait, frames and badges, as they are stored. Saved progress contains this record, so its fields must keep their
/// names.
/// </summary>
public sealed class UserProfile
{
    public const int NoBadge = -1;

    public string userName = "";

    /// <summary>The number of the portrait.</summary>
    public int ppID = Portrait.FirstForPlayers;

    public int frameID, badgeID = NoBadge;

    /// <summary>Whether the player has chosen the name.</summary>
    public bool userNameChanged;

    public List<int> unlockedFrames = [0], unlockedBadges = [0];
}
