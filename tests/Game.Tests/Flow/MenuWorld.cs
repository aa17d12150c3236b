using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Scenes;

namespace CoachHop.Game.Tests.Flow;

/// <summary>The whole game from its start, for as long as a test wants. Change what is stored before <see cref="OpenMenu"/>.</summary>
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
    /// Starts the program for a player who has learnt all lessons and been invited to all events, and waits until the loading screen has
    /// gone.
    /// </summary>
    public void OpenMenu(int level = 2)
    {
        if (!Stored.HasKey("LEVEL"))
        {
            Stored.SetInt("LEVEL", level);
            Stored.SetFloat("Player_Money", 1000);
            Lessons.LearnAll();
        }
        Lessons.SkipInvitations();
        Test.Open("Launch");
        Test.RunUntil(() => Scene == "Main" && !LoadingControl.instance!.IsOnInTree, atMost: 5, "The menu");
    }

    /// <summary>Sets the calendar. The game hears of it in its next frame.</summary>
    public void MoveTo(string moment) =>
        Test.Start = DateTime.Parse(moment, CultureInfo.InvariantCulture).AddSeconds(-Test.World.Clock.RealTime);

    /// <summary>What a sign wears in its corner.</summary>
    public string BadgeOf(string sign) => Test.Find(sign).AllBelow<Label>().First(label => label.IsOnInTree).Text;

    /// <summary>Waits until nothing more opens or flies in by itself.</summary>
    public void WaitForTouch() => Test.RunUntil(() => Test.World.Touch.On, atMost: 5, "The end of the touch lock");

    /// <summary>The program that starts when this one was killed. It is the current one until it is disposed.</summary>
    public MenuWorld Revive()
    {
        var (now, stored) = (Test.World.Clock.UtcNow, Stored.All.ToList());
        var next = new MenuWorld();
        Fill(next.Stored, stored);
        next.Test.Start = now;
        next.OpenMenu();
        return next;
    }

    /// <summary>Stores what another game had stored.</summary>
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
