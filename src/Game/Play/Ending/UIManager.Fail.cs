using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>The time is up. The loss is booked at once; a moment later the player can pay to go on.</summary>
partial class UIManager
{
    const double FailPanelWait = 1;

    /// <summary>Seconds that come with the purchase of the battle pass on a lost level.</summary>
    const int OfferSeconds = 40;

    /// <summary>How often the player has lost this level.</summary>
    int newFailCounter;

    /// <summary>The clock has run out, and the player has neither gone on nor left yet.</summary>
    bool isLost;

    /// <summary>The level is won or lost. Between two vehicles it is not.</summary>
    public bool IsOver => isLost || GameManager.instance is { fin: true };

    /// <summary>What the pages of a lost level wear.</summary>
    public Tone Ribbon => Tone.Of(Manager.instance!.LevelDifficulty, Tone.Blue);

    /// <summary>Made at the first loss; a retry begins with a new one.</summary>
    FailOffer Offer => field ??= new();

    /// <summary>The next continue also launches a rocket.</summary>
    bool OffersRocket => RemoteValues.RocketBoosterConfigs is { IsActive: true } rocket
        && ServiceLocator.Get<RocketBoosterManager>() is { IsUnlocked: true } && Offer.failCount >= rocket.OfferExtraSecondsCount - 1;

    void Lose()
    {
        isLost = true;
        newFailCounter++;
        Events?.LevelFailed(currentLevel, totalSeconds, newFailCounter, Manager.instance!.stageLevel);
        Attempt.Losses = newFailCounter;
        EventHooks.Lost();
        SoundManager.instance?.TimeUp();
        Manager.instance!.seatPanel!.StandIdle(true);
        CustomerControl.instance?.Startle(0.35);
        Start(OpenFailPanel());
    }

    IEnumerator<Wait> OpenFailPanel()
    {
        yield return Wait.Seconds(FailPanelWait);
        // Somebody important may have sat down at the last moment, and wants to say thank you first.
        yield return Wait.Until(() => Manager.instance?.IsPausedFor(PauseReason.Vip) != true);
        var before = Offer.CountLoss();
        TimeUpPage.Open(this, before, Offer.extraSeconds, OffersRocket);
    }

    /// <summary>Sells the way back into a lost level: for coins, or for a film where the publisher wants that and there is one.</summary>
    public Button KeepPlayingButton(SceneObject parent)
    {
        var stage = Manager.instance!.stageLevel;
        return KeepPlayingButtonWithRewardedAd(parent) ?? Sale.Button(parent, "Keep playing", Offer.devamParasi, () =>
        {
            KeepPlaying();
            Events?.KeepPlaying_Clicked(currentLevel, stage);
        }, "Keep_Playing", refused: () =>
        {
            Events?.Keepplaying_Cantafford(currentLevel, stage);
            Events?.KeepPlaying_Clicked(currentLevel, stage);
        });
    }

    Button? KeepPlayingButtonWithRewardedAd(SceneObject parent)
    {
        if (!RemoteConfig.GetInstance().GetBool("is_rewarded_fail_continue_active", false))
            return null;
        var (seconds, stage) = (Offer.extraSeconds, Manager.instance!.stageLevel);
        return FilmOffer.Button(parent, "Keep playing", "KeepPlaying", () => new(Icon.Clock, $"+{seconds} seconds"), () =>
        {
            Hadrix.Event("keep_playing_rewarded_succesful", currentLevel, null);
            KeepPlaying();
        }, () => Events?.KeepPlaying_Clicked(currentLevel, stage), category: RewardedAdCategory.Level);
    }

    void KeepPlaying()
    {
        Events?.KeepPlaying_Purchased(currentLevel, newFailCounter, Manager.instance!.stageLevel);
        var withRocket = OffersRocket;
        Offer.failCount++;
        Continue(Offer.extraSeconds, withRocket);
    }

    /// <summary>A few more seconds for a film, if there is one and some of it is left for today.</summary>
    public Button? KeepPlayingButtonAD(SceneObject parent)
    {
        if (!TimeoutRewarded.canShow)
            return null;
        var (seconds, stage) = (TimeoutRewarded.GetTime(), Manager.instance!.stageLevel);
        return FilmOffer.Button(parent, $"+{seconds} sec", "KeepPlaying", () => new(Icon.Clock, $"+{seconds} seconds"), () =>
        {
            TimeoutRewarded.SetLastLevel();
            Continue(seconds);
        }, () => Events?.KeepPlaying_Clicked(currentLevel, stage), category: RewardedAdCategory.Level);
    }

    /// <summary>Offers something that helps the player, for money.</summary>
    public void AddOffers(Page page)
    {
        if (!RemoteConfig.GetInstance().GetBool("SpecialPackEveryFail", false))
            return;
        OfferCarousel.Add(page, Offer.devamParasi, "failpanel", 0.72f, product =>
        {
            if (product == PassOffer.Product)
                KeepPlayingEGO();
        });
    }

    /// <summary>Goes on after a purchase on the fail panel. The menu sells the same, where there is nothing to go on with.</summary>
    public void KeepPlayingEGO()
    {
        if (isLost)
            Continue(OfferSeconds);
    }

    /// <summary>Gives the level back to the player. The clock waits for the next move.</summary>
    void Continue(int seconds, bool withRocket = false)
    {
        isLost = false;
        Ui.ClosePages();
        EventHooks.Continued();
        AddTime_and_Continue(seconds);
        GameManager.instance!.levelFirstTry = true;
        var manager = Manager.instance!;
        manager.ResumeAll();
        manager.seatPanel!.StandIdle(false);
        EventBus.Instance.Fire(new LevelFailKeepPlaying());
        if (withRocket)
            EventBus.Instance.Fire(new UseForceRocketBooster());
        // The last passenger may have sat down while the panel was open.
        manager.WinControl();
    }
}
