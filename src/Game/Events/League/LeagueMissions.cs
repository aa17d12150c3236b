using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>
/// The missions of a season. All stages are open from the start; who has opened all five chests gets one more, and the league's frame.
/// </summary>
public static class LeagueMissions
{
    /// <summary>Where all of it comes from, as analytics know it.</summary>
    public const string Source = "CaptainsMission";

    const string Key = "CHAMPIONS_LEAGUE_SAVE";

    /// <summary>They count. A level that has begun in time counts to its end.</summary>
    public static bool IsOn => ChampionsManager.IsStarted && !IsPaid && !Missions.IsDone;

    public static StagedMissions Missions => new(Key, Assets.LeagueMissions, Assets.LeagueStageRewards, Source);

    static Preferences Stored => World.Current.Preferences;

    /// <summary>The season is over, and has paid what was still owed.</summary>
    static bool IsPaid
    {
        get => Stored.GetFlag("CHAMPIONS_SEASON_PAID");
        set => Stored.SetFlag("CHAMPIONS_SEASON_PAID", value);
    }

    /// <summary>The bonus was given, and the player hasn't seen it yet.</summary>
    public static bool HasNews
    {
        get => Stored.GetFlag("CHAMPIONS_BONUS_ACTIVE");
        private set => Stored.SetFlag("CHAMPIONS_BONUS_ACTIVE", value);
    }

    /// <summary>The place of that bonus among all.</summary>
    static int Bonus => Math.Clamp(Stored.GetInt("CHAMPIONS_BONUS_REWARD"), 0, Math.Max(0, Assets.LeagueBonusRewards.eventRewards.Count - 1));

    public static void Begin()
    {
        IsPaid = false;
        Missions.Clear();
    }

    public static void Count(MissionID id, int count)
    {
        if (IsOn)
            Missions.Count(id, count);
    }

    public static IReadOnlyList<MissionTask> TakeNews() => IsOn ? Missions.TakeNews() : [];

    /// <summary>Takes the points of a finished mission.</summary>
    /// <returns>What the chest of its stage has given, if it has opened.</returns>
    public static AnimationElement? Claim(MissionTask mission)
    {
        if (!IsOn || !Missions.CanClaim(mission))
            return null;
        var chest = Missions.Claim(mission);
        GiveBonus();
        return chest;
    }

    /// <summary>
    /// Pays everything that is done and not claimed when the season is over or the league was switched off, once. Where the season turns
    /// out to go on, so do its missions.
    /// </summary>
    public static AnimationElement Settle()
    {
        if (ChampionsManager.IsStarted && !ChampionsManager.timesUp)
        {
            IsPaid = false;
            return new();
        }
        if (IsPaid || !Stored.HasKey(Key))
            return new();
        IsPaid = true;
        var owed = Missions.ClaimAll();
        GiveBonus();
        return owed;
    }

    /// <summary>The bonus chest, for whoever shows it first.</summary>
    public static AnimationElement? TakeBonus()
    {
        if (!HasNews)
            return null;
        HasNews = false;
        return BonusOf(Bonus);
    }

    /// <summary>After the last chest comes one more, whose contents are drawn.</summary>
    static void GiveBonus()
    {
        if (!Missions.IsDone || !Missions.TakeFrame())
            return;
        Stored.SetInt("CHAMPIONS_BONUS_REWARD", World.Current.Random.Next(Math.Max(1, Assets.LeagueBonusRewards.eventRewards.Count)));
        HasNews = true;
        Rewards.Grant(BonusOf(Bonus), Source);
        UserProfileManager.SaveNewFrame(ChampionsManager.currentLeague);
    }

    static AnimationElement BonusOf(int place) => Assets.LeagueBonusRewards.eventRewards.ElementAtOrDefault(place) is { } bonus
        ? Rewards.Sum(bonus.rewards) : new();
}
