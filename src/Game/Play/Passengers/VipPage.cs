using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// The page on which an important passenger who has sat down thanks the player with coins. The player gets more coins for watching a
/// rewarded ad. A swinging pointer decides how many more.
/// </summary>
static class VipPage
{
    /// <summary>Seconds from the payment of the coins until the page closes. Meanwhile the coins fly to the counter.</summary>
    const double CloseDelay = 0.8;

    public static void OnPassengerSeated(Customer who)
    {
        if (who.vip)
            Manager.instance!.StartRoutine(WaitAndOpen(who));
    }

    /// <summary>
    /// Opens the page as soon as the player holds no seat. Once the last passenger has set off, it opens in any case. Otherwise the level
    /// could end before the important passenger has thanked the player.
    /// </summary>
    static IEnumerator<Wait> WaitAndOpen(Customer who)
    {
        while (Manager.instance is { IsHandEmpty: false, readyEnding: false })
            yield return Wait.Frame;
        Open(who);
    }

    static void Open(Customer who)
    {
        var prize = (int)RemoteManager.instance!.VipOdul();
        var page = Ui.Page("Thank you!", Tone.Yellow, Tone.Purple, canClose: false).PauseLevel(PauseReason.Vip).AddRays(Tone.Yellow.Light);
        // If this passenger was the last to sit down, the level's win has waited for this page to close.
        page.Closed += () => Manager.instance?.WinControl();
        MoneyGauge.ShowWith(page);
        Greet(page, who);
        Ui.Label(page.Body, "An important passenger likes your service!", maxWidth: 760);

        VipBar? bar = null;
        Button? more = null, few = null;
        if (AdManager.instance?.RwReady() == true)
        {
            bar = VipBar.Build(page.Body);
            more = FilmOffer.Button(page.Body, $"+{CoinsFor(3)} coins", "VIP", getPrize: () => PrizeFor(bar.Multiplier),
                paid: () => Give(bar.Multiplier), tapped: Watch, missed: () => Give(1),
                category: RewardedAdCategory.Income, source: RewardedAdSource.NormalLevel)!;
            var text = more.Get<ButtonLook>()!.Text!;
            bar.Moved = () => text.Text = $"+{CoinsFor(bar.Multiplier)} coins";
        }
        few = Ui.Button(page.Body, $"+{prize} coins", Tone.Green, () =>
        {
            Stop();
            AdManager.instance!.CallInterstital(InterstitialAdSource.Other, () => Give(1));
        }, 560, 140);
        few.NeedsDeliberateTap = more != null;
        page.Open();

        int CoinsFor(float times) => (int)(prize * times);
        AdPrize PrizeFor(float times) => new(Icon.Coins, $"+{CoinsFor(times)} coins");

        // Only the first choice counts.
        void Stop()
        {
            bar?.Stop();
            more?.Tapped = null;
            few!.Tapped = null;
            MoneyGauge.Instance.BlockShop();
        }

        void Watch()
        {
            Stop();
            VeskoEvent.Instance?.EventLevel("VIP_Clicked", LevelManager.CurrentLevel);
        }

        void Give(float times)
        {
            IAPController.Instance!.AddMoney(CoinsFor(times), animActive: false, "VIP");
            // An important passenger can pay before the first move, when the player can still leave the level without losing anything.
            // Without this line the passenger would pay again in the next attempt.
            Attempt.CountRepeat();
            Ui.Fly(page.Owner, Icon.Coin, page.Body.Position, MoneyGauge.Instance.Counter.Icon!);
            Tween.Call(CloseDelay, page.Close, page).RealTime();
        }
    }

    static void Greet(Page page, Customer who)
    {
        var person = Ui.Element(page.PictureArea, "Passenger", 0, 0).At(0, -140);
        // The party hat is higher than all others, and at full size it wouldn't fit into a wide window.
        person.LocalScale = new(who.Hat == Hat.Party ? 1.8f : 2.05f);
        var body = who.Look.Cheering;
        var neck = People.Neck(2, Pose.Cheer);
        var hat = People.WornHat(who.Hat!.Value, SeatLook.ToneOf(who.colorNumber), 2);
        Ui.Picture(person, body).At(body.SolidArea.MidX, -body.SolidArea.MidY);
        Ui.Picture(person, hat).At(neck.X + hat.SolidArea.MidX, -neck.Y - hat.SolidArea.MidY);
        person.MoveLocalYTo(person.LocalPosition.Y + 18, 0.3).Ease(Ease.OutQuad).Loop(-1, andBack: true).RealTime();
    }
}
