using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Board;

/// <summary>
/// The board of one vehicle in the scene: its cells, seats and hatches as objects. They show <see cref="State"/>, where the truth is.
/// The object's origin is the middle of the vehicle's floor; x goes to the right and z to the front.
/// </summary>
public sealed partial class SeatPanel : Component
{
    readonly List<SeatArea> areas = [];
    readonly List<Seat> seats = [];
    readonly List<HoleObstacle> holes = [];

    /// <summary>How far the second door is shown open, where that doesn't follow the level.</summary>
    float? secondDoorOpening;

    public BoardState State { get; private set; } = null!;
    public Vehicle Vehicle => State.Vehicle;

    /// <summary>The design that is played on it.</summary>
    public int gameId => State.Design.ID;

    public int panelNumber => Vehicle.Number;

    /// <summary>The cells by their numbers.</summary>
    public IReadOnlyList<SeatArea> seatAreaList => areas;

    /// <summary>The seats by their numbers on the board. Those that have left the board are no longer alive.</summary>
    public IReadOnlyList<Seat> Seats => seats;

    public bool secondDoor => State.DoorCount > 1;

    /// <summary>The expander has been opened, or is about to open.</summary>
    public bool extraArea => State.Expanded;

    /// <summary>How far the expander is open, from 0 to 1.</summary>
    public float Expansion { get; private set; }

    /// <summary>How far the door is open, from 0 to 1.</summary>
    public float DoorOpening { get; private set; } = 1;

    /// <summary>Whether colours carry signs, for players who can't tell all of them apart.</summary>
    public bool HasSigns => StoredPreferencesManager.HasSigns;

    /// <summary>What lies on the backrests. A star or a diamond would be taken for a sign, so beside those all are ordinary.</summary>
    public SeatTrim Trim => HasSigns ? SeatTrim.Pad : Bodies.TrimOf(Vehicle);

    /// <summary>What the camera shows of this vehicle.</summary>
    public VehicleView View => Vehicle.View(extraArea, secondDoor);

    /// <summary>Whether the head of any line could go somewhere now.</summary>
    public bool CheckPath() => State.CanSomebodyGo();

    /// <summary>The cells that the waiting passengers would take one after another if nothing else changed.</summary>
    public List<SeatArea> GetSittingAreasInThisMove()
    {
        Span<byte> cells = stackalloc byte[64];
        var result = new List<SeatArea>();
        foreach (var cell in cells[..State.Predict(cells)])
            result.Add(areas[cell]);
        return result;
    }

    /// <summary>A point of the vehicle's floor as a place below this object.</summary>
    public static Vector3 OnFloor(Vector2 point, float height = 0) => new(point.X, height, point.Y);

    /// <summary>The point of the vehicle's floor under a place of the world.</summary>
    public Vector2 FloorAt(Vector3 place)
    {
        var local = place - Owner.Position;
        return new(local.X, local.Z);
    }
}
