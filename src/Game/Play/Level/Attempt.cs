using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// Stores what has happened in the player's attempts at the current level. If the game is closed during an attempt, the menu decides at the
/// next start whether the player has lost it.
/// </summary>
public static class Attempt
{
    const string UnfinishedKey = "LevelFailed", EarlyBoostersKey = "LevelEarlyBoosters";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Whether the player has moved a seat in this attempt. From then on, the attempt counts.</summary>
    public static bool HasBegun
    {
        get => Stored.GetFlag("LevelStartedControl");
        set => Stored.SetFlag("LevelStartedControl", value);
    }

    /// <summary>Whether the menu still has to count the level as lost: the player has moved a seat in it and hasn't won it since.</summary>
    public static bool HasUncountedLoss => Stored.GetInt(UnfinishedKey, -1) == 1;

    /// <summary>How often the time has run out since the last win.</summary>
    public static int Losses
    {
        get => Stored.GetInt("LEVEL_FailCounter");
        set => Stored.SetInt("LEVEL_FailCounter", value);
    }

    /// <summary>
    /// Whether the player has run out of time in this level before, or has already got coins from an important passenger in it.
    /// </summary>
    public static bool IsRepeated => Stored.GetInt("LevelAgain") > 0;

    public static void Begin()
    {
        HasBegun = true;
        Stored.SetInt(UnfinishedKey, 1);
        Stored.Delete(EarlyBoostersKey);
    }

    public static void Win()
    {
        Stored.SetInt(UnfinishedKey, 0);
        Stored.Delete(EarlyBoostersKey);
    }

    /// <summary>
    /// Remembers that the player has used a booster from the stock, if that was before the first move of a seat. If the attempt ends before
    /// that move, <see cref="GiveBack"/> returns the booster.
    /// </summary>
    public static void NoteBooster(int booster)
    {
        if (!HasBegun)
            Stored.SetString(EarlyBoostersKey, $"{Stored.GetString(EarlyBoostersKey)}{booster}");
    }

    /// <summary>Gives back the life and the boosters that an attempt has cost, because it ended before its first move.</summary>
    public static void GiveBack()
    {
        var store = NoADSControl.instance;
        store?.heartControl.GiveHeartBack();
        foreach (var booster in Stored.GetString(EarlyBoostersKey))
            store?.AddBoosterManuel(booster - '0', 1, "Level_Left");
        Stored.Delete(EarlyBoostersKey);
    }

    /// <summary>Notes that the menu has counted the level as lost, so that the player pays for the loss only once.</summary>
    public static void MarkLossCounted() => Stored.SetInt(UnfinishedKey, -1);

    public static void CountRepeat() => Stored.Increment("LevelAgain");

    public static void ResetRepeats() => Stored.SetInt("LevelAgain", 0);
}
