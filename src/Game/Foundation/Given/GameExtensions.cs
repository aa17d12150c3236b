using System.Globalization;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Foundation;

public static partial class GameExtensions
{
    /// <summary>
    /// Reads the design in a level file, or returns null if there is no such file. Unlike <see cref="LevelManager.GetLevelData"/>, this
    /// doesn't check the design for faults.
    /// </summary>
    public static LevelDesign? LoadLevelWithID(int levelID)
    {
        Log.Info($"Loading Level File: {levelID}.json");
        return World.Current.Content.ReadText($"Levels/{levelID}") is { } json ? JSON.FromJson<LevelDesign>(json) : null;
    }

    /// <summary>Returns the JSON text of a level without the members that have their default values.</summary>
    public static string TrimJSON(string json) => RecordJson.WriteChanged(RecordJson.Read<LevelDesign>(json) ?? new());

    /// <summary>
    /// Converts a value from one range to another. For example, the middle of the first range becomes the middle of the second. A value
    /// outside the first range gives a result outside the second.
    /// </summary>
    public static float Remap(float value, float from1, float to1, float from2, float to2) =>
        (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    /// <summary>A large number as a short text: 999, 1.5K, 2.3M.</summary>
    public static string FormatNumber(float num) => num switch
    {
        >= 1_000_000 => (num / 1_000_000).ToString("0.#", CultureInfo.InvariantCulture) + "M",
        >= 1000 => (num / 1000).ToString("0.#", CultureInfo.InvariantCulture) + "K",
        _ => num.ToString("0.#", CultureInfo.InvariantCulture)
    };

    /// <summary>A time as a clock shows it. Days are converted to hours: 00:45, 05:03, 26:03:04.</summary>
    public static string ConvertTimeSpanAsHoursToText(TimeSpan timeSpan)
    {
        var hours = (int)timeSpan.TotalHours;
        return hours > 0
            ? $"{hours:D2}:{timeSpan.Minutes:D2}:{timeSpan.Seconds:D2}"
            : $"{timeSpan.Minutes:D2}:{timeSpan.Seconds:D2}";
    }

    /// <summary>
    /// The first date from <paramref name="start"/> on with the given weekday, at the same time of day. It can be the start itself.
    /// </summary>
    public static DateTime GetNextWeekday(DateTime start, DayOfWeek day) => start.AddDays((day - start.DayOfWeek + 7) % 7);

    /// <summary>
    /// The last date up to <paramref name="start"/> with the given weekday, at the same time of day. It can be the start itself.
    /// </summary>
    public static DateTime GetPreviousWeekday(DateTime start, DayOfWeek day) => start.AddDays((day - start.DayOfWeek - 7) % 7);

    /// <summary>Joins whole numbers into one text that can be stored. <see cref="RemoteValues.GetIntSplit"/> reads it.</summary>
    public static string GetSaveString(int[] levels) => string.Join(',', levels);
}
