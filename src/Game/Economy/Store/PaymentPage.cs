using CoachHop.Art;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>The page on which the player confirms a purchase. It always says that nothing is ever charged.</summary>
static class PaymentPage
{
    /// <param name="notes">Further lines for the player to read, in small letters.</param>
    /// <param name="decided">Called when the page is closed: with true if the player has chosen to pay, and otherwise with false.</param>
    public static void Open(string title, string productId, string price, IEnumerable<string> notes, bool canPay, Action<bool> decided)
    {
        var isPaid = false;
        var page = Ui.Page(title, Tone.Green, Tone.Blue).PauseLevel(PauseReason.Payment);
        page.ExpectsStrayTaps = true;
        if (Product.Find(productId) is { } product)
        {
            var contents = product.CurrentContents;
            Ui.Label(page.Body, product.Title, 60);
            contents.Show(Rewards.Grid(page.Body, contents.CellCount));
        }
        Ui.Label(page.Body, "Nothing is ever charged.");
        foreach (var note in notes)
            Ui.Label(page.Body, note, 38);
        var pay = Ui.Button(page.Body, $"Pay {price}", Tone.Green, () =>
        {
            isPaid = true;
            page.Close();
        }, 620, 170);
        pay.Owner.Name = "Pay";
        pay.IsInteractable = canPay;
        pay.NeedsDeliberateTap = true;
        page.Closed += () => decided(isPaid);
        page.Open();
    }
}
