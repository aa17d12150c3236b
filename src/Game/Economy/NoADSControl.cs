using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Economy;

/// <summary>
/// The way to what the player owns: lives and the stock of boosters. It comes with the first menu and then lives as long as the run, so
/// that levels can use it too.
/// </summary>
public sealed partial class NoADSControl : Component
{
    /// <summary>The slots of the boosters: area, jump, freeze and brush. Slot 2 holds none.</summary>
    public const int Area = 0, Jump = 1, Freeze = 3, Brush = 4;

    public static NoADSControl? instance => World.Current.Instance<NoADSControl>();

    public HeartControl heartControl = null!;

    public int BoosterCount(int boosterNumber) => World.Preferences.GetInt("Booster_Free_" + boosterNumber);

    /// <summary>Puts boosters of one kind into the stock, or takes them out.</summary>
    public void AddBoosterManuel(int boosterNumber, int count) =>
        World.Preferences.SetInt("Booster_Free_" + boosterNumber, Math.Max(0, BoosterCount(boosterNumber) + count));

    /// <summary>Gives so many of each kind. In the menu they fly in.</summary>
    public void AddBooster(int count)
    {
        foreach (var slot in (ReadOnlySpan<int>)[Area, Jump, Freeze, Brush])
            AddBoosterManuel(slot, count);
        MainAnimation.instance?.AddElement(new() { freeze = count, jump = count, area = count, brush = count });
    }

    /// <summary>The name under which analytics know a booster.</summary>
    public static string GetBoosterName(int boosterNumber) => boosterNumber switch
    {
        Area => "Booster_Area",
        Jump => "Booster_Jump",
        Freeze => "Booster_Freeze",
        Brush => "Booster_Brush",
        _ => ""
    };

    // Every menu brings its own copy; the first one stays.
    protected override void OnCreate()
    {
        if (instance != this)
            Owner.Destroy();
        else
            Owner.Persist();
    }
}
