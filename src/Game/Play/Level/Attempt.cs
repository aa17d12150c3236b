using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>What is stored of the tries at the present level, for whoever comes back after the game was closed in one.</summary>
public static class Attempt
{
    const string Failed = "LevelFailed", Early = "LevelEarlyBoosters";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>A seat was moved, so the try counts.</summary>
    public static bool HasBegun
    {
        get => Stored.GetFlag("LevelStartedControl");
        set => Stored.SetFlag("LevelStartedControl", value);
    }

    /// <summary>From its first move on a try is lost, unless it is won.</summary>
    public static bool IsLost => Stored.GetInt(Failed, -1) == 1;

    /// <summary>Tries that ran out of time since the last win.</summary>
    public static int Losses
    {
        get => Stored.GetInt("LEVEL_FailCounter");
        set => Stored.SetInt("LEVEL_FailCounter", value);
    }

    /// <summary>The same level was begun before.</summary>
    public static bool IsAgain => Stored.GetInt("LevelAgain") > 0;

    public static void Begin()
    {
        HasBegun = true;
        Stored.SetInt(Failed, 1);
        Stored.Delete(Early);
    }

    public static void Win()
    {
        Stored.SetInt(Failed, 0);
        Stored.Delete(Early);
    }

    /// <summary>A booster was taken out of the stock and has worked. Before the first move that isn't for good.</summary>
    public static void Use(int booster)
    {
        if (!HasBegun)
            Stored.SetString(Early, $"{Stored.GetString(Early)}{booster}");
    }

    /// <summary>Gives back the life and all boosters that a level has cost, because the player left it before the first move.</summary>
    public static void GiveBack()
    {
        var store = NoADSControl.instance;
        store?.heartControl.GiveHeartBack();
        foreach (var booster in Stored.GetString(Early))
            store?.AddBoosterManuel(booster - '0', 1, "Level_Left");
        Stored.Delete(Early);
    }

    /// <summary>What the loss has cost is paid.</summary>
    public static void Forget() => Stored.SetInt(Failed, -1);

    public static void CountAgain() => Stored.Count("LevelAgain");

    public static void BeginNext() => Stored.SetInt("LevelAgain", 0);
}
