using CoachHop.Board;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// A toy colour in four shades: <see cref="Light"/> for lit tops, <see cref="Main"/> for the colour itself, <see cref="Side"/> for sides in
/// shade, and <see cref="Deep"/> for the darkest lines.
/// </summary>
public sealed record Tone(string Name, SKColor Light, SKColor Main, SKColor Side, SKColor Deep)
{
    public static readonly Tone Blue = new("blue", 0xFF6CC4FF, 0xFF2196FF, 0xFF1467CF, 0xFF0D479B);
    public static readonly Tone Green = new("green", 0xFF8DEB6B, 0xFF3DC63F, 0xFF22902F, 0xFF156722);
    public static readonly Tone Yellow = new("yellow", 0xFFFFEC70, 0xFFFFCB14, 0xFFDB9300, 0xFFA06500);
    public static readonly Tone Red = new("red", 0xFFFF8479, 0xFFF13B3B, 0xFFB81F33, 0xFF850F25);
    public static readonly Tone Pink = new("pink", 0xFFFFC4E4, 0xFFFF86C8, 0xFFDB4F9C, 0xFFA62E72);
    public static readonly Tone Purple = new("purple", 0xFFC79BFF, 0xFF9452EE, 0xFF6430BB, 0xFF451D8C);
    public static readonly Tone Orange = new("orange", 0xFFFFB860, 0xFFFF8412, 0xFFCC5B00, 0xFF933C00);
    public static readonly Tone Grey = new("grey", 0xFFCBD2E0, 0xFFA3ADC2, 0xFF747F98, 0xFF535D76);
    public static readonly Tone Cream = new("cream", 0xFFFFFFFF, 0xFFFFF3DF, 0xFFDDC3A2, 0xFFA98C6B);
    public static readonly Tone Navy = new("navy", 0xFF5A6CB4, 0xFF3F4F96, 0xFF2A3670, 0xFF1C2552);

    public static readonly Tone Teal = new("teal", 0xFF6BE8DA, 0xFF35CFC1, 0xFF1A9F9A, 0xFF0D6E70);

    /// <summary>A cool white. <see cref="Cream"/> is a warm one.</summary>
    public static readonly Tone Pearl = new("pearl", 0xFFFFFFFF, 0xFFF1F5FF, 0xFFB9C6E6, 0xFF8093C2);

    public static readonly Tone Steel = new("steel", 0xFFF0F4FC, 0xFFCBD5E8, 0xFF8E9CBC, 0xFF5F6D92);
    public static readonly Tone Wood = new("wood", 0xFFF6D29A, 0xFFE0AC68, 0xFFB47A3C, 0xFF835424);

    /// <summary>The colour of silver things, such as medals. Golden things are <see cref="Yellow"/>.</summary>
    public static readonly Tone Silver = new("silver", 0xFFFFFFFF, 0xFFC9D4EA, 0xFF8796BC, 0xFF56648C);
    public static readonly Tone Bronze = new("bronze", 0xFFFFC79A, 0xFFE58A4A, 0xFFB55A22, 0xFF7D380F);

    /// <summary>Clear plastic, for a seat that has no colour yet.</summary>
    public static readonly Tone Glass = new("glass", 0xFFFFFFFF, 0xFFE6EEFC, 0xFFB4C3E4, 0xFF8698C4);

    /// <summary>
    /// The passenger colours in the order of <see cref="SeatColorEnum"/>. Green, red and purple differ from the tones of buttons and icons,
    /// so that players who can't tell red from green can still tell all seven apart.
    /// </summary>
    public static readonly IReadOnlyList<Tone> Passengers =
    [
        Blue,
        new("passenger green", 0xFF83E98C, 0xFF35BF62, 0xFF1B8A47, 0xFF0F6234),
        Yellow,
        new("passenger red", 0xFFFF7B7B, 0xFFDC2236, 0xFFA5152F, 0xFF770C24),
        Pink,
        new("passenger purple", 0xFFB68CFF, 0xFF7A35D8, 0xFF5322A5, 0xFF3A157A),
        Orange
    ];

    public static readonly IReadOnlyList<Tone> All = [Blue, Green, Yellow, Red, Pink, Purple, Orange, Grey, Cream, Navy, Teal];

    Tone(string name, uint light, uint main, uint side, uint deep) : this(name, new SKColor(light), new(main), new(side), new(deep)) { }

    /// <summary>The tone of a passenger colour, and grey for any other value.</summary>
    public static Tone Of(SeatColorEnum color)
        => color is >= SeatColorEnum.Blue and <= SeatColorEnum.Orange ? Passengers[(int)color] : Grey;

    /// <summary>
    /// The colour of the water in a pipe, and grey if there is none. It's one of the passenger colours, because players who can't tell red
    /// from green can still tell those apart.
    /// </summary>
    public static Tone Of(PipeColor water) => Of(water switch
    {
        PipeColor.Blue => SeatColorEnum.Blue,
        PipeColor.Red => SeatColorEnum.Red,
        PipeColor.Green => SeatColorEnum.Green,
        PipeColor.Yellow => SeatColorEnum.Yellow,
        _ => SeatColorEnum.NONE
    });

    /// <summary>
    /// The colour for a level's difficulty: purple for a hard level, red for a very hard one, and the usual colour for others.
    /// </summary>
    public static Tone Of(LevelDifficulty difficulty, Tone usual) => difficulty switch
    {
        LevelDifficulty.Hard => Purple,
        LevelDifficulty.VeryHard => Red,
        _ => usual
    };

    /// <summary>The same colour, one shade darker.</summary>
    public Tone Shaded => new(Name + "-shaded", Main, Side, Deep, Ink.Mix(Deep, SKColors.Black, 0.3f));

    public Tone Washed(SKColor with, float share) => new($"{Name}-{with}-{share}", Ink.Mix(Light, with, share), Ink.Mix(Main, with, share),
        Ink.Mix(Side, with, share), Ink.Mix(Deep, with, share));
}
