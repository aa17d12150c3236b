using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Events;

/// <summary>
/// Counts the tickets that passengers bring for the dynamic quest in a level. When a passenger with a ticket sits down, the ticket rises
/// into the air. If all passengers bring tickets, those who board directly one after another can form a combo. The longer the combo, the
/// more tickets each of them brings, up to <see cref="MaxMultiplier"/>.
/// </summary>
public sealed class LevelTickets : Component
{
    const int MaxMultiplier = 5;

    readonly HashSet<Customer> onTheWay = [];

    /// <summary>Passengers who weren't seated yet when their combo ended, with the number of tickets that each of them brings.</summary>
    readonly Dictionary<Customer, int> lateTickets = [];
    Label? counter;
    int comboLength;

    /// <summary>Tickets that the player has collected in this level, and loses if the level is lost.</summary>
    public int Count { get; private set; }

    int Multiplier => Math.Min(comboLength, MaxMultiplier);

    public static void Build(SceneObject display)
    {
        if (DynamicQuest.IsOn)
            Ui.Edges(display, "Tickets").Add<LevelTickets>();
    }

    /// <summary>Ends the current combo, and returns all tickets of the level.</summary>
    public int FinishAndCount()
    {
        FinishCombo();
        return Count;
    }

    /// <summary>Counts the tickets as if all passengers of this vehicle had sat down already.</summary>
    public void CollectAll()
    {
        var design = Manager.instance!.levelDesign!;
        Count = Math.Max(Count, design.customerSiralistesi.Concat(design.secondDoor ? design.customerSiralistesi2 : []).Count(HasTicket));

        static bool HasTicket(CustomerF passenger) =>
            DynamicQuest.CountsAllColors || passenger.customerSiralistesi == (int)SeatColorEnum.Blue;
    }

    protected override void OnCreate()
    {
        this.Listen<CustomerSit>(Sit);
        if (!DynamicQuest.CountsAllColors || !RemoteManager.instance!.IsComboActive())
            return;
        this.Listen<SeatMove>(move =>
        {
            if (move.TotalCustomerSitCount > 0)
                FinishCombo();
        });
        this.Listen<CustomerEnteredBus>(it => Join(it.Customer));
    }

    void Join(Customer customer)
    {
        onTheWay.Add(customer);
        comboLength++;
        if (comboLength < 2)
            return;
        counter ??= Ui.Label(Owner, " ", style: TextStyles.Prize(150)).At(0, -330, 0.5f, 1);
        counter.Text = $"x{Multiplier}";
        counter.Owner.PunchScale(0.3f, 0.35).RealTime();
    }

    void Sit(CustomerSit sit)
    {
        var customer = sit.Customer;
        if (DynamicQuest.CountsAllColors || customer.colorNumber == (int)SeatColorEnum.Blue)
        {
            Count++;
            // If the passenger wears a festive hat, the hat flies off instead of a ticket.
            var hasFestiveHat = customer.Hat == Hat.Festive;
            var sign = hasFestiveHat ? People.WornHat(Hat.Festive, Tone.Blue, 2) : Icons.Of(QuestPage.TicketIcon, 110);
            if (hasFestiveHat)
                customer.Hat = null;
            var each = onTheWay.Contains(customer) ? Multiplier : lateTickets.GetValueOrDefault(customer, 1);
            Rise(customer.Owner.Position, sign, DynamicQuest.CountsAllColors ? $"+{each}" : "");
        }
        var wasOnTheWay = onTheWay.Remove(customer);
        if (wasOnTheWay && onTheWay.Count == 0)
            FinishCombo();
    }

    /// <summary>
    /// Ends the combo and adds its extra tickets. With a multiplier of 3, for example, each passenger brings two more than usual.
    /// </summary>
    void FinishCombo()
    {
        if (comboLength > 1)
        {
            Count += comboLength * (Multiplier - 1);
            CustomerControl.instance?.comboCountList.Add(Multiplier);
        }
        if (counter is { } shown)
        {
            var box = shown.Owner.Box!;
            box.MoveTo(box.Offset + new Vector2(0, 100), 1).Ease(Ease.Linear).RealTime();
            shown.FadeTo(0, 0.5).Delay(0.5).RealTime().OnEnd(shown.Owner.Destroy);
        }
        foreach (var customer in onTheWay)
            lateTickets[customer] = Multiplier;
        counter = null;
        comboLength = 0;
        onTheWay.Clear();
    }

    /// <summary>Makes a ticket or a hat rise from a passenger's head.</summary>
    static void Rise(Vector3 from, Picture picture, string text)
    {
        var it = new SceneObject("Ticket") { Position = from + new Vector3(0, 2, 0.3f) };
        var sign = it.Add<Image>(image => (image.Picture, image.DrawLayer) = (picture, 5));
        sign.FadeTo(0, 0.5).Delay(0.55);
        if (text != "")
        {
            var number = new SceneObject("Number", it) { LocalPosition = new(0.55f, 0.1f, 0) };
            var label = number.Add<Label>(label =>
            {
                label.Text = text;
                label.Style = TextStyles.Prize(84);
                label.DrawLayer = 6;
            });
            label.FadeTo(0, 0.5).Delay(0.55);
        }
        it.PopUp(0, 0.25);
        it.MoveTo(it.Position + new Vector3(0, 0, 1.6f), 1.1).Ease(Ease.OutQuad).OnEnd(it.Destroy);
    }
}
