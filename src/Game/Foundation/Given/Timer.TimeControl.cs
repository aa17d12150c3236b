namespace CoachHop.Game.Foundation;

public sealed partial class Timer
{
    /// <summary>Reads stored dates.</summary>
    public static class TimeControl
    {
        /// <summary>Replaces a date that can't be read. It is so long ago that anything due after a number of days is due now.</summary>
        static readonly DateTime LongAgo = new(1907, 7, 19);

        public static DateTime Deserialize(string text) => DateTimeHelper.TryParse(text, out var date) ? date : LongAgo;

        /// <summary>Whole days since the stored date.</summary>
        public static int DayPassed(string text) => (Now() - Deserialize(text)).Days;
    }
}
