using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

public enum WheelType
{
    /// <summary>One turn a day is free, and some more can be had for watching ads.</summary>
    Daily,

    /// <summary>What was won is gone until the wheel is full again.</summary>
    Bundle,
}

/// <param name="Number">Its place on the full wheel, from 0.</param>
/// <param name="Chance">In parts of the whole wheel, whatever their sum.</param>
public sealed record WheelSlice(int Number, AnimationElement Prize, int Chance);

/// <summary>Two wheels of fortune. A prize is drawn and given as the wheel starts, so that nobody can try for a better one.</summary>
public static class SpinWheel
{
    const string NextFree = "NextDailySpinDate", Rewarded = "RewardedSpinCount", FirstBundle = "FirstBundleSpinDate";

    /// <summary>The numbers of the treasures that are won.</summary>
    const string Gone = "BundleSpinGone";

    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static DateTime Now => World.Current.Clock.UtcNow;
    static SpinSettings Settings => Remote.GetRecord<SpinSettings>("SpinSettings", it => it.MakesSense);

    /// <summary>The daily wheel can be turned for nothing.</summary>
    public static bool IsFree => Now >= Stored.GetMoment(NextFree, DateTime.MinValue);

    /// <summary>Turns that can still be had today for watching ads.</summary>
    public static int Extra => IsFree ? 0 : Math.Max(0, Settings.maxRewardedSpinCount - Stored.GetInt(Rewarded));

    /// <summary>Until the daily wheel is free again, or the bundle wheel is full.</summary>
    public static TimeSpan Left(WheelType wheel) =>
        (wheel == WheelType.Daily ? Stored.GetMoment(NextFree, DateTime.MinValue) : BundleEnd) - Now;

    public static bool IsOn(WheelType wheel)
    {
        var settings = Settings;
        return (wheel == WheelType.Daily ? settings.isDailyActive : settings.isBundleActive)
            && LevelManager.CurrentLevel >= settings.startLevel && All(wheel).Any();
    }

    /// <summary>Turns that cost nothing right now.</summary>
    public static int Free(WheelType wheel) => wheel == WheelType.Bundle ? Slices(wheel).Count : IsFree ? 1 : 0;

    /// <summary>What can be won now.</summary>
    public static IReadOnlyList<WheelSlice> Slices(WheelType wheel)
    {
        var gone = wheel == WheelType.Bundle ? Stored.GetString(Gone).Split(' ') : [];
        return [.. All(wheel).Where(slice => !gone.Contains($"{slice.Number}"))];
    }

    /// <summary>The treasures on a full wheel that are won, and all of them.</summary>
    public static (int Won, int All) Treasures => All(WheelType.Bundle).Count() is var all ? (all - Slices(WheelType.Bundle).Count, all) : default;

    /// <summary>Fills the bundle wheel when its time has come. Dates that lie too far ahead have seen a wrong clock.</summary>
    public static void Settle()
    {
        if (IsOn(WheelType.Daily) && Stored.GetMoment(NextFree, DateTime.MinValue) > NextReset)
            Stored.SetMoment(NextFree, NextReset);
        if (!IsOn(WheelType.Bundle) || Stored.GetString(Gone) == "")
            return;
        if (Stored.GetMoment(FirstBundle, DateTime.MaxValue) > Now)
            Stored.SetMoment(FirstBundle, Now);
        if (Now >= BundleEnd)
            Stored.SetString(Gone, "");
    }

    /// <summary>Turns a wheel. Without a slice or a turn that is left nothing happens.</summary>
    /// <param name="isRewarded">An ad has paid for it. That holds, also when the free turn has come back meanwhile.</param>
    public static WheelSlice? Spin(WheelType wheel, bool isRewarded = false)
    {
        var slices = Slices(wheel);
        if (!IsOn(wheel) || slices.Count == 0 || (isRewarded ? Extra : 0) + Free(wheel) == 0)
            return null;
        var won = Draw(slices);
        if (isRewarded)
            Stored.Count(Rewarded);
        else if (wheel == WheelType.Daily)
        {
            Stored.SetMoment(NextFree, NextReset);
            Stored.SetInt(Rewarded, 0);
        }
        else
        {
            var gone = Stored.GetString(Gone);
            if (gone == "")
                Stored.SetMoment(FirstBundle, Now);
            Stored.SetString(Gone, $"{gone} {won.Number}".Trim());
        }
        Rewards.Grant(won.Prize, "SpinWheel");
        return won;
    }

    static DateTime NextReset
    {
        get
        {
            var today = Now.Date.AddHours(Settings.dailyResetHour);
            return today > Now ? today : today.AddDays(1);
        }
    }

    static DateTime BundleEnd
    {
        get
        {
            var settings = Settings;
            return Stored.GetMoment(FirstBundle, Now).Date.AddDays(settings.bundleSpinDayCount).AddHours(settings.bundleResetHour);
        }
    }

    static IEnumerable<WheelSlice> All(WheelType wheel)
    {
        var data = Remote.GetRecord<SpinData>("SpinData");
        return (wheel == WheelType.Daily ? data.dailies : data.bundles)
            .Select((piece, i) => new WheelSlice(i, Rewards.Named(piece.id, piece.amount), piece.chance))
            .Where(slice => slice.Chance > 0 && Rewards.Any(slice.Prize));
    }

    static WheelSlice Draw(IReadOnlyList<WheelSlice> slices)
    {
        var left = World.Current.Random.Next(slices.Sum(slice => slice.Chance));
        return slices.First(slice => (left -= slice.Chance) < 0);
    }
}
