using CoachHop.Engine;
using CoachHop.Game.Board;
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
    public static void Menu() => Tell(
        AgeGate.InMenu,
        UserProfileManager.InMenu,
        ProfileLessons.InMenu,
        Contests.InMenu,
        Leaderboard.InMenu,
        Teams.InMenu,
        TeamChat.InMenu,
        TeamHelp.InMenu,
        ShopPage.InMenu,
        BoardsPage.InMenu,
        TeamTab.InMenu,
        () => DeepLinkManager.Instance?.InMenu(),
        GiftPage.InMenu,
        ExtraSeconds.Settle,
        BroughtRewards.InMenu,
        PipeEvent.Settle, // Has to come before events that depend on it, such as the captain's missions.
        WinRewardPages.InMenu,
        QuestPage.InMenu,
        CaptainPage.InMenu,
        LeaguePage.InMenu,
        CruisePage.InMenu,
        CupPage.InMenu,
        PassPage.InMenu,
        TurbulencePage.InMenu,
        WinStreakPage.InMenu,
        RacePage.InMenu,
        CanoePage.InMenu,
        PipePage.InMenu,
        SpinPage.InMenu,
        LadderPage.InMenu,
        NoAdsPage.InMenu,
        OfferPages.InMenu);

    /// <summary>
    /// Called at the first move in a level. From then on, the level counts as lost until it's won, even if the player closes the game.
    /// </summary>
    public static void FirstMove() => Tell(WinReward.UseExpander, WinStreak.FirstMove);

    /// <summary>Called when a passenger has sat down.</summary>
    public static void Seated(Customer who) => VipPage.Seated(who);

    /// <summary>Called when a vehicle is full. A level can have several vehicles.</summary>
    public static void Full(LevelDesign design) => MissionManager.Full(design);

    /// <summary>Called when a level is won, before the player's level number goes up.</summary>
    public static void Won(LevelDifficulty difficulty) => Tell(
        WinReward.Won,
        () => MissionManager.Won(difficulty),
        CaptainMission.Won,
        DynamicQuest.Won,
        () => BattlePass.Won(difficulty),
        Turbulence.Won,
        () => DriversCup.Won(difficulty),
        () => Cruise.Won(difficulty),
        WeeklyContest.Won,
        Leaderboard.Won,
        Teams.Won,
        CanoeClash.Won,
        WinStreak.Won,
        Race.Won,
        PipeEvent.Won);

    /// <summary>Called when the time is up. The player can still go on with the level.</summary>
    public static void Lost() => Tell(Turbulence.Lost, Cruise.Lost);

    /// <summary>Called when the player goes on with a lost level.</summary>
    public static void Continued() => Tell(Turbulence.Continued, Cruise.Continued);

    /// <summary>Called when the player leaves a level that has begun, or gives up a lost one.</summary>
    public static void GaveUp() => Tell(WinReward.Lost, WinStreak.GaveUp, Turbulence.GaveUp, Cruise.GaveUp);

    /// <summary>
    /// Called when the player comes back to the menu after a try that had begun and wasn't won, even if the game was closed in between.
    /// </summary>
    public static void CameBackWithoutWin() => Tell(WinReward.Lost, PipeEvent.Lost);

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
