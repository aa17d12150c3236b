using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>
/// Lessons that lead the player to the profile: when the player appears on the leaderboard, and when badges are unlocked.
/// </summary>
static class ProfileLessons
{
    const string NameKey = "user_profile_tutorial_showed";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Whether the lesson that asks for a name is done, or wasn't needed because the player had already chosen one.</summary>
    public static bool HasAskedForName => Stored.GetFlag(NameKey);

    static bool ShouldAskForName => RemoteConfig.GetInstance().GetBool("Leaderboard_Tutorial_Active", false) && Leaderboard.IsUnlocked
        && !HasAskedForName;

    public static void OnMenuBuilt()
    {
        if (ProfileSign.instance == null)
            return;
        if (ShouldAskForName)
            MainAnimation.instance!.AddFunction(AskForName, PopupOrder.Lesson);
        if (BadgeSettings.IsOn && !UserProfileManager.KnowsBadges)
            MainAnimation.instance!.AddFunction(ShowBadges, PopupOrder.Lesson);
    }

    /// <summary>
    /// Asks for a name, unless the player has already chosen one. After that, a lesson leads to the leaderboards, which show the name.
    /// </summary>
    static void AskForName()
    {
        if (UserProfileManager.HasChosenName)
            GoOn();
        else
            Point("You're on the leaderboard now. Choose your name!", ProfileTab.Portrait, left: GoOn, opened: page =>
            {
                page.Closed += GoOn;
                NamePage.Open();
            });

        static void GoOn()
        {
            Stored.SetFlag(NameKey, true);
            BoardsPage.Introduce();
        }
    }

    /// <summary>Gives the player a first badge to wear, and leads to the profile, where a page explains what badges are.</summary>
    static void ShowBadges()
    {
        if (UserProfileManager.Badge == UserProfile.NoBadge)
            UserProfileManager.ChooseBadge(0);
        Point("Your first badge! Everybody sees it on your portrait.", ProfileTab.Badge, left: Learn, opened: _ =>
        {
            Learn();
            BadgeRoads.Explain();
        });

        static void Learn() => UserProfileManager.KnowsBadges = true;
    }

    /// <summary>
    /// Points at the player's portrait, while everything else is dark. A tap on the portrait opens the profile with the given tab.
    /// </summary>
    /// <param name="left">Called when the lesson ends without a tap on the portrait.</param>
    static void Point(string text, ProfileTab tab, Action<Art.Page> opened, Action left)
    {
        var sign = ProfileSign.instance!;
        var isTapped = false;
        sign.TapOverride = () =>
        {
            isTapped = true;
            opened(ProfilePage.Open(tab));
        };
        TutorialPanel.instance.ShowUITutorial(new Tutorial { OnTutorialComplete = OnComplete }.AddStep(new()
        {
            TutorialObjects = [sign.Owner], HandTarget = sign.Owner, HandOffset = new(-10, -50), PanelTarget = sign.Owner, PanelText = text,
            PanelOffset = new Vector2(0, -345), ConditionalTutorial = new(() => isTapped, new())
        }));

        void OnComplete()
        {
            sign.TapOverride = null;
            if (!isTapped)
                left();
        }
    }
}
