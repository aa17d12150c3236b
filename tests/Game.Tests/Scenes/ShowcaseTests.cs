/*
 * Builds the showcase scene in a test world and drives it by taps, drags and keys, then reads the
 * widgets' state. Open and OpenPanel find the page on top; after each input, the tests run frames
 * so that it takes effect.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Scenes;

namespace CoachHop.Game.Tests;

/// <summary>Uses the widgets of the showcase as a player would, with finger and keys.</summary>
public sealed class ShowcaseTests : IDisposable
{
    readonly TestWorld test = new();

    public ShowcaseTests()
    {
        test.World.Scenes.Register("Showcase", Showcase.Build);
        test.Open("Showcase");
    }

    /// <summary>
    /// Throws if two pages are open at once, so each use also checks that there is at most one.
    /// </summary>
    Page? OpenPanel => test.World.FindAll<Page>().SingleOrDefault(p => p.IsOpen);

    /// <summary>Taps a button, and waits until the page that it opens has stopped moving.</summary>
    Page Open(string button)
    {
        test.Tap(button);
        test.Run(0.5);
        return OpenPanel!;
    }

    [Fact]
    public void Settings_can_be_changed_with_a_switch_a_slider_and_the_keyboard()
    {
        var settings = Open("Gear");
        var vibration = settings.Body.Child("Card/Vibration/Switch")!.Get<Switch>()!;
        test.Tap(vibration.Owner);
        Assert.True(vibration.Value);

        var slider = settings.Body.GetBelow<Slider>()!;
        var knob = test.CentreOf(slider.Knob!.Owner);
        // Pulls far beyond the end of the slider, where the value must stop at 1.
        test.Drag(knob, knob + new Vector2(900, 30));
        Assert.Equal(1, slider.Value);

        test.Tap("Input");
        test.World.Input.TypeText("Gülşah the Great");
        test.RunFrame();
        test.World.Input.PressKey(Key.Enter);
        test.RunFrame();
        // The input keeps twelve characters: "Gülşah the G".
        Assert.Equal("Hi, Gülşah the G!", settings.Title!.Text);

        // A tap beside the page closes the page, but doesn't press the button at that position.
        test.Tap("Players");
        Assert.Null(OpenPanel);
        // The page counts as closed at once, but lives on until it has moved away.
        test.Run(0.5);
        Assert.False(settings.IsAlive);
        Assert.Equal("Weekly contest", Open("Players").Title!.Text);
    }

    [Fact]
    public void A_list_can_be_scrolled_and_switched_to_another_tab()
    {
        var list = Open("Players").Body.GetBelow<RowList>()!;
        string Name(int row) => list[row]!.Child("Name")!.Get<Label>()!.Text;

        test.Drag(new(0, -300), new(0, 200), 0.15);
        test.Run(2);
        // The list gives null for rows that are out of view. Indices start at 0, so row 19 is
        // "Player 20".
        Assert.Null(list[0]);
        Assert.Equal("Player 20", Name(19));

        test.Tap("To the top");
        test.Run(1);
        Assert.Equal("Player 1", Name(0));
        test.Tap("Friends");
        Assert.Equal("Friend 5", Name(4));
        // There are only five friends, so index 5 has no row.
        Assert.Null(list[5]);

        test.World.Input.PressKey(Key.Escape);
        test.RunFrame();
        Assert.Null(OpenPanel);
    }

    [Fact]
    public void A_reward_is_counted_when_it_has_flown_to_its_counter()
    {
        var coins = test.World.FindAll<Counter>().Single(c => c.Value == 12_450);
        Open("Reward");
        test.Tap("Collect");
        test.Run(0.5);
        // The 45 coins are still flying; they count only on arrival.
        Assert.Equal(12_450, coins.Value);
        test.RunUntil(() => coins.Value == 12_495, 2);
        // Gives the label time to catch up with the value.
        test.Run(0.5);
        Assert.Equal("12,495", coins.Label.Text);
    }

    public void Dispose() => test.Dispose();
}
