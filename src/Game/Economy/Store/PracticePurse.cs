using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// The play money for <see cref="PracticeStore"/>, in US dollars. The purse gets a little each week. If the money were endless, purchases
/// would be worth nothing.
/// </summary>
sealed class PracticePurse(Preferences book)
{
    /// <summary>Cents that the purse gets each week.</summary>
    public const int EachWeek = 500;

    const int Most = 5000;
    const string Cents = "purse", Filled = "purse filled";

    static readonly TimeSpan week = TimeSpan.FromDays(7);

    public decimal Left
    {
        get
        {
            Fill();
            return book.GetInt(Cents) / 100m;
        }
    }

    /// <summary>Time until the next weekly refill.</summary>
    public TimeSpan UntilNext
    {
        get
        {
            Fill();
            return book.GetMoment(Filled, default) + week - World.Current.Clock.UtcNow;
        }
    }

    /// <summary>Takes a price out of the purse. Returns false if there isn't enough money in it.</summary>
    public bool Pay(decimal price)
    {
        if (Left < price)
            return false;
        book.Count(Cents, -(int)(price * 100));
        return true;
    }

    public void Add(int dollars) => book.SetInt(Cents, Math.Max(0, (int)(Left * 100) + dollars * 100));

    void Fill()
    {
        var now = World.Current.Clock.UtcNow;
        var last = book.GetMoment(Filled, now - week);
        // If the clock was ahead at the last refill, count from now. Otherwise, the purse would get nothing until that date.
        if (last > now)
            last = now;
        var weeks = (int)((now - last) / week);
        if (weeks > 0 && book.GetInt(Cents) < Most)
            book.SetInt(Cents, Math.Min(Most, book.GetInt(Cents) + weeks * EachWeek));
        book.SetMoment(Filled, last + weeks * week);
    }
}
