using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

/// <summary>
/// A closed hatch over some cells of a vehicle. It shows how many passengers of which colours still have to sit down before it opens and
/// the seats under it come up.
/// </summary>
public sealed class HoleObstacle : Component
{
    /// <summary>
    /// Seconds that a spark takes to fly from a passenger to a counter of the hatch. When the hatch opens, its last spark arrives before
    /// the counters vanish.
    /// </summary>
    const double FlightSeconds = 0.45;

    /// <summary>The cells under the hatch.</summary>
    readonly List<int> cells = [];

    HatchLook look = null!;

    public SeatPanel Panel { get; internal set; } = null!;

    /// <summary>The hatch's index among all hatches of the board.</summary>
    public int Number { get; internal set; }

    HoleObstacleData Design => Panel.State.Design.holeObstacles[Number];

    /// <summary>
    /// Sends a spark from a passenger who has sat down to the hatch's counter for that passenger's colour. The counter then shows how many
    /// passengers are still missing.
    /// </summary>
    internal void CountPassenger(int passenger, int left)
    {
        var color = Panel.State.ColorOf(passenger);
        var spark = new SceneObject("Spark", Panel.Owner);
        spark.Add<Image>(image =>
        {
            image.Picture = Pieces.Spark(SeatLook.ToneOf(color));
            image.DrawLayer = 3;
        });
        spark.Position = CustomerControl.instance?.Passenger(passenger)?.Owner.Position ?? Owner.Position;
        spark.JumpTo(look.CounterPosition(color), 1.2f, 1, FlightSeconds).Ease(Ease.InOutSine).OnEnd(() =>
        {
            spark.Destroy();
            look.ShowCount(color, left);
            SoundManager.instance?.ButtonClick();
        });
    }

    internal void ShowCounts()
    {
        foreach (var (color, _) in look.Counts)
            look.ShowCount(color, Panel.State.Hatches[Number].Counts[color]);
    }

    internal void Open()
    {
        Manager.instance?.ForgetUndo();
        var times = Panel.State.Times;
        look.HideCounters(times.HatchWait);
        look.OpenLid(times.HatchWait, times.HatchOpen + times.SeatsWait);

        var rise = times.HatchWait + times.HatchOpen + times.SeatsWait;
        // A seat that covers several cells is in this list once for each of them.
        var seatOfEachCell = cells.Select(cell => Panel.seatAreaList[cell].activeSeat).OfType<Seat>().ToList();
        var lastSeatDelay = seatOfEachCell.Count * times.SeatStagger;
        var floorDelay = (seatOfEachCell.Count + 1) * times.SeatStagger;
        var end = rise + Math.Max(lastSeatDelay + times.SeatRise, floorDelay + times.FloorClose);
        look.CloseFloor(rise + floorDelay, times.FloorClose);
        foreach (var luggage in Luggage)
            Raise(luggage.Owner, rise, end, () => luggage.IsEnabled = true);
        foreach (var (i, seat) in seatOfEachCell.Distinct().Index())
            Raise(seat.Owner, rise + (i + 1) * times.SeatStagger, end, seat.RiseFromHatch, () => seat.Bounce());
        Tween.Call(end + times.SeatSettle / 2, Smoke, this);
    }

    /// <summary>Makes smoke puff out from under the seats that have come up through the hatch.</summary>
    void Smoke()
    {
        foreach (var cell in cells)
            if (Panel.seatAreaList[cell] is { activeSeat: not null } area)
                Burst.Puff(Panel.Owner, area.Owner.LocalPosition, 7, 0.9f, isOnFloor: true);
    }

    IEnumerable<Image> Luggage => cells.Select(cell => Panel.seatAreaList[cell].Luggage).OfType<Image>();

    /// <summary>
    /// Raises a seat or luggage out of the open hatch. The object hovers until the floor has closed under it, and then settles.
    /// </summary>
    void Raise(SceneObject it, double delay, double settleAt, Action appear, Action? land = null)
    {
        var times = Panel.State.Times;
        Tween.Call(delay, Appear, it);
        it.ScaleTo(1.04f, times.SeatRise).Delay(delay).Ease(Ease.OutBack);
        it.MoveLocalYTo(0.6f, times.SeatRise).Delay(delay).Ease(Ease.OutBack);
        it.ScaleTo(1, times.SeatSettle / 2).Delay(settleAt);
        it.MoveLocalYTo(0, times.SeatSettle / 2).Delay(settleAt).Ease(Ease.InQuad).OnEnd(Land);

        void Appear()
        {
            appear();
            it.LocalScale = new(0.4f);
            it.LocalPosition = it.LocalPosition with { Y = -0.4f };
        }

        void Land()
        {
            land?.Invoke();
            SoundManager.instance?.ButtonClick();
        }
    }

    protected override void OnCreate()
    {
        var vehicle = Panel.Vehicle;
        foreach (var cell in Design.affectedSeatAreaNumbers)
            if (cell >= 0 && cell < vehicle.CellCount)
                cells.Add(cell);
            else
                Log.Warning($"SeatArea with number {cell} not found!");
        foreach (var luggage in Luggage)
            luggage.IsEnabled = false;
        var (left, right) = (cells.Max(vehicle.Column), cells.Min(vehicle.Column));
        var (front, back) = (cells.Min(vehicle.Row), cells.Max(vehicle.Row));
        Owner.LocalPosition = SeatPanel.OnFloor(vehicle.Centre(vehicle.CellAt(left, front)));
        look = Owner.Add<HatchLook>(it =>
        {
            it.Columns = left - right + 1;
            it.Rows = back - front + 1;
            it.Panel = Panel;
            it.Counts = [.. Design.blockSettings.colorCounts.Where(color => color.count > 0)
                .Select(color => (color.colorIndex, color.count))];
        });
    }
}
