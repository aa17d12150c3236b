using Newtonsoft.Json;

namespace CoachHop.Board;

/// <summary>
/// One vehicle as content/vehicles.json describes it. <see cref="Floor"/> is the floor plan seen from above, front row first: <c>.</c> is a
/// cell, <c>1</c> and <c>2</c> are the cells inside the doors, <c>+</c> is a cell that the expander opens, <c>-</c> is a cell of the same
/// column that stays closed, <c>#</c> is a cell that is always closed, and <c>|</c> is a wall between two cells. Spaces only align the
/// rows.
/// </summary>
public sealed record VehicleData
{
    [JsonProperty(Required = Required.Always)]
    public string Kind { get; init; } = "";

    [JsonProperty(Required = Required.Always)]
    public string[] Floor { get; init; } = [];

    /// <summary>Length of the vehicle's body in front of the first row.</summary>
    public float Nose { get; init; } = 1.4f;

    /// <summary>Length of the vehicle's body behind the last row.</summary>
    public float Tail { get; init; } = 0.5f;

    /// <summary>The area that the camera shows while the expander is closed.</summary>
    public VehicleView View { get; init; }

    /// <summary>The area that the camera shows once the expander has been opened.</summary>
    public VehicleView ExpandedView { get; init; }
}

/// <summary>
/// The area that the camera shows: the point of the vehicle's floor at the middle of the screen, and half the height of the visible area.
/// </summary>
public readonly record struct VehicleView(float X, float Z, float Size);
