namespace CoachHop.Services;

/// <summary>Lets nobody ask faster than a game does: many at once after a journey without network, then a few a second.</summary>
sealed class Pace(double atOnce, double aSecond)
{
    readonly Dictionary<string, (double Left, DateTime Since)> counts = [];

    public bool Allows(string who, DateTime now)
    {
        lock (counts)
        {
            var (left, since) = counts.GetValueOrDefault(who, (atOnce, now));
            left = Math.Min(atOnce, left + Math.Max(0, (now - since).TotalSeconds) * aSecond);
            var isAllowed = left >= 1;
            counts[who] = (isAllowed ? left - 1 : left, now);
            return isAllowed;
        }
    }
}
