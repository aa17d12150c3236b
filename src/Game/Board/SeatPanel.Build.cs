using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Board;

partial class SeatPanel
{
    IReadOnlyList<CustomerF> line = [];

    /// <summary>Builds the board of a vehicle. No passenger sets off before the first call of <see cref="Advance"/>.</summary>
    /// <param name="line">The passengers who wait at door 1, including those for the vehicles that follow in this level.</param>
    public void CreateScene(Vehicle vehicle, LevelDesign design, IReadOnlyList<CustomerF> line)
    {
        this.line = line;
        State = new(vehicle, design, ReadTimes(), line)
        {
            Events = new(), UsesOldPathFinding = RemoteManager.instance?.OldPathFinding() ?? false,
        };
        Owner.Add<VehicleLook>(look => look.Panel = this);
        for (var cell = 0; cell < vehicle.CellCount; cell++)
        {
            var area = new SceneObject($"Cell {cell}", Owner) { LocalPosition = OnFloor(vehicle.Centre(cell)) };
            areas.Add(area.Add<SeatArea>(it => (it.Panel, it.seatNumber) = (this, cell)));
        }
        for (var seat = 0; seat < State.SeatCount; seat++)
            Furnish(AddSeat(seat));
        foreach (var obstacle in design.obstacleList)
        {
            var area = areas[obstacle.seatAreaNumber];
            area.Luggage = new SceneObject("Luggage", area.Owner).Add<Image>();
            area.Luggage.Picture = Floors.Obstacle(obstacle.obstackleNumber);
        }
        foreach (var tile in design.coloredGridDatas)
            areas[tile.seatNumber].Owner.Add<Image>(look =>
            {
                look.Picture = Floors.Tile(SeatLook.ToneOf(tile.colorIndex - 1), HasSymbols);
                look.DrawLayer = -3;
            });
        foreach (var cell in design.BlockedCells)
            areas[cell].Owner.Add<Image>(look => (look.Picture, look.DrawLayer) = (Plans.Blocked, -3));
        for (var hole = 0; hole < design.holeObstacles.Count; hole++)
            AddHatch(hole);
    }

    /// <summary>Returns what the level design says about the passenger with this number on the board.</summary>
    internal CustomerF EntryOf(int passenger) =>
        passenger < line.Count ? line[passenger] : State.Design.customerSiralistesi2[passenger - line.Count];

    static BoardTimes ReadTimes() => RemoteManager.instance is { } remote
        ? BoardTimes.Default with { HasFixedWalkTime = remote.SpeedCalculate(), WalkTimeFactor = remote.MoveTime() }
        : BoardTimes.Default;

    /// <summary>Gives a seat the base and the armrest that the design names for it. Double seats and seats for four get neither.</summary>
    void Furnish(Seat seat)
    {
        if (seat.doubleSeat || seat.fourSeater)
            return;
        var design = State.Design;
        var cell = seat.seatNumber;
        var armrest = design.seatLeftArmList.Contains(cell) ? Armrest.Left
            : design.seatRightArmList.Contains(cell) ? Armrest.Right
            : Armrest.None;
        seat.SeatAltControl(design.seatAltList.Contains(cell));
        seat.SeatArmControl(armrest);
    }

    Seat AddSeat(int number)
    {
        var seat = new SceneObject($"Seat {number}", Owner).Add<Seat>(it => (it.Panel, it.Number) = (this, number));
        seats.Add(seat);
        return seat;
    }

    void AddHatch(int number)
    {
        var hatch = new SceneObject($"Hatch {number}", Owner);
        hatches.Add(hatch.Add<HoleObstacle>(it => (it.Panel, it.Number) = (this, number)));
    }
}
