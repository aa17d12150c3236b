/*
 * Adds signs to a running menu and checks their order, their texts and what happens when they are
 * tapped, pointed at, explained or run out of time. A sign is made by MenuSigns.Add and extended
 * by chained calls such as WithTimeLeft and Introduce. Add gives it an action that notes its id in
 * tapped, which the tests compare with what they expect. Animations and popups go through the
 * queue in game.Popups, so tests about them let time pass until their turn comes.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Flow;

public sealed class MenuSignTests : IDisposable
{
    readonly MenuWorld game = new();
    readonly List<string> tapped = [];

    public void Dispose() => game.Dispose();

    MenuSign Add(string id) => MenuSigns.Add(id, Icon.Gift, Tone.Purple, () => tapped.Add(id));

    [Fact]
    public void Menu_signs_are_ordered_by_the_settings_and_those_not_listed_there_come_last()
    {
        game.OpenMenu();
        // Left has noads at 0 before vip at 2, and new, which isn't listed, at the end. Right has
        // spin first, as a missing order comes before 1, and then ladder and race, which tie and
        // keep the order in which they were added.
        RemoteConfig.GetInstance().Set("MainMenuIconOrder", """
            { "leftIconOrder": [{ "iconID": "vip", "order": 2 }, { "iconID": "noads", "order": 0 }],
              "rightIconOrder": [{ "iconID": "ladder", "order": 1 }, { "iconID": "race", "order": 1 }, { "iconID": "spin" }] }
            """);
        // The menu is loaded again after the settings change, and before the signs are added to
        // it.
        game.Test.World.Scenes.Reload();
        game.Test.RunFrame();
        foreach (var id in (string[])["new", "vip", "ladder", "race", "noads", "spin"])
            Add(id);

        Assert.Equal(["noads", "vip", "new"], SignsAt(-1));
        Assert.Equal(["spin", "ladder", "race"], SignsAt(1));

        // A side is the sign of X, -1 for left and 1 for right, and the highest Y comes first.
        // Names that end in "tab" are left out, so that the tabs don't mix with the signs.
        string[] SignsAt(int side) => [.. game.Test.World.FindAll<MenuSign>().Select(sign => sign.Owner)
            .Where(it => Math.Sign(it.Position.X) == side && !it.Name.EndsWith("tab")).OrderByDescending(it => it.Position.Y).Select(it => it.Name)];
    }

    [Theory]
    [InlineData(540, 960)]
    [InlineData(540, 1200)]
    [InlineData(960, 960)]
    [InlineData(1600, 900)]
    public void Ten_menu_signs_on_each_side_can_all_be_tapped(int width, int height)
    {
        game.Test.World.View.Resize(width, height);
        game.OpenMenu();
        game.WaitForTouch();
        // Time left and a count give each sign its extra labels, so that the signs are tested at
        // their fullest.
        var signs = Enumerable.Range(0, 20).Select(i => Add($"sign {i}").WithTimeLeft(TimeSpan.FromDays(9)).WithCount(() => 1)).ToList();
        game.Test.RunFrame();
        foreach (var sign in signs)
            game.Test.Tap(sign.Owner);
        // A sign covered by another would miss its tap or pass it to its neighbour, and the list
        // would differ.
        Assert.Equal(signs.Select(sign => sign.Owner.Name), tapped);
    }

    [Fact]
    public void A_menu_sign_shows_its_name_while_the_pointer_rests_on_it()
    {
        game.OpenMenu();
        game.WaitForTouch();
        var sign = Add("offer").WithTitle("A fine offer");
        game.Test.RunFrame();
        Point(sign.Owner);
        game.Test.Run(0.3);
        // The name must be absent after 0.3 seconds of rest and present after 0.6, so a pointer
        // that only passes by doesn't bring it up.
        Assert.False(IsNamed());
        game.Test.Run(0.3);
        Assert.True(IsNamed());
        Point(game.Test.Find("Play"));
        game.Test.Run(0.1);
        Assert.False(IsNamed());

        void Point(SceneObject at)
        {
            // The input takes pixels, while CentreOf gives a place in the world, so the view has
            // to convert it.
            var pixel = game.Test.World.View.ToPixel(game.Test.CentreOf(at));
            game.Test.World.Input.MovePointer(pixel.X, pixel.Y);
        }
        bool IsNamed() => game.Test.World.FindAll<Label>().Any(label => label.Text == "A fine offer");
    }

    /// <summary>If the time left had only one unit, "1d" could also mean nearly two days.</summary>
    [Theory]
    [InlineData("1.13:00:00", "1d 13h")]
    [InlineData("3:00:00", "3h 0m")]
    [InlineData("0:59:59", "59:59")]
    [InlineData("0:00:09", "00:09")]
    public void A_menu_sign_shows_the_time_left_in_two_units(string left, string text)
    {
        game.OpenMenu();
        // The half second covers the frame that runs before the check: 9.5 seconds less a frame
        // still shows 00:09, where exactly 9 could already have dropped to 00:08.
        Add("offer").WithTimeLeft(TimeSpan.Parse(left, null) + TimeSpan.FromSeconds(0.5));
        game.Test.RunFrame();
        Assert.Equal(text, game.Test.Find("offer").GetBelow<Label>()!.Text);
    }

    [Fact]
    public void A_menu_sign_disappears_when_its_time_is_up_and_the_menu_is_rebuilt_as_soon_as_no_page_is_open()
    {
        game.OpenMenu();
        game.WaitForTouch();
        var menu = MainControl.instance;
        var sign = Add("offer").WithTimeLeft(TimeSpan.FromSeconds(2));
        var page = Ui.Page("Something else");
        page.Open();
        game.Test.Run(1.9);
        Assert.True(sign.IsAlive);
        game.Test.Run(2);
        // After 3.9 seconds the sign's 2 are over and it is gone, but the open page still holds
        // back the rebuild, so MainControl is the same instance. It is replaced within 0.1 seconds
        // of the page closing.
        Assert.Equal((false, menu), (sign.IsAlive, MainControl.instance));
        page.Close();
        game.Test.Run(0.1);
        Assert.NotEqual(menu, MainControl.instance);
    }

    [Fact]
    public void The_animation_of_a_menu_sign_that_has_disappeared_does_not_stop_the_next_animation()
    {
        game.OpenMenu();
        var sign = Add("cruise").WithTimeLeft(TimeSpan.FromSeconds(0.2));
        game.Popups.AddAnimation(() => sign.SlideOutText("x5"));
        game.Popups.AddAnimation(() => tapped.Add("the next gauge"));
        game.Test.RunUntil(() => tapped.Count > 0, atMost: 2);
        // Proves that the sign was really gone when the second animation ran; otherwise the test
        // would pass without covering its case.
        Assert.False(sign.IsAlive);
    }

    /// <summary>A tap on Play opens the popup before the prizes have reached the menu sign.</summary>
    [Fact]
    public void Prizes_that_fly_into_a_menu_sign_stay_behind_the_popup_that_a_tap_on_Play_opens()
    {
        game.OpenMenu();
        var sign = Add("cup");
        game.Popups.AddAnimation(() => sign.Collect(Icon.Trophy, 3, "+3"));
        game.Popups.AddFunction(() => Ui.Page("Won").Open(), PopupOrder.Gift);
        // Play is tapped only once "+3" is visible, so that the prizes are in flight when the
        // popup opens.
        game.Test.RunUntil(() => game.Test.ShowsText("+3"), atMost: 2);
        game.Test.Tap("Play");
        var sum = game.Test.World.FindAll<Label>().Single(label => label.Text == "+3");
        Assert.True(OrderOf(sum.Owner) < OrderOf(Ui.TopPage!.Owner));

        // Draw order belongs to the nearest canvas above an object, and the lower number is drawn
        // behind.
        static int OrderOf(SceneObject it) => it.GetAbove<Canvas>()!.DrawOrder;
    }

    [Fact]
    public void A_lesson_explains_a_new_menu_sign_once_and_a_tap_on_the_sign_opens_its_page()
    {
        game.OpenMenu();
        var sign = MenuSigns.Add("cup", Icon.Trophy, Tone.Red, () => Ui.Page("Cup").Open()).Introduce("CupSeen", "Race against others!");
        game.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 1);
        game.Test.Run(1);
        // A player who closes the game during the lesson sees it again later.
        Assert.Equal(0, game.Stored.GetInt("CupSeen"));
        // The lesson leaves its sign open to taps: one tap both ends the lesson and opens the
        // page. Offering the same key again then brings no lesson.
        game.Test.Tap(sign.Owner);
        game.Test.Run(0.5);
        Assert.Equal((false, true), (TutorialPanel.IsPlaying, Ui.IsAnyPageOpen));

        game.Test.Tap("Close");
        sign.Introduce("CupSeen", "Race against others!");
        game.Test.Run(2);
        Assert.False(TutorialPanel.IsPlaying);
    }

    [Fact]
    public void A_menu_sign_that_the_player_has_already_tapped_gets_no_lesson()
    {
        game.OpenMenu();
        MenuSigns.Add("cup", Icon.Trophy, Tone.Red, () => { }).Introduce("CupSeen", "Race against others!");
        var race = AddRace();
        game.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 1);
        game.Test.Run(1);
        game.Test.Tap(new Vector2(0, -900));
        game.Test.Run(1);
        game.Test.Tap(race.Owner);

        game.Test.Open("Main");
        // The new menu offers the race lesson under the same key. The earlier tap on the sign
        // counts as having learnt it, so two seconds pass without a lesson.
        AddRace();
        game.Test.Run(2);
        Assert.False(TutorialPanel.IsPlaying);

        static MenuSign AddRace() => MenuSigns.Add("race", Icon.Bus, Tone.Blue, () => { }).Introduce("RaceSeen", "Race against others!");
    }
}
