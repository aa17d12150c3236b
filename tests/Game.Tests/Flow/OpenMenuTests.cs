using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tests.Flow;

/// <summary>A menu that stays open while events begin and end.</summary>
public sealed class OpenMenuTests : IDisposable
{
    readonly MenuWorld game = new();

    /// <summary>Number of times that the menu was rebuilt.</summary>
    int renewals;

    public void Dispose() => game.Dispose();

    /// <summary>The names and texts of the visible menu signs, without the seconds of their countdowns.</summary>
    string Signs => string.Join(" | ", game.Test.World.FindAll<MenuSign>().Where(sign => sign.IsActiveInTree).Select(sign =>
        string.Join(' ', sign.Owner.GetAllBelow<Label>().Where(label => label.IsActiveInTree).Select(label => label.Text.Split(':')[0])
            .Prepend(sign.Owner.Name))));

    void Open(string moment, int level = 60)
    {
        game.MoveTo(moment);
        game.Stored.SetInt("NEW_LEVEL", level);
        game.OpenMenu(level);
        ReadAll();
        game.Test.World.Scenes.Loaded += _ => renewals++;
    }

    /// <summary>Closes the pages that open by themselves, until no more come.</summary>
    void ReadAll()
    {
        for (var calm = 0; calm < 120; calm++)
        {
            game.Test.RunFrame();
            if (Ui.TopPage is not { } page)
                continue;
            page.Close();
            calm = 0;
        }
    }

    /// <summary>The menu stays open from 20:10 UTC on, while the computer sleeps for one or several hours at a time.</summary>
    [Theory]
    [InlineData("2026-03-05", 0, 16, 1)] // The canoe clash begins.
    [InlineData("2026-03-08", 0, 11, 1)] // The captain's missions begin.
    [InlineData("2026-03-08", 0, 11, 11)]
    [InlineData("2026-03-08", 330, 9, 1)] // The win streak begins, at half past the hour in UTC.
    [InlineData("2026-03-31", -300, 16, 1)] // A season of the battle pass ends.
    public void A_menu_left_open_overnight_shows_what_a_new_menu_would_show(string day, int minutesAhead, int hours, int hoursOfSleep)
    {
        game.Test.World.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Home", TimeSpan.FromMinutes(minutesAhead), null, null);
        Open(day + " 20:10");
        for (var slept = 0; slept < hours; slept += hoursOfSleep)
        {
            game.Test.World.RunFrame(hoursOfSleep * 3600);
            ReadAll();
        }
        Assert.Equal(0, renewals);
        game.Test.MoveTo(default);
        ReadAll();
        Assert.Equal(1, renewals);
        var morning = Signs;
        game.Test.Open("Main");
        ReadAll();
        Assert.Equal(Signs, morning);
    }

    [Theory]
    [InlineData("page")]
    [InlineData("lesson")]
    [InlineData("tab")]
    [InlineData("finger")]
    [InlineData("show")]
    public void The_hourly_rebuild_of_the_menu_waits_for_open_pages_lessons_tabs_touches_and_animations(string what)
    {
        Open("2026-03-05 20:59:30");
        Action end = () => { };
        switch (what)
        {
            case "page":
                var page = Ui.Page("A page");
                page.Open();
                end = page.Close;
                break;
            case "lesson":
                TutorialPanel.instance.ShowUITutorial(new Tutorial().AddStep(new()));
                end = TutorialPanel.instance.HideAll;
                break;
            case "tab":
                MenuTabs.instance!.GoTo(MenuTab.Shop);
                end = () => MenuTabs.instance!.GoTo(MenuTab.Play);
                break;
            case "finger":
                game.Test.Press(game.Test.CentreOf("Title"));
                end = game.Test.Release;
                break;
            case "show":
                game.Popups.DelayPopups(4);
                break;
        }
        game.MoveTo("2026-03-05 21:00");
        game.Test.Run(3);
        Assert.Equal(0, renewals);
        end();
        if (what == "tab")
        {
            game.Test.Run(0.25);
            Assert.Equal(0, renewals);
        }
        game.Test.Run(2);
        Assert.Equal(1, renewals);
    }

