namespace CoachHop.Game.Play;

/// <summary>
/// The levels at which boosters are introduced. Such a level should introduce nothing else, so that the player learns one thing at a time.
/// </summary>
public sealed class BoosterUnlockLevels
{
    public int freeze = 5;
    public int jump = 9;
    public int area = 17;
    public int brush = 25;
}
