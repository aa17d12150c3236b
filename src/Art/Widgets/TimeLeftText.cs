namespace CoachHop.Art;

/// <summary>Writes how much time is left as a short text: 1d 5h, 2h 0m, 0m 59s, Finished.</summary>
public static class TimeLeftText
{
    public static string Format(TimeSpan left) => left switch
    {
        { TotalSeconds: <= 0 } => "Finished",
        { Days: > 0 } => $"{left.Days}d {left.Hours}h",
        { Hours: > 0 } => $"{left.Hours}h {left.Minutes}m",
        _ => $"{left.Minutes}m {left.Seconds}s"
    };
}