    /// <summary>
    /// The menu is rebuilt when the player comes back. Otherwise, new events wouldn't count the next level. While the player is away, it
    /// would be too early: unlimited lives that the new menu grants could run out unseen.
    /// </summary>
    [Theory]
    [InlineData("pointer")]
    [InlineData("wheel")]
    [InlineData("finger")]
    [InlineData("key")]
    public void The_first_input_after_an_hour_away_rebuilds_the_menu_and_does_nothing_else(string sign)
    {
        Open("2026-03-05 20:10");
        game.Test.World.RunFrame(3600);
        game.Test.Run(2);
        Assert.Equal(0, renewals);
        switch (sign)
        {
            case "pointer": game.Test.World.Input.MovePointer(9, 9); break;
            case "wheel": game.Test.World.Input.TurnWheel(1); break;
            case "finger": game.Test.Tap("Play"); break;
            case "key": game.Test.Hit(Key.Enter); break;
        }
        game.Test.Run(0.2);
        Assert.Equal(("Main", 1), (game.Scene, renewals));
        ReadAll();
        game.Test.Tap("Play");
        game.Test.RunFrame();
        Assert.Equal("Game", game.Scene);
    }

    [Theory]
    [InlineData("tab")]
    [InlineData("lesson")]
    public void The_first_tap_after_an_hour_away_still_works_in_a_tab_and_during_a_lesson(string where)
    {
        Open("2026-03-05 20:10");
        var isTapped = false;
        if (where == "tab")
            MenuTabs.instance!.GoTo(MenuTab.Shop);
        else
            MenuSigns.Add("new", Icon.Bus, Tone.Blue, () => isTapped = true).Introduce("new", "Tap here!");
        game.Test.Run(1);
        game.Test.World.RunFrame(3600);
        game.Test.Tap(where == "tab" ? "Play tab" : "new");
        Assert.True(isTapped || MenuTabs.instance!.Current == MenuTab.Play && where == "tab");
        game.Test.Run(1);
        Assert.Equal(1, renewals);
    }

    /// <summary>The computer's clock jumps ahead and back by an hour every second, or once by a month.</summary>
    [Theory]
    [InlineData(1, 30, 1)]
    [InlineData(-24 * 31, 1, 2)]
    [InlineData(24 * 31, 1, 2)]
    public void A_clock_that_jumps_does_not_rebuild_the_menu_again_and_again(int hours, int jumps, int atMost)
    {
        Open("2026-04-07 20:10");
        for (var jump = 0; jump < jumps; jump++)
        {
            game.Test.StartTime = game.Test.StartTime.AddHours(jump % 2 == 0 ? hours : -hours);
            game.Test.Run(1);
        }
        ReadAll();
        game.Test.Run(20);
        Assert.InRange(renewals, 1, atMost);
    }

    /// <summary>After the last ordinary level, the menu shows the gate to the Champions League.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(1351)]
    public void The_texts_of_a_rebuilt_menu_are_there_immediately_and_do_not_pop_up_again(int level)
    {
        Open("2026-03-05 20:10", level);
        game.Popups.RebuildLater();
        game.Test.RunUntil(() => renewals == 1, atMost: 1, "The new menu");
        game.Test.Run(0.05);
        Assert.Empty(game.Test.World.FindAll<Label>().Where(label => label.IsActiveInTree && IsSmall(label.Owner))
            .Select(label => label.Text));

        static bool IsSmall(SceneObject? it) => it != null && (it.LocalScale.X < 0.5f || IsSmall(it.Parent));
    }

    [Theory]
    [InlineData(60, "Tickets")]
    [InlineData(1351, "Gate")]
    public void A_tap_works_immediately_after_the_menu_was_rebuilt(int level, string name)
    {
        Open("2026-03-05 20:10", level);
        game.Popups.RebuildLater();
        game.Test.RunUntil(() => renewals == 1, atMost: 1, "The new menu");
        game.Test.RunFrame();
        game.Test.Tap(name);
        game.Test.RunUntil(() => Ui.IsAnyPageOpen || game.Test.ShowsText("Welcome!"), atMost: 2, "What was tapped");
    }

    [Fact]
    public void A_tap_on_Play_that_begins_before_the_menu_is_rebuilt_starts_the_level()
    {
        Open("2026-03-05 20:10");
        game.Test.Press(game.Test.CentreOf("Play"));
        game.Popups.RebuildLater();
        game.Test.Run(0.2);
        game.Test.Release();
        game.Test.Run(0.2);
        Assert.Equal("Game", game.Scene);
    }
}
