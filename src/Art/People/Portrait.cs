namespace CoachHop.Art;

/// <summary>Somebody with a face and a name, whom the computer plays.</summary>
public sealed record Portrait(string Name, Look Look, Tone Clothes)
{
    /// <summary>
    /// Everybody there is. Stored races hold their numbers, so nobody ever moves or leaves: new ones come at the end.
    /// </summary>
    public static IReadOnlyList<Portrait> All { get; } =
    [
        .. ((string[])[
            "Ada", "Bela", "Cem", "Dora", "Efe", "Finn", "Greta", "Hana", "Ian", "Jana", "Kofi", "Lea",
            "Musa", "Nour", "Otto", "Pia", "Raj", "Sena", "Tom", "Uma", "Vito", "Wanda", "Yuto", "Zola",
            "Alma", "Bina", "Carl", "Demi", "Emre", "Fred", "Gina", "Hyun", "Idris", "Joy", "Kwame", "Lina",
            "Moses", "Noor", "Oskar", "Paula", "Ravi", "Selin", "Theo", "Usha", "Vadim", "Willow", "Yong", "Zuri",
            "Anouk", "Benta", "Chris", "Dilara", "Emil", "Fritz", "Gwen", "Hilal", "Isaac", "Juna", "Kenan", "Lotte",
        ]).Select((name, number) => new Portrait(name, Look.All[number % 24], Tone.Passengers[(number + number / 24 * 2) % 7])),
    ];

    /// <summary>The player, who has no name or face of their own yet.</summary>
    public static Portrait You { get; } = new("You", Look.Driver, Tone.Green);

    /// <summary>The one with a stored number, whatever it is.</summary>
    public static Portrait Of(int number) => All[(int)((uint)number % (uint)All.Count)];
}
