using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Economy;

// The page on which the player confirms a purchase.
partial class PracticeStore
{
    void Ask(IAPData goods, Turn turn)
    {
        List<string> notes = [$"Left in your practice purse: {PracticeMoney.Of(purse.Left, World.Culture).Text}"];
        if (HasReceipt(goods.id))
            notes.Insert(0, "You've already bought this, so it's free.");
        var canPay = purse.Left >= (decimal)goods.price || HasReceipt(goods.id) || Bills.Any(bill => bill.Product == goods.id);
        if (!canPay)
            notes.Add($"You get {PracticeMoney.Of(PracticePurse.EachWeek / 100m, World.Culture).Text} every week, "
                + $"next in {TimeLeft.Write(purse.UntilNext)}.");
        PaymentPage.Open("Practice shop", goods.id, PriceOf(goods.id)!.Text, notes, canPay, isPaid =>
        {
            IsAsking = false;
            if (isPaid)
                Start(Do(() => Pay(goods, turn), Length(turn)));
            else
                Failed?.Invoke(goods.id, PurchaseFailure.Cancelled);
        });
    }
}
