using SkiaSharp;

namespace CoachHop.Game.Art;

public enum Hair
{
    Short,
    Parted,
    Bob,
    Long,
    Bun,
    Curly,
    Tails,
    Bald,
    Cap,
}

/// <summary>What makes one person differ from the next, apart from the colour of the clothes.</summary>
public sealed record Look(string Name, SKColor Skin, SKColor HairColor, Hair Hair, bool Glasses = false, bool Beard = false)
{
    static readonly SKColor pale = new(0xFFFFD9BF), fair = new(0xFFF8C39A), tan = new(0xFFD9985F), brown = new(0xFFA8683C),
        dark = new(0xFF7A4A2C);

    static readonly SKColor black = new(0xFF2C2430), chestnut = new(0xFF6B4026), ginger = new(0xFFC75F2B), blond = new(0xFFF0BE57),
        silver = new(0xFFC0C6DA);

    static readonly Look[] crowd =
    [
        new("Ada", fair, chestnut, Hair.Short),
        new("Bea", dark, black, Hair.Long),
        new("Cem", pale, blond, Hair.Parted),
        new("Dora", tan, ginger, Hair.Bun),
        new("Efe", brown, black, Hair.Curly),
        new("Finn", fair, ginger, Hair.Short, Beard: true),
        new("Gül", pale, chestnut, Hair.Bob),
        new("Hana", tan, black, Hair.Tails),
        new("Ian", dark, black, Hair.Short, Glasses: true),
        new("Jana", pale, blond, Hair.Long),
        new("Kofi", brown, black, Hair.Bald, Beard: true),
        new("Lea", fair, black, Hair.Bob, Glasses: true),
    ];

    public static readonly Look Driver = new("driver", tan, chestnut, Hair.Cap);
    public static readonly Look Elderly = new("elderly", pale, silver, Hair.Bun, Glasses: true);

    /// <summary>Looks for a crowd: neighbours in a queue differ, and the same number always looks the same.</summary>
    public static Look Of(int number) => crowd[(int)((uint)number * 5 % (uint)crowd.Length)];
}
