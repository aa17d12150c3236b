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

/// <summary>The profile as the player uses it, from the portrait in the menu on.</summary>
public sealed class ProfilePageTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    TestWorld Test => game.Test;

    /// <summary>Goes to the profile, past whatever opens by itself.</summary>
    void OpenProfile(int level = 35)
    {
        if (game.Scene != "Main")
            game.OpenMenu(level);
        Test.RunUntil(() =>
        {
            Ui.ClosePages();
            return Test.World.Touch.On && !Ui.IsAnyPageOpen;
        }, atMost: 30);
        Test.Run(0.5);
        Ui.ClosePages();
        Test.Run(0.5);
        Test.Tap("Profile");
        Test.Run(0.8);
    }

    /// <summary>Comes into the menu with a single lesson that is still due.</summary>
    void BeginLesson(int level, string key)
    {
        game.Stored.SetInt("LEVEL", level);
        game.Stored.SetInt("gameStart", 1);
        Lessons.LearnAll();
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

    /// <summary>What is drawn of the player in the menu.</summary>
    List<Picture> Sign => [.. ProfileSign.instance!.Owner.AllBelow<Image>().Where(image => image.Owner.IsOnInTree).Select(image => image.Picture!)];

    [Fact]
    public void A_choice_is_seen_at_once_in_the_menu()
    {
        UserProfileManager.SaveNewFrame(Face.Laurel);
        OpenProfile();
        Test.Tap("Portrait 2");
        Choose("Frame");
        Test.Tap("Laurel");
        Choose("Badge");
        Test.Tap("Badges 1");
        Test.Frame();
        var size = 112 * 0.875f;
        Picture[] seen = [WidgetPictures.Laurel(Tone.Yellow, Tone.Purple, size), WidgetPictures.Face(Portrait.All[2], size), Badges.Of(0, size * 0.56f)];
        Assert.Equal(seen, Sign);
    }

    [Fact]
    public void Only_the_portrait_that_is_worn_has_a_tick()
    {
        OpenProfile();
        foreach (var number in (int[])[2, 3, 2])
            Test.Tap($"Portrait {number}");
        Test.Frame();
        Assert.Equal(["Portrait 2"], Test.World.FindAll<PortraitCell>().Select(cell => cell.Owner)
            .Where(cell => cell.AllBelow<Image>().Any(it => it.Owner.Name == "Check")).Select(cell => cell.Name));
    }

    [Fact]
    public void The_league_s_frame_can_only_be_looked_at_before_it_is_won()
    {
        OpenProfile();
        Choose("Frame");
        Test.Tap("Laurel");
        Assert.Equal(0, UserProfileManager.Frame);
    }

    /// <summary>10,000 points are enough for four badges, wherever the player leaves the page.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(0.1)]
    [InlineData(1.9)]
    [InlineData(3.2)]
    public void Many_points_unlock_several_badges_in_turn_and_each_once(double leavesAfter)
    {
        OpenProfile();
        BadgePoints.Add(10_000);
        Choose("Badge");
        // A second tap must bring nothing.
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
            (string.Join(' ', UserProfileManager.Badges.Order()), BadgePoints.Count, UserProfileManager.Badge));
    }

    [Fact]
    public void Whoever_closes_the_game_before_his_points_have_flown_in_gets_their_badge_at_the_next_start()
    {
        game.OpenMenu(level: 35);
        Rewards.Grant(new() { badge = 1500 }, "Test");
        using var next = game.Revive();
        next.Test.RunUntil(() => Ui.OpenPage?.Owner.Name == "Profile", atMost: 5, "The profile");
        Ui.ClosePages();
        Assert.Equal(1, UserProfileManager.Badge);
    }

    /// <summary>It changes the stored points and nothing else.</summary>
    [Fact]
    public void A_badge_that_the_publisher_gives_springs_off_in_front_of_the_player()
    {
        OpenProfile();
        Ui.ClosePages();
        var storage = HadrixStorageManager.GetInstance();
        storage.AddCollectible(new() { payload = [new() { key = "Stats/BadgePoint", value = 1500 }] });
        storage.ClaimNextCollectible();
        Test.RunUntil(() => Ui.OpenPage?.Owner.Name == "Profile", atMost: 8, "The profile");
        Test.Run(3);
        Assert.Equal(("Profile", 1), (Ui.OpenPage?.Owner.Name, UserProfileManager.Badge));
    }

    /// <summary>Before that nobody could know what the points are.</summary>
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
    public void Level_21_asks_for_a_name_that_others_can_read()
    {
        BeginLesson(21, "user_profile_tutorial_showed");
        Test.Tap("Profile");
        Test.RunUntil(() => Test.Shows("Your name"), atMost: 3);
        Test.Run(0.5);
        Type("שי");
        Assert.False(Test.Find("Done").Get<Button>()!.Interactable);
        // The page shakes its head, and the rest can be typed.
        var place = Ui.OpenPage!.Body.LocalPosition;
        Test.Hit(Key.Enter);
        Test.Run(0.1);
        Assert.NotEqual(place, Ui.OpenPage.Body.LocalPosition);
        Type("רה");
        Test.Hit(Key.Enter);
        Test.Run(1.5);
        Assert.Equal(("שירה", false), (UserProfileManager.NameOrYou, Test.Shows("Your name")));
        Assert.Equal("שירה", Test.Find("Name").Get<Label>()!.Text);

        void Type(string text)
        {
            Test.World.Input.TextTyped(text);
            Test.Frame();
        }
    }

    [Fact]
    public void Level_35_puts_the_first_badge_on_and_explains_badges_once()
    {
        BeginLesson(35, "BadgeTutorialShown");
        Assert.Contains(Sign, picture => picture.Name.StartsWith("badge-0/"));
        Test.Tap("Profile");
        Test.Run(1);
        Assert.Equal("Badges", Ui.OpenPage!.Owner.Name);
        Test.Tap("Continue");
        Assert.Equal("Profile", Ui.OpenPage!.Owner.Name);
        OpenProfile();
        Choose("Badge");
        Assert.Equal("Profile", Ui.OpenPage!.Owner.Name);
    }

    [Fact]
    public void Another_name_can_be_typed_at_once_when_one_is_refused_or_has_become_old()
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
            social.Test.World.Input.TextTyped(name);
            social.Test.Frame();
            social.Test.Hit(Key.Enter);
            social.Test.Run(0.5);
        }
    }
}
