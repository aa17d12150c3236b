using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Something that can be had a limited number of times a day.</summary>
/// <param name="Count">The key that says how often it can still be had on the day that stands under <paramref name="Date"/>.</param>
/// <param name="Most">How often it can be had on a new day.</param>
/// <param name="DaysAhead">What is stored isn't the day itself but one so many days later.</param>
readonly record struct Daily(string Count, string Date, int Most, int DaysAhead = 0)
{
    static Preferences Stored => World.Current.Preferences;

    DateTime Mark => World.Current.Clock.Now.Date.AddDays(DaysAhead);

    /// <summary>
    /// Some of it may have been had today. Any other day, also one that lies ahead because the calendar was wrong, has nothing to say.
    /// </summary>
    public bool IsToday => Stored.GetDate(Date, DateTime.MinValue).Date == Mark;

    public int Left => IsToday ? Math.Min(Stored.GetInt(Count), Most) : Most;

    public void Use()
    {
        Stored.SetInt(Count, Left - 1);
        Stored.SetDate(Date, Mark);
    }
}
