using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// The player's lives. A level costs one; one comes back every half hour by the calendar, also while the game is closed. For some time
/// lives can be unlimited.
/// </summary>
public sealed class HeartControl : Component
{
    const int Usual = 5;

    /// <summary>Room for lives that comes with the battle pass.</summary>
    public const int WithPass = 8;

    static readonly TimeSpan period = TimeSpan.FromMinutes(30);

    Preferences Stored => World.Preferences;
    DateTime Now => World.Clock.UtcNow;

    public int maxHeartCount { get; private set; } = Usual;

    /// <summary>Lives the player has now.</summary>
    public int Count
    {
        get => Stored.GetInt("Heart");
        private set => Stored.SetInt("Heart", value);
    }

    public bool IsFull => Count >= maxHeartCount;

    /// <summary>The player could use another one.</summary>
    public bool IsWanted => !IsFull && !IsUnlimited;

    public bool IsUnlimited
    {
        get => Stored.GetFlag("HeartUnlimited");
        private set => Stored.SetFlag("HeartUnlimited", value);
    }

    /// <summary>When the next life arrives, while some are missing.</summary>
    DateTime Next
    {
        get => Stored.GetMoment("heartTime", Now);
        set => Stored.SetMoment("heartTime", value);
    }

    /// <summary>When the running period of unlimited lives ends.</summary>
    DateTime UnlimitedUntil
    {
        get => Stored.GetMoment("heartTimeLimited", Now);
        set => Stored.SetMoment("heartTimeLimited", value);
    }

    /// <summary>What stands beside the lives: the time to the next one or the time left of unlimited lives.</summary>
    public string TimeText
    {
        get
        {
            if (!IsUnlimited && IsFull)
                return "MAX";
            var seconds = Math.Ceiling(((IsUnlimited ? UnlimitedUntil : Next) - Now).TotalSeconds);
            var left = TimeSpan.FromSeconds(Math.Max(0, seconds));
            return IsUnlimited && left.TotalHours >= 1
                ? Helper.ConvertToTime((int)left.TotalMinutes) : $"{left.Minutes:D2}:{left.Seconds:D2}";
        }
    }

    /// <summary>There is a life to play with. Unlimited lives are asked for apart.</summary>
    public bool HeartOn() => Count > 0;

    /// <summary>
    /// Pays for an attempt at a level: nothing while lives are unlimited, else one life. Without any the lives panel opens and the result
    /// is false.
    /// </summary>
    public bool PayForLevel()
    {
        if (!IsUnlimited && !HeartOn())
        {
            LivesPage.Open(isMissing: true);
            return false;
        }
        if (IsUnlimited)
            IsPaid = false;
        else
            RemoveHeart();
        return true;
    }

    /// <summary>Takes one life for a level, and remembers that it can be given back.</summary>
    public void RemoveHeart()
    {
        if (IsFull)
            Next = Now + period;
        Count--;
        IsPaid = true;
    }

    /// <summary>The level was won, or left before it began: the life it has cost comes back, once.</summary>
    public void GiveHeartBack()
    {
        if (!IsPaid)
            return;
        IsPaid = false;
        Count = Math.Min(Count + 1, maxHeartCount);
    }

    /// <summary>The level was lost with its life.</summary>
    public void LoseHeart() => IsPaid = false;

    /// <summary>A level that was begun has cost a life, which has neither come back nor been lost for good.</summary>
    public bool IsPaid
    {
        get => Stored.GetFlag("HeartPaid");
        private set => Stored.SetFlag("HeartPaid", value);
    }

    public void AddHeart(int count)
    {
        if (IsFull)
            Next = Now + period;
        Count = Math.Clamp(Count + count, 0, maxHeartCount);
    }

    public void AddUnlimitedHeart(int day, int hours, int minute, int seconds) =>
        AddUnlimitedHeart(Now + new TimeSpan(day, hours, minute, seconds));

    /// <summary>Lives are unlimited until then, in UTC. A period that is running already goes on for that much longer.</summary>
    public void AddUnlimitedHeart(DateTime targetDate)
    {
        if (IsUnlimited && UnlimitedUntil > Now)
            targetDate += UnlimitedUntil - Now;
        UnlimitedUntil = targetDate;
        IsUnlimited = true;
    }

    /// <summary>Ends unlimited lives at once.</summary>
    public void ClearUnlimitedHeart() => IsUnlimited = false;

    /// <summary>The time left of the unlimited lives, as analytics know it.</summary>
    public string GetUnlimitedEvent() => IsUnlimited ? $"On = {UnlimitedUntil - Now}" : "NONE";

    public void OpenPanel() => LivesPage.Open();

    /// <summary>Follows the battle pass, whose owners have room for more lives.</summary>
    public void MaxHeartCountControl()
    {
        var most = BattlePass.IsPremium ? WithPass : Usual;
        if (most > maxHeartCount && IsFull)
            Next = Now + period;
        maxHeartCount = most;
        if (Count > most)
            Count = most;
    }

    /// <summary>Gives all lives that have become due, however long ago, and keeps the part of the next one that has passed.</summary>
    public void HesaplaVeVer()
    {
        if (IsFull)
            return;
        var now = Now;
        // A moment that was lost counts as reached.
        var next = Stored.GetMoment("heartTime", now);
        // The calendar may have been turned back: nobody waits longer than for one life.
        if (next > now + period)
            Next = next = now + period;
        var due = (int)((now - next) / period + 1);
        if (now < next || due < 1)
            return;
        Next = next + due * period;
        AddHeart(due);
    }

    protected override void OnCreate()
    {
        if (BattlePass.IsPremium)
            maxHeartCount = WithPass;
        if (Stored.IsFirst("firstHeartStart"))
        {
            Count = maxHeartCount;
            Next = Now + period;
        }
    }

    // Once a frame is enough for everything that depends on the calendar: a closed game and a sleeping computer end with a frame, too.
    protected override void OnFrame()
    {
        MaxHeartCountControl();
        HesaplaVeVer();
        if (IsUnlimited && Now >= UnlimitedUntil)
            IsUnlimited = false;
    }
}
