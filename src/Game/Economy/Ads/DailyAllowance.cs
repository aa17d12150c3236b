using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Something that the player can get only a limited number of times a day, such as a life for watching an ad.</summary>
/// <param name="CountKey">The stored key for the number of times that are left on the day stored under <paramref name="DateKey"/>.</param>
/// <param name="DaysAhead">
/// Days that are added to today's date before it's stored. If 1, the stored date is the day on which the player has the full number again.
/// </param>
readonly record struct DailyAllowance(string CountKey, string DateKey, int MaxPerDay, int DaysAhead = 0)
{
    static Preferences Stored => World.Current.Preferences;

    DateTime DateToStore => World.Current.Clock.Now.Date.AddDays(DaysAhead);

    /// <summary>
    /// Whether the stored number is for today. If it's for any other day, the player has the full number again. The stored day can even be
    /// in the future, if the clock was ahead at that time.
    /// </summary>
    public bool WasUsedToday => Stored.GetDate(DateKey, DateTime.MinValue).Date == DateToStore;

    public int Left => WasUsedToday ? Math.Min(Stored.GetInt(CountKey), MaxPerDay) : MaxPerDay;

    public void Use()
    {
        Stored.SetInt(CountKey, Left - 1);
        Stored.SetDate(DateKey, DateToStore);
    }
}
