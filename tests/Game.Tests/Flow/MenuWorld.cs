using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Scenes;

namespace CoachHop.Game.Tests.Flow;

/// <summary>
/// Runs the whole game, so that tests can play it. Stored values that the game reads at its start must be set before <see
/// cref="OpenMenu"/>.
/// </summary>
sealed class MenuWorld : IDisposable
{
    public MenuWorld(Content? content = null, Files? files = null)
    {
        Test = new(content: content, files: files);
        AllScenes.Register(Test.World);
    }

    public TestWorld Test { get; }
    public Preferences Stored => Test.World.Preferences;
    public string Scene => Test.World.Scenes.Active.Name;
    public HeartControl Hearts => NoADSControl.instance!.heartControl;
    public MainAnimation Popups => MainAnimation.instance!;

    /// <summary>
    /// Starts the program, and waits until the loading screen has gone. If no level is stored yet, the player is at
    /// <paramref name="level"/>, and has learnt all lessons.
    /// </summary>
    public void OpenMenu(int level = 2)
    {
        if (!Stored.HasKey("LEVEL"))
        {
            Stored.SetInt("LEVEL", level);
            Stored.SetFloat("Player_Money", 1000);
            Lessons.SkipAll();
        }
        Lessons.SkipInvitations();
        Test.Open("Launch");
        Test.RunUntil(() => Scene == "Main" && !LoadingControl.instance!.IsActiveInTree, atMost: 5, "The menu");
    }

    /// <summary>Sets the date and time, in UTC. The game notices the change in its next frame.</summary>
    public void MoveTo(string moment) =>
        Test.StartTime = DateTime.Parse(moment, CultureInfo.InvariantCulture).AddSeconds(-Test.World.Clock.RealTime);

    /// <summary>The text on the badge in the corner of a menu sign.</summary>
    public string BadgeOf(string sign) => Test.Find(sign).GetAllBelow<Label>().First(label => label.IsActiveInTree).Text;

    /// <summary>Waits until the menu is no longer locked for touches.</summary>
    public void WaitForTouch() => Test.RunUntil(() => Test.World.Touch.IsEnabled, atMost: 5, "The end of the touch lock");

    /// <summary>
    /// Starts the game again with the same stored values, as after the program was killed. Until the new game is disposed, it is the
    /// current one.
    /// </summary>
    public MenuWorld RestartAfterKill()
    {
        var now = Test.World.Clock.UtcNow;
        var stored = Stored.All.ToList();
        var next = new MenuWorld();
        Fill(next.Stored, stored);
        next.Test.StartTime = now;
        next.OpenMenu();
        return next;
    }

    /// <summary>Copies the stored values of another game into these preferences, and returns them.</summary>
    public static Preferences Fill(Preferences stored, IEnumerable<KeyValuePair<string, object>> values)
    {
        foreach (var (key, value) in values)
        {
            if (value is int number)
                stored.SetInt(key, number);
            else if (value is float real)
                stored.SetFloat(key, real);
            else
                stored.SetString(key, (string)value);
        }
        return stored;
    }

    public void Dispose() => Test.Dispose();
}
