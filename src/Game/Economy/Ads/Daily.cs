using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Something that can be had a limited number of times a day.</summary>
/// <param name="Count">
/// The stored key for how often the player can still have it on the day that is stored under <paramref name="Date"/>.
/// </param>
/// <param name="Most">How often it can be had on a new day.</param>
/// <param name="DaysAhead">Days by which the stored date is later than the day for which the number counts.</param>
readonly record struct Daily(string Count, string Date, int Most, int DaysAhead = 0)
{
    static Preferences Stored => World.Current.Preferences;

    DateTime Mark => World.Current.Clock.Now.Date.AddDays(DaysAhead);

    /// <summary>
    /// Whether the stored number is for today. If it's for another day, the player can have the full number again. That includes a day in
    /// the future, which was stored while the clock was ahead.
    /// </summary>
    public bool IsToday => Stored.GetDate(Date, DateTime.MinValue).Date == Mark;

    public int Left => IsToday ? Math.Min(Stored.GetInt(Count), Most) : Most;

    public void Use()
    {
        Stored.SetInt(Count, Left - 1);
        Stored.SetDate(Date, Mark);
    }
}
