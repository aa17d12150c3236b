namespace CoachHop.Game.Flow;

/// <summary>The pages of the menu, from left to right.</summary>
public enum MenuTab
{
    Shop,
    Leaderboard,

    /// <summary>The street where the next vehicle waits, with the Play button.</summary>
    Play,
    Teams,
}
