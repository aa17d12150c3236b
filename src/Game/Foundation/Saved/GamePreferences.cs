using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>What the game stores besides plain numbers and texts.</summary>
public static class GamePreferences
{
    public static bool GetFlag(this Preferences stored, string key, bool fallback = false) => stored.GetInt(key, fallback ? 1 : 0) == 1;

    public static void SetFlag(this Preferences stored, string key, bool value) => stored.SetInt(key, value ? 1 : 0);

    /// <summary>True at the first call ever for this key: for what is given or explained only once.</summary>
    public static bool IsFirst(this Preferences stored, string key)
    {
        var isFirst = !stored.GetFlag(key);
        stored.SetFlag(key, true);
        return isFirst;
    }

    /// <summary>Adds to a stored whole number.</summary>
    public static void Count(this Preferences stored, string key, int by = 1) => stored.SetInt(key, stored.GetInt(key).Plus(by));

    /// <summary>The sum, or the end of all whole numbers where it lies beyond: nobody loses a full counter to one thing more.</summary>
    public static int Plus(this int count, int by) => int.CreateSaturating((long)count + by);

    /// <summary>A moment of the calendar in local time, or the other one while nothing is stored that can be read as a date.</summary>
    public static DateTime GetDate(this Preferences stored, string key, DateTime fallback) =>
        DateTimeHelper.TryParse(stored.GetString(key), out var date) ? date : fallback;

    /// <summary>A moment in UTC, which stays the same for a player who travels and when summer time begins.</summary>
    public static DateTime GetMoment(this Preferences stored, string key, DateTime fallback) =>
        DateTimeHelper.ReadMoment(stored.GetString(key), fallback);

    public static void SetMoment(this Preferences stored, string key, DateTime moment) =>
        stored.SetString(key, DateTimeHelper.WriteMoment(moment));

    public static void SetDate(this Preferences stored, string key, DateTime date) => stored.SetString(key, DateTimeHelper.ToText(date));

    /// <summary>A state of several values, kept as one text. It has its defaults while none is stored that can be read.</summary>
    public static T GetRecord<T>(this Preferences stored, string key) where T : class, new() =>
        VeskoJSON.FromJson<T>(stored.GetString(key));

    public static void SetRecord(this Preferences stored, string key, object record) => stored.SetString(key, VeskoJSON.ToJson(record));
}
