namespace CoachHop.Art;

/// <summary>A portrait that players can choose. Most are also used for rivals that are played by the computer.</summary>
/// <param name="Name">The name of a rival with this portrait.</param>
/// <param name="Hat">A hat that tells portraits with the same look apart. Only the portrait shows it, not the person in a scene.</param>
public sealed record Portrait(string Name, Look Look, Tone Clothes, Hat? Hat = null)
{
    /// <summary>Index of the first portrait that only players can have, not rivals. New players begin with it.</summary>
    public const int FirstForPlayers = 60;

    /// <summary>The portrait of players who haven't chosen another one.</summary>
    public static Portrait You { get; } = new("You", Look.Driver, Tone.Green);

    /// <summary>
    /// All portraits. Stored races and profiles contain their indexes, so no portrait may be moved or removed, and new ones must be added
    /// at the end.
    /// </summary>
    public static IReadOnlyList<Portrait> All { get; } =
    [
        .. ((string[])[
            "Ada", "Bela", "Cem", "Dora", "Efe", "Finn", "Greta", "Hana", "Ian", "Jana", "Kofi", "Lea",
            "Musa", "Nour", "Otto", "Pia", "Raj", "Sena", "Tom", "Uma", "Vito", "Wanda", "Yuto", "Zola",
            "Alma", "Bina", "Carl", "Demi", "Emre", "Fred", "Gina", "Hyun", "Idris", "Joy", "Kwame", "Lina",
            "Moses", "Noor", "Oskar", "Paula", "Ravi", "Selin", "Theo", "Usha", "Vadim", "Willow", "Yong", "Zuri",
            "Anouk", "Benta", "Chris", "Dilara", "Emil", "Fritz", "Gwen", "Hilal", "Isaac", "Juna", "Kenan", "Lotte",
        ]).Select(Make),
        You,
    ];

    /// <summary>Returns the indexes of all portraits for rivals, in random order.</summary>
    public static int[] Shuffled(Random random)
    {
        var all = Enumerable.Range(0, FirstForPlayers).ToArray();
        random.Shuffle(all);
        return all;
    }

    /// <summary>Returns the portrait with a stored index, or the first one if no portrait has that index.</summary>
    public static Portrait Of(int number) => All[(uint)number < All.Count ? number : 0];

    static Portrait Make(string name, int number)
    {
        var clothes = Tone.Passengers[(number + number / 24 * 2) % 7];
        return new(name, Look.All[number % 24], clothes, HatOf(number));
    }

    static Hat? HatOf(int number) => (number / 24, number % 2) switch
    {
        (0, _) => null,
        (1, 0) => Art.Hat.Straw,
        (1, _) => Art.Hat.Top,
        _ => Art.Hat.Party
    };
}
