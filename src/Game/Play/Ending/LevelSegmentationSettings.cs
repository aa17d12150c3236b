namespace CoachHop.Game.Play;

/// <summary>Settings that give more time to players who need many tries for a level, and less time to those who need few.</summary>
public sealed class LevelSegmentationSettings
{
    public bool isActive;
    public int segmentationStartLevel = 20;
    public int segmentationInterval = 20;

    /// <summary>
    /// Percent by which the time of a level changes for each group of players, beginning with those who need the fewest tries.
    /// </summary>
    public int[] timerPercentageSegment = [-10, -5, 5, 10];
}
