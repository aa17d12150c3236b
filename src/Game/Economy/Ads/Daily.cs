using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Something that the player can get only a limited number of times a day, such as a life for watching an ad.</summary>
/// <param name="Count">The stored key for the number of times that are left on the day stored under <paramref name="Date"/>.</param>
/// <param name="Most">How many times a day the player can get it.</param>
/// <param name="DaysAhead">
/// Days that are added to today's date before it's stored. If 1, the stored date is the day on which the player has the full number again.
/// </param>
readonly record struct Daily(string Count, string Date, int Most, int DaysAhead = 0)
{
    static Preferences Stored => World.Current.Preferences;

    DateTime Mark => World.Current.Clock.Now.Date.AddDays(DaysAhead);

    /// <summary>
    /// Whether the stored number is for today. If it's for any other day, the player has the full number again. The stored day can even be
    /// in the future, if the clock was ahead at that time.
    /// </summary>
    public bool IsToday => Stored.GetDate(Date, DateTime.MinValue).Date == Mark;

    public int Left => IsToday ? Math.Min(Stored.GetInt(Count), Most) : Most;

    public void Use()
    {
        Stored.SetInt(Count, Left - 1);
        Stored.SetDate(Date, Mark);
    }
}
