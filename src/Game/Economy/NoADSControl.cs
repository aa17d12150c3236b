using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>
/// The way to what the player owns: lives and the stock of boosters. It comes with the first menu and then lives as long as the run, so
/// that levels can use it too.
/// </summary>
public sealed partial class NoADSControl : Component
{
    public static NoADSControl? instance => World.Current.Instance<NoADSControl>();

    public HeartControl heartControl = null!;

    public int BoosterCount(int boosterNumber) => World.Preferences.GetInt("Booster_Free_" + boosterNumber);

    /// <summary>Puts boosters of one kind into the stock, or takes them out.</summary>
    /// <param name="tID">Where they come from; without it analytics don't hear of them.</param>
    public void AddBoosterManuel(int boosterNumber, int count, string? tID = null)
    {
        World.Preferences.SetInt("Booster_Free_" + boosterNumber, Math.Max(0, BoosterCount(boosterNumber).Plus(count)));
        if (tID != null)
            Report(boosterNumber, count, tID);
        BoosterButtonControl.instance?.UnlockControl();
    }

    void Report(int boosterNumber, int count, string source)
    {
        if (RewardRow.Boosters.Any(booster => booster.Slot == boosterNumber))
            EventManager.instance?.Booster_Transaction(Booster.LongNameOf(boosterNumber), LevelManager.CurrentLevel, count,
                BoosterCount(boosterNumber), source);
        else
            Log.Warning($"Booster id returned null string: {boosterNumber}");
    }

    // Every menu brings its own copy; the first one stays.
    protected override void OnCreate() => StayAlone();

    protected override void OnFrame() => NoAds.Settle();
}
