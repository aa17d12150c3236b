using CoachHop.Engine;
using CoachHop.Game.EventsCompetitive;
using CoachHop.Game.Foundation;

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

    public FailPages failPages { get; set; } = null!;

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
        Stored.SetInt("LEVEL_FailCounter", newFailCounter);
        FlagEvents(true);
        SoundManager.instance?.TimeUp();
        After(FailPanelWait, OpenFailPanel);
    }

    void OpenFailPanel()
    {
        var before = Offer.CountLoss();
        OpenMoneyUI();
        failPages.Offer.Open(before, Offer.extraSeconds, Offer.devamParasi, OffersRocket);
    }

    /// <summary>Goes on with a lost level for coins. A level that isn't lost simply goes on.</summary>
    public void KeepPlayingButton()
    {
        if (!isLost)
        {
            failPages.Close();
            return;
        }
        var (books, stage, price) = (GameManager.instance!, Manager.instance!.stageLevel, Offer.devamParasi);
        Events?.KeepPlaying_Clicked(currentLevel, stage);
        if (!books.MoneyControl(price))
        {
            Events?.Keepplaying_Cantafford(currentLevel, stage);
            SoundManager.instance?.Error();
            money.Counter.Owner.Shake(16, 0.4).RealTime();
            failPages.Refuse();
            return;
        }
        books.RemoveMoney(price, "Keep_Playing");
        Events?.KeepPlaying_Purchased(currentLevel, newFailCounter, stage);
        var withRocket = OffersRocket;
        Offer.failCount++;
        Continue(Offer.extraSeconds, withRocket);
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
        failPages.Close();
        CloseMoneyUI();
        FlagEvents(false);
        AddTime_and_Continue(seconds);
        GameManager.instance!.levelFirstTry = true;
        var manager = Manager.instance!;
        manager.ResumeAll();
        EventBus.Instance.Fire(new LevelFailKeepPlaying());
        if (withRocket)
            EventBus.Instance.Fire(new UseForceRocketBooster());
        // The last passenger may have sat down while the panel was open.
        manager.WinControl();
    }

    /// <summary>Tells the events that count losses.</summary>
    void FlagEvents(bool isFailed)
    {
        if (!isFailed || RemoteManager.instance!.TurbulenceChallange() && Stored.GetFlag("TrbStarting"))
            Stored.SetFlag("turbulenceFail", isFailed);
        if (!isFailed || ChampionsManager.Instance is { cruiseEventStarted: true })
            Stored.SetFlag("cruise_event_failed", isFailed);
    }
}
