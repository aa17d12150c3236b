using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>
/// The missions of a league season. All stages are open from the start. Players who open the chests of all stages get a bonus chest and the
/// league's portrait frame.
/// </summary>
public static class LeagueMissions
{
    /// <summary>Names the league's missions as the source of prizes, in reports to analytics.</summary>
    public const string Source = "CaptainsMission";

    const string Key = "CHAMPIONS_LEAGUE_SAVE";

    /// <summary>
    /// Whether the player can make progress in the league's missions. They end only when the menu opens, so a level that began in time
    /// still counts.
    /// </summary>
    public static bool IsOn => ChampionsManager.IsStarted && !AreRewardsPaid && !Missions.IsDone;

    public static StagedMissions Missions => new(Key, Assets.LeagueMissions, Assets.LeagueStageRewards, Source);

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Whether the season is over, and the player has got the prizes of missions that were still unclaimed.</summary>
    static bool AreRewardsPaid
    {
        get => Stored.GetFlag("CHAMPIONS_SEASON_PAID");
        set => Stored.SetFlag("CHAMPIONS_SEASON_PAID", value);
    }

    public static bool HasUnseenBonus
    {
        get => Stored.GetFlag("CHAMPIONS_BONUS_ACTIVE");
        private set => Stored.SetFlag("CHAMPIONS_BONUS_ACTIVE", value);
    }

    static int BonusIndex =>
        Math.Clamp(Stored.GetInt("CHAMPIONS_BONUS_REWARD"), 0, Math.Max(0, Assets.LeagueBonusRewards.eventRewards.Count - 1));

    public static void Begin()
    {
        AreRewardsPaid = false;
        Missions.Clear();
    }

    public static void AddProgress(MissionID id, int count)
    {
        if (IsOn)
            Missions.AddProgress(id, count);
    }

    public static IReadOnlyList<MissionTask> TakeNewlyFinished() => IsOn ? Missions.TakeNewlyFinished() : [];

    /// <summary>Claims a finished mission, whose points go to its stage.</summary>
    /// <returns>The prizes of the stage's chest, or null if it hasn't opened.</returns>
    public static AnimationElement? Claim(MissionTask mission)
    {
        if (!IsOn || !Missions.CanClaim(mission))
            return null;
        var chest = Missions.Claim(mission);
        GiveBonus();
        return chest;
    }

    /// <summary>
    /// Claims all finished missions when the season is over or the league was switched off, and returns the prizes. If the season seemed
    /// over only because the clock was wrong, its missions continue.
    /// </summary>
    public static AnimationElement Settle()
    {
        if (ChampionsManager.IsStarted && !ChampionsManager.timesUp)
        {
            AreRewardsPaid = false;
            return new();
        }
        if (AreRewardsPaid || !Stored.HasKey(Key))
            return new();
        AreRewardsPaid = true;
        var owed = Missions.ClaimAll();
        GiveBonus();
        return owed;
    }

    /// <summary>Returns the prizes of the bonus chest if the player hasn't seen them yet, and notes that they're shown now.</summary>
    public static AnimationElement? TakeBonus()
    {
        if (!HasUnseenBonus)
            return null;
        HasUnseenBonus = false;
        return BonusOf(BonusIndex);
    }

    /// <summary>
    /// Once the chests of all stages are open, gives the player a bonus chest, chosen at random, and the league's portrait frame.
    /// </summary>
    static void GiveBonus()
    {
        if (!Missions.IsDone || !Missions.TakeFrame())
            return;
        var bonusCount = Assets.LeagueBonusRewards.eventRewards.Count;
        Stored.SetInt("CHAMPIONS_BONUS_REWARD", World.Current.Random.Next(Math.Max(1, bonusCount)));
        HasUnseenBonus = true;
        Rewards.Grant(BonusOf(BonusIndex), Source);
        UserProfileManager.SaveNewFrame(ChampionsManager.currentLeague);
    }

    static AnimationElement BonusOf(int place) => Assets.LeagueBonusRewards.eventRewards.ElementAtOrDefault(place) is { } bonus
        ? Rewards.Sum(bonus.rewards) : new();
}
