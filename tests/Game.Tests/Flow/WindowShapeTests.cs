using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Social;

namespace CoachHop.Game.Tests.Flow;

/// <summary>Goes through the menu and a level in windows of many shapes, and checks the visible buttons and texts.</summary>
public sealed class WindowShapeTests : IDisposable
{
    /// <summary>Canvas units by which a text may be larger than its box. Nobody notices such a small difference.</summary>
    const float Hair = 2;

    readonly SocialGame game = new(level: 90, "2026-03-07 12:00");
    readonly List<string> faults = [];
    int seen;

    public void Dispose() => game.Dispose();

    TestWorld Test => game.Test;

    [Theory]
    [InlineData(360, 640)]
    [InlineData(480, 1040)]
    [InlineData(960, 1080)]
    [InlineData(800, 600)]
    [InlineData(1280, 800)]
    [InlineData(2560, 1080)]
    [InlineData(3840, 2160)]
    public void Buttons_can_be_tapped_and_texts_can_be_read_in_windows_of_many_shapes(int width, int height)
    {
        Test.World.View.Resize(width, height);
        Calm();
        Look("Menu");
        var road = Test.Find("Road");
        if (Test.CentreOf("Passenger").Y < Test.CentreOf(road).Y + road.Box!.Size.Y / 2)
            faults.Add("Menu: The road of levels lies on the passengers' feet.");
        foreach (var name in ButtonsInSight().Select(button => button.Owner.Name).Where(name => name != "Play").OrderBy(name => name.EndsWith("tab")).ToList())
            LookAt(name);

        Turbulence.Join();
        Test.Tap("Play tab");
        Test.Run(1);
        EnterLevel();
        Look("Level");
        LookAt("Pause");
        Lose();
        foreach (var button in (string[])["Close", "Give up", "Menu"])
        {
            Look($"Lost level, before {button}");
            Test.Tap(button);
            Test.Run(1);
        }
        Calm();
        EnterLevel();
        Win();
        Look("Won level");
        Assert.True(seen > 400, $"Only {seen} buttons and texts were looked at.");
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));
    }

    /// <summary>
    /// Taps a button and checks the page that opens. If that page has an Info button, also checks the page behind it. Then closes all
    /// pages.
    /// </summary>
    void LookAt(string button)
    {
        foreach (var name in (string[])[button, "Info"])
            if (name != "Info" || Ui.TopPage?.Body.Child(name) != null)
            {
                Test.Tap(name);
                Test.Run(1.5);
                Look(name);
            }
        Calm();
    }

    void EnterLevel()
    {
        Test.Tap("Play");
        Test.RunUntil(() => Manager.instance is { seatPanel: not null, busMoving: false }, 20, "The level");
        Test.Run(1);
        Calm();
    }

    void Lose()
    {
        Manager.instance!.gameEnd = true;
        GameManager.instance!.FailedGame();
        Test.Run(3);
    }

    void Win()
    {
        Manager.instance!.gameEnd = true;
        GameManager.instance!.CheckEndGame();
        Test.Run(7);
    }

    /// <summary>Closes all open pages, and those that then open by themselves.</summary>
    void Calm()
    {
        for (var calm = 0; calm < 4; calm++)
        {
            if (Ui.IsAnyPageOpen || !Test.World.Touch.IsEnabled)
                calm = 0;
            Ui.ClosePages();
            Test.Run(0.5);
        }
    }

    void Look(string where)
    {
        foreach (var button in ButtonsInSight())
        {
            var middle = Test.CentreOf(button.Owner);
            seen++;
            if (!IsInWindow(middle) || Test.World.Touch.HitsAt(middle) is not [var top, ..] || !IsBelow(top.Owner, button.Owner))
                faults.Add($"{where}: {button.Owner.Name} can't be tapped.");
        }
        foreach (var label in Test.World.FindAll<Label>().Where(label => label.Text != "" && IsInSight(label) && label.Owner.Box != null))
        {
            var box = label.Owner.Box!;
            var text = label.Layout.Size;
            seen++;
            if (text.Width > box.Size.X + Hair || text.Height > box.Size.Y + Hair)
                faults.Add($"{where}: \"{label.Text}\" is larger than its place.");
            var middle = Test.CentreOf(label.Owner);
            var half = new Vector2(text.Width / 2 * label.Owner.WorldScale.X, 0);
            // A text that is completely outside the window is no fault: it slides in when it is needed.
            if (label.Style.HorizontalAlign == TextAlign.Middle && IsInWindow(middle - half) != IsInWindow(middle + half))
                faults.Add($"{where}: \"{label.Text}\" reaches beyond the window.");
        }
    }

    IEnumerable<Button> ButtonsInSight() => Test.World.FindAll<Button>().Where(button => button.CanBeUsed && IsInSight(button));

    /// <summary>
    /// Whether a button or text has to be visible now. That isn't necessary in a list, which the player can scroll, or behind an open page.
    /// </summary>
    static bool IsInSight(Component it)
    {
        if (!it.IsActiveInTree)
            return false;
        var page = Ui.TopPage?.Owner;
        for (var at = it.Owner; at != null; at = at.Parent)
            if (at.Get<Mask>() != null || at.Get<Group>() is { Alpha: 0 })
                return false;
        return page == null || IsBelow(it.Owner, page);
    }

    static bool IsBelow(SceneObject? it, SceneObject top)
    {
        while (it != null && it != top)
            it = it.Parent;
        return it != null;
    }

    bool IsInWindow(Vector2 point)
    {
        var half = Test.World.View.Size / 2;
        return Math.Abs(point.X) <= half.X && Math.Abs(point.Y) <= half.Y;
    }
}
