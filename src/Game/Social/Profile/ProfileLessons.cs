using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>Leads the player to the profile when others begin to see it, and again when there are badges.</summary>
static class ProfileLessons
{
    const string NameKey = "user_profile_tutorial_showed";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>The player knows that others can see him.</summary>
    public static bool HasAskedForName => Stored.GetFlag(NameKey);

    static bool AsksForName => RemoteConfig.GetInstance().GetBool("Leaderboard_Tutorial_Active", false) && Leaderboard.IsUnlocked
        && !HasAskedForName;

    public static void InMenu()
    {
        if (ProfileSign.instance == null)
            return;
        if (AsksForName)
            MainAnimation.instance!.AddFunction(AskForName, MenuTurn.Lesson);
        if (BadgeSettings.IsOn && !UserProfileManager.KnowsBadges)
            MainAnimation.instance!.AddFunction(ShowBadges, MenuTurn.Lesson);
    }

    /// <summary>Then the boards follow, on which the name stands.</summary>
    static void AskForName()
    {
        if (UserProfileManager.HasChosenName)
            GoOn();
        else
            Point("You're on the leaderboard now. Choose your name!", ProfileTab.Portrait, page =>
            {
                page.Closed += GoOn;
                NamePage.Open();
            }, GoOn);

        static void GoOn()
        {
            Stored.SetFlag(NameKey, true);
            BoardsPage.Introduce();
        }
    }

    /// <summary>The portrait wears the first one already. What badges are about is explained over the profile.</summary>
    static void ShowBadges()
    {
        if (UserProfileManager.Badge == UserProfile.NoBadge)
            UserProfileManager.ChooseBadge(0);
        Point("Your first badge! Everybody sees it on your portrait.", ProfileTab.Badge, _ =>
        {
            Learn();
            BadgeRoads.Explain();
        }, Learn);

        static void Learn() => UserProfileManager.KnowsBadges = true;
    }

    /// <summary>Lifts the portrait above the dark. A tap on it opens the page there.</summary>
    /// <param name="left">Called when the player taps beside it.</param>
    static void Point(string text, ProfileTab tab, Action<Art.Page> opened, Action left)
    {
        var (sign, isTapped) = (ProfileSign.instance!, false);
        sign.Next = () =>
        {
            isTapped = true;
            opened(ProfilePage.Open(tab));
        };
        TutorialPanel.instance.ShowUITutorial(new Tutorial
        {
            OnTutorialComplete = () =>
            {
                sign.Next = null;
                if (!isTapped)
                    left();
            }
        }.AddStep(new()
        {
            TutorialObjects = [sign.Owner], HandTarget = sign.Owner, HandOffset = new(-10, -50), PanelTarget = sign.Owner, PanelText = text,
            PanelOffset = new Vector2(0, -280), ConditionalTutorial = new(() => isTapped, new())
        }));
    }
}
