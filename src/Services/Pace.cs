namespace CoachHop.Services;

/// <summary>Lets nobody ask faster than a game does: many at once after a journey without network, then a few a second.</summary>
sealed class Pace
{
    const double AtOnce = 300, ASecond = 20;

    readonly Dictionary<string, (double Left, DateTime Since)> counts = [];

    public bool Allows(PlayerKey key, DateTime now)
    {
        lock (counts)
        {
            var (left, since) = counts.GetValueOrDefault(key.GameId, (AtOnce, now));
            left = Math.Min(AtOnce, left + Math.Max(0, (now - since).TotalSeconds) * ASecond);
            var isAllowed = left >= 1;
            counts[key.GameId] = (isAllowed ? left - 1 : left, now);
            return isAllowed;
        }
    }
}
