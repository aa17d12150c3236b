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
        var page = Ui.Page("Practice store", banner: Tone.Blue).Holding(PauseReason.Payment);
        if (Product.Find(goods.id) is { } product)
        {
            Ui.Label(page.Body, product.name, 60);
            product.Show(Ui.Grid(page.Body, columns: 3, cell: 190));
        }
        Ui.Label(page.Body, "Nothing is ever charged.");
        if (HasReceipt(goods.id))
            Ui.Label(page.Body, "You have bought this before. It costs nothing again.", 38);
        var rest = PracticeMoney.Of(purse.Left, World.Culture).Text;
        Ui.Label(page.Body, $"Left in your practice purse: {rest}", 38);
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
            }, turn == Turn.Late ? World.Web.Trouble.Lateness : Work));
        };
        page.Open();
    }
}
