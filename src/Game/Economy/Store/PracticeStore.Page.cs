using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>The page on which a purchase is decided.</summary>
partial class PracticeStore
{
    void Ask(IAPData goods, Turn turn)
    {
        var (isPaid, price) = (false, PriceOf(goods.id)!);
        var page = Ui.Page("Practice store", Tone.Green, Tone.Blue).Holding(PauseReason.Payment);
        if (Product.Find(goods.id) is { } product)
        {
            Ui.Label(page.Body, product.name, 60);
            product.Show(Rewards.Grid(page.Body, product.Kinds));
        }
        Ui.Label(page.Body, "Nothing is ever charged.");
        if (HasReceipt(goods.id))
            Ui.Label(page.Body, "You have bought this before. It costs nothing again.", 38);
        var rest = PracticeMoney.Of(purse.Left, World.Culture).Text;
        Ui.Label(page.Body, $"Left in your practice purse: {rest}", 38);
        if (purse.Left < (decimal)goods.price)
            Ui.Label(page.Body, $"Each week brings {PracticeMoney.Of(PracticePurse.EachWeek / 100m, World.Culture).Text} more.", 38);
        Ui.Button(page.Body, $"Pay {price.Text}", Tone.Green, () =>
        {
            isPaid = true;
            page.Close();
        }, 620, 170).Owner.Name = "Pay";
        page.Closed += () =>
        {
            IsAsking = false;
            Start(Do(() =>
            {
                if (isPaid)
                    Pay(goods, turn);
                else
                    Failed?.Invoke(goods.id, PurchaseFailure.Cancelled);
            }, Length(turn)));
        };
        page.Open();
    }
}
