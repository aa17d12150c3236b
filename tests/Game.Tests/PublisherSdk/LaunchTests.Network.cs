/*
 * Checks the page that holds up the launch or the level while a required connection is missing. A
 * reply to the opening call switches the requirement on, and Trouble then cuts the network and
 * restores it.
 */
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.PublisherSdk;

// What happens at the launch and during play if the services require a network connection.
partial class LaunchTests
{
    [Fact]
    public void The_launch_waits_for_the_network_if_the_services_require_one()
    {
        Start();
        Trouble.SetNext(Open, Answer("", "\"reachability_check_enabled\":true"));
        Wait();

        // This launch gets no such reply, so the requirement must have been kept from the one
        // before.
        Start();
        Trouble.SetAlways(Trouble.Network, CallOutcome.Offline);
        // The network is still missing, so trying again leads back to the same page.
        Tap("No connection/Try Again");
        Assert.Equal((false, "No connection"), (IsInGame, Title));
        Assert.NotEqual("", files.ReadText("OFFLINE_FLAG"));
        Trouble.SetAlways(Trouble.Network, CallOutcome.Usual);
        Wait();
        Assert.Null(Title);
        // The file marked the time without a connection. Once the network is back, that time is
        // reported and the mark is cleared.
        Assert.Contains("previous_offline_session", Events);
        Assert.Equal("", files.ReadText("OFFLINE_FLAG"));
    }

    [Fact]
    public void A_page_interrupts_play_while_a_required_network_is_missing()
    {
        Start();
        Trouble.SetNext(Open, Answer("", "\"reachability_check_enabled\":true"));
        Wait();
        Trouble.SetAlways(Trouble.Network, CallOutcome.Offline);
        foreach (var name in (ReadOnlySpan<string>)["one", "two", "three"])
            Hadrix.Event(name, 7, null);
        test.Run(1);
        Assert.Equal("No connection", Title);
        Trouble.SetAlways(Trouble.Network, CallOutcome.Usual);
        test.Run(1);
        // Only this page has to disappear, so another title is accepted here.
        Assert.NotEqual("No connection", Title);
    }
}
