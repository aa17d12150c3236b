using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// The player's lives. Each try at a level costs one, which comes back if the level is won, or left before the first move. While lives are
/// missing, a new one arrives every half hour, even if the game is closed. Lives can also be unlimited for some time.
/// </summary>
public sealed class HeartControl : Component
{
    const int UsualMax = 5;
    public const int MaxWithPass = 8;

    static readonly TimeSpan period = TimeSpan.FromMinutes(30);

    Preferences Stored => World.Preferences;
    DateTime Now => World.Clock.UtcNow;

    public int maxHeartCount { get; private set; } = UsualMax;

    /// <summary>Lives the player has now.</summary>
    public int Count
    {
        get => Stored.GetInt("Heart");
        private set => Stored.SetInt("Heart", value);
    }

    public bool IsFull => Count >= maxHeartCount;
    public bool NeedsHearts => !IsFull && !IsUnlimited;

    public bool IsUnlimited
    {
        get => Stored.GetFlag("HeartUnlimited");
        private set => Stored.SetFlag("HeartUnlimited", value);
    }

    /// <summary>When the next life arrives, unless the player already has all lives.</summary>
    DateTime NextHeartTime
    {
        get => Stored.GetMoment("heartTime", Now);
        set => Stored.SetMoment("heartTime", value);
    }

    /// <summary>When unlimited lives end.</summary>
    DateTime UnlimitedUntil
    {
        get => Stored.GetMoment("heartTimeLimited", Now);
        set => Stored.SetMoment("heartTimeLimited", value);
    }

    /// <summary>The text beside the lives: the time until the next one, the time left of unlimited lives, or "MAX".</summary>
    public string TimeText
    {
        get
        {
            if (!IsUnlimited && IsFull)
                return "MAX";
            var end = IsUnlimited ? UnlimitedUntil : NextHeartTime;
            var seconds = Math.Ceiling((end - Now).TotalSeconds);
            var left = TimeSpan.FromSeconds(Math.Max(0, seconds));
            return IsUnlimited && left.TotalHours >= 1
                ? Helper.ConvertToTime((int)left.TotalMinutes) : $"{left.Minutes:D2}:{left.Seconds:D2}";
        }
    }

    /// <summary>Whether the player has at least one life. Unlimited lives don't count here.</summary>
    public bool HeartOn() => Count > 0;

    /// <summary>
    /// Takes a life for a try at a level, or nothing while lives are unlimited. If the player has no life to pay with, opens the lives page
    /// and returns false.
    /// </summary>
    public bool PayForLevel()
    {
        if (!IsUnlimited && !HeartOn())
        {
            LivesPage.Open(needsHearts: true);
            return false;
        }
        if (IsUnlimited)
            CanRefund = false;
        else
            RemoveHeart();
        return true;
    }

    /// <summary>Takes one life for a level, and remembers that it can be given back.</summary>
    public void RemoveHeart()
    {
        if (IsFull)
            NextHeartTime = Now + period;
        Count--;
        CanRefund = true;
    }

    /// <summary>
    /// Gives back the life that the level has cost, because the level was won, or left before the first move. Further calls do nothing.
    /// </summary>
    public void GiveHeartBack()
    {
        if (!CanRefund)
            return;
        CanRefund = false;
        Count = Math.Min(Count + 1, maxHeartCount);
    }

    /// <summary>Stops the life that the level has cost from being given back later.</summary>
    public void ForfeitRefund() => CanRefund = false;

    /// <summary>Whether the latest level has cost a life that can still be given back.</summary>
    public bool CanRefund
    {
        get => Stored.GetFlag("HeartPaid");
        private set => Stored.SetFlag("HeartPaid", value);
    }

    public void AddHeart(int count)
    {
        if (IsFull)
            NextHeartTime = Now + period;
        Count = Math.Clamp(Count + count, 0, maxHeartCount);
    }

    public void AddUnlimitedHeart(int day, int hours, int minute, int seconds) =>
        AddUnlimitedHeart(Now + new TimeSpan(day, hours, minute, seconds));

    /// <summary>
    /// Makes lives unlimited until the given time, in UTC. If lives are already unlimited, the time that was left is added.
    /// </summary>
    public void AddUnlimitedHeart(DateTime targetDate)
    {
        if (IsUnlimited && UnlimitedUntil > Now)
            targetDate += UnlimitedUntil - Now;
        UnlimitedUntil = targetDate;
        IsUnlimited = true;
    }

    /// <summary>Ends unlimited lives immediately.</summary>
    public void ClearUnlimitedHeart() => IsUnlimited = false;

    /// <summary>How much longer lives are unlimited, as text for reports.</summary>
    public string GetUnlimitedEvent() => IsUnlimited ? $"On = {UnlimitedUntil - Now}" : "NONE";

    public void OpenPanel() => LivesPage.Open();

    /// <summary>Updates how many lives the player can have. Owners of the battle pass can have more.</summary>
    public void MaxHeartCountControl()
    {
        var most = BattlePass.IsPremium ? MaxWithPass : UsualMax;
        if (most > maxHeartCount && IsFull)
            NextHeartTime = Now + period;
        maxHeartCount = most;
        if (Count > most)
            Count = most;
    }

    /// <summary>
    /// Gives the player all lives that are due, including those from the time when the game was closed. The time that has passed since the
    /// last of them counts towards the next one.
    /// </summary>
    public void HesaplaVeVer()
    {
        if (IsFull)
            return;
        var now = Now;
        // If the stored time can't be read, a life is due now.
        var next = Stored.GetMoment("heartTime", now);
        // Otherwise, a player who has turned the clock back would wait more than half an hour for the next life.
        if (next > now + period)
        {
            next = now + period;
            NextHeartTime = next;
        }
        var due = (int)((now - next) / period + 1);
        if (now < next || due < 1)
            return;
        NextHeartTime = next + due * period;
        AddHeart(due);
    }

    protected override void OnCreate()
    {
        if (BattlePass.IsPremium)
            maxHeartCount = MaxWithPass;
        if (Stored.TryMarkFirstTime("firstHeartStart"))
        {
            Count = maxHeartCount;
            NextHeartTime = Now + period;
        }
    }

    // Lives are compared with the clock in every frame. So they are up to date in the first frame after the game was closed or the computer
    // slept.
    protected override void OnFrame()
    {
        MaxHeartCountControl();
        HesaplaVeVer();
        if (IsUnlimited && Now >= UnlimitedUntil)
            IsUnlimited = false;
    }
}
