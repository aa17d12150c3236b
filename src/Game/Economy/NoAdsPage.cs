using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>
/// The page on which players can pay to remove ads. A sign in the menu and a button in levels open it. In the menu, it can also open by
/// itself: once after the player's first interstitial, and as one of the offers that open once after each start of the game.
/// </summary>
static class NoAdsPage
{
    /// <summary>The name of this offer in reports and in the list of offers that open by themselves.</summary>
    public const string Name = "NoAds";

    /// <summary>
    /// 0 before the player's first interstitial, 1 after it, and 2 once the player has then seen the page that offers to remove ads.
    /// </summary>
    static int OfferState
    {
        get => World.Current.Preferences.GetInt("interBack");
        set => World.Current.Preferences.SetInt("interBack", value);
    }

    /// <summary>
    /// Remembers that the player gets interstitials. After the first one, the menu opens the page that offers to remove ads, once.
    /// </summary>
    public static void NoteAd() => OfferState = Math.Max(1, OfferState);

    public static void OnMenuBuilt()
    {
        MainControl.instance!.StartRoutine(KeepSign());
        if (NoAds.IsOffered && OfferState == 1)
            MainAnimation.instance!.AddFunction(Open, PopupOrder.Offer);
    }

    /// <summary>Adds the button that opens this page from a level. It is visible only while the removal of ads is offered.</summary>
    public static void AddButton(SceneObject panel) =>
        Ui.Button(panel, Icon.VideoOff, Tone.Red, Open, 100).At(-226, -92, 1, 1).ShowWhile(() => NoAds.IsOffered);

    public static void Open()
    {
        if (!NoAds.IsOffered)
            return;
        if (OfferState == 1)
            OfferState = 2;
        var isDay = NoAds.IsDayForSale;
        var page = Ui.Page(isDay ? "A day without ads" : "No more ads", Tone.Red, Tone.Blue)
            .PauseLevel(PauseReason.Offer).CloseAfterPurchase().Reported(Name);
        Ui.Rays(page.PictureArea, 300, Tone.Yellow.Main);
        Ui.Token(page.PictureArea, Icon.VideoOff, Tone.Red, 280).At(0, -10).PopUp(0.2);
        var banner = AdManager.instance!.vesko_banner_active ? "No banner, no" : "No";
        Ui.Label(page.Body, banner + " ads between levels", maxWidth: 800);
        Ui.Label(page.Body, "You can still watch videos for rewards.", style: TextStyles.Plain(40, TextStyles.Pale));
        Sale.MoneyButton(page.Body, isDay ? "tramloop_noads24h" : "tramloop_noads", "popup", 620, 190);
        page.Open();
    }

    /// <summary>Shows the sign in the menu only while the removal of ads is offered, even if that changes while the menu is open.</summary>
    static IEnumerator<Wait> KeepSign()
    {
        while (true)
        {
            yield return Wait.Until(() => NoAds.IsOffered);
            var sign = MenuSigns.Add("noads", Icon.VideoOff, Tone.Red, Open, MenuSign.SmallScale)
                .WithTitle("A ride without ads").WithText(() => "No ads");
            yield return Wait.Until(() => !NoAds.IsOffered);
            sign.Owner.Destroy();
        }
    }
}
