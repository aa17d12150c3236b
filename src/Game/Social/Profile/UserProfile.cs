using CoachHop.Art;

namespace CoachHop.Game.Social;

/// <summary>What is stored of the player's looks, under names that saved progress knows too.</summary>
public sealed class UserProfile
{
    public const int NoBadge = -1;

    public string userName = "";

    /// <summary>The number of the portrait.</summary>
    public int ppID = Portrait.Driver;

    public int frameID, badgeID = NoBadge;

    /// <summary>The player has chosen the name.</summary>
    public bool userNameChanged;

    public List<int> unlockedFrames = [0], unlockedBadges = [0];
}
