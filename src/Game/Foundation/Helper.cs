using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Writes times as short texts, finds the beginning of a week, and moves objects along an arc.</summary>
public static class Helper
{
    /// <summary>Minutes as a short text: 45m, 2h, 1h 15m.</summary>
    public static string ConvertToTime(int itemCount) => (itemCount / 60, itemCount % 60) switch
    {
        (var hours, <= 0) => $"{hours}h",
        (0, var minutes) => $"{minutes}m",
        var (hours, minutes) => $"{hours}h {minutes}m"
    };

    /// <summary>
    /// The time left as a short text: 1d 05h, 3h 07m, 09m 30s. Exactly a day is written as 24h 00m, exactly an hour as 60m 00s.
    /// </summary>
    public static string FormatTimeLeft(TimeSpan left) => left switch
    {
        { TotalHours: > 24 } => $"{left.Days}d {left.Hours:D2}h",
        { TotalHours: > 1 } => $"{(int)left.TotalHours}h {left.Minutes:D2}m",
        _ => $"{(int)left.TotalMinutes:D2}m {left.Seconds:D2}s"
    };

    /// <summary>The beginning of the latest day with the given weekday. This can be the given day itself.</summary>
    public static DateTime StartOfWeek(DateTime dt, DayOfWeek startOfWeek) =>
        dt.Date.AddDays(-((dt.DayOfWeek - startOfWeek + 7) % 7));

    /// <summary>Converts seconds since the start of 1970 to a date, in UTC or in the player's time zone.</summary>
    public static DateTime UnixSecondsToDateTime(long timestamp, bool local = false)
    {
        var moment = DateTimeOffset.FromUnixTimeSeconds(timestamp);
        return local ? TimeZoneInfo.ConvertTime(moment, World.Current.Clock.Zone).DateTime : moment.UtcDateTime;
    }

    /// <summary>Moves an object along an arc that is highest halfway.</summary>
    public static Tween DOVectorJump(SceneObject thing, Vector3 endValue, Vector3 upVector, float jumpheight, double duration)
    {
        var start = thing.Position;
        return Tween.Value(0, 1, duration, time => thing.Position = CalcJumpVector(start, endValue, time, upVector, jumpheight), thing);
    }

    public static Vector3 CalcJumpVector(Vector3 from, Vector3 to, float time, Vector3 upVector, float jumpheight)
    {
        var up = upVector.Length() > 0.00001f ? Vector3.Normalize(upVector) : Vector3.Zero;
        return from + (to - from) * time + up * (4 * time * (1 - time) * jumpheight);
    }
}
