using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>
/// Gives access to the player's lives and boosters. It is created with the first menu and stays until the program ends, so that levels can
/// use it, too.
/// </summary>
public sealed partial class NoADSControl : Component
{
    public static NoADSControl? instance => World.Current.Instance<NoADSControl>();

    public HeartControl heartControl = null!;

    public int BoosterCount(int boosterNumber) => World.Preferences.GetInt("Booster_Free_" + boosterNumber);

    /// <summary>Gives the player boosters of one kind, or takes some away if the count is negative.</summary>
    /// <param name="tID">Where the boosters come from or go to, for reports. If it is null, the change isn't reported.</param>
    public void AddBoosterManuel(int boosterNumber, int count, string? tID = null)
    {
        World.Preferences.SetInt("Booster_Free_" + boosterNumber, Math.Max(0, BoosterCount(boosterNumber).AddSaturating(count)));
        if (tID != null)
            Report(boosterNumber, count, tID);
        BoosterButtonControl.instance?.UnlockControl();
    }

    void Report(int boosterNumber, int count, string source)
    {
        if (RewardInfo.Boosters.Any(booster => booster.Slot == boosterNumber))
            EventManager.instance?.Booster_Transaction(Booster.LongNameOf(boosterNumber), LevelManager.CurrentLevel, count,
                BoosterCount(boosterNumber), source);
        else
            Log.Warning($"Booster id returned null string: {boosterNumber}");
    }

    // This object stays when the scene changes. It also contains the player's lives and coins.
    protected override void OnCreate() => TryBecomeSingleton();

    protected override void OnFrame() => NoAds.EndIfExpired();
}
