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
    static int Seen
    {
        get => World.Current.Preferences.GetInt("interBack");
        set => World.Current.Preferences.SetInt("interBack", value);
    }

    /// <summary>
    /// Remembers that the player gets interstitials. After the first one, the menu opens the page that offers to remove ads, once.
    /// </summary>
    public static void NoteAd() => Seen = Math.Max(1, Seen);

    public static void InMenu()
    {
        MainControl.instance!.Start(KeepSign());
        if (NoAds.IsOffered && Seen == 1)
            MainAnimation.instance!.AddFunction(Open, MenuTurn.Offer);
    }

    /// <summary>Adds the button that opens this page from a level. It is visible only while the removal of ads is offered.</summary>
    public static void AddButton(SceneObject panel) =>
        Ui.Button(panel, Icon.VideoOff, Tone.Red, Open, 100).At(-226, -92, 1, 1).While(() => NoAds.IsOffered);

    public static void Open()
    {
        if (!NoAds.IsOffered)
            return;
        if (Seen == 1)
            Seen = 2;
        var isDay = NoAds.IsDayForSale;
        var page = Ui.Page(isDay ? "A day without ads" : "No more ads", Tone.Red, Tone.Blue)
            .Holding(PauseReason.Offer).ClosesAfterPurchase().Reported(Name);
        Ui.Rays(page.Art, 300, Tone.Yellow.Main);
        Ui.Token(page.Art, Icon.VideoOff, Tone.Red, 280).At(0, -10).PopUp(0.2);
        var banner = AdManager.instance!.vesko_banner_active ? "No banner, no" : "No";
        Ui.Label(page.Body, banner + " ads between levels", widest: 800);
        Ui.Label(page.Body, "You can still watch videos for rewards.", style: Letters.Plain(40, Letters.Pale));
        Sale.Money(page.Body, isDay ? "tramloop_noads24h" : "tramloop_noads", "popup", 620, 190);
        page.Open();
    }

    /// <summary>Shows the sign in the menu only while the removal of ads is offered, even if that changes while the menu is open.</summary>
    static IEnumerator<Wait> KeepSign()
    {
        while (true)
        {
            yield return Wait.Until(() => NoAds.IsOffered);
            var sign = MenuSigns.Add("noads", Icon.VideoOff, Tone.Red, Open, MenuSign.Small).Named("A ride without ads").Says(() => "No ads");
            yield return Wait.Until(() => !NoAds.IsOffered);
            sign.Owner.Destroy();
        }
    }
}
