using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Tools;

/// <summary>
/// Shows the lines of passengers in the level editor. They look as in the game, but can be scrolled, and the chosen passenger steps out of
/// the line.
/// </summary>
sealed class EditorLines : Drawable
{
    /// <summary>
    /// `StepOut`: How far the chosen passenger steps out of the line. `Reach`: How far from a line, or from a passenger in it, a tap still
    /// counts.
    /// </summary>
    const float StepOut = 0.42f, Reach = 0.62f;

    readonly List<Customer>[] lines = [[], []];
    readonly float[] scrolled = new float[2];
    readonly (int Hidden, Picture? Number)[] counts = new (int, Picture?)[2];
    Blueprint level = null!;
    SeatPanel panel = null!;
    (int Door, int Passenger) chosen = (-1, -1);

    /// <summary>
    /// The lowest z coordinate of the floor that is in sight. Below it, there is a panel of the editor or the edge of the window.
    /// </summary>
    public float VisibleBottom { get; set; }

    int DoorCount => level.Design.secondDoor ? 2 : 1;

    public void Show(Blueprint level, SeatPanel panel, int door, int passenger)
    {
        this.level = level;
        this.panel = panel;
        chosen = (door, passenger);
        for (var i = 0; i < 2; i++)
        {
            var wanted = i < DoorCount ? level.Line(i) : [];
            if (lines[i].Count == wanted.Count && lines[i].Zip(wanted).All(pair => Matches(pair.First, pair.Second)))
                continue;
            foreach (var passed in lines[i])
                passed.Owner.Destroy();
            lines[i] = [.. wanted.Select((entry, place) => Make(entry, i, place))];
        }
        Arrange();
    }

    /// <summary>
    /// Finds the line of passengers at a point of the floor, and the passenger who stands there. Returns the index of the line's door and
    /// the passenger's place in the line. Each is -1 if there is none.
    /// </summary>
    public (int Door, int Passenger) At(Vector2 point)
    {
        for (var door = 0; door < DoorCount; door++)
        {
            var head = CustomerControl.Slot(panel, door, 0);
            if (Math.Abs(point.X - head.X) > Reach || point.Y > head.Y + Reach)
                continue;
            // The next passenger in the line covers the lower part of a figure, so its visible part is a little above its position.
            float DistanceTo(int place) => Math.Abs(PositionOf(door, place).Y + 0.1f - point.Y);
            var inSight = Enumerable.Range(0, lines[door].Count)
                .Where(place => !lines[door][place].IsOutOfSight && DistanceTo(place) < Reach);
            return (door, inSight.OrderBy(DistanceTo).FirstOrDefault(-1));
        }
        return (-1, -1);
    }

    /// <summary>Returns the area of a line, in picture units.</summary>
    public SKRect AreaOf(int door)
    {
        var head = CustomerControl.Slot(panel, door, 0);
        var low = Camera.ToPicture(new Vector2(head.X - Reach, VisibleBottom));
        var high = Camera.ToPicture(new Vector2(head.X + Reach, head.Y + Reach));
        return new(low.X, high.Y, high.X, low.Y);
    }

    /// <summary>Scrolls a line by a distance on the floor.</summary>
    public void Scroll(int door, float by)
    {
        var step = Step;
        var most = Math.Max(0, lines[door].Count - VisibleCount(door));
        scrolled[door] = Math.Clamp(scrolled[door] + by / step, 0, most);
        Arrange();
    }

    public override void Draw(Painter painter)
    {
        for (var door = 0; door < DoorCount; door++)
        {
            if (lines[door].Count == 0)
            {
                var head = Camera.ToPicture(PositionOf(door, 0));
                painter.Draw(plusPicture, head.X, head.Y);
            }
            if (counts[door] is not { Hidden: > 0, Number: { } number })
                continue;
            var at = Camera.ToPicture(CustomerControl.Slot(panel, door, 0) with { Y = VisibleBottom + 0.35f });
            painter.Draw(pill, at.X, at.Y);
            painter.Draw(number, at.X, at.Y - 2);
        }
    }

    static readonly Picture pill = WidgetPictures.Pill(92, 58);

    /// <summary>A plus sign that shows where to tap if a line has no passengers yet.</summary>
    static readonly Picture plusPicture = new("line-begin", new(-44, -44, 44, 44), canvas =>
    {
        WidgetPictures.Badge(76, Tone.Green).Draw(canvas);
        Icons.Of(Icon.Plus, 44).Draw(canvas);
    });

    protected override void OnCreate() => DrawLayer = 3;

    protected override void OnFrame()
    {
        foreach (var line in lines)
            foreach (var customer in line)
                if (!customer.IsOutOfSight)
                    customer.UpdateAppearance(LevelMood.Calm, World.Clock.Time);
    }

    float Step => CustomerControl.Slot(panel, 0, 2).Y - CustomerControl.Slot(panel, 0, 3).Y;

    /// <summary>Returns how many passengers of a line can be seen at the same time.</summary>
    int VisibleCount(int door) => Math.Max(1, (int)((CustomerControl.Slot(panel, door, 1).Y - VisibleBottom - 0.6f) / Step) + 1);

    Vector2 PositionOf(int door, int place) => CustomerControl.Slot(panel, door, place - scrolled[door]);

    Customer Make(CustomerF entry, int door, int place)
    {
        var customer = new SceneObject($"Passenger {door + 1}.{place}", Owner).Add<Customer>(it =>
        {
            it.colorNumber = entry.customerSiralistesi;
            it.Number = door * 40 + place;
            it.Outfit = OutfitOf(entry);
        });
        if (entry.IsCovered)
            customer.LockCustomer();
        return customer;
    }

    /// <summary>
    /// Whether a passenger in the scene still matches the design. The clothes are compared, too, as they depend on the vehicle.
    /// </summary>
    bool Matches(Customer customer, CustomerF entry) =>
        customer.colorNumber == entry.customerSiralistesi && customer.locked == entry.IsCovered && customer.Outfit == OutfitOf(entry);

    Outfit OutfitOf(CustomerF entry) => CustomerLook.OutfitOf(entry.customerSiralistesi, level.Vehicle);

    void Arrange()
    {
        for (var door = 0; door < 2; door++)
        {
            var sideways = door == 0 ? -StepOut : StepOut;
            var belowCount = 0;
            foreach (var (place, customer) in lines[door].Index())
            {
                var position = PositionOf(door, place);
                var isBelow = position.Y < VisibleBottom + 0.6f;
                if (isBelow)
                    belowCount++;
                customer.IsOutOfSight = isBelow || place - scrolled[door] < -0.05f;
                var isChosen = chosen == (door, place);
                position.X += CustomerControl.Stagger(customer.Number, place) + (isChosen ? sideways : 0);
                customer.IsNext = isChosen;
                customer.Owner.LocalPosition = SeatPanel.OnFloor(position);
            }
            if (counts[door].Hidden != belowCount)
                counts[door] = (belowCount, Numbers.Of($"+{belowCount}", 38, Tone.Navy.Deep));
        }
    }
}
