using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Social;

/// <summary>The profile page, which opens from the portrait in the menu.</summary>
public sealed class ProfilePageTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    TestWorld Test => game.Test;

    /// <summary>Opens the profile, after closing the pages that open by themselves.</summary>
    void OpenProfile(int level = 35)
    {
        if (game.Scene != "Main")
            game.OpenMenu(level);
        Test.RunUntil(() =>
        {
            Ui.ClosePages();
            return Test.World.Touch.IsEnabled && !Ui.IsAnyPageOpen;
        }, atMost: 30);
        Test.Run(0.5);
        Ui.ClosePages();
        Test.Run(0.5);
        Test.Tap("Profile");
        Test.Run(0.8);
    }

    /// <summary>Opens the menu with only one lesson left to learn, and waits until this lesson begins.</summary>
    void BeginLesson(int level, string key)
    {
        game.Stored.SetInt("LEVEL", level);
        game.Stored.SetInt("gameStart", 1);
        Lessons.SkipAll();
        game.Stored.SetFlag(key, false);
        game.OpenMenu();
        Test.RunUntil(() =>
        {
            Ui.ClosePages();
            return TutorialPanel.IsPlaying;
        }, atMost: 20, "The lesson");
        Test.Run(0.5);
    }

    void Choose(string tab)
    {
        Test.Tap(Test.World.FindAll<Tabs>().Last().Owner.Child(tab)!);
        Test.Run(0.5);
    }

    /// <summary>The pictures that make up the player's portrait in the menu.</summary>
    List<Picture> Sign => [.. ProfileSign.instance!.Owner.GetAllBelow<Image>().Where(image => image.Owner.IsActiveInTree).Select(image => image.Picture!)];

    [Fact]
    public void A_new_portrait_frame_or_badge_appears_in_the_menu_immediately()
    {
        UserProfileManager.SaveNewFrame(FramedPortrait.LaurelFrame);
        OpenProfile();
        Test.Tap("Portrait 2");
        Choose("Frame");
        Test.Tap("Laurel");
        Choose("Badge");
        Test.Tap("Badges 1");
        Test.RunFrame();
        var size = 112 * 0.875f;
        Picture[] seen = [WidgetPictures.Laurel(Tone.Yellow, Tone.Purple, size), WidgetPictures.Face(Portrait.All[2], size), Badges.Of(0, size * 0.56f)];
        Assert.Equal(seen, Sign);
    }

    [Fact]
    public void Only_the_chosen_portrait_has_a_tick()
    {
        OpenProfile();
        foreach (var number in (int[])[2, 3, 2])
            Test.Tap($"Portrait {number}");
        Test.RunFrame();
        Assert.Equal(["Portrait 2"], Test.World.FindAll<PortraitCell>().Select(cell => cell.Owner)
            .Where(cell => cell.GetAllBelow<Image>().Any(it => it.Owner.Name == "Check")).Select(cell => cell.Name));
    }

    [Fact]
    public void The_portrait_frame_of_the_league_cannot_be_chosen_before_it_is_won()
    {
        OpenProfile();
        Choose("Frame");
        Test.Tap("Laurel");
        Assert.Equal(0, UserProfileManager.Frame);
    }

    /// <summary>10,000 points are enough for four badges.</summary>
    /// <param name="leavesAfter">Seconds after which the player closes the page.</param>
    [Theory]
    [InlineData(20)]
    [InlineData(0.1)]
    [InlineData(1.9)]
    [InlineData(3.2)]
    public void Many_points_unlock_several_badges_one_after_the_other_and_each_once(double leavesAfter)
    {
        OpenProfile();
        BadgePoints.Add(10_000);
        Choose("Badge");
        // Opening the tab with the badges a second time must not unlock a badge twice.
        Choose("Portrait");
        Choose("Badge");
        Test.Run(leavesAfter);
        Ui.ClosePages();
        AssertBadges();
        Test.Run(1);
        OpenProfile();
        Choose("Badge");
        Test.Run(12);
        AssertBadges();

        static void AssertBadges() => Assert.Equal(("0 1 2 3 4", 0, 4),
            (string.Join(' ', UserProfileManager.OwnedBadges.Order()), BadgePoints.Count, UserProfileManager.Badge));
    }

    [Fact]
    public void Points_that_the_menu_had_not_shown_when_the_game_was_closed_bring_their_badge_later()
    {
        game.OpenMenu(level: 35);
        Rewards.Grant(new() { badge = 1500 }, "Test");
        using var next = game.RestartAfterKill();
        next.Test.RunUntil(() => Ui.TopPage?.Owner.Name == "Profile", atMost: 5, "The profile");
        Ui.ClosePages();
        Assert.Equal(1, UserProfileManager.Badge);
    }

    /// <summary>
    /// The publisher can give the player points for badges. Such a gift only changes the stored number, so the game has to notice when it
    /// is enough for a badge.
    /// </summary>
    [Fact]
    public void A_badge_earned_with_points_from_the_publisher_is_shown_on_the_profile_page()
    {
        OpenProfile();
        Ui.ClosePages();
        var storage = HadrixStorageManager.GetInstance();
        storage.AddCollectible(new() { payload = [new() { key = "Stats/BadgePoint", value = 1500 }] });
        storage.ClaimNextCollectible();
        Test.RunUntil(() => Ui.TopPage?.Owner.Name == "Profile", atMost: 8, "The profile");
        Test.Run(3);
        Assert.Equal(("Profile", 1), (Ui.TopPage?.Owner.Name, UserProfileManager.Badge));
    }

    /// <summary>Badges are explained at level 35. Before that, players couldn't know what the points for them are good for.</summary>
    [Theory]
    [InlineData(34, false)]
    [InlineData(35, true)]
    public void Badges_and_their_points_begin_at_level_35(int level, bool areThere)
    {
        OpenProfile(level);
        var prize = Rewards.Sum([new EventReward { itemID = 7, itemCount = 50 }]);
        Assert.Equal((areThere, areThere), (Test.World.FindAll<Tabs>().Last().Owner.Child("Badge") != null, prize.badge == 50));
    }

    [Fact]
    public void Players_at_level_21_are_asked_for_a_name_and_one_that_is_too_short_is_refused()
    {
        BeginLesson(21, "user_profile_tutorial_showed");
        Test.Tap("Profile");
        Test.RunUntil(() => Test.Shows("Your name"), atMost: 3);
        Test.Run(0.5);
        Type("שי");
        Assert.False(Test.Find("Done").Get<Button>()!.IsInteractable);
        // The name is too short, so the page shakes. The player can then type the rest of the name.
        var place = Ui.TopPage!.Body.LocalPosition;
        Test.Hit(Key.Enter);
        Test.Run(0.1);
        Assert.NotEqual(place, Ui.TopPage.Body.LocalPosition);
        Type("רה");
        Test.Hit(Key.Enter);
        Test.Run(1.5);
        Assert.Equal(("שירה", false), (UserProfileManager.NameOrYou, Test.Shows("Your name")));
        Assert.Equal("שירה", Test.Find("Name").Get<Label>()!.Text);

        void Type(string text)
        {
            Test.World.Input.TypeText(text);
            Test.RunFrame();
        }
    }

    [Fact]
    public void Players_at_level_35_get_the_first_badge_and_badges_are_explained_once()
    {
        BeginLesson(35, "BadgeTutorialShown");
        Assert.Contains(Sign, picture => picture.Name.StartsWith("badge-0/"));
        Test.Tap("Profile");
        Test.Run(1);
        Assert.Equal("Badges", Ui.TopPage!.Owner.Name);
        Test.Tap("Continue");
        Assert.Equal("Profile", Ui.TopPage!.Owner.Name);
        OpenProfile();
        Choose("Badge");
        Assert.Equal("Profile", Ui.TopPage!.Owner.Name);
    }

    [Fact]
    public void A_refused_or_old_name_is_replaced_as_soon_as_the_player_types()
    {
        using var social = new SocialGame();
        NamePage.Open();
        social.Test.Run(1);
        Type("\u200B\u200B\u200B");
        Type("Anna");
        Assert.Equal("Anna", UserProfileManager.Name);
        social.Test.Run(1);
        NamePage.Open();
        social.Test.Run(1);
        Type("Hannah");
        Assert.Equal("Hannah", UserProfileManager.Name);

        void Type(string name)
        {
            social.Test.World.Input.TypeText(name);
            social.Test.RunFrame();
            social.Test.Hit(Key.Enter);
            social.Test.Run(0.5);
        }
    }
}
