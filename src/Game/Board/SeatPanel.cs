using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Board;

/// <summary>
/// Shows the game board of one vehicle, with its cells, seats and hatches as objects in the scene. The rules of the game are applied in
/// <see cref="State"/>. The object's origin is near the middle of the vehicle's floor; x goes to the right and z to the front.
/// </summary>
public sealed partial class SeatPanel : Component
{
    readonly List<SeatArea> areas = [];
    readonly List<Seat> seats = [];
    readonly List<HoleObstacle> hatches = [];

    /// <summary>How far the second door is open, from 0 to 1, if <see cref="ManuelDoorOpened"/> has set that. Otherwise null.</summary>
    float? secondDoorOpening;

    public BoardState State { get; private set; } = null!;
    public Vehicle Vehicle => State.Vehicle;

    /// <summary>The ID of the level design that is played on this board.</summary>
    public int gameId => State.Design.ID;

    public int panelNumber => Vehicle.Number;

    /// <summary>The cells, in the order of their numbers.</summary>
    public IReadOnlyList<SeatArea> seatAreaList => areas;

    /// <summary>
    /// The seats, in the order of their numbers on the board. Seats that leave the board stay in this list, but are destroyed.
    /// </summary>
    public IReadOnlyList<Seat> Seats => seats;

    public bool secondDoor => State.DoorCount > 1;

    /// <summary>Whether the extra column is open or opening.</summary>
    public bool extraArea => State.IsExpanded;

    /// <summary>How far the extra column is open, from 0 to 1.</summary>
    public float Expansion { get; private set; }

    /// <summary>How far the doors that the level uses are open, from 0 to 1.</summary>
    public float DoorOpening { get; private set; } = 1;

    /// <summary>Whether colours are also marked with symbols, for players who can't tell all colours apart.</summary>
    public bool HasSymbols => StoredPreferencesManager.HasSymbols;

    /// <summary>
    /// The decoration of the backrests. While colours have symbols, it's the same in all vehicles, because a star or a diamond could be
    /// taken for a symbol.
    /// </summary>
    public SeatTrim Trim => HasSymbols ? SeatTrim.Pad : Bodies.TrimOf(Vehicle);

    /// <summary>The part of the world that the camera shows for this vehicle.</summary>
    public VehicleView View => Vehicle.View(extraArea, secondDoor);

    /// <summary>Whether the first passenger of any line has a way to a suitable seat. Seats under ice count, too.</summary>
    public bool CheckPath() => State.CanAnybodyGo();

    /// <summary>Returns the cells on which the waiting passengers would sit down, one after another, if nothing else changed.</summary>
    public List<SeatArea> GetSittingAreasInThisMove()
    {
        Span<byte> cells = stackalloc byte[64];
        var result = new List<SeatArea>();
        var count = State.Predict(cells);
        foreach (var cell in cells[..count])
            result.Add(areas[cell]);
        return result;
    }

    /// <summary>Converts a point on the vehicle's floor to a position relative to this object.</summary>
    public static Vector3 OnFloor(Vector2 point, float height = 0) => new(point.X, height, point.Y);

    /// <summary>Converts a position in the world to the point of the vehicle's floor under it.</summary>
    public Vector2 ToFloorPoint(Vector3 place)
    {
        var local = place - Owner.Position;
        return new(local.X, local.Z);
    }
}
