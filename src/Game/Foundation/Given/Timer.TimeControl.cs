namespace CoachHop.Game.Foundation;

public sealed partial class Timer
{
    /// <summary>Reads stored dates.</summary>
    public static class TimeControl
    {
        /// <summary>Stands for a text that is no date. It is so long ago that whatever waits for a number of days is due.</summary>
        static readonly DateTime LongAgo = new(1907, 7, 19);

        public static DateTime Deserialize(string text) => DateTimeHelper.TryParse(text, out var date) ? date : LongAgo;

        /// <summary>Whole days since the stored date.</summary>
        public static int DayPassed(string text) => (Now() - Deserialize(text)).Days;
    }
}
