using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Events;

/// <summary>
/// The quest's tickets in a level: each rises from a passenger who sits down. While everybody carries one, those who set off after the same
/// drop form a combo, which pays more the longer it gets.
/// </summary>
public sealed class LevelTickets : Component
{
    const int Most = 5;

    readonly HashSet<Customer> onTheWay = [];

    /// <summary>What those bring each who are still on their way after their combo has ended.</summary>
    readonly Dictionary<Customer, int> late = [];
    Label? counter;
    int joined;

    /// <summary>What the player would lose with the level.</summary>
    public int Count { get; private set; }

    int Multiplier => Math.Min(joined, Most);

    public static void Build(SceneObject display)
    {
        if (DynamicQuest.IsOn)
            Ui.Edges(display, "Tickets").Add<LevelTickets>();
    }

    /// <summary>The level is won: nobody joins any more.</summary>
    public int Take()
    {
        FinishCombo();
        return Count;
    }

    /// <summary>Counts as if everybody who brings a ticket to this vehicle had sat down already.</summary>
    public void TakeAll()
    {
        var design = Manager.instance!.levelDesign!;
        Count = Math.Max(Count, design.customerSiralistesi.Concat(design.secondDoor ? design.customerSiralistesi2 : []).Count(HasTicket));

        static bool HasTicket(CustomerF passenger) =>
            DynamicQuest.IsForAll || passenger.customerSiralistesi == (int)SeatColorEnum.Blue;
    }

    protected override void OnCreate()
    {
        this.Listen<CustomerSit>(Sit);
        if (!DynamicQuest.IsForAll || !RemoteManager.instance!.IsComboActive())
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
        joined++;
        if (joined < 2)
            return;
        counter ??= Ui.Label(Owner, " ", style: Letters.Prize(150)).At(0, -330, 0.5f, 1);
        counter.Text = $"x{Multiplier}";
        counter.Owner.PunchScale(0.3f, 0.35).RealTime();
    }

    void Sit(CustomerSit sit)
    {
        var customer = sit.Customer;
        if (DynamicQuest.IsForAll || customer.colorNumber == (int)SeatColorEnum.Blue)
        {
            Count++;
            // A hat flies off in its place.
            var sign = customer.Hat == Hat.Festive ? People.Wear(Hat.Festive, Tone.Blue, 2) : Icons.Of(QuestPage.Ticket, 110);
            if (customer.Hat == Hat.Festive)
                customer.Hat = null;
            var each = onTheWay.Contains(customer) ? Multiplier : late.GetValueOrDefault(customer, 1);
            Rise(customer.Owner.Position, sign, DynamicQuest.IsForAll ? $"+{each}" : "");
        }
        if (onTheWay.Remove(customer) && onTheWay.Count == 0)
            FinishCombo();
    }

    /// <summary>Pays for those who boarded in a row: each of them once more for every step of the multiplier.</summary>
    void FinishCombo()
    {
        if (joined > 1)
        {
            Count += joined * (Multiplier - 1);
            CustomerControl.instance?.comboCountList.Add(Multiplier);
        }
        if (counter is { } shown)
        {
            var box = shown.Owner.Box!;
            box.MoveTo(box.Anchored + new Vector2(0, 100), 1).Ease(Ease.Linear).RealTime();
            shown.FadeTo(0, 0.5).Delay(0.5).RealTime().OnEnd(shown.Owner.Destroy);
        }
        foreach (var customer in onTheWay)
            late[customer] = Multiplier;
        (counter, joined) = (null, 0);
        onTheWay.Clear();
    }

    /// <summary>A ticket leaves the passenger's head.</summary>
    static void Rise(Vector3 from, Picture picture, string text)
    {
        var it = new SceneObject("Ticket") { Position = from + new Vector3(0, 2, 0.3f) };
        var sign = it.Add<Image>(image => (image.Picture, image.DrawLayer) = (picture, 5));
        sign.FadeTo(0, 0.5).Delay(0.55);
        if (text != "")
        {
            var number = new SceneObject("Number", it) { LocalPosition = new(0.55f, 0.1f, 0) };
            number.Add<Label>(label => (label.Text, label.Style, label.DrawLayer) = (text, Letters.Prize(84), 6)).FadeTo(0, 0.5).Delay(0.55);
        }
        it.PopUp(0, 0.25);
        it.MoveTo(it.Position + new Vector3(0, 0, 1.6f), 1.1).Ease(Ease.OutQuad).OnEnd(it.Destroy);
    }
}
