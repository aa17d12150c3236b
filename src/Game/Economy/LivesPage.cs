using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Economy;

/// <summary>The page that shows the player's lives and the time until the next one, and offers ways to get more.</summary>
public static class LivesPage
{
    /// <param name="needsHearts">Whether the page opens because the player wanted to play but has no lives.</param>
    public static void Open(bool needsHearts = false)
    {
        var hearts = NoADSControl.instance!.heartControl;
        var page = Ui.Page("Lives", Tone.Pink);
        page.ExpectsStrayTaps = needsHearts;
        Ui.Rays(page.PictureArea, 330, Tone.Yellow.Main);
        Ui.Icon(page.PictureArea, Icon.EndlessHeart, 290).At(0, -30).ShowWhile(() => hearts.IsUnlimited);
        var heart = Ui.Icon(page.PictureArea, Icon.Heart, 290).At(0, -30).ShowWhile(() => !hearts.IsUnlimited).Owner;
        Ui.Label(heart, " ", style: TextStyles.On(Tone.Red, 112)).At(0, 12).BindText(() => $"{hearts.Count}/{hearts.maxHeartCount}");
        Ui.Label(page.Body, " ", 50).BindText(DescribeLives);
        if (hearts.NeedsHearts)
        {
            var price = RemoteConfig.GetInstance().GetFloat("RefillPrice", 900);
            Sale.CoinButton(page.Body, "Refill", price, Refill).ShowWhile(() => hearts.NeedsHearts);
        }
        if (hearts.NeedsHearts && HeartRefill.IsAvailable)
            OfferFilm(page, hearts);
        if (hearts.NeedsHearts && Teams.Mine != null)
            AddTeamButton(page, hearts);
        OfferCarousel.Add(page, price: null, "outoflives", 0.88f, _ => CloseWhenFilled());
        page.Open();

        string DescribeLives()
        {
            if (hearts.IsUnlimited)
                return $"Endless lives for {hearts.TimeText}";
            return hearts.IsFull ? "Your lives are full!" : $"Next life in {hearts.TimeText}";
        }

        void Refill()
        {
            var missing = hearts.maxHeartCount - hearts.Count;
            hearts.AddHeart(hearts.maxHeartCount);
            if (MainAnimation.instance is { } flights && HeartGauge.VisibleGauge is { } gauge)
                Ui.Fly(flights.Owner, Icon.Heart, heart.Position, gauge.Heart.Owner, missing);
            EventManager.instance?.LifeRefill();
            page.Close();
        }

        // After a purchase that has filled the lives or made them unlimited, the page closes, because the player can play now.
        void CloseWhenFilled() => VeskoPurchasing.Instance!.OnAfterPurchaseDone += () =>
        {
            if (hearts.IsUnlimited || hearts.IsFull)
                page.Close();
        };
    }

    static void AddTeamButton(Page page, HeartControl hearts)
    {
        // The button needs room, so everything on the page moves closer together. Otherwise the page would reach up to the coin counter.
        page.Body.Get<Layout>()!.Spacing = new(18);
        Ui.Button(page.Body, "Ask your team", Tone.Pink, TeamTab.AskForLives, 640, 112, Icon.People)
            .EnableWhile(() => TeamHelp.CanAsk).ShowWhile(() => TeamHelp.CanAsk || (TeamHelp.IsAsking && hearts.NeedsHearts));
        Ui.Label(page.Body, "Your team knows that you need lives", 42)
            .ShowWhile(() => TeamHelp.WaitTimeLeft > TimeSpan.Zero && !TeamHelp.IsAsking && hearts.NeedsHearts);
    }

    static void OfferFilm(Page page, HeartControl hearts)
    {
        var level = LevelManager.CurrentLevel;
        FilmOffer.Button(page.Body, "One life", "AddHeartReward", () => new(Icon.Heart, "One life"), paid: GiveLife, tapped: ReportTap,
            source: RewardedAdSource.Shop)?.ShowWhile(() => hearts.NeedsHearts);

        void GiveLife()
        {
            // If the last missing life has arrived during the ad, the player gains nothing. So this ad doesn't count towards the daily
            // limit.
            if (hearts.NeedsHearts)
                HeartRefill.Use();
            hearts.AddHeart(1);
            VeskoEvent.Instance?.EventLevel("AddHeart_Purchased", level);
            page.Close();
            RewardCard.Show(new(Icon.Heart, "+1"), HeartGauge.VisibleGauge?.Heart.Owner);
        }

        void ReportTap() => VeskoEvent.Instance?.EventLevel("AddHeart_Clicked", level);
    }
}
