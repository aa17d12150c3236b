namespace CoachHop.Game.Economy;

/// <summary>The numbers that identify the boosters in the code and in stored keys.</summary>
public static class Booster
{
    public const int Area = 0, Jump = 1, Freeze = 3, Brush = 4;

    /// <summary>Splits a double seat. Players have no button for this booster; only testers can use it.</summary>
    public const int Split = 2;

    /// <summary>The short name of a booster, for some reports and stored keys. Other reports use <see cref="LongNameOf"/>.</summary>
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
