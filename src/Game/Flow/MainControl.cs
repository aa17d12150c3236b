using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>Runs the menu: takes a life from a player who comes back from a lost level, and starts the next level.</summary>
public sealed class MainControl : Component
{
    /// <summary>
    /// Seconds from the moment when the menu has shown everything to the message about losses. The menu may lead on by itself meanwhile.
    /// </summary>
    const double LossMessageDelay = 1;

    public static MainControl? instance => World.Current.Instance<MainControl>();

    Preferences Stored => World.Preferences;

    static HeartControl Hearts => NoADSControl.instance!.heartControl;

    /// <summary>Starts the next level if the player has a life. Otherwise the lives page opens.</summary>
    public void PlayButton()
    {
        // Callbacks that wait until the menu has shown everything may still show a new badge or the end of a race, so they are called
        // before the level starts. If the lives page opens instead, they can follow later.
        if (Hearts.IsUnlimited || Hearts.HeartOn())
            MainAnimation.instance!.RunEndCallbacks(IsHere);
        if (IsHere() && Hearts.PayForLevel())
            OpenLevel();

        bool IsHere() => !World.Scenes.IsLeaving && !Ui.IsAnyPageOpen;
    }

    /// <summary>Closes a page and starts the next level. If popups wait behind the page, they come first.</summary>
    public void CloseAndPlay(Page page)
    {
        page.Close();
        MainAnimation.RunTapAction(PlayButton);
    }

    /// <summary>Opens the level scene. From here on the level counts as running, even if the program is killed.</summary>
    public void OpenLevel()
    {
        StoredPreferencesManager.SetWasLevelOnGoing(true);
        World.Shared<UnseenLosses>().Clear();
        World.Tweens.KillAll();
        EventBus.Instance.Fire(new ReturnPoolObjects());
        World.Scenes.Load("Game");
    }

    protected override void OnCreate()
    {
        if (Stored.TryMarkFirstTime("gameStart"))
        {
            SoundManager.IsSoundOn = true;
            StoredPreferencesManager.FirstStart = World.Clock.Now;
            AdManager.instance?.UniqueLtvTrack();
            if (IAPController.Coins == 0)
                IAPController.Coins = Math.Max(0, RemoteConfig.GetInstance().GetInt("Player_Start_Gold", 1000));
        }
        if (Stored.TryMarkFirstTime("SpecialTest"))
            LevelSchedule.NextVehicle = -1;
    }

    // The order matters: events must know about a lost level before they add their popups, and the next level must be chosen before the
    // menu shows it.
    protected override void OnStart()
    {
        SettleLastLevel();
        ChampionsManager.Settle();
        LevelSchedule.Choose();
        EventHooks.OnMenuBuilt();
        LoadingControl.instance!.Begin(() => MainAnimation.instance!.Begin());
        Attempt.HasBegun = false;
        if (World.Shared<UnseenLosses>().Count > 0)
            MainAnimation.instance!.OnAnimationComplete += () => StartRoutine(ShowLosses());
    }

    void SettleLastLevel()
    {
        var wasLost = Attempt.HasUncountedLoss;
        if (StoredPreferencesManager.GetWasLevelOnGoing())
        {
            StoredPreferencesManager.SetWasLevelOnGoing(false);
            // The game was closed before the first move, so this attempt doesn't count. An earlier one may still have been lost.
            if (!Attempt.HasBegun)
                Attempt.GiveBack();
            else
                World.Shared<UnseenLosses>().AddRange(FailStakes.OfClosedGame());
        }
        if (!wasLost)
            return;
        Attempt.MarkLossCounted();
        Hearts.ForfeitRefund();
        EventHooks.OnReturnWithoutWin();
    }

    IEnumerator<Wait> ShowLosses()
    {
        yield return Wait.Seconds(LossMessageDelay);
        yield return Wait.Until(() => MainAnimation.instance!.IsIdle);
        var losses = World.Shared<UnseenLosses>();
        // While lives are full or unlimited, the player can't see that one is missing, and would wonder about the message.
        if (!Hearts.NeedsHearts)
            losses.Remove(FailStakes.Life);
        if (losses.Count > 0)
            HeartGauge.ShowLosses(losses);
        losses.Clear();
    }

    /// <summary>
    /// What the player has lost by closing the game in a level, until the menu has said so. If another scene opens before, for example to
    /// show the end of a canoe race, the next menu says it.
    /// </summary>
    sealed class UnseenLosses : List<FailStake>;
}
