using CoachHop.Engine;

namespace CoachHop.Levels;

/// <summary>
/// Describes levels that the tool should make. Most numbers are lists: one number is an exact value, two are the least and the most, and an
/// empty list means none. The recipes are in recipes.json.
/// </summary>
public sealed record Recipe
{
    public string Name { get; init; } = "";

    /// <summary>
    /// The first and the last ID of the recipe's designs, or the only one. Each ID is also the first seed for its design.
    /// </summary>
    public int[] Ids { get; init; } = [];

    public IEnumerable<int> AllIds() => Enumerable.Range(Ids[0], Ids[^1] - Ids[0] + 1);

    /// <summary>IDs of designs that were removed because others are better. The tool doesn't make them again.</summary>
    public int[] Dropped { get; init; } = [];

    /// <summary>
    /// The level that introduces the new feature of this recipe, or 0 if nothing in it is new. The tool uses no design with this feature on
    /// an earlier level.
    /// </summary>
    public int Level { get; init; }

    /// <summary>The name of the introduction in "ObstacleSettings" that belongs to this recipe, or empty if there is none.</summary>
    public string Introduces { get; init; } = "";

    /// <summary>
    /// Whether these designs are combined into levels with several vehicles, which come one after the other and share one clock.
    /// </summary>
    public bool Staged { get; init; }

    public int[] Vehicles { get; init; } = [];
    public bool SecondDoor { get; init; }

    /// <summary>Percentage of the floor that is free. The smaller it is, the more the seats are in each other's way.</summary>
    public int[] Free { get; init; } = [25, 35];

    public int[] Colors { get; init; } = [3, 4];

    /// <summary>
    /// The <see cref="Rating.Preparation"/> that a level should have, which says how many moves players have to plan ahead. A high one is
    /// possible with few free cells, or with many colours if there is much room.
    /// </summary>
    public int Preparation { get; init; } = 2;

    /// <summary>Number of moves in the solution.</summary>
    public int[] Drops { get; init; } = [5, 7];

    /// <summary>The largest percentage of seats that the solution may leave where they are.</summary>
    public int Still { get; init; } = 70;

    /// <summary>Percentage of single seats that get a random direction. The others face the front.</summary>
    public int Turned { get; init; } = 20;

    public int[] Doubles { get; init; } = [];
    public int[] Triples { get; init; } = [];
    public int[] Fours { get; init; } = [];
    public int[] FirstClass { get; init; } = [];

    public int[] Grey { get; init; } = [];
    public int[] Locked { get; init; } = [];
    public int[] Iced { get; init; } = [];
    public int[] Rockets { get; init; } = [];
    public int[] Zippers { get; init; } = [];
    public int[] Transparent { get; init; } = [];
    public int[] Drivers { get; init; } = [];
    public int[] Elderly { get; init; } = [];
    public int[] Obstacles { get; init; } = [];
    public int[] Holes { get; init; } = [];

    /// <summary>Number of passengers whose colour stays covered until they are first in line.</summary>
    public int[] Covered { get; init; } = [];

    public static List<Recipe> ReadAll() =>
        ObjectJson.Read<List<Recipe>>(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "recipes.json")))!;
}
