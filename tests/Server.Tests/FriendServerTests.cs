/*
 * Runs FriendServer inside the test process and lets Friend objects talk to it over HTTPS and web
 * sockets. Tests that need a server call Start, pass its invitation to their friends, and check
 * the status, answers or chat frames. Starts within one test share a folder, so a second one finds
 * the certificate, code and teams of the first. The earlier server must be disposed before that.
 */
using System.Net.WebSockets;
using CoachHop.Services;

namespace CoachHop.Server.Tests;

/// <summary>Connects friends to a real server over real connections.</summary>
public sealed class FriendServerTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so tests don't share this folder.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("friends").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// With port 0, the system picks a free port. Assert.Fail serves as a callback, so it throws if
    /// the server calls it.
    /// </summary>
    async Task<FriendServer> Start(int port = 0, string address = "house.example")
    {
        var server = new FriendServer(folder, port, Assert.Fail, Options.Read(["--address", address]).Address);
        await server.Start();
        return server;
    }

    /// <summary>Virus scanners and backups may lock files just when the server starts.</summary>
    [Fact]
    public async Task The_server_starts_even_if_other_programs_lock_its_files_for_a_moment()
    {
        Invitation before;
        // This first run creates the files, which FileMode.Open below requires, and it must end
        // before they are locked.
        await using (var server = await Start())
            before = server.Invitation;
        var held = new[] { "in use", "certificate.pfx", "code.txt", "friends.db.copy" }
            .Select(name => new FileStream(Path.Combine(folder, name), FileMode.Open, FileAccess.Read, FileShare.None)).ToList();
        // A separate thread releases the files. While many tests are running, a task could do so too late.
        new Thread(() =>
        {
            foreach (var file in held)
            {
                // The files are released one by one, the last after about 400 ms, so the start has
                // to outlast that.
                Thread.Sleep(100);
                file.Dispose();
            }
        }).Start();
        await using var again = await Start();
        // The addresses are left out, since port 0 may give another port this time.
        Assert.Equal((before.Fingerprint, before.Code), (again.Invitation.Fingerprint, again.Invitation.Code));
    }

    [Fact]
    public async Task Friends_can_chat_and_go_on_after_the_server_has_restarted()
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
        // The friends go on using the address they know, so the port must stay the same. From
        // "coachhop:a:7000,b:7000/F/C" this takes "7000".
        await using var again = await Start(int.Parse(invitation.Split(',')[0].Split(':')[^1]));
        Assert.Equal(invitation, $"{again.Invitation}");
        await anna.Connect();
        await anna.Send(team, "new_message", new { body = "שלום Ben 👋" }, "1");
        // Waits until the server has dealt with the message, so that Ben's request can't overtake
        // it.
        await anna.Hear("acked");
        await ben.Connect();
        await ben.Send(team, "history_requested", new { limit = 100 }, "2");
        // Anna sent the message twice with the id "1", before and after the restart, but the
        // history must contain it just once.
        Assert.Single((await ben.Hear("acked"))["payload"]!["messages"]!, message => (string?)message["payload_type"] == "text");
    }

    [Fact]
    public async Task The_server_refuses_strangers_and_requests_that_have_nothing_to_do_with_teams()
    {
        await using var server = await Start();
        using Friend stranger = new("Stranger", $"{server.Invitation}"), deceived = new("Deceived", $"{server.Invitation with { Fingerprint = new('0', 64) }}");
        // A wrong code must leave the key unknown, so the next request and the chat are refused,
        // too.
        await stranger.HandOverKey("guessed");
        Assert.Equal(400, stranger.Status);
        await stranger.Ask("/player");
        Assert.Equal(401, stranger.Status);
        await Assert.ThrowsAsync<WebSocketException>(stranger.Connect);
        await Assert.ThrowsAsync<HttpRequestException>(() => deceived.HandOverKey());

        await stranger.HandOverKey();
        await stranger.Ask("/player");
        Assert.Equal(200, stranger.Status);
        // The stranger is known by now, so a 404 is due to the path and not to an unknown key.
        foreach (var path in (string[])["/v3/open", "/v3/event", "/leaderboard/get_board_ext", "/tournament/all", "/player/someone/detail"])
        {
            await stranger.Ask(path);
            Assert.Equal(404, stranger.Status);
        }
    }

    [Fact]
    public async Task The_server_does_not_keep_the_country_that_follows_from_the_locale_in_requests_of_older_games()
    {
        await using var server = await Start();
        using var anna = new Friend("Anna", $"{server.Invitation}");
        await anna.HandOverKey();
        Assert.Equal("", (await anna.Ask("/player", new { locale = "de-DE" }))["country"]);
    }

    /// <summary>The server holds each request in memory as a whole, so very long ones could fill its memory.</summary>
    [Fact]
    public async Task A_very_long_request_is_refused_and_friends_can_still_join()
    {
        await using var server = await Start();
        using Friend foe = new("Foe", $"{server.Invitation}"), anna = new("Anna", $"{server.Invitation}");
        // The server may close the connection before the answer has arrived.
        await Record.ExceptionAsync(() => foe.Ask("/team/search", new { search = new string('x', 1 << 16) }));
        // Status is still 0 if no answer came, as this was the foe's first request. 413 means that
        // the content is too large.
        Assert.Contains(foe.Status, (int[])[0, 413]);
        await anna.HandOverKey();
        Assert.Equal(200, anna.Status);
    }

    /// <summary>If the server kept the connection to a game that never reads, the unread answers would fill its memory.</summary>
    [Fact]
    public async Task A_game_that_sends_requests_but_never_reads_the_answers_is_disconnected()
    {
        await using var server = await Start();
        using var foe = new Friend("Foe", $"{server.Invitation}");
        await foe.HandOverKey();
        var team = (string)(await foe.Ask("/team/create", new { name = "Back Row", capacity = 50 }))["team_id"]!;
        await foe.Connect();
        // Each Z with its eight combining marks takes 17 bytes in UTF-8, so a line has 2,890
        // bytes. Ten lines per answer make 28,900, and 290 requests ask for about 8 MB that nobody
        // reads.
        var line = string.Concat(Enumerable.Repeat("Z" + new string('\u0337', 8), 170));
        for (var i = 0; i < 10; i++)
            await foe.Send(team, "new_message", new { body = line }, $"{i}");
        // The server may close the connection before the last request.
        await Record.ExceptionAsync(async () =>
        {
            for (var i = 10; i < 300; i++)
                await foe.Send(team, "history_requested", new { limit = 10 }, $"{i}");
        });
        var here = 1;
        for (var tries = 0; here > 0 && tries < 300; tries++)
        {
            await Task.Delay(100);
            // This request doesn't use the chat connection, so it still works after that was cut.
            // The foe is alone in the team, so the count can fall to 0.
            here = (int)(await foe.Ask("/player"))["team"]!["online_count"]!;
        }
        Assert.Equal(0, here);
    }

    /// <summary>
    /// {0} stands for the port that the server got: with 7000, the first case expects
    /// "house.example:7000". A given port stays, and a bare IPv6 address gets brackets.
    /// </summary>
    [Theory]
    [InlineData("https://house.example", "house.example:{0}"), InlineData("house.example:443/", "house.example:443")]
    [InlineData("2001:db8::1", "[2001:db8::1]:{0}"), InlineData("[2001:db8::1]:7000", "[2001:db8::1]:7000")]
    public async Task The_invitation_has_the_outside_address_in_a_form_that_games_can_read(string given, string printed)
    {
        await using var server = await Start(address: given);
        var port = server.Invitation.Addresses[0].Split(':')[^1];
        Assert.Equal(string.Format(printed, port), server.Invitation.Addresses[^1]);
    }

    /// <summary>
    /// 99999 is above the highest port, 65535, and a comma separates addresses in an invitation.
    /// </summary>
    [Theory]
    [InlineData("my house"), InlineData("house.example:99999"), InlineData("house.example,cabin.example")]
    public void An_invalid_address_is_refused_and_named_in_the_error(string given) =>
        Assert.Contains(given, Assert.Throws<FormatException>(() => Options.Read(["--address", given])).Message);
}
