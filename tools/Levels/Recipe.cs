using CoachHop.Engine;

namespace CoachHop.Levels;

/// <summary>
/// What a new level is made of. A number is a list of one exact value or of the least and the most, and nothing for none.
/// The recipes stand in recipes.json.
/// </summary>
public sealed record Recipe
{
    public string Name { get; init; } = "";

    /// <summary>The first and the last ID of its designs. The ID is also the seed.</summary>
    public int[] Ids { get; init; } = [];

    /// <summary>Designs that were made and taken out again, since others do their work better. Nothing is made in their place.</summary>
    public int[] Dropped { get; init; } = [];

    /// <summary>The level that introduces what is new in this recipe, or 0. Before it nothing of the kind is played.</summary>
    public int Level { get; init; }

    /// <summary>The member of the "ObstacleSettings" that opens the introduction, where there is one.</summary>
    public string Introduces { get; init; } = "";

    /// <summary>Its designs are played in groups of <see cref="Tables.Convoy"/>, one vehicle after the other against one clock.</summary>
    public bool Staged { get; init; }

    public int[] Vehicles { get; init; } = [];
    public bool SecondDoor { get; init; }

    /// <summary>Percentage of the floor on which nothing stands. The fewer, the more the seats are in each other's way.</summary>
    public int[] Free { get; init; } = [25, 35];

    public int[] Colors { get; init; } = [3, 4];

    /// <summary>
    /// See <see cref="Rating.Preparation"/>. Few free cells make much of it possible, and so do many colours where there is much room.
    /// </summary>
    public int Preparation { get; init; } = 2;

    /// <summary>Length of the solution.</summary>
    public int[] Drops { get; init; } = [5, 7];

    /// <summary>The largest percentage of seats that may stay where they are in the solution.</summary>
    public int Still { get; init; } = 70;

    /// <summary>Percentage of seats that don't look to the front.</summary>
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

    /// <summary>Passengers whose colour stays covered until they head the line.</summary>
    public int[] Covered { get; init; } = [];

    public static List<Recipe> ReadAll() =>
        ObjectJson.Read<List<Recipe>>(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "recipes.json")))!;
}
