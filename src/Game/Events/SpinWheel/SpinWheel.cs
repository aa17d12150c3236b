using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

public enum WheelType
{
    /// <summary>The wheel that has one free turn a day, and some more for watching ads.</summary>
    Daily,

    /// <summary>The treasure wheel, on which each prize can be won once. After some days, the wheel is filled again.</summary>
    Bundle,
}

/// <param name="Number">The slice's index in the settings.</param>
/// <param name="Chance">The slice's chance, in relation to the other slices.</param>
public sealed record WheelSlice(int Number, AnimationElement Prize, int Chance);

/// <summary>
/// The rules of two wheels of fortune. The prize is chosen at random and given when the wheel begins to turn. Otherwise, players could
/// close the game and try again for a better one.
/// </summary>
public static class SpinWheel
{
    const string NextFreeKey = "NextDailySpinDate", RewardedTurnsKey = "RewardedSpinCount", FirstBundleTimeKey = "FirstBundleSpinDate";
    const string WonTreasuresKey = "BundleSpinGone";

    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static DateTime Now => World.Current.Clock.UtcNow;
    static SpinSettings Settings => Remote.GetRecord<SpinSettings>("SpinSettings", it => it.IsValid);

    public static bool HasFreeDailyTurn => Now >= Stored.GetMoment(NextFreeKey, DateTime.MinValue);

    /// <summary>
    /// Turns of the daily wheel that the player can still get for watching ads. There are none while a free turn is left.
    /// </summary>
    public static int ExtraTurns => HasFreeDailyTurn ? 0 : Math.Max(0, Settings.maxRewardedSpinCount - Stored.GetInt(RewardedTurnsKey));

    /// <summary>The time until the daily wheel has a free turn again, or until the treasure wheel is filled again.</summary>
    public static TimeSpan WaitTimeLeft(WheelType wheel) =>
        (wheel == WheelType.Daily ? Stored.GetMoment(NextFreeKey, DateTime.MinValue) : BundleEnd) - Now;

    public static bool IsOn(WheelType wheel)
    {
        var settings = Settings;
        return (wheel == WheelType.Daily ? settings.isDailyActive : settings.isBundleActive)
            && LevelManager.CurrentLevel >= settings.startLevel && All(wheel).Any();
    }

    /// <summary>Free turns of this wheel that the player has now.</summary>
    public static int FreeTurns(WheelType wheel) => wheel == WheelType.Bundle ? Slices(wheel).Count : HasFreeDailyTurn ? 1 : 0;

    /// <summary>The slices that are on the wheel now.</summary>
    public static IReadOnlyList<WheelSlice> Slices(WheelType wheel)
    {
        var won = wheel == WheelType.Bundle ? Stored.GetString(WonTreasuresKey).Split(' ') : [];
        return [.. All(wheel).Where(slice => !won.Contains($"{slice.Number}"))];
    }

    /// <summary>How many prizes of the treasure wheel the player has won, and how many there are in all.</summary>
    public static (int Won, int All) Treasures
    {
        get
        {
            var all = All(WheelType.Bundle).Count();
            return (all - Slices(WheelType.Bundle).Count, all);
        }
    }

    /// <summary>
    /// Fills the treasure wheel again when it's time. Also corrects stored dates that are too far in the future, for example because the
    /// clock was wrong when they were stored.
    /// </summary>
    public static void RefillIfDue()
    {
        if (IsOn(WheelType.Daily) && Stored.GetMoment(NextFreeKey, DateTime.MinValue) > NextReset)
            Stored.SetMoment(NextFreeKey, NextReset);
        if (!IsOn(WheelType.Bundle) || Stored.GetString(WonTreasuresKey) == "")
            return;
        if (Stored.GetMoment(FirstBundleTimeKey, DateTime.MaxValue) > Now)
            Stored.SetMoment(FirstBundleTimeKey, Now);
        if (Now >= BundleEnd)
            Stored.SetString(WonTreasuresKey, "");
    }

    /// <summary>Turns a wheel and gives the prize. Returns null if the wheel can't be turned now.</summary>
    /// <param name="isRewarded">
    /// Whether the player has watched an ad for this turn. If the free turn has come back meanwhile, the player keeps it.
    /// </param>
    public static WheelSlice? Spin(WheelType wheel, bool isRewarded = false)
    {
        var slices = Slices(wheel);
        if (!IsOn(wheel) || slices.Count == 0)
            return null;
        var hasTurn = FreeTurns(wheel) > 0 || (isRewarded && ExtraTurns > 0);
        if (!hasTurn)
            return null;
        var won = ChooseSlice(slices);
        if (isRewarded)
            Stored.Increment(RewardedTurnsKey);
        else if (wheel == WheelType.Daily)
        {
            Stored.SetMoment(NextFreeKey, NextReset);
            Stored.SetInt(RewardedTurnsKey, 0);
        }
        else
        {
            var gone = Stored.GetString(WonTreasuresKey);
            if (gone == "")
                Stored.SetMoment(FirstBundleTimeKey, Now);
            Stored.SetString(WonTreasuresKey, $"{gone} {won.Number}".Trim());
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
            return Stored.GetMoment(FirstBundleTimeKey, Now).Date.AddDays(settings.bundleSpinDayCount).AddHours(settings.bundleResetHour);
        }
    }

    static IEnumerable<WheelSlice> All(WheelType wheel)
    {
        var data = Remote.GetRecord<SpinData>("SpinData");
        return (wheel == WheelType.Daily ? data.dailies : data.bundles)
            .Select((piece, i) => new WheelSlice(i, Rewards.FromName(piece.id, piece.amount), piece.chance))
            .Where(slice => slice.Chance > 0 && Rewards.Any(slice.Prize));
    }

    static WheelSlice ChooseSlice(IReadOnlyList<WheelSlice> slices)
    {
        var left = World.Current.Random.Next(slices.Sum(slice => slice.Chance));
        var i = 0;
        while (left >= slices[i].Chance)
        {
            left -= slices[i].Chance;
            i++;
        }
        return slices[i];
    }
}
