using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// The play money for <see cref="PracticeStore"/>, in US dollars. The purse gets a little each week. If the money were endless, purchases
/// would be worth nothing.
/// </summary>
sealed class PracticePurse(Preferences storage)
{
    public const int CentsPerWeek = 500;
    const int MaxCents = 5000;
    const string CentsKey = "purse", LastFilledKey = "purse filled";

    static readonly TimeSpan week = TimeSpan.FromDays(7);

    public decimal Balance
    {
        get
        {
            Fill();
            return storage.GetInt(CentsKey) / 100m;
        }
    }

    /// <summary>Time until the next weekly refill.</summary>
    public TimeSpan WaitTimeLeft
    {
        get
        {
            Fill();
            return storage.GetMoment(LastFilledKey, default) + week - World.Current.Clock.UtcNow;
        }
    }

    /// <summary>Takes a price out of the purse. Returns false if there isn't enough money in it.</summary>
    public bool Pay(decimal price)
    {
        if (Balance < price)
            return false;
        storage.Increment(CentsKey, -(int)(price * 100));
        return true;
    }

    public void Add(int dollars) => storage.SetInt(CentsKey, Math.Max(0, (int)(Balance * 100) + dollars * 100));

    void Fill()
    {
        var now = World.Current.Clock.UtcNow;
        var last = storage.GetMoment(LastFilledKey, now - week);
        // If the clock was ahead at the last refill, count from now. Otherwise, the purse would get nothing until that date.
        if (last > now)
            last = now;
        var weeks = (int)((now - last) / week);
        if (weeks > 0 && storage.GetInt(CentsKey) < MaxCents)
            storage.SetInt(CentsKey, Math.Min(MaxCents, storage.GetInt(CentsKey) + weeks * CentsPerWeek));
        storage.SetMoment(LastFilledKey, last + weeks * week);
    }
}
