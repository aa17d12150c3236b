using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Converts dates to text for storing them, and back. Also calculates how much of a period has passed.</summary>
public static class DateTimeHelper
{
    /// <summary>The format in which the game stores most dates.</summary>
    public const string StoredForm = "yyyy-MM-dd HH:mm:ss";

    static readonly DateTime FarFuture = new(2099, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public static string ToText(DateTime date) => date.ToString(StoredForm, CultureInfo.InvariantCulture);

    /// <summary>
    /// Reads a stored date. It also reads dates that earlier versions of the game stored in the format of the computer's language.
    /// </summary>
    public static bool TryParse(ReadOnlySpan<char> text, out DateTime date) =>
        DateTime.TryParseExact(text, StoredForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out date)
        || DateTime.TryParse(text, World.Current.Culture, DateTimeStyles.None, out date);

    /// <summary>A moment in UTC as text, with a "Z" at its end.</summary>
    public static string WriteMoment(DateTime moment) => ToText(moment) + "Z";

    /// <summary>
    /// Reads a text from <see cref="WriteMoment"/>. Earlier versions stored some moments in local time, without the "Z" at the end. They
    /// are read as well.
    /// </summary>
    public static DateTime ReadMoment(string text, DateTime fallback)
    {
        if (!TryParse(text.AsSpan().TrimEnd('Z'), out var date))
            return fallback;
        return text.EndsWith('Z') ? date : date - World.Current.Clock.Zone.GetUtcOffset(date);
    }

    /// <summary>
    /// Returns a stored date as UTC. A text without a time zone counts as UTC. If the text can't be read, the result is a date far in the
    /// future.
    /// </summary>
    public static DateTime ParseCached(string dateTimeString) => ParseCached(dateTimeString, FarFuture);

    public static DateTime ParseCached(string dateTimeString, DateTime defaultValue) =>
        TryParse(dateTimeString, out var date) ? EnsureUtc(date) : defaultValue;

    public static DateTime EnsureUtc(DateTime dateTime) => dateTime.Kind == DateTimeKind.Local
        ? TimeZoneInfo.ConvertTimeToUtc(dateTime)
        : DateTime.SpecifyKind(dateTime, DateTimeKind.Utc);

    public static DateTime GetUtcNow() => World.Current.Clock.UtcNow;

    public static bool ValidateDateRange(DateTime startDate, DateTime endDate) => EnsureUtc(startDate) < EnsureUtc(endDate);

    /// <summary>The time left as a short text: 1d 5h, 2h 0m, 0m 59s, Finished.</summary>
    public static string FormatRemainingTime(TimeSpan timeSpan) => TimeLeftText.Format(timeSpan);

    /// <summary>Returns how much of the time between two moments has passed, from 0 to <paramref name="maxProgress"/>.</summary>
    public static int CalculateProgress(DateTime startTime, DateTime endTime, DateTime currentTime, int maxProgress)
    {
        var start = EnsureUtc(startTime);
        var end = EnsureUtc(endTime);
        var now = EnsureUtc(currentTime);
        if (now >= end)
            return maxProgress;
        return now <= start ? 0 : Math.Clamp((int)((now - start) / (end - start) * maxProgress), 0, maxProgress);
    }
}
