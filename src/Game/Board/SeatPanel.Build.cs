using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Board;

partial class SeatPanel
{
    IReadOnlyList<CustomerF> line = [];

    /// <summary>Builds the board. Nobody sets off before the first <see cref="Advance"/>.</summary>
    /// <param name="line">The line at door 1, which is longer than the design's when other vehicles follow.</param>
    public void CreateScene(Vehicle vehicle, LevelDesign design, IReadOnlyList<CustomerF> line)
    {
        this.line = line;
        State = new(vehicle, design, Times(), line)
        {
            Events = new(), OldPathFinding = RemoteManager.instance?.OldPathFinding() ?? false,
        };
        Owner.Add<VehicleLook>(look => look.Panel = this);
        for (var cell = 0; cell < vehicle.Count; cell++)
        {
            var area = new SceneObject($"Cell {cell}", Owner) { LocalPosition = OnFloor(vehicle.Centre(cell)) };
            areas.Add(area.Add<SeatArea>(it => (it.Panel, it.seatNumber) = (this, cell)));
        }
        for (var seat = 0; seat < State.SeatCount; seat++)
            AddSeat(seat).SeatArmControl(ArmrestOf(State.Seat(seat)));
        foreach (var obstacle in design.obstacleList)
            areas[obstacle.seatAreaNumber].Owner.Add<Image>(look => look.Picture = Floors.Obstacle(obstacle.obstackleNumber));
        foreach (var tile in design.coloredGridDatas)
            areas[tile.seatNumber].Owner.Add<Image>(look =>
                (look.Picture, look.DrawLayer) = (Floors.Tile(SeatLook.ToneOf(tile.colorIndex - 1), HasSigns), -3));
        for (var hole = 0; hole < design.holeObstacles.Count; hole++)
            AddHole(hole);
    }

    /// <summary>What the designs say of a waiting passenger, by his number on the board.</summary>
    internal CustomerF EntryOf(int passenger) =>
        passenger < line.Count ? line[passenger] : State.Design.customerSiralistesi2[passenger - line.Count];

    static BoardTimes Times() => RemoteManager.instance is { } remote
        ? BoardTimes.Default with { EvenWalks = remote.SpeedCalculate(), WalkTime = remote.MoveTime() }
        : BoardTimes.Default;

    Armrest ArmrestOf(in BoardSeat seat) => seat.Shape is SeatShape.Double or SeatShape.Four ? Armrest.None
        : State.Design.seatLeftArmList.Contains(seat.Cell) ? Armrest.Left
        : State.Design.seatRightArmList.Contains(seat.Cell) ? Armrest.Right : Armrest.None;

    Seat AddSeat(int number)
    {
        var seat = new SceneObject($"Seat {number}", Owner).Add<Seat>(it => (it.Panel, it.Number) = (this, number));
        seats.Add(seat);
        return seat;
    }

    void AddHole(int number)
    {
        var hatch = new SceneObject($"Hatch {number}", Owner);
        holes.Add(hatch.Add<HoleObstacle>(it => (it.Panel, it.Number) = (this, number)));
    }
}
