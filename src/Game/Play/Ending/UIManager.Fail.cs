using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

// What happens when the time is up. The loss is stored immediately. A moment later, a page offers the player more time to go on.
partial class UIManager
{
    const double FailPanelWait = 1;

    /// <summary>Seconds that the player gets for a lost level after buying the battle pass on the page "Time's up!".</summary>
    const int OfferSeconds = 40;

    /// <summary>How often the player has lost this level.</summary>
    int newFailCounter;

    /// <summary>Whether the time is up and the player has neither gone on with the level nor left it yet.</summary>
    bool isLost;

    /// <summary>Whether the level is won or lost. A level with several vehicles isn't over while the next vehicle is on its way.</summary>
    public bool IsOver => isLost || GameManager.instance is { fin: true };

    /// <summary>The colour of pages such as "Time's up!", which depends on the difficulty of the level.</summary>
    public Tone PageTone => Tone.Of(Manager.instance!.LevelDifficulty, Tone.Blue);

    /// <summary>The offer to go on with this level when the time is up. Each try at the level has a new offer.</summary>
    FailOffer Offer => field ??= new();

    /// <summary>Whether "Keep playing" also launches a rocket now.</summary>
    bool OffersRocket => RemoteValues.RocketBoosterConfigs is { IsActive: true } rocket
        && ServiceLocator.Get<RocketBoosterManager>() is { IsUnlocked: true } && Offer.failCount >= rocket.OfferExtraSecondsCount - 1;

    void Lose()
    {
        isLost = true;
        newFailCounter++;
        Events?.LevelFailed(currentLevel, totalSeconds, newFailCounter, Manager.instance!.stageLevel);
        Attempt.Losses = newFailCounter;
        EventHooks.OnTimeUp();
        SoundManager.instance?.TimeUp();
        Manager.instance!.seatPanel!.SetTimeUp(true);
        CustomerControl.instance?.Startle(0.35);
        StartRoutine(OpenFailPanel());
    }

    IEnumerator<Wait> OpenFailPanel()
    {
        yield return Wait.Seconds(FailPanelWait);
        // If an important passenger has sat down at the last moment, waits until the player has closed the page with that passenger's
        // thanks.
        yield return Wait.Until(() => Manager.instance?.IsPausedFor(PauseReason.Vip) != true);
        var before = Offer.CountLoss();
        TimeUpPage.Open(this, before, Offer.extraSeconds, OffersRocket);
    }

    /// <summary>
    /// Adds the button with which the player goes on with a lost level. This costs coins, or a rewarded ad if the settings say so and an ad
    /// is ready.
    /// </summary>
    public Button KeepPlayingButton(SceneObject parent)
    {
        var stage = Manager.instance!.stageLevel;
        return KeepPlayingButtonWithRewardedAd(parent)
            ?? Sale.CoinButton(parent, "Keep playing", Offer.devamParasi, OnPaid, "Keep_Playing", OnRefused);

        void OnPaid()
        {
            KeepPlaying();
            Events?.KeepPlaying_Clicked(currentLevel, stage);
        }

        void OnRefused()
        {
            Events?.Keepplaying_Cantafford(currentLevel, stage);
            Events?.KeepPlaying_Clicked(currentLevel, stage);
        }
    }

    Button? KeepPlayingButtonWithRewardedAd(SceneObject parent)
    {
        if (!RemoteConfig.GetInstance().GetBool("is_rewarded_fail_continue_active", false))
            return null;
        var seconds = Offer.extraSeconds;
        var stage = Manager.instance!.stageLevel;
        return FilmOffer.Button(parent, "Keep playing", "KeepPlaying", () => new(Icon.Clock, $"+{seconds} seconds"), OnWatched,
            tapped: () => Events?.KeepPlaying_Clicked(currentLevel, stage), category: RewardedAdCategory.Level);

        void OnWatched()
        {
            Hadrix.Event("keep_playing_rewarded_succesful", currentLevel, null);
            KeepPlaying();
        }
    }

    void KeepPlaying()
    {
        Events?.KeepPlaying_Purchased(currentLevel, newFailCounter, Manager.instance!.stageLevel);
        var withRocket = OffersRocket;
        Offer.failCount++;
        Continue(Offer.extraSeconds, withRocket);
    }

    /// <summary>
    /// Adds a button that gives a lost level more seconds for a rewarded ad. Returns null if no ad is ready, or if the player can't use
    /// this offer, for example because it's used up for today.
    /// </summary>
    public Button? KeepPlayingButtonAD(SceneObject parent)
    {
        if (!TimeoutRewarded.canShow)
            return null;
        var seconds = TimeoutRewarded.GetTime();
        var stage = Manager.instance!.stageLevel;
        return FilmOffer.Button(parent, $"+{seconds} sec", "KeepPlaying", () => new(Icon.Clock, $"+{seconds} seconds"), OnWatched,
            tapped: () => Events?.KeepPlaying_Clicked(currentLevel, stage), category: RewardedAdCategory.Level);

        void OnWatched()
        {
            TimeoutRewarded.SetLastLevel();
            Continue(seconds);
        }
    }

    /// <summary>Adds offers for money to the page, if the settings want them there.</summary>
    public void AddOffers(Page page)
    {
        if (!RemoteConfig.GetInstance().GetBool("SpecialPackEveryFail", false))
            return;
        OfferCarousel.Add(page, Offer.devamParasi, "failpanel", 0.72f, product =>
        {
            if (product == PassOffer.ProductId)
                KeepPlayingEGO();
        });
    }

    /// <summary>Gives the player more time after the purchase of the battle pass, if the level is lost.</summary>
    public void KeepPlayingEGO()
    {
        if (isLost)
            Continue(OfferSeconds);
    }

    /// <summary>Continues the lost level with more time. The clock starts again at the player's next move.</summary>
    void Continue(int seconds, bool withRocket = false)
    {
        isLost = false;
        Ui.ClosePages();
        EventHooks.OnContinued();
        AddTime_and_Continue(seconds);
        GameManager.instance!.levelFirstTry = true;
        var manager = Manager.instance!;
        manager.ResumeAll();
        manager.seatPanel!.SetTimeUp(false);
        EventBus.Instance.Fire(new LevelFailKeepPlaying());
        if (withRocket)
            EventBus.Instance.Fire(new UseForceRocketBooster());
        // Checks whether the level is won, because the last passenger may have sat down while the page was open.
        manager.WinControl();
    }
}
