using Newtonsoft.Json;

namespace CoachHop.Game.Board;

/// <summary>
/// One vehicle as content/vehicles.json describes it. <see cref="Floor"/> is the floor plan seen from above, front row first:
/// <c>.</c> a cell, <c>1</c> and <c>2</c> the cells inside the doors, <c>+</c> a cell that the expander opens, <c>-</c> one of its
/// column that stays shut, <c>#</c> a cell closed for good, <c>|</c> a wall between two cells. Spaces only line up the picture.
/// </summary>
public sealed record VehicleData
{
    [JsonProperty(Required = Required.Always)]
    public string Kind { get; init; } = "";

    [JsonProperty(Required = Required.Always)]
    public string[] Floor { get; init; } = [];

    /// <summary>Length of the body in front of the first row and behind the last one.</summary>
    public float Nose { get; init; } = 1.4f;

    public float Tail { get; init; } = 0.5f;

    /// <summary>What the camera shows, and what it shows once the expander is open.</summary>
    public VehicleView View { get; init; }

    public VehicleView ExpandedView { get; init; }
}

/// <summary>The point of the vehicle's floor at the middle of the screen, and half the height of the picture.</summary>
public readonly record struct VehicleView(float X, float Z, float Size);
