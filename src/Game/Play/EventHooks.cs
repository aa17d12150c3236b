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
/// Tells the events what happens in the game. Each has its lines here and nowhere else; they run in this order, all in the frame in which
/// it happens, so that a closed game has stored everything or nothing.
/// </summary>
public static class EventHooks
{
    /// <summary>The menu is there and knows the next level. Whatever is over ends now, before anything is shown.</summary>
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
        PipeEvent.Settle, // Others have other prizes while it runs.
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

    /// <summary>The first move of a level: from here on it is won or lost, also by closing the game.</summary>
    public static void FirstMove() => Tell(WinReward.UseExpander, WinStreak.FirstMove);

    /// <summary>A passenger has sat down.</summary>
    public static void Seated(Customer who) => VipPage.Seated(who);

    /// <summary>A vehicle is full, also one of several in a level.</summary>
    public static void Full(LevelDesign design) => MissionManager.Full(design);

    /// <summary>The level is won. Its number is still the player's own.</summary>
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

    /// <summary>The time is up. The player can still go on.</summary>
    public static void Lost() => Tell(Turbulence.Lost, Cruise.Lost);

    /// <summary>The player goes on with a lost level.</summary>
    public static void Continued() => Tell(Turbulence.Continued, Cruise.Continued);

    /// <summary>The player leaves a level that has begun, or doesn't go on with a lost one.</summary>
    public static void GaveUp() => Tell(WinReward.Lost, WinStreak.GaveUp, Turbulence.GaveUp, Cruise.GaveUp);

    /// <summary>The menu finds that the last level that was begun isn't won.</summary>
    public static void CameBackWithoutWin() => Tell(WinReward.Lost, PipeEvent.Lost);

    /// <summary>An event that fails takes neither the menu nor a level from the player, and nothing from the other events.</summary>
    static void Tell(params Action[] events)
    {
        foreach (var one in events)
            World.Current.Guard(one, name: "event");
    }
}
