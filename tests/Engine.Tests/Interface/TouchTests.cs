/*
 * Checks which element gets a touch and what it does with it, from buttons and covers to scroll
 * views, switches and sliders. The tests place elements around the middle of a canvas, send
 * presses, moves and releases in canvas units, and compare `story`, to which the handlers add a
 * line when they are called. Later elements lie on top of earlier ones. `story` isn't cleared
 * within a test, so each expected list also contains the earlier taps.
 */
using System.Numerics;

namespace CoachHop.Engine.Tests;

public sealed class TouchTests : IDisposable
{
    readonly TestWorld test = new();
    readonly SceneObject canvas;
    readonly List<string> story = [];

    public TouchTests() => canvas = new SceneObject("Canvas").Add<Canvas>().Owner;

    /// <summary>
    /// Anchors the element to the middle of its parent, so `at` is the offset between their
    /// middles. Without a parent, it goes on the shared canvas.
    /// </summary>
    T Element<T>(string name, Vector2 at, Vector2 size, SceneObject? parent = null) where T : Component, new()
    {
        var it = new SceneObject(name, parent ?? canvas);
        it.Add<Box>().At(new(0.5f), at, size);
        return it.Add<T>();
    }

    /// <summary>
    /// The button reaches 100 to each side and 50 up and down. Its own handler is added first, so
    /// its name comes before the entries of handlers that a test adds.
    /// </summary>
    Button Button(string name, Vector2 at, SceneObject? parent = null)
    {
        var button = Element<Button>(name, at, new(200, 100), parent);
        button.Tapped += () => story.Add(name);
        return button;
    }

    [Fact]
    public void A_button_acts_only_if_the_finger_goes_down_and_up_on_it()
    {
        var button = Button("Play", default);
        test.Press(default);
        Assert.True(button.IsPressed && test.World.Touch.IsTaken);
        Assert.Empty(story);
        // Y 300 is outside the button. Leaving it cancels the press, while the drag below stays
        // within its edges and counts as a tap.
        test.MoveTo(new(0, 300));
        Assert.False(button.IsPressed);
        test.Release();
        Assert.Empty(story);

        test.Drag(default, new(40, 20));
        Assert.Equal(["Play"], story);

        // A touch that begins on empty space belongs to nothing, so sliding onto the button later
        // doesn't press it.
        test.Press(new(0, 300));
        Assert.False(test.World.Touch.IsTaken);
        test.MoveTo(default);
        test.Release();
        Assert.Equal(["Play"], story);
    }

    [Fact]
    public void The_topmost_element_takes_the_tap_even_if_it_is_disabled()
    {
        var lower = Button("lower", default);
        var upper = Button("upper", default);
        test.Tap(Vector2.Zero);
        // A disabled button still takes the tap, so nothing reaches the lower one and the story
        // keeps its single entry.
        upper.IsInteractable = false;
        test.Tap(Vector2.Zero);
        Assert.Equal(["upper"], story);

        // The first sibling lies at the bottom, so the other button is now on top.
        upper.Owner.SiblingIndex = 0;
        test.Tap(Vector2.Zero);
        Assert.Equal(["upper", "lower"], story);

        var above = new SceneObject("Above").Add<Canvas>(c => c.DrawOrder = 1);
        var blocker = Element<TouchBlocker>("cover", default, new(3000), above.Owner);
        test.Tap(Vector2.Zero);
        Assert.Equal(2, story.Count);
        // Hits are listed from the topmost down. The higher draw order puts the cover first, and
        // the disabled button is listed too.
        Assert.Equal([blocker, lower, upper], test.World.Touch.HitsAt(default));

        above.Owner.Add<Group>().BlocksTouches = false;
        test.Tap(Vector2.Zero);
        Assert.Equal(["upper", "lower", "lower"], story);
    }

    /// <summary>For example, a page may open by itself over a button while the finger is down.</summary>
    [Fact]
    public void A_button_that_is_covered_before_the_finger_is_lifted_does_not_act()
    {
        Button("lower", default);
        test.Press(default);
        // The new button is on top at the release but never got the press, and the old one is no
        // longer on top. So neither acts.
        Button("upper", default);
        test.Release();
        Assert.Empty(story);
    }

    [Fact]
    public void A_quick_drag_does_not_press_a_button_that_needs_a_deliberate_tap()
    {
        Button("Buy", default).NeedsDeliberateTap = true;
        test.Press(default);
        // The input takes pixels, not canvas units. A distance of 80 stays inside the button, so
        // it is the quick movement that prevents the tap, not leaving the button.
        var end = test.World.View.ToPixel(new(80, 0));
        test.World.Input.MovePointer(end.X, end.Y);
        test.World.Input.ReleasePointer(end.X, end.Y);
        test.RunFrame();
        Assert.Empty(story);
    }

