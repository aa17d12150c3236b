using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// The rocket booster: a meter that fills when passengers sit down and drains while nobody is on the way to a seat. When the meter is full,
/// a rocket lands on a seat. That seat flies away as soon as all its places are taken.
/// </summary>
public sealed partial class RocketBoosterManager : Component
{
    /// <summary>
    /// Seconds that the meter takes to rise for one passenger. If several passengers sit down together, it rises for one after the other.
    /// </summary>
    const double FILL_DURATION = 0.5;

    const float Full = 0.99f;

    RocketBoosterSeatConfig config = new();
    Routine? fillRoutine;
    int fillQueueCount;
    bool hasMoved, isLevelFinished, isForced;

    public RocketMeter Meter { get; set; } = null!;

    /// <summary>How full the meter is; 1 launches a rocket.</summary>
    public float CurrentProgress { get; private set; }

    /// <summary>
    /// Whether the meter works: the player's level is high enough, and enough levels have been won if the settings require that.
    /// </summary>
    public bool IsUnlocked { get; private set; }

    /// <summary>Rockets launched in this try at the level, except for those that came with "Keep playing".</summary>
    public int UsedCount { get; private set; }

    static RocketBoosterConfig Config => RemoteValues.RocketBoosterConfigs;

    protected override void OnCreate() => ServiceLocator.Add(this);

    // This can't be done in OnCreate, as it needs the level's passengers, who aren't there yet at that time.
    protected override void OnStart()
    {
        config = SeatConfigFor(CustomerControl.instance?.WaitingCount ?? 0);
        var isReached = LevelManager.CurrentLevel >= Config.UnlockLevel;
        var winsLeft = Config.IsSuperPowerUpActive ? WinReward.Rocket.WinsLeft : 0;
        IsUnlocked = isReached && winsLeft <= 0;
        Meter.Tapped = () => Ui.Bubble(Meter.Owner, bubble => Ui.Label(bubble, WinReward.Rocket.Effect, 40).In(700, 170, wrap: true));
        Meter.LockTapped = () => Ui.Bubble(Meter.Owner, bubble => Ui.Label(bubble, DescribeLock()));
        var condition = isReached ? $"{winsLeft} {(winsLeft == 1 ? "win" : "wins")}" : $"Lv. {Config.UnlockLevel}";
        Meter.ShowLock(IsUnlocked ? null : condition);

        this.Listen<SeatMove>(() => hasMoved = true);
        this.Listen<CustomerSit>(OnCustomerSit);
        this.Listen<AllCustomersWillSit>(Finish);
        this.Listen<LevelFinished>(Finish);
        this.Listen<LevelFailKeepPlaying>(OnLevelFailKeepPlaying);
        this.Listen<UseForceRocketBooster>(OnUseForceRocketBooster);
        if (IsUnlocked && !Config.IsSuperPowerUpActive && !StoredPreferencesManager.GetRocketBoosterTutorialShown())
            StartRoutine(Explain());

        string DescribeLock() => isReached
            ? $"Win {winsLeft} more {(winsLeft == 1 ? "level" : "levels")} for the Super Rocket"
            : $"The Super Rocket unlocks at level {Config.UnlockLevel}";
    }

    protected override void OnFrame()
    {
        if (!IsUnlocked || isLevelFinished || fillRoutine is { IsRunning: true }
            || Manager.instance is not { gamePaused: false, gameEnd: false, busMoving: false } level)
            return;
        // If the meter fills up while a page is open, the rocket waits until the page is closed. It also waits until the player has put
        // down the seat in hand.
        if (CurrentProgress >= Full)
        {
            if (level.selectedSeat == null)
                Launch();
        }
        else if (CurrentProgress > 0 && UIManager.instance is { timerOn: true } && level.gelenSayisi == 0)
        {
            CurrentProgress = Math.Max(0, CurrentProgress - config.RocketDecreasePercentagePerSecond / 100 * World.Clock.Delta);
            Meter.Value = CurrentProgress;
        }
    }

    /// <summary>
    /// Returns the speeds of the meter for a level with this many passengers. If no entry fits, returns the one for the fewest passengers.
    /// </summary>
    static RocketBoosterSeatConfig SeatConfigFor(int passengers) =>
        Config.RocketConfigs.FirstOrDefault(row => row.MinStickmanCount <= passengers && passengers <= row.MaxStickmanCount)
        ?? Config.RocketConfigs.MinBy(row => row.MinStickmanCount) ?? new();

    void OnCustomerSit()
    {
        if (!IsUnlocked || !hasMoved || CurrentProgress >= 1)
            return;
        fillQueueCount++;
        if (fillRoutine is not { IsRunning: true })
            fillRoutine = StartRoutine(FillRoutine());
    }

    IEnumerator<Wait> FillRoutine()
    {
        while (fillQueueCount > 0 && CurrentProgress < Full)
        {
            fillQueueCount--;
            CurrentProgress += config.RocketIncreasePercentagePerStickman / 100;
            Meter.FillTo(CurrentProgress, FILL_DURATION);
            yield return Wait.Seconds(FILL_DURATION);
        }
    }

    void Finish()
    {
        isLevelFinished = true;
        fillRoutine?.Stop();
        fillQueueCount = 0;
    }

    void OnLevelFailKeepPlaying() => isLevelFinished = false;

    void OnUseForceRocketBooster()
    {
        if (!IsUnlocked)
            return;
        fillRoutine?.Stop();
        isForced = true;
        CurrentProgress = 1;
        fillRoutine = StartRoutine(FillAtOnce());
    }

    IEnumerator<Wait> FillAtOnce()
    {
        Meter.FillTo(1, FILL_DURATION);
        yield return Wait.Seconds(FILL_DURATION);
    }
}
