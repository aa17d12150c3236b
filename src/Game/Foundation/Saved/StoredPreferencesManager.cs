using System.Globalization;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Reads and writes stored preferences that several features share. Each has its type and its default here.</summary>
public static class StoredPreferencesManager
{
    public const string LEVEL = "LEVEL";
    public const string WAS_LEVEL_ONGOING = "was_level_ongoing";
    public const string EXTRA_SECONDS_COUNTER = "extraSecondCounter";
    public const string ROCKET_BOOSTER_TUTORIAL_SHOWN = "rocket_booster_tutorial_shown";
    public const string ROCKET_BOOSTER_SUPER_POWER_UP_WIN_COUNT = "rocket_booster_super_power_up_win_count";
    public const string ROCKET_BOOSTER_SUPER_POWER_UP_FIRST_SHOWN = "rocket_booster_power_up_fist_shown";
    public const string ROCKET_BOOSTER_SUPER_POWER_UP_ACTIVE_SHOWN = "rocket_booster_power_up_active_shown";
    public const string STATIC_SEAT_TUTORIAL_SHOWN = "static_seat_tutorial_shown";
    public const string LOCKED_SEAT_TUTORIAL_SHOWN = "Locked_Seat_Tutorial_Showed";
    public const string AGE_GATE_CURRENT_AGE = "age_gate_current_age";
    public const string AGE_GATE_SET_DATE = "age_gate_set_date";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>The player's level, counted from 1. Each win raises it, usually also in the Champions League.</summary>
    public static int GetLevel => Stored.GetInt(LEVEL, 1);

    public static void SetLevel(int levelIndex) => Stored.SetInt(LEVEL, levelIndex);

    /// <summary>Whether the player has won a level. Until then, no level is stored.</summary>
    public static bool HasWonLevel => Stored.HasKey(LEVEL);

    /// <summary>
    /// When the game was first started. If that isn't known, it counts as two days ago, so that the rules for the first day don't apply.
    /// </summary>
    public static DateTime FirstStart
    {
        get => Stored.GetDate("FirstDate", World.Current.Clock.Now.AddDays(-2));
        set => Stored.SetDate("FirstDate", value);
    }

    /// <summary>Whether each passenger colour also has a symbol.</summary>
    public static bool HasSymbols { get => Stored.GetFlag("BlindMode"); set => Stored.SetFlag("BlindMode", value); }

    /// <summary>Whether a level was begun and not ended, for example because the program was closed meanwhile.</summary>
    public static bool GetWasLevelOnGoing() => Stored.GetFlag(WAS_LEVEL_ONGOING);

    public static void SetWasLevelOnGoing(bool value) => Stored.SetFlag(WAS_LEVEL_ONGOING, value);

    public static int GetExtraSecondsCounter() => Stored.GetInt(EXTRA_SECONDS_COUNTER);
    public static void SetExtraSecondsCounter(int count) => Stored.SetInt(EXTRA_SECONDS_COUNTER, count);

    public static bool GetRocketBoosterTutorialShown() => Stored.GetFlag(ROCKET_BOOSTER_TUTORIAL_SHOWN);
    public static void SetRocketBoosterTutorialShown(bool value) => Stored.SetFlag(ROCKET_BOOSTER_TUTORIAL_SHOWN, value);

    /// <summary>
    /// Wins that count towards the Super Rocket, a reward for winning levels. A lost level takes them away only if the Super Rocket already
    /// works.
    /// </summary>
    public static int GetRocketBoosterSuperPowerUpWinCount() => Stored.GetInt(ROCKET_BOOSTER_SUPER_POWER_UP_WIN_COUNT);

    public static void SetRocketBoosterSuperPowerUpConsecutiveWinCount(int count) =>
        Stored.SetInt(ROCKET_BOOSTER_SUPER_POWER_UP_WIN_COUNT, count);

    public static bool GetRocketBoosterSuperPowerUpFirstShown() => Stored.GetFlag(ROCKET_BOOSTER_SUPER_POWER_UP_FIRST_SHOWN);
    public static void SetRocketBoosterSuperPowerUpFirstShown(bool value) =>
        Stored.SetFlag(ROCKET_BOOSTER_SUPER_POWER_UP_FIRST_SHOWN, value);

    public static bool GetRocketBoosterSuperPowerUpActiveShown() => Stored.GetFlag(ROCKET_BOOSTER_SUPER_POWER_UP_ACTIVE_SHOWN);
    public static void SetRocketBoosterSuperPowerUpActiveShown(bool value) =>
        Stored.SetFlag(ROCKET_BOOSTER_SUPER_POWER_UP_ACTIVE_SHOWN, value);

    public static bool GetStaticSeatTutorialShown() => Stored.GetFlag(STATIC_SEAT_TUTORIAL_SHOWN);
    public static void SetStaticSeatTutorialShown(bool value) => Stored.SetFlag(STATIC_SEAT_TUTORIAL_SHOWN, value);

    public static bool GetLockedSeatTutorialShown() => Stored.GetFlag(LOCKED_SEAT_TUTORIAL_SHOWN);
    public static void SetLockedSeatTutorialShown(bool value) => Stored.SetFlag(LOCKED_SEAT_TUTORIAL_SHOWN, value);

    /// <summary>An age within the age group that the player has chosen, or -1 if the player hasn't chosen any yet.</summary>
    public static int GetAgeGateCurrentAge() => Stored.GetInt(AGE_GATE_CURRENT_AGE, -1);

    public static void SetAgeGateCurrentAge(int age) => Stored.SetInt(AGE_GATE_CURRENT_AGE, age);

    /// <summary>When the player last chose an age group, or <see cref="DateTime.MinValue"/> if no date is stored.</summary>
    public static DateTime GetAgeGateDate() =>
        DateTime.TryParse(Stored.GetString(AGE_GATE_SET_DATE), CultureInfo.InvariantCulture, out var date) ? date : DateTime.MinValue;

    public static void SetAgeGateDate(DateTime endDate) =>
        Stored.SetString(AGE_GATE_SET_DATE, endDate.ToString(CultureInfo.InvariantCulture));
}
