using System.Net.WebSockets;
using CoachHop.Services;

namespace CoachHop.Server.Tests;

/// <summary>Friends meet on a real server, over real connections.</summary>
public sealed class FriendServerTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("friends").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    async Task<FriendServer> Start(int port = 0, string address = "house.example")
    {
        var server = new FriendServer(folder, port, Assert.Fail, Options.Read(["--address", address]).Address);
        await server.Start();
        return server;
    }

    /// <summary>Virus scanners and backups look at files just when somebody starts the server.</summary>
    [Fact]
    public async Task It_starts_though_others_hold_its_files_for_a_moment()
    {
        Invitation before;
        await using (var server = await Start())
            before = server.Invitation;
        var held = new[] { "in use", "certificate.pfx", "code.txt", "friends.db.copy" }
            .Select(name => new FileStream(Path.Combine(folder, name), FileMode.Open, FileAccess.Read, FileShare.None)).ToList();
        // While many tests run, a task would begin too late.
        new Thread(() =>
        {
            foreach (var file in held)
            {
                Thread.Sleep(100);
                file.Dispose();
            }
        }).Start();
        await using var again = await Start();
        Assert.Equal((before.Fingerprint, before.Code), (again.Invitation.Fingerprint, again.Invitation.Code));
    }

    [Fact]
    public async Task Friends_talk_and_go_on_when_the_server_was_started_again()
    {
        var server = await Start();
        var invitation = $"{server.Invitation}";
        using Friend anna = new("Anna", invitation), ben = new("Ben", invitation);
        await anna.HandOverKey();
        await ben.HandOverKey();
        var team = (string)(await anna.Ask("/team/create", new { name = "Back Row", capacity = 50 }))["team_id"]!;
        await ben.Ask("/team/join", new { team_id = team });
        await anna.Connect();
        await ben.Connect();
        await anna.Send(team, "new_message", new { body = "שלום Ben 👋" }, "1");
        Assert.Equal("שלום Ben 👋", (await ben.Hear("message_created"))["payload"]!["text_message"]);

        await server.DisposeAsync();
        await Assert.ThrowsAnyAsync<WebSocketException>(() => ben.Hear("message_created"));
        await using var again = await Start(int.Parse(invitation.Split(',')[0].Split(':')[^1]));
        Assert.Equal(invitation, $"{again.Invitation}");
        await anna.Connect();
        await anna.Send(team, "new_message", new { body = "שלום Ben 👋" }, "1");
        await anna.Hear("acked");
        await ben.Connect();
        await ben.Send(team, "history_requested", new { limit = 100 }, "2");
        Assert.Single((await ben.Hear("acked"))["payload"]!["messages"]!, message => (string?)message["payload_type"] == "text");
    }

    [Fact]
    public async Task Others_than_friends_get_nothing()
    {
        await using var server = await Start();
        using Friend stranger = new("Stranger", $"{server.Invitation}"), deceived = new("Deceived", $"{server.Invitation with { Fingerprint = new('0', 64) }}");
        await stranger.HandOverKey("guessed");
        Assert.Equal(400, stranger.Status);
        await stranger.Ask("/player");
        Assert.Equal(401, stranger.Status);
        await Assert.ThrowsAsync<WebSocketException>(stranger.Connect);
        await Assert.ThrowsAsync<HttpRequestException>(() => deceived.HandOverKey());

        await stranger.HandOverKey();
        await stranger.Ask("/player");
        Assert.Equal(200, stranger.Status);
        foreach (var path in (string[])["/v3/open", "/v3/event", "/leaderboard/get_board_ext", "/tournament/all", "/player/someone/detail"])
        {
            await stranger.Ask(path);
            Assert.Equal(404, stranger.Status);
        }
    }

    /// <summary>The memory would hold each as a whole.</summary>
    [Fact]
    public async Task A_request_as_long_as_a_book_is_refused()
    {
        await using var server = await Start();
        using Friend foe = new("Foe", $"{server.Invitation}"), anna = new("Anna", $"{server.Invitation}");
        // The line may end before the answer has come.
        await Record.ExceptionAsync(() => foe.Ask("/team/search", new { search = new string('x', 1 << 16) }));
        Assert.Contains(foe.Status, (int[])[0, 413]);
        await anna.HandOverKey();
        Assert.Equal(200, anna.Status);
    }

    /// <summary>The answers would fill the memory.</summary>
    [Fact]
    public async Task Who_asks_and_never_reads_is_put_out()
    {
        await using var server = await Start();
        using var foe = new Friend("Foe", $"{server.Invitation}");
        await foe.HandOverKey();
        var team = (string)(await foe.Ask("/team/create", new { name = "Back Row", capacity = 50 }))["team_id"]!;
        await foe.Connect();
        var line = string.Concat(Enumerable.Repeat("Z" + new string('\u0337', 8), 170));
        for (var i = 0; i < 10; i++)
            await foe.Send(team, "new_message", new { body = line }, $"{i}");
        // The line may end before the last question.
        await Record.ExceptionAsync(async () =>
        {
            for (var i = 10; i < 300; i++)
                await foe.Send(team, "history_requested", new { limit = 10 }, $"{i}");
        });
        var here = 1;
        for (var tries = 0; here > 0 && tries < 300; tries++)
        {
            await Task.Delay(100);
            here = (int)(await foe.Ask("/player"))["team"]!["online_count"]!;
        }
        Assert.Equal(0, here);
    }

    [Theory]
    [InlineData("https://house.example", "house.example:{0}"), InlineData("house.example:443/", "house.example:443")]
    [InlineData("2001:db8::1", "[2001:db8::1]:{0}"), InlineData("[2001:db8::1]:7000", "[2001:db8::1]:7000")]
    public async Task Friends_outside_get_an_address_that_games_read(string given, string printed)
    {
        await using var server = await Start(address: given);
        var port = server.Invitation.Addresses[0].Split(':')[^1];
        Assert.Equal(string.Format(printed, port), server.Invitation.Addresses[^1]);
    }

    [Theory]
    [InlineData("my house"), InlineData("house.example:99999"), InlineData("house.example,cabin.example")]
    public void An_address_that_leads_nowhere_is_refused(string given) =>
        Assert.Contains(given, Assert.Throws<FormatException>(() => Options.Read(["--address", given])).Message);
}
