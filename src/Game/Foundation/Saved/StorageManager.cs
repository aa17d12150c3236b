using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>Brings the player's progress back at the start, and shows what the publisher gives the player later.</summary>
public sealed class StorageManager : Component
{
    PlayerSaveData _model = null!;
    Counters before;
    bool isLoaded;

    public static StorageManager? Instance => World.Current.Instance<StorageManager>();

    /// <summary>The stored preferences are as the player left them, and the game may read them.</summary>
    public static bool storageLoaded => Instance is { isLoaded: true };

    protected override void OnCreate()
    {
        if (!StayAlone())
            return;
        _model = new();
        World.Guard(Load, this);
        isLoaded = true;
    }

    protected override void OnDestroy()
    {
        Hadrix.OnCollectibleClaiming -= Count;
        Hadrix.OnCollectibleClaimed -= SetCollectibleChanges;
    }

    void Load()
    {
        Hadrix.OnCollectibleClaiming += Count;
        Hadrix.OnCollectibleClaimed += SetCollectibleChanges;
        Hadrix.LoadStorage(_model);
        if (_model.Stats.Level >= 2 && !World.Preferences.HasKey("gameStart"))
            WelcomeBack();
        Count();
        if (_model.Heart.BonusHeartTime > 0)
            Start(GiveHeartBonus());
    }

    void Count() => before = new(_model);

    /// <summary>
    /// The progress came from another computer: what the player has been through there is not introduced again here.
    /// </summary>
    void WelcomeBack()
    {
        Remember("gameStart", "user_profile_tutorial_showed");
        if (_model.DynamicQuest.DynamicQuestStartDate != "")
            Remember("dq_started", "dq_Tutorial_Showed");
        if (_model.WinStreakData.StartDate != "")
        {
            Remember("WinStreak_PrefsInitialized", "WinStreak_First", "WinStreak_TutorialShown");
            if (_model.WinStreakData.StreakCount >= 2)
                World.Preferences.SetInt("WinStreak_FirstTime", 0);
            World.Preferences.SetInt("WinStreak_Seen", _model.WinStreakData.StreakCount);
            World.Preferences.SetInt("WinStreak_Last", _model.WinStreakData.StreakCount);
        }
        if (_model.LadderQuestData.StartDate != "")
            Remember("LadderOffer_Tutorial");
        if (_model.BattlePass.BattleStartDate != "")
            Remember("FirstTimeBattlePass", "FirstBattlePass");
        World.Preferences.Save();
    }

    void Remember(params ReadOnlySpan<string> keys)
    {
        foreach (var key in keys)
            World.Preferences.SetInt(key, 1);
    }

    /// <summary>The publisher has changed the progress: what grew flies in, and a change that shapes the menu opens it anew.</summary>
    void SetCollectibleChanges()
    {
        var now = new Counters(_model);
        MainAnimation.instance?.AddElement(new()
        {
            money = Math.Max(0, now.Money - before.Money),
            area = Math.Max(0, now.Area - before.Area),
            freeze = Math.Max(0, now.Freeze - before.Freeze),
            jump = Math.Max(0, now.Jump - before.Jump),
            badge = Math.Max(0, now.Badge - before.Badge)
        });
        // More coins are counted when they have flown in.
        if (now.Money < before.Money)
            EventBus.Instance.Fire(new MoneyChanged());
        if (_model.Heart.BonusHeartTime > 0)
            Start(GiveHeartBonus());
        else if (now.Level > before.Level)
        {
            if (now.Level > 30)
                Remember("LadderOffer_Tutorial", "FirstTimeBattlePass", "dq_Tutorial_Showed");
            World.Scenes.Load("Main");
        }
        else if (now.Premium != before.Premium)
            World.Scenes.Load("Main");
    }

    /// <summary>Grants the given minutes of unlimited lives as soon as the menu is there.</summary>
    IEnumerator<Wait> GiveHeartBonus()
    {
        yield return Wait.Until(() => NoADSControl.instance != null);
        var minutes = _model.Heart.BonusHeartTime;
        if (minutes <= 0)
            yield break;
        Rewards.Grant(new() { heartTime = minutes }, source: null);
        _model.Heart.BonusHeartTime = 0;
        // In the same frame, so that the minutes are granted exactly once whenever the program ends.
        Hadrix.SaveStorage();
        if (_model.Stats.Level > before.Level)
            World.Scenes.Load("Main");
    }

    /// <summary>What the player had at one moment.</summary>
    readonly record struct Counters(int Money, int Area, int Freeze, int Jump, int Badge, int Level, int Premium)
    {
        public Counters(PlayerSaveData from) : this(from.Stats.Money, from.Stats.AreaBooster, from.Stats.FreezeBooster,
            from.Stats.JumpBooster, from.Stats.BadgePoint, from.Stats.Level, from.BattlePass.PremiumActive) { }
    }
}
