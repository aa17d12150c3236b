using SkiaSharp;

namespace CoachHop.Art;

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
    Afro,
    Spiky,

    /// <summary>A scarf that covers the hair. <see cref="Look.HairColor"/> is the colour of the scarf.</summary>
    Scarf,
}

/// <summary>The appearance of a person, apart from the clothes.</summary>
public sealed record Look(string Name, SKColor Skin, SKColor HairColor, Hair Hair, bool HasGlasses = false, bool HasBeard = false)
{
    static readonly SKColor pale = new(0xFFFFD9BF), fair = new(0xFFF8C39A), tan = new(0xFFD9985F), brown = new(0xFFA8683C),
        dark = new(0xFF7A4A2C);

    static readonly SKColor black = new(0xFF2C2430), chestnut = new(0xFF6B4026), ginger = new(0xFFC75F2B), blond = new(0xFFF0BE57),
        silver = new(0xFFC0C6DA), plum = new(0xFF6A2F55), linen = new(0xFFEADFD0);

    /// <summary>The looks of all ordinary passengers. Portraits refer to them by their indexes in this list.</summary>
    public static IReadOnlyList<Look> All { get; } =
    [
        new("Ada", fair, chestnut, Hair.Short),
        new("Bea", dark, black, Hair.Long),
        new("Cem", pale, blond, Hair.Parted),
        new("Dora", tan, ginger, Hair.Bun),
        new("Efe", brown, black, Hair.Curly),
        new("Finn", fair, ginger, Hair.Short, HasBeard: true),
        new("Gül", pale, chestnut, Hair.Bob),
        new("Hana", tan, black, Hair.Tails),
        new("Ian", dark, black, Hair.Short, HasGlasses: true),
        new("Jana", pale, blond, Hair.Long),
        new("Kofi", brown, black, Hair.Bald, HasBeard: true),
        new("Lea", fair, black, Hair.Bob, HasGlasses: true),
        new("Musa", dark, black, Hair.Afro),
        new("Nour", tan, linen, Hair.Scarf),
        new("Otto", pale, ginger, Hair.Spiky),
        new("Pia", fair, blond, Hair.Bun),
        new("Raj", brown, black, Hair.Parted, HasGlasses: true, HasBeard: true),
        new("Sena", pale, ginger, Hair.Tails),
        new("Tom", fair, blond, Hair.Curly, HasGlasses: true),
        new("Uma", brown, chestnut, Hair.Long, HasGlasses: true),
        new("Vito", fair, black, Hair.Bald, HasGlasses: true),
        new("Wanda", tan, chestnut, Hair.Afro),
        new("Yuto", fair, black, Hair.Spiky),
        new("Zola", dark, plum, Hair.Bob),
    ];

    /// <summary>Step sizes for going through the list of looks. Each of them leads to all looks before one is repeated.</summary>
    static readonly int[] stepSizes = [5, 7, 11, 13, 17, 19];

    public static readonly Look Driver = new("driver", tan, chestnut, Hair.Cap);
    public static readonly Look Elderly = new("elderly", pale, silver, Hair.Bun, HasGlasses: true);

    /// <summary>
    /// The look of a passenger, by place in the level's line. The order changes from level to level, and no look is repeated before all
    /// others have been used.
    /// </summary>
    public static Look ForPassenger(int level, int place)
    {
        var stepSize = stepSizes[level % stepSizes.Length];
        return All[(place * stepSize + level * 5) % All.Count];
    }

    /// <summary>
    /// The look of somebody in a crowd. Consecutive numbers give different looks, and the same number always gives the same one.
    /// </summary>
    public static Look Of(int number) => All[(int)((uint)number * 5 % (uint)All.Count)];
}
