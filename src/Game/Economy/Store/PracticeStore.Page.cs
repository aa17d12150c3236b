/*
 * Shows the player the purchase that Buy has started and passes the answer on: Pay runs after a
 * delay that depends on the outcome, or Failed reports a cancellation.
 */
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Economy;

// The page on which the player confirms a purchase.
partial class PracticeStore
{
    void Ask(IAPData goods, CallOutcome outcome)
    {
        List<string> notes = [$"Left in your practice purse: {PracticeMoney.Of(purse.Balance, World.Culture).Text}"];
        var isOwned = HasReceipt(goods.id);
        if (isOwned)
            notes.Insert(0, "You've already bought this, so it's free.");
        // Pay takes no money for a product that is owned or still unconfirmed, so a low balance
        // mustn't block either.
        var canPay = purse.Balance >= (decimal)goods.price || isOwned || IsUnconfirmed(goods.id);
        if (!canPay)
            notes.Add($"You get {PracticeMoney.Of(PracticePurse.CentsPerWeek / 100m, World.Culture).Text} every week, "
                + $"next in {TimeLeftText.Format(purse.WaitTimeLeft)}.");
        var price = isOwned ? PracticeMoney.Of(0, World.Culture).Text : PriceOf(goods.id)!.Text;
        PaymentPage.Open("Practice shop", goods.id, price, notes, canPay, isPaid =>
        {
            // Buy has set this. Both answers clear it, before the delay of a payment begins.
            IsAsking = false;
            if (isPaid)
                StartRoutine(Do(() => Pay(goods, outcome), SecondsOf(outcome)));
            else
                Failed?.Invoke(goods.id, PurchaseFailure.Cancelled);
        });
    }
}
