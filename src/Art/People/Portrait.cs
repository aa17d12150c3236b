namespace CoachHop.Art;

/// <summary>A face that players and those whom the computer plays can have.</summary>
/// <param name="Name">What those are called whom the computer plays.</param>
/// <param name="Hat">Tells people with the same face apart. Only the portrait wears it.</param>
public sealed record Portrait(string Name, Look Look, Tone Clothes, Hat? Hat = null)
{
    /// <summary>The place of the first one that is there for players alone. New players have it.</summary>
    public const int Driver = 60;

    /// <summary>The player, where no other portrait was chosen.</summary>
    public static Portrait You { get; } = new("You", Look.Driver, Tone.Green);

    /// <summary>
    /// Everybody there is. Stored races and profiles hold their numbers, so nobody ever moves or leaves: new ones come at the end.
    /// </summary>
    public static IReadOnlyList<Portrait> All { get; } =
    [
        .. ((string[])[
            "Ada", "Bela", "Cem", "Dora", "Efe", "Finn", "Greta", "Hana", "Ian", "Jana", "Kofi", "Lea",
            "Musa", "Nour", "Otto", "Pia", "Raj", "Sena", "Tom", "Uma", "Vito", "Wanda", "Yuto", "Zola",
            "Alma", "Bina", "Carl", "Demi", "Emre", "Fred", "Gina", "Hyun", "Idris", "Joy", "Kwame", "Lina",
            "Moses", "Noor", "Oskar", "Paula", "Ravi", "Selin", "Theo", "Usha", "Vadim", "Willow", "Yong", "Zuri",
            "Anouk", "Benta", "Chris", "Dilara", "Emil", "Fritz", "Gwen", "Hilal", "Isaac", "Juna", "Kenan", "Lotte",
        ]).Select((name, number) => new Portrait(name, Look.All[number % 24], Tone.Passengers[(number + number / 24 * 2) % 7], HatOf(number))),
        You,
    ];

    /// <summary>The numbers of those whom the computer plays, in a new order.</summary>
    public static int[] Shuffled(Random random)
    {
        var all = Enumerable.Range(0, Driver).ToArray();
        random.Shuffle(all);
        return all;
    }

    /// <summary>The one with a stored number; the first of all for a number that nobody has.</summary>
    public static Portrait Of(int number) => All[(uint)number < All.Count ? number : 0];

    static Hat? HatOf(int number) => (number / 24, number % 2) switch
    {
        (0, _) => null,
        (1, 0) => Art.Hat.Straw,
        (1, _) => Art.Hat.Top,
        _ => Art.Hat.Party
    };
}
