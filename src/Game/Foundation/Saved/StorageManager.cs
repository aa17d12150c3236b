using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>Restores the player's progress when the game starts. Later, shows what the services have given to the player.</summary>
public sealed class StorageManager : Component
{
    PlayerSaveData _model = null!;
    ProgressSnapshot before;
    bool isLoaded;

    public static StorageManager? Instance => World.Current.Instance<StorageManager>();

    /// <summary>
    /// Whether the game has finished restoring the player's progress, even if that has failed. It may then read the stored preferences.
    /// </summary>
    public static bool storageLoaded => Instance is { isLoaded: true };

    protected override void OnCreate()
    {
        if (!TryBecomeSingleton())
            return;
        _model = new();
        World.Guard(Load, this);
        isLoaded = true;
    }

    protected override void OnDestroy()
    {
        Hadrix.OnCollectibleClaiming -= RememberProgress;
        Hadrix.OnCollectibleClaimed -= SetCollectibleChanges;
    }

    void Load()
    {
        Hadrix.OnCollectibleClaiming += RememberProgress;
        Hadrix.OnCollectibleClaimed += SetCollectibleChanges;
        Hadrix.LoadStorage(_model);
        if (_model.Stats.Level >= 2 && !World.Preferences.HasKey("gameStart"))
            MarkKnownFeatures();
        RememberProgress();
        if (_model.Heart.BonusHeartTime > 0)
            StartRoutine(GiveHeartBonus());
    }

    void RememberProgress() => before = new(_model);

    /// <summary>
    /// Marks the features that the player already knows from another computer, so that they aren't introduced again. Called when the
    /// player's progress has come from there.
    /// </summary>
    void MarkKnownFeatures()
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

    /// <summary>
    /// Shows what the services have changed in the player's progress. Rewards fly in, and the menu opens again if the player has reached a
    /// higher level, or has got or lost the pass.
    /// </summary>
    void SetCollectibleChanges()
    {
        var now = new ProgressSnapshot(_model);
        MainAnimation.instance?.AddElement(new()
        {
            money = Math.Max(0, now.Money - before.Money),
            area = Math.Max(0, now.Area - before.Area),
            freeze = Math.Max(0, now.Freeze - before.Freeze),
            jump = Math.Max(0, now.Jump - before.Jump),
            badge = Math.Max(0, now.Badge - before.Badge)
        });
        // If the player has got coins, the coin counter changes when they have flown in.
        if (now.Money < before.Money)
            EventBus.Instance.Fire(new MoneyChanged());
        if (_model.Heart.BonusHeartTime > 0)
            StartRoutine(GiveHeartBonus());
        else if (now.Level > before.Level)
        {
            if (now.Level > 30)
                Remember("LadderOffer_Tutorial", "FirstTimeBattlePass", "dq_Tutorial_Showed");
            World.Scenes.Load("Main");
        }
        else if (now.Premium != before.Premium)
            World.Scenes.Load("Main");
    }

    /// <summary>Grants the minutes of unlimited lives that the services have given, as soon as the menu is open.</summary>
    IEnumerator<Wait> GiveHeartBonus()
    {
        yield return Wait.Until(() => NoADSControl.instance != null);
        var minutes = _model.Heart.BonusHeartTime;
        if (minutes <= 0)
            yield break;
        Rewards.Grant(new() { heartTime = minutes }, source: null);
        _model.Heart.BonusHeartTime = 0;
        // Save in the same frame. Otherwise, if the program ended in between, the minutes would be granted again at the next start.
        Hadrix.SaveStorage();
        if (_model.Stats.Level > before.Level)
            World.Scenes.Load("Main");
    }

    readonly record struct ProgressSnapshot(int Money, int Area, int Freeze, int Jump, int Badge, int Level, int Premium)
    {
        public ProgressSnapshot(PlayerSaveData from) : this(from.Stats.Money, from.Stats.AreaBooster, from.Stats.FreezeBooster,
            from.Stats.JumpBooster, from.Stats.BadgePoint, from.Stats.Level, from.BattlePass.PremiumActive) { }
    }
}
