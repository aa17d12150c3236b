using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Economy;

// The page on which the player confirms a purchase.
partial class PracticeStore
{
    void Ask(IAPData goods, Turn turn)
    {
        List<string> notes = [$"Left in your practice purse: {PracticeMoney.Of(purse.Left, World.Culture).Text}"];
        var isOwned = HasReceipt(goods.id);
        if (isOwned)
            notes.Insert(0, "You've already bought this, so it's free.");
        var canPay = purse.Left >= (decimal)goods.price || isOwned || Bills.Any(bill => bill.Product == goods.id);
        if (!canPay)
            notes.Add($"You get {PracticeMoney.Of(PracticePurse.EachWeek / 100m, World.Culture).Text} every week, "
                + $"next in {TimeLeft.Write(purse.UntilNext)}.");
        var price = isOwned ? PracticeMoney.Of(0, World.Culture).Text : PriceOf(goods.id)!.Text;
        PaymentPage.Open("Practice shop", goods.id, price, notes, canPay, isPaid =>
        {
            IsAsking = false;
            if (isPaid)
                Start(Do(() => Pay(goods, turn), Length(turn)));
            else
                Failed?.Invoke(goods.id, PurchaseFailure.Cancelled);
        });
    }
}
