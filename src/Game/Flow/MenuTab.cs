namespace CoachHop.Game.Flow;

/// <summary>The pages of the menu, from left to right.</summary>
public enum MenuTab
{
    Shop,
    Leaderboard,

    /// <summary>The street with the next vehicle.</summary>
    Play,
    Teams,
}
