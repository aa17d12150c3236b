using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Offers boosters in a level, for coins or for watching a rewarded ad. The level waits while the offer is open.</summary>
public static class BoosterOffer
{
    public static void Open(int slot)
    {
        var info = BoosterInfo.Of(slot);
        var name = Booster.LongNameOf(slot);
        var level = LevelManager.CurrentLevel;
        var count = RemoteConfig.GetInstance().GetBool("BoosterExtra", true) ? 3 : 1;
        var price = BoosterButtonControl.PriceOf(slot) * count;

        var page = Ui.TintedPage(info.Name, info.Tone).PauseLevel(PauseReason.Offer);
        // A player who taps a booster is busy with the seats and may not know that none of these boosters is left. The next tap mustn't buy
        // any by accident.
        page.ExpectsStrayTaps = true;
        var goods = Ui.Element(page.Body, "Goods", 700, 250);
        for (var i = 0; i < count; i++)
        {
            // The boosters are arranged like cards in a hand.
            var side = i - (count - 1) / 2f;
            var booster = Ui.Token(goods, info.Icon, info.Tone, 210).At(side * 190, -Math.Abs(side) * 22);
            booster.LocalAngles = new(0, 0, -side * 9);
            booster.PopUp(0.15 + i * 0.09, 0.35);
        }
        Ui.Label(page.Body, info.Effect + ".", maxWidth: 740);
        Sale.CoinButton(page.Body, count == 1 ? "Buy" : $"Buy {count}", price, GiveBoosters, name, refused: ReportRefusal);
        if (BoosterFilms.IsAnyLeft())
            OfferFilm(page, slot, info);
        page.Open();

        void GiveBoosters()
        {
            VeskoEvent.Instance?.EventParam("Booster_Purchased", name, count, level);
            BoosterButtonControl.instance!.Receive(slot, count, goods.Position, "In_Game");
            World.Current.Find<BoosterBubble>()?.Dismiss();
            page.Close();
            if (count == 1)
                BoosterButtonControl.instance.UseBought(slot);
        }

        void ReportRefusal() =>
            EventManager.instance?.Booster_Cantafford(level, name, (long)price, (long)IAPController.Instance!.Money);
    }

    static void OfferFilm(Page page, int slot, BoosterInfo info)
    {
        var count = BoosterFilms.Gain;
        var level = LevelManager.CurrentLevel;
        var name = count == 1 ? info.Name : $"{count} × {info.Name}";
        FilmOffer.Button(page.Body, $"Get {count} free", "AddBoosterWithRewardedAd", () => new(info.Icon, name, info.Tone),
            paid: GiveBoosters, tapped: ReportTap, source: RewardedAdSource.Shop);

        void GiveBoosters()
        {
            BoosterFilms.Use();
            BoosterButtonControl.instance!.Receive(slot, count, page.Body.Position, "In_Game");
            Hadrix.Event("nonbuyer_rw_booster_finish", level, null);
            page.Close();
        }

        void ReportTap() => Hadrix.Event("nonbuyer_rw_booster_clicked", level, null);
    }
}
