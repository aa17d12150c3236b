namespace CoachHop.Game.Play;

/// <summary>More or less time for players who win less or more often.</summary>
public sealed class LevelSegmentationSettings
{
    public bool isActive;
    public int segmentationStartLevel = 20;
    public int segmentationInterval = 20;

    /// <summary>What each group of players gets, in percent of the level's time.</summary>
    public int[] timerPercentageSegment = [-10, -5, 5, 10];
}
