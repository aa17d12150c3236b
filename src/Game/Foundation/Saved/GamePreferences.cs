using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Stores flags, dates and records in preferences, which themselves hold only numbers and texts.</summary>
public static class GamePreferences
{
    public static bool GetFlag(this Preferences stored, string key, bool fallback = false) => stored.GetInt(key, fallback ? 1 : 0) == 1;

    public static void SetFlag(this Preferences stored, string key, bool value) => stored.SetInt(key, value ? 1 : 0);

    /// <summary>
    /// Whether this method is called with this key for the first time, also counting earlier runs of the game. For gifts and explanations
    /// that come only once.
    /// </summary>
    public static bool TryMarkFirstTime(this Preferences stored, string key)
    {
        var isFirst = !stored.GetFlag(key);
        stored.SetFlag(key, true);
        return isFirst;
    }

    public static void Increment(this Preferences stored, string key, int by = 1) =>
        stored.SetInt(key, stored.GetInt(key).AddSaturating(by));

    /// <summary>
    /// Returns the sum of two numbers. If it's too large or too small for an <c>int</c>, returns the nearest possible number. Otherwise a
    /// counter that has reached the highest number would become negative.
    /// </summary>
    public static int AddSaturating(this int count, int by) => int.CreateSaturating((long)count + by);

    /// <summary>
    /// Returns a stored date, or <paramref name="fallback"/> if there is none that can be read. Dates are stored without a time zone.
    /// </summary>
    public static DateTime GetDate(this Preferences stored, string key, DateTime fallback) =>
        DateTimeHelper.TryParse(stored.GetString(key), out var date) ? date : fallback;

    /// <summary>
    /// Returns a stored moment in UTC, or <paramref name="fallback"/> if there is none that can be read. Unlike a local time, it stays the
    /// same when the player travels or summer time begins.
    /// </summary>
    public static DateTime GetMoment(this Preferences stored, string key, DateTime fallback) =>
        DateTimeHelper.ReadMoment(stored.GetString(key), fallback);

    public static void SetMoment(this Preferences stored, string key, DateTime moment) =>
        stored.SetString(key, DateTimeHelper.WriteMoment(moment));

    public static void SetDate(this Preferences stored, string key, DateTime date) => stored.SetString(key, DateTimeHelper.ToText(date));

    /// <summary>
    /// Returns a record of several values that is stored as one text. If there is none that can be read, all values have their defaults.
    /// </summary>
    public static T GetRecord<T>(this Preferences stored, string key) where T : class, new() =>
        VeskoJSON.FromJson<T>(stored.GetString(key));

    public static void SetRecord(this Preferences stored, string key, object record) => stored.SetString(key, VeskoJSON.ToJson(record));
}
