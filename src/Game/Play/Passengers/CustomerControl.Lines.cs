using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>The lines at the doors.</summary>
partial class CustomerControl
{
    /// <summary>From one to the next, and how much further that is behind the head.</summary>
    const float Spacing = 0.64f, HeadRoom = 0.42f;

    /// <summary>From the last one who is seen to the middle of the plate that counts the others, in places.</summary>
    internal const float ToCount = 0.2f;

    /// <summary>When the head of each line left, while those behind him are still moving up.</summary>
    readonly double[] leftAt = [double.NaN, double.NaN];

    /// <summary>How far door 1's line still is from this vehicle's door.</summary>
    Vector2 drift;

    /// <summary>How many places everybody still has to hop to his own when a level begins.</summary>
    float toCome;

    (float, Vector2, float) arrangedFor;

    /// <summary>How far everybody stands out of the line: nobody's head may cover the sign on another's chest.</summary>
    static float Aside => StoredPreferencesManager.HasSigns ? 0.28f : 0.16f;

    /// <summary>How many of a line are too far back to be seen.</summary>
    public int HiddenCount(int door) =>
        panel != null && door < panel.State.DoorCount ? Math.Max(0, panel.State.Waiting(door) - SeenCount(door)) : 0;

    /// <summary>A place in a line, in the vehicle's coordinates: 0 is the head.</summary>
    public Vector2 Slot(int door, float place) => Slot(panel!, door, place) + (door == 0 ? drift : default);

    /// <summary>A place in a line at a vehicle.</summary>
    public static Vector2 Slot(SeatPanel panel, int door, float place)
    {
        var vehicle = panel.Vehicle;
        var inside = vehicle.Centre(vehicle.Doors[door]);
        var step = (float)panel.State.Times.DoorStep;
        var x = door == 0 ? inside.X + step : inside.X - step - panel.Expansion * Vehicle.Pitch;
        return new(x, inside.Y - place * Spacing - Math.Min(1, place) * HeadRoom);
    }

    /// <summary>How far somebody stands beside the middle of his line, so that more of him can be seen.</summary>
    public static float Stagger(int number, float place) => (number % 2 == 0 ? Aside : -Aside) * Math.Min(1, place);

    /// <summary>How many of a line there is room to see.</summary>
    public int SeenCount(int door)
    {
        var view = panel!.View;
        var shelf = view.Z - view.Size * (1 - BoosterButtonControl.ShelfTop / (View.Height / 2));
        return Math.Max(3, (int)((Slot(door, 0).Y - HeadRoom - LineCount.Reach - shelf) / Spacing - ToCount));
    }

    /// <summary>How far to the right of the window's middle the count of door 1's line begins.</summary>
    internal float CountEdge
    {
        get
        {
            var view = panel!.View;
            return (Slot(0, SeenCount(0) + ToCount).X - LineCount.Side - view.X) * View.Height / (2 * view.Size);
        }
    }

    /// <summary>The next passenger has reached the head of his line.</summary>
    internal void MovedUp(in BoardEvent arrived) => Call(customers[arrived.Passenger]);

    /// <summary>He is the next to go, and shows his colour, also where he stands first from the start.</summary>
    static void Call(Customer head)
    {
        head.IsNext = true;
        head.UnlockCustomer();
    }

    /// <summary>They hop into line from behind.</summary>
    internal void ComeIn(float places) => toCome = places;

    /// <summary>Everybody takes his place; a line that stood at another vehicle's door walks over.</summary>
    void LineUp(SeatPanel to)
    {
        var from = panel != null && panel != to ? Slot(0, 0) : (Vector2?)null;
        (panel, drift) = (to, default);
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
            if (Head(door) is { } head)
                Call(head);
        }
    }

    void MoveUp(in BoardEvent left) => leftAt[left.Door] = left.Time;

    void FollowLines(double time)
    {
        var isShifting = arrangedFor != (panel!.Expansion, drift, toCome);
        arrangedFor = (panel.Expansion, drift, toCome);
        for (var door = 0; door < panel.State.DoorCount; door++)
        {
            if (double.IsNaN(leftAt[door]) && !isShifting)
                continue;
            var behind = double.IsNaN(leftAt[door]) ? 0 : 1 - (time - leftAt[door]) / panel.State.Times.MoveUp;
            if (behind <= 0)
                leftAt[door] = double.NaN;
            Arrange(door, Math.Max(toCome, (float)behind));
        }
    }

    /// <summary>Puts everybody of a line into his place, or so far behind it while the line is moving up.</summary>
    void Arrange(int door, float behind)
    {
        var (head, waiting, seen) = (panel!.State.Head(door), panel.State.Waiting(door), SeenCount(door));
        for (var i = 0; i < waiting; i++)
        {
            var customer = customers[head + i];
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