    [Fact]
    public void Taps_do_nothing_while_touch_is_off_and_work_again_in_the_next_scene()
    {
        // The scene makes a canvas of its own, so the button belongs to the scene that is being
        // opened.
        test.World.Scenes.Register("Menu", () => Button("Menu", default, new SceneObject("Canvas").Add<Canvas>().Owner));
        test.Open("Menu");
        test.Press(default);
        // Touch goes off while the finger is down, so the release of a press that had begun
        // properly must do nothing either.
        test.World.Touch.IsEnabled = false;
        test.Release();
        test.Tap(Vector2.Zero);
        Assert.Empty(story);
        Assert.False(test.World.Touch.IsEnabled);

        test.World.Touch.IsEnabled = true;
        test.Tap(Vector2.Zero);
        Assert.Equal(["Menu"], story);

        // Opening a scene switches touch on again, even if the previous scene left it off.
        test.World.Touch.IsEnabled = false;
        test.Open("Menu");
        test.Tap(Vector2.Zero);
        Assert.Equal(["Menu", "Menu"], story);
    }

    [Fact]
    public void A_failing_handler_does_not_stop_the_others()
    {
        var button = Button("first", default);
        button.Tapped += () => throw new InvalidOperationException("broken handler");
        button.Tapped += () => story.Add("last");
        // Must come before the tap, because an unexpected error in the log fails the test.
        test.ExpectError("broken handler");
        test.Tap("first");
        Assert.Equal(["first", "last"], story);
    }

    [Fact]
    public void A_drag_scrolls_a_list_instead_of_pressing_its_buttons_and_the_list_rolls_on()
    {
        var view = Element<ScrollView>("View", default, new(400, 400));
        view.Owner.Add<Mask>();
        view.Content = new SceneObject("Content", view.Owner).Add<Box>();
        view.Content.At(new(0.5f, 1), default, new(400, 2000));
        // The content's top is at the view's top, Y 200, so its middle is at -800 and the button
        // at 100.
        var button = Button("row", new(0, 900), view.Content.Owner);
        test.RunFrame();
        Assert.Equal(new(0, 1), view.Position);

        test.Tap(new Vector2(0, 100));
        Assert.Equal(["row"], story);

        test.Press(new(0, 100));
        test.MoveTo(new(0, 180), 0.1);
        Assert.False(button.IsPressed);
        test.Release();
        var released = view.ScrollOffset.Y;
        // The finger moves 80, but the list may follow by less, as the first stretch only decides
        // that this is a drag.
        Assert.InRange(released, 50, 80);
        Assert.True(view.Velocity.Y > 100);
        test.Run(3);
        Assert.True(view.ScrollOffset.Y > released + 50);
        Assert.Equal(default, view.Velocity);
        Assert.Equal(["row"], story);

        // A drag that begins on a disabled button must scroll the list as well.
        button.IsInteractable = false;
        view.Position = new(0, 1);
        test.Drag(new(0, 100), new(0, 180), 0.1);
        Assert.True(view.ScrollOffset.Y > 50);
        button.IsInteractable = true;

        // The button is now outside the view, where it can't be seen or tapped.
        view.Position = new(0, 0.8f);
        Assert.True(button.Owner.Position.Y > 300);
        test.Tap(new Vector2(0, button.Owner.Position.Y));
        Assert.Equal(["row"], story);

        view.Position = new(0, 1);
        // Pulling down at the top drags the content past its end, which gives a negative offset.
        // After the release, it springs back to exactly 0.
        test.Drag(new(0, 0), new(0, -150), 0.1);
        Assert.True(view.ScrollOffset.Y < 0);
        test.Run(1);
        Assert.Equal(0, view.ScrollOffset.Y);
    }

    [Fact]
    public void Switches_and_sliders_call_back_only_when_the_player_changes_them()
    {
        var sound = Element<Switch>("Sound", default, new(150, 80));
        sound.Changed += on => story.Add($"sound {on}");
        // Values set by code raise no `Changed`, so the story begins with the player's tap, "sound
        // False", and has no entry for the volume of 3.
        sound.Value = true;
        test.Tap("Sound");
        Assert.False(sound.Value);

        var volume = Element<Slider>("Volume", new(0, 300), new(200, 50));
        (volume.Max, volume.Step) = (10, 1);
        volume.Changed += value => story.Add($"volume {value}");
        volume.Value = 3;
        // The slider spans X -100 to 100, so the press in its middle gives 5 and each further 20
        // units one more. Beyond the right end, the value stays at 10.
        test.Drag(new(0, 300), new(500, 300));
        Assert.Equal(10, volume.Value);
        Assert.Equal(["sound False", "volume 5", "volume 6"], story.Take(3));
        Assert.Equal("volume 10", story[^1]);
    }

    public void Dispose() => test.Dispose();
}
