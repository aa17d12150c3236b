using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

// The pages that the player sees during and after a purchase.
partial class VeskoPurchasing
{
    /// <summary>
    /// Seconds after which the player no longer has to wait for the store. A purchase that is paid for still arrives later.
    /// </summary>
    const double StoreTimeout = 20;

    const string UnreachableText = "The store can't be reached right now.";

    Routine? timeoutRoutine;
    Page? loading;

    /// <param name="reassurance">The text that the player reads if the store takes too long.</param>
    IEnumerator<Wait> WaitForAnswer(string reassurance)
    {
        yield return Wait.Until(() => !Store.IsAsking);
        OpenIAPLoadingScreen();
        yield return Wait.RealSeconds(StoreTimeout);
        EndWaiting();
        ShowNotice("Store not responding", reassurance);
    }

    void EndWaiting()
    {
        awaitedProduct = null;
        timeoutRoutine?.Stop();
        CloseIAPLoadingScreen();
    }

    public void OpenIAPLoadingScreen()
    {
        if (loading is { IsOpen: true })
            return;
        loading = Ui.Page(null, canClose: false).PauseLevel(PauseReason.Payment);
        var wheel = Ui.Picture(loading.Body, Coaches.Wheel).Owner;
        wheel.TurnTo(new(0, 0, -360), 1.6).Ease(Ease.Linear).Loop().RealTime();
        Ui.Label(loading.Body, "Talking to the store...");
        loading.Open();
    }

    public void CloseIAPLoadingScreen()
    {
        loading?.Close();
        loading = null;
    }

    /// <param name="isAwaited">
    /// Whether the player or a page is waiting for the purchase. If not, the thank-you page is shown later, when its turn comes in the
    /// menu.
    /// </param>
    void Thank(ProductContents given, bool isAwaited)
    {
        if (isAwaited)
            OpenThanks(given);
        else
            StartRoutine(ThankInMenu(given));
    }

    IEnumerator<Wait> ThankInMenu(ProductContents given)
    {
        yield return Wait.Until(() => MainAnimation.instance != null);
        MainAnimation.instance!.AddFunction(() => OpenThanks(given), PopupOrder.Gift);
    }

    public void OpenThanks(ProductContents given)
    {
        var page = RewardPage.Make(given.Rewards, reason: "Thank you! It's all yours.", other: given.ShowOther,
            otherCellCount: given.OtherCellCount).PauseLevel(PauseReason.Payment);
        page.Closed += () =>
        {
            OpenVoriDoreACtivated();
            // If an open page shows how many coins the player has, the number is updated now. Otherwise, it would change only when the new
            // coins fly in, which happens in the menu.
            if (MoneyGauge.IsVisible)
                EventBus.Instance.Fire(new MoneyChanged());
        };
        page.Open();
    }

    static void ShowFailure(PurchaseFailure reason) =>
        ShowNotice("Nothing was bought", reason == PurchaseFailure.Refused ? "The payment was declined." : UnreachableText);

    static void ShowRestoreFailed() => ShowNotice("Your purchases", UnreachableText);

    static Page ShowNotice(string title, string text)
    {
        var page = Ui.Page(title).PauseLevel(PauseReason.Payment);
        Ui.Label(page.Body, text, maxWidth: 740);
        Ui.Button(page.Body, "OK", Tone.Green, page.Close);
        page.Open();
        return page;
    }
}
