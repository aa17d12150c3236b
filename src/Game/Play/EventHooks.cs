using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Play;

/// <summary>
/// Tells events and other features what happens in the game, in the order in which they are listed here. They're all told in the same
/// frame, and what is stored in one frame is stored together. So if the game is closed, either all their changes are stored or none.
/// </summary>
public static class EventHooks
{
    /// <summary>
    /// Called when the menu is built and the next level is known, before any popup opens. This also ends most events whose time is up.
    /// </summary>
    public static void OnMenuBuilt() => Tell(
        AgeGate.OnMenuBuilt,
        UserProfileManager.OnMenuBuilt,
        ProfileLessons.OnMenuBuilt,
        Contests.OnMenuBuilt,
        Leaderboard.OnMenuBuilt,
        Teams.RefreshAndReport,
        TeamChat.OnMenuBuilt,
        TeamHelp.OnMenuBuilt,
        ShopPage.OnMenuBuilt,
        BoardsPage.OnMenuBuilt,
        TeamTab.OnMenuBuilt,
        () => DeepLinkManager.Instance?.OnMenuBuilt(),
        GiftPage.OnMenuBuilt,
        ExtraSeconds.EndIfExpired,
        PendingRewards.OnMenuBuilt,
        PipeEvent.Settle, // Has to come before events that depend on it, such as the captain's missions.
        WinRewardPages.OnMenuBuilt,
        QuestPage.OnMenuBuilt,
        CaptainPage.OnMenuBuilt,
        LeaguePage.OnMenuBuilt,
        CruisePage.OnMenuBuilt,
        CupPage.OnMenuBuilt,
        PassPage.OnMenuBuilt,
        TurbulencePage.OnMenuBuilt,
        WinStreakPage.OnMenuBuilt,
        RacePage.OnMenuBuilt,
        CanoePage.OnMenuBuilt,
        PipePage.OnMenuBuilt,
        SpinPage.OnMenuBuilt,
        LadderPage.OnMenuBuilt,
        NoAdsPage.OnMenuBuilt,
        OfferPages.OnMenuBuilt);

    /// <summary>
    /// Called at the first move in a level. From then on, the level counts as lost until it's won, even if the player closes the game.
    /// </summary>
    public static void OnFirstMove() => Tell(WinReward.MarkExpanderUsed, WinStreak.OnFirstMove);

    public static void OnPassengerSeated(Customer who) => VipPage.OnPassengerSeated(who);

    /// <summary>Called when a vehicle is full. A level can have several vehicles.</summary>
    public static void OnVehicleFull(LevelDesign design) => MissionManager.OnVehicleFull(design);

    /// <summary>Called when a level is won, before the player's level number goes up.</summary>
    public static void OnLevelWon(LevelDifficulty difficulty) => Tell(
        WinReward.OnLevelWon,
        () => MissionManager.OnLevelWon(difficulty),
        CaptainMission.OnLevelWon,
        DynamicQuest.OnLevelWon,
        () => BattlePass.OnLevelWon(difficulty),
        Turbulence.OnLevelWon,
        () => DriversCup.OnLevelWon(difficulty),
        () => Cruise.OnLevelWon(difficulty),
        WeeklyContest.OnLevelWon,
        Leaderboard.OnLevelWon,
        Teams.OnLevelWon,
        CanoeClash.OnLevelWon,
        WinStreak.OnLevelWon,
        Race.OnLevelWon,
        PipeEvent.OnLevelWon);

    /// <summary>Called when the time is up. The player can still go on with the level.</summary>
    public static void OnTimeUp() => Tell(Turbulence.OnTimeUp, Cruise.OnTimeUp);

    /// <summary>Called when the player goes on with a lost level.</summary>
    public static void OnContinued() => Tell(Turbulence.OnContinued, Cruise.OnContinued);

    /// <summary>Called when the player leaves a level that has begun, or gives up a lost one.</summary>
    public static void OnLevelGivenUp() => Tell(
        WinReward.OnLevelLost, WinStreak.OnLevelGivenUp, Turbulence.OnLevelGivenUp, Cruise.OnLevelGivenUp);

    /// <summary>
    /// Called when the player comes back to the menu after a try that had begun and wasn't won, even if the game was closed in between.
    /// </summary>
    public static void OnReturnWithoutWin() => Tell(WinReward.OnLevelLost, PipeEvent.OnLevelLost);

    /// <summary>
    /// Calls each action and catches its exceptions. Otherwise an exception in one event could stop the other events, the menu or the
    /// level.
    /// </summary>
    static void Tell(params Action[] events)
    {
        foreach (var one in events)
            World.Current.Guard(one, name: "event");
    }
}
