namespace CoachHop.Game.Economy;

/// <summary>The numbers under which boosters are stored, sold and used.</summary>
public static class Booster
{
    public const int Area = 0, Jump = 1, Freeze = 3, Brush = 4;

    /// <summary>Its effect is there, but no button uses it.</summary>
    public const int Split = 2;

    /// <summary>The name in reports of a booster by itself. With "Booster_" before it, it stands in those of coins and purchases.</summary>
    public static string NameOf(int slot) => slot switch
    {
        Area => "Area",
        Jump => "Jump",
        Split => "Split",
        Freeze => "Freeze",
        Brush => "Brush",
        _ => "Unknown"
    };

    public static string LongNameOf(int slot) => "Booster_" + NameOf(slot);
}
