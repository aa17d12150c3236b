using System.Numerics;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// The lines at the doors.
partial class CustomerControl
{
    /// <summary>The distance from one passenger in a line to the next, in units of the floor.</summary>
    const float Spacing = 0.64f;

    /// <summary>The additional distance between the first passenger of a line and the second.</summary>
    const float ExtraFirstSpacing = 0.42f;

    /// <summary>
    /// Distance from the first passenger who is too far back to be seen to the plate that shows how many such passengers there are. 1 is
    /// the distance between two places in the line.
    /// </summary>
    internal const float CountDistance = 0.2f;

    /// <summary>When the first passenger of each line left, in the board's time, or NaN if the line isn't moving up.</summary>
    readonly double[] leftAt = [double.NaN, double.NaN];

    /// <summary>The offset of the line at door 1 from its place, while the line walks over from the previous vehicle's door.</summary>
    Vector2 drift;

    /// <summary>How many places the passengers still have to hop forwards to their own place in the line when a level begins.</summary>
    float placesBehind;

    (float, Vector2, float) arrangedFor;

    /// <summary>
    /// How far the passengers behind the first one stand to the left or right of the line's middle. With colour symbols it's further, since
    /// no head may cover the symbol on another passenger's chest.
    /// </summary>
    static float Aside => StoredPreferencesManager.HasSymbols ? 0.28f : 0.16f;

    /// <summary>How many passengers of a line are too far back to be seen.</summary>
    public int HiddenCount(int door) =>
        panel != null && door < panel.State.DoorCount ? Math.Max(0, panel.State.WaitingCount(door) - SeenCount(door)) : 0;

    /// <summary>The position of a place in a line, in the vehicle's coordinates. Place 0 is the first.</summary>
    public Vector2 Slot(int door, float place) => Slot(panel!, door, place) + (door == 0 ? drift : default);

    /// <summary>The position of a place in a line at the given vehicle.</summary>
    public static Vector2 Slot(SeatPanel panel, int door, float place)
    {
        var vehicle = panel.Vehicle;
        var inside = vehicle.Centre(vehicle.Doors[door]);
        var step = (float)panel.State.Times.DoorDistance;
        var x = door == 0 ? inside.X + step : inside.X - step - panel.Expansion * Vehicle.Pitch;
        return new(x, inside.Y - place * Spacing - Math.Min(1, place) * ExtraFirstSpacing);
    }

    /// <summary>
    /// How far a passenger stands to the right of the line's middle. Negative means to the left. Passengers alternate between both sides,
    /// so that more of each one can be seen.
    /// </summary>
    public static float Stagger(int number, float place) => (number % 2 == 0 ? Aside : -Aside) * Math.Min(1, place);

    /// <summary>Returns how many passengers of a line the window has room for, but at least 3.</summary>
    public int SeenCount(int door)
    {
        var view = panel!.View;
        var shelf = view.Z - view.Size * (1 - BoosterButtonControl.ShelfTop / (View.Height / 2));
        var room = Slot(door, 0).Y - ExtraFirstSpacing - LineCount.ReachBelow - shelf;
        return Math.Max(3, (int)(room / Spacing - CountDistance));
    }

    /// <summary>
    /// The left edge of the plate that shows how many passengers at door 1 are out of sight, in canvas units from the window's middle.
    /// </summary>
    internal float CountEdge
    {
        get
        {
            var view = panel!.View;
            var edge = Slot(0, SeenCount(0) + CountDistance).X - LineCount.LeftReach;
            return (edge - view.X) * View.Height / (2 * view.Size);
        }
    }

    /// <summary>Makes the passenger who has moved up to the first place of a line the next to go.</summary>
    internal void FinishMovingUp(in BoardEvent arrived) => MakeNext(customers[arrived.Passenger]);

    /// <summary>Makes the first passenger of a line the next to go, and shows their colour if it was hidden.</summary>
    static void MakeNext(Customer head)
    {
        head.IsNext = true;
        head.UnlockCustomer();
    }

    /// <summary>
    /// Shows the waiting passengers this many places further back than their own, because they are still hopping into line.
    /// </summary>
    internal void ShiftBack(float places) => placesBehind = places;

    /// <summary>Puts all waiting passengers into their places. A line that stood at the previous vehicle's door walks over.</summary>
    void LineUp(SeatPanel to)
    {
        var from = panel != null && panel != to ? Slot(0, 0) : (Vector2?)null;
        panel = to;
        drift = default;
        if (from is { } start)
        {
            var way = start - Slot(0, 0);
            new Tween(this, 0.8, null, part => drift = way * (1 - part)).Ease(Ease.InOutSine);
            drift = way;
        }
        for (var door = 0; door < to.State.DoorCount; door++)
        {
            leftAt[door] = double.NaN;
            Arrange(door, 0);
            if (FirstInLine(door) is { } head)
                MakeNext(head);
        }
    }

    void BeginMovingUp(in BoardEvent left) => leftAt[left.Door] = left.Time;

    void MoveLines(double time)
    {
        var now = (panel!.Expansion, drift, placesBehind);
        var isShifting = now != arrangedFor;
        arrangedFor = now;
        for (var door = 0; door < panel.State.DoorCount; door++)
        {
            var isMovingUp = !double.IsNaN(leftAt[door]);
            if (!isMovingUp && !isShifting)
                continue;
            var behind = isMovingUp ? 1 - (time - leftAt[door]) / panel.State.Times.MoveUp : 0;
            if (behind <= 0)
                leftAt[door] = double.NaN;
            Arrange(door, Math.Max(placesBehind, (float)behind));
        }
    }

    /// <summary>Puts the passengers of a line into their places, or further behind while the line is moving up.</summary>
    void Arrange(int door, float behind)
    {
        var first = panel!.State.FirstInLine(door);
        var waiting = panel.State.WaitingCount(door);
        var seen = SeenCount(door);
        for (var i = 0; i < waiting; i++)
        {
            var customer = customers[first + i];
            customer.IsOutOfSight = i >= seen;
            if (i > seen && behind > 0)
                break;
            var place = i + behind;
            var at = Slot(door, place);
            at.X += Stagger(customer.Number, place);
            customer.Owner.LocalPosition = SeatPanel.OnFloor(at, 0.14f * MathF.Abs(MathF.Sin(behind * MathF.PI)));
        }
    }
}
