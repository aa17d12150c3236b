using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>What costs money.</summary>
partial class Sale
{
    /// <summary>
    /// A button that sells a product and shows what it costs. What the product gives stands in Products.json and
    /// <see cref="ProductExtras"/>; it may come much later, so nothing here is told of it.
    /// </summary>
    /// <param name="source">The place at which it's sold, as analytics know it.</param>
    public static Button Money(SceneObject parent, string product, string source = "SHOP", float width = 300, float height = 124)
    {
        var button = Ui.Button(parent, "", Tone.Green, () => VeskoPurchasing.Instance?.OnPurchaseClicked(product, source), width, height);
        button.Owner.Name = product;
        button.NeedsDeliberateTap = true;
        button.Get<ButtonLook>()!.Text!.Follow(() => VeskoPurchasing.Instance?.GetRealPrice(product) ?? "...");
        return button;
    }

    /// <summary>Lets a page go when the player has seen the thanks for something bought meanwhile.</summary>
    /// <param name="then">Shows what the purchase has changed.</param>
    public static Page ClosesAfterPurchase(this Page page, Action? then = null) =>
        page.OnPurchase(_ => VeskoPurchasing.Instance!.OnAfterPurchaseDone += () =>
        {
            page.Close();
            then?.Invoke();
        });

    /// <summary>Tells of every product that arrives while the page is open.</summary>
    public static Page OnPurchase(this Page page, Action<string> bought)
    {
        var shop = VeskoPurchasing.Instance!;
        page.Opened += () => shop.OnPurchaseEvent += Tell;
        page.Closed += () => shop.OnPurchaseEvent -= Tell;
        return page;

        void Tell(string product, string source)
        {
            // One that ended with its scene was never closed.
            if (page.Alive() == null)
                shop.OnPurchaseEvent -= Tell;
            else
                bought(product);
        }
    }

    /// <summary>Reports when the page of an offer opens and closes.</summary>
    /// <param name="offer">What reports call it.</param>
    public static Page Reported(this Page page, string offer)
    {
        page.Opened += () => Report("SSO_Panel_Show");
        page.Closed += () => Report("SSO_Panel_Close");
        return page;

        void Report(string name) => VeskoEvent.Instance?.EventParam(name, "SSO_ID", offer, LevelManager.CurrentLevel);
    }
}
