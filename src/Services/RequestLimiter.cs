namespace CoachHop.Services;

/// <summary>
/// Limits how many requests each sender may send. `atOnce` may come together, because a game sends many when it gets back online. After
/// that, `aSecond` more may come every second.
/// </summary>
sealed class RequestLimiter(double atOnce, double aSecond)
{
    readonly Dictionary<string, (double Left, DateTime Since)> counts = [];

    public bool Allows(string who, DateTime now)
    {
        lock (counts)
        {
            var (left, since) = counts.GetValueOrDefault(who, (atOnce, now));
            var regained = Math.Max(0, (now - since).TotalSeconds) * aSecond;
            left = Math.Min(atOnce, left + regained);
            var isAllowed = left >= 1;
            counts[who] = (isAllowed ? left - 1 : left, now);
            return isAllowed;
        }
    }
}
