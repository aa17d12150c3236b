using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Server.Tests;
using CoachHop.Services;

namespace CoachHop.Desktop.Tests;

/// <summary>Kills a real game and a real server, each in a process of its own, and checks that they find each other again.</summary>
public sealed class PlayerTests : IDisposable
{
    /// <summary>
    /// The x position of the tab for teams. When the menu opens, the game asks the server about the player's team only once, and a busy
    /// server may not answer in time. While this tab is open, the game asks again and again.
    /// </summary>
    const int Teams = 470;

    readonly RunningServer server = new();

    public static bool HasScreen => VirtualScreen.IsAvailable;

    public void Dispose() => server.Dispose();

    [Fact(SkipUnless = nameof(HasScreen), Skip = "Needs Xvfb and xdotool")]
    public async Task Lives_from_friends_arrive_exactly_once_even_if_game_and_server_are_killed()
    {
        var invitation = server.Invitation;
        // Ben's game asked for lives, and was killed before the server had confirmed the request.
        using var ben = new Player(stored =>
        {
            stored.SetInt("LEVEL", 12);
            stored.SetFlag("firstHeartStart", true);
            stored.SetInt("Heart", 0);
            stored.SetMoment("heartTime", DateTime.UtcNow.AddMinutes(30));
            stored.SetString("Friends_Invitation", invitation);
            stored.SetString("Team_Help", """[{"frame":"1"}]""");
        });
        ben.Start();
        ben.WaitUntil(() => ben.Id != "", "a game that knows its player");

        using Friend anna = new("Anna", invitation), cem = new("Cem", invitation);
        await anna.HandOverKey();
        await cem.HandOverKey();
        var team = (string)(await anna.Ask("/team/create", new { name = "Back Row", capacity = 50 }))["team_id"]!;
        await cem.Ask("/team/join", new { team_id = team });
        var key = new PlayerKey(ben.Key.GameId, Utils.SignString(invitation.Split('/')[1], ben.Key.Secret));
        using var bensHand = new Friend(ben.Id, invitation, key);
        for (var looks = 0; bensHand.Status != 200; looks++)
        {
            Assert.True(looks < RunningGame.Patience, "Ben's game doesn't hand over its key.");
            if (looks % 40 == 0)
                ben.TapTab(Teams);
            await bensHand.Ask("/team/join", new { team_id = team });
            await Task.Delay(50);
        }
        ben.Kill();
        await bensHand.Connect();
        await bensHand.Send(team, "request_help", new { requested = 5 }, "1");
        var request = (string)(await bensHand.Hear("acked"))["payload"]!["id"]!;

        ben.Start();
        await anna.Connect();
        await anna.Send(team, "send_help", new { target_message_id = request }, "2");
        ben.Repeat(() => ben.TapTab(Teams), () => ben.Stored("Heart") == 1, "Anna's life");
        ben.Start();
        await Task.Delay(8000);
        Assert.Equal(1, ben.Stored("Heart"));

        server.Kill();
        server.Start();
        await cem.Connect();
        await cem.Send(team, "send_help", new { target_message_id = request }, "3");
        ben.WaitUntil(() => ben.Stored("Heart") == 2, "Cem's life, over a connection that was found again");
    }
}
