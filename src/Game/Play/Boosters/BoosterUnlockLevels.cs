namespace CoachHop.Game.Play;

/// <summary>The player's levels at which the boosters are introduced. None of them introduces anything else.</summary>
public sealed class BoosterUnlockLevels
{
    public int freeze = 5;
    public int jump = 9;
    public int area = 17;
    public int brush = 25;
}
