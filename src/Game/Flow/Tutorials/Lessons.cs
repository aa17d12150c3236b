using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>Lets testers and tests skip what is explained to new players. The stored key of each new lesson must be added here.</summary>
public static class Lessons
{
    static readonly string[] keys =
    [
        "dq_Tutorial_Showed",
        "LadderOffer_Tutorial",
        "FirstTimeBattlePass",
        "Booster_Freeze_NewTime_Tuto",
        "Locked_Seat_Tutorial_Showed",
        "Booster_0",
        "Booster_1",
        "Booster_2",
        "Booster_3",
        "user_profile_tutorial_showed",
        "mothly_lb_tutorial_showed",
        "cup_event_tutorial",
        "RaceTutorial",
        "trbFirstTime",
        "trbLogoTut",
        "WinStreak_TutorialShown",
        "weekly_lb_main_tutorial",
        "BadgeTutorialShown",
        "FlowControlTutorial",
        "turbulanceTut",
        "FlowControlInfoTutoShown",
        "rocket_booster_power_up_fist_shown",
        "SuperBooster_Tutorial",
        "SuperBooster_TutorialSeen ",
        "SpinWheelTutorial",
        "CanoeClashLogoTut",
        "CanoeClashInfo",
        "Backrest_Tutorial_Showed",
        "Covered_Passenger_Tutorial_Showed",
    ];

    /// <summary>
    /// Names of the invitations that open by themselves once in each run of the game, as <see cref="ThisRun"/> knows them.
    /// </summary>
    static readonly string[] invitations = ["offers", "race", "captain"];

    /// <summary>How many times the player has left the menu, since the last lesson, while another lesson was still waiting.</summary>
    public static int MissedVisits
    {
        get => World.Current.Preferences.GetInt("LessonsMissed");
        set => World.Current.Preferences.SetInt("LessonsMissed", value);
    }

    public static void SkipAll()
    {
        SkipInvitations();
        foreach (var key in keys)
            World.Current.Preferences.SetFlag(key, true);
    }

    /// <summary>Stops invitations, for example to a race, from opening automatically until the game is started again.</summary>
    public static void SkipInvitations()
    {
        foreach (var invitation in invitations)
            ThisRun.TryMarkFirstTime(invitation);
    }
}
