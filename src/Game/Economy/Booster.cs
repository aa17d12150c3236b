namespace CoachHop.Game.Economy;

/// <summary>The numbers under which boosters are stored, sold and used.</summary>
public static class Booster
{
    public const int Area = 0, Jump = 1, Freeze = 3, Brush = 4;

    /// <summary>Its effect is there, but no button uses it.</summary>
    public const int Split = 2;
}
