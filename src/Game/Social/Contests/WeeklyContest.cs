using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>The weekly contest, in which a won level earns one point.</summary>
public static class WeeklyContest
{
    public static ContestSettings Settings =>
        RemoteConfig.GetInstance().GetRecord<ContestSettings>("tournament_settings", it => it.IsValid);

    public static bool IsOn =>
        Settings is { isActive: true, weekly_tournament_active: true } && LevelManager.CurrentLevel >= Settings.unlockLevel;

    static EventRewardSO Prizes => RemoteConfig.GetInstance().GetRecord<EventRewardSO>("weekly_tournament_rewards", it => it.IsValid);

    public static Contest Make() => new()
    {
        Name = "week", Title = "Weekly Contest", Source = "WeeklyTournament",
        Ids = () => [Settings.weekly_tournamentID], IsOn = () => IsOn, PrizeOf = PrizeOf, HidesEmptyResults = true,
        RunStarted = run => EventManager.instance?.WeeklyContestStarted(run), DescribeRun = () => new(EventManager.WeekJoinHours),
        Claimed = result => EventManager.instance?.WeeklyContestFinished(result)
    };

    /// <summary>Returns the prize of a place, counted from 1. Places for which the settings name no prize win nothing.</summary>
    public static AnimationElement PrizeOf(int place) => Prizes.OfPlace(place);

    public static void OnLevelWon() => Contests.Week.Add(1);
}

public sealed class ContestSettings
{
    /// <summary>Whether there are contests at all, including the Drivers Cup and the cruise.</summary>
    public bool isActive = true;

    public int unlockLevel = 45, weekly_tournamentID = 3;
    public bool weekly_tournament_active;

    /// <summary>Whether the win page shows the player's place in the weekly contest.</summary>
    public bool weekly_win_panel;

    internal bool IsValid => unlockLevel >= 0 && weekly_tournamentID > 0;
}
