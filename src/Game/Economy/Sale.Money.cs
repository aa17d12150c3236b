using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

// Buttons and pages that sell products for money.
partial class Sale
{
    /// <summary>
    /// Adds a button that sells a product and shows its price. `Products.json` and <see cref="ProductExtras"/> say what the player gets.
    /// There is no callback for the purchase, because the product may arrive much later.
    /// </summary>
    /// <param name="source">The place where the product is sold, for reports.</param>
    public static Button MoneyButton(SceneObject parent, string product, string source = "SHOP", float width = 300, float height = 124)
    {
        var button = Ui.Button(parent, "", Tone.Green, () => VeskoPurchasing.Instance?.OnPurchaseClicked(product, source), width, height);
        button.Owner.Name = product;
        button.NeedsDeliberateTap = true;
        button.Get<ButtonLook>()!.Text!.BindText(() => VeskoPurchasing.Instance?.GetRealPrice(product) ?? "...");
        return button;
    }

    /// <summary>Closes this page after a purchase, as soon as the player has closed the thank-you page.</summary>
    /// <param name="then">Called when this page has been closed, to show what the purchase has changed.</param>
    public static Page CloseAfterPurchase(this Page page, Action? then = null) =>
        page.OnPurchase(_ => VeskoPurchasing.Instance!.OnAfterPurchaseDone += () =>
        {
            page.Close();
            then?.Invoke();
        });

    /// <summary>Calls <paramref name="bought"/> with the id of each product that is bought or restored while the page is open.</summary>
    public static Page OnPurchase(this Page page, Action<string> bought)
    {
        var shop = VeskoPurchasing.Instance!;
        page.Opened += () => shop.OnPurchaseEvent += Tell;
        page.Closed += () => shop.OnPurchaseEvent -= Tell;
        return page;

        void Tell(string product, string source)
        {
            // A page that disappeared because the scene changed was never closed, so it is still subscribed to purchases.
            if (page.AliveOrNull() == null)
                shop.OnPurchaseEvent -= Tell;
            else
                bought(product);
        }
    }

    /// <summary>Reports when the page of an offer opens and closes.</summary>
    /// <param name="offer">The name of the offer in reports.</param>
    public static Page Reported(this Page page, string offer)
    {
        page.Opened += () => Report("SSO_Panel_Show");
        page.Closed += () => Report("SSO_Panel_Close");
        return page;

        void Report(string name) => VeskoEvent.Instance?.EventParam(name, "SSO_ID", offer, LevelManager.CurrentLevel);
    }
}
