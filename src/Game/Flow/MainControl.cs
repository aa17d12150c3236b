using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>Runs the menu: what has to be put right when the player comes back to it, and the way into the next level.</summary>
public sealed class MainControl : Component
{
    public static MainControl? instance => World.Current.Instance<MainControl>();

    Preferences Stored => World.Preferences;

    static HeartControl Hearts => NoADSControl.instance!.heartControl;

    /// <summary>Starts the level that was chosen, if there is a life for it. Without one the lives panel opens.</summary>
    public void PlayButton()
    {
        // What has yet to follow in the menu may be a badge, or the end of a race. Behind the lives panel it still follows.
        if (Hearts.IsUnlimited || Hearts.HeartOn())
            MainAnimation.instance!.TellOfEnd(IsHere);
        if (IsHere() && Hearts.PayForLevel())
            OpenLevel();

        bool IsHere() => !World.Scenes.IsLeaving && !Ui.IsAnyPageOpen;
    }

    /// <summary>Starts it from a page, but past nothing that waits behind that.</summary>
    public void PlayFrom(Page page)
    {
        page.Close();
        MainAnimation.FollowTap(PlayButton);
    }

    /// <summary>Goes into the level scene. The level counts as running from here on, also when the program is killed in it.</summary>
    public void OpenLevel()
    {
        StoredPreferencesManager.SetWasLevelOnGoing(true);
        World.Tweens.KillAll();
        EventBus.Instance.Fire(new ReturnPoolObjects());
        World.Scenes.Load("Game");
    }

    protected override void OnCreate()
    {
        if (Stored.IsFirst("gameStart"))
        {
            SoundManager.IsOn = true;
            StoredPreferencesManager.FirstStart = World.Clock.Now;
            AdManager.instance?.UniqueLtvTrack();
            if (IAPController.Coins == 0)
                IAPController.Coins = Math.Max(0, RemoteConfig.GetInstance().GetInt("Player_Start_Gold", 1000));
        }
        if (Stored.IsFirst("SpecialTest"))
            LevelSchedule.NextVehicle = -1;
    }

    // The order counts: what a lost level changes is settled before the first popup asks for it, and the level is known before it shows.
    protected override void OnStart()
    {
        SettleLastLevel();
        ChampionsManager.Settle();
        LevelSchedule.Choose();
        EventHooks.Menu();
        LoadingControl.instance!.Begin(() => MainAnimation.instance!.Begin());
        Attempt.HasBegun = false;
    }

    void SettleLastLevel()
    {
        var wasLost = Attempt.IsLost;
        if (StoredPreferencesManager.GetWasLevelOnGoing())
        {
            StoredPreferencesManager.SetWasLevelOnGoing(false);
            // Killed before the first move: the attempt never began, though one before it may have been lost.
            if (!Attempt.HasBegun)
                Attempt.GiveBack();
            else if (FailStakes.OfClosedGame() is { Count: > 0 } losses)
                MainAnimation.instance!.OnAnimationComplete += () => HeartGauge.TellOfLoss(losses);
        }
        if (!wasLost)
            return;
        Attempt.Forget();
        Hearts.LoseHeart();
        EventHooks.CameBackWithoutWin();
    }
}
