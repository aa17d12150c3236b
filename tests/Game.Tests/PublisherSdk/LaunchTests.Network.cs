using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>Where the publisher wants a connection at all times.</summary>
partial class LaunchTests
{
    [Fact]
    public void Where_the_connection_is_checked_the_start_waits_for_it()
    {
        Start();
        Trouble.Then(Open, Answer("", "\"reachability_check_enabled\":true"));
        Wait();

        Start();
        Trouble.Always(Trouble.Network, Turn.Offline);
        Tap("No connection/Try Again");
        Assert.Equal((false, "No connection"), (IsInGame, Title));
        Assert.NotEqual("", files.ReadText("OFFLINE_FLAG"));
        Trouble.Always(Trouble.Network, Turn.Usual);
        Wait();
        Assert.Null(Title);
        Assert.Contains("previous_offline_session", Events);
        Assert.Equal("", files.ReadText("OFFLINE_FLAG"));
    }

    [Fact]
    public void Where_the_connection_is_checked_play_waits_for_it_behind_one_page()
    {
        Start();
        Trouble.Then(Open, Answer("", "\"reachability_check_enabled\":true"));
        Wait();
        Trouble.Always(Trouble.Network, Turn.Offline);
        foreach (var name in (ReadOnlySpan<string>)["one", "two", "three"])
            Hadrix.Event(name, 7, null);
        test.Run(1);
        Assert.Equal("No connection", Title);
        Trouble.Always(Trouble.Network, Turn.Usual);
        test.Run(1);
        Assert.NotEqual("No connection", Title);
    }
}
