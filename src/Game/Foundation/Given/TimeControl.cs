namespace CoachHop.Game.Foundation;

/// <summary>Splits a period into years of 365 days, months of 30 days, and the remaining days, hours, minutes and seconds.</summary>
public static class TimeControl
{
    public static DateDifferenceInfo CalculateDifference(DateTime startDate, DateTime endDate) => GetDateDifference(endDate - startDate);

    public static DateDifferenceInfo GetDateDifference(TimeSpan span)
    {
        var (years, days) = Math.DivRem(span.Days, 365);
        return new(years, days / 30, days % 30, span.Hours, span.Minutes, span.Seconds);
    }
}

public readonly record struct DateDifferenceInfo(int Years, int Months, int Days, int Hours, int Minutes, int Seconds);
