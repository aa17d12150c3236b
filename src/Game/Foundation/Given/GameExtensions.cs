using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Foundation;

public static partial class GameExtensions
{
    /// <summary>The design in a level file, unchecked. <see cref="LevelManager.GetLevelData"/> gives only those that can be played.</summary>
    public static LevelDesign? LoadLevelWithID(int levelID)
    {
        Log.Info($"Loading Level File: {levelID}.json");
        return World.Current.Content.Text($"Levels/{levelID}") is { } json ? JSON.FromJson<LevelDesign>(json) : null;
    }

    /// <summary>The same level without the members that are at their defaults.</summary>
    public static string TrimJSON(string json) => RecordJson.WriteChanged(RecordJson.Read<LevelDesign>(json) ?? new());

    /// <summary>Carries a value from one range over to another, also beyond its ends.</summary>
    public static float Remap(float value, float from1, float to1, float from2, float to2) =>
        (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    /// <summary>A large number as a short text: 999, 1.5K, 2.3M.</summary>
    public static string FormatNumber(float num) => num switch
    {
        >= 1_000_000 => (num / 1_000_000).ToString("0.#", CultureInfo.InvariantCulture) + "M",
        >= 1000 => (num / 1000).ToString("0.#", CultureInfo.InvariantCulture) + "K",
        _ => num.ToString("0.#", CultureInfo.InvariantCulture)
    };

    /// <summary>A time as a clock shows it, with days counted as hours: 00:45, 05:03, 26:03:04.</summary>
    public static string ConvertTimeSpanAsHoursToText(TimeSpan timeSpan) => (int)timeSpan.TotalHours is > 0 and var hours
        ? $"{hours:D2}:{timeSpan.Minutes:D2}:{timeSpan.Seconds:D2}"
        : $"{timeSpan.Minutes:D2}:{timeSpan.Seconds:D2}";

    /// <summary>The first such day from a moment on, at the same time of day.</summary>
    public static DateTime GetNextWeekday(DateTime start, DayOfWeek day) => start.AddDays((day - start.DayOfWeek + 7) % 7);

    /// <summary>The last such day up to a moment, at the same time of day.</summary>
    public static DateTime GetPreviousWeekday(DateTime start, DayOfWeek day) => start.AddDays((day - start.DayOfWeek - 7) % 7);

    /// <summary>Whole numbers as one text to store. <see cref="RemoteValues.GetIntSplit"/> reads it back.</summary>
    public static string GetSaveString(int[] levels) => string.Join(',', levels);
}
