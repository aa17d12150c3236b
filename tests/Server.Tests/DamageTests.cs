using CoachHop.Disk;
using CoachHop.Services;
using Microsoft.Data.Sqlite;

namespace CoachHop.Server.Tests;

/// <summary>What becomes of friends when a real server is killed, and its files are damaged or gone.</summary>
public sealed class DamageTests : IDisposable
{
    readonly RunningServer server = new();
    readonly PlayerKey anna = PlayerKey.New();

    public void Dispose() => server.Dispose();

    string In(string name) => Path.Combine(server.Folder, name);

    async Task<string?> TeamOf(PlayerKey key)
    {
        using var friend = new Friend("Anna", server.Invitation, key);
        await friend.HandOverKey();
        var player = await friend.Ask("/player");
        Assert.Equal(200, friend.Status);
        return player["team"]!.HasValues ? (string?)player["team"]!["name"] : null;
    }

    async Task FoundTeam()
    {
        using var friend = new Friend("Anna", server.Invitation, anna);
        await friend.HandOverKey();
        await friend.Ask("/team/create", new { name = "Back Row", capacity = 50 });
    }

    static async Task Meet(RunningServer server, int friends)
    {
        for (var i = 0; i < friends; i++)
        {
            using var friend = new Friend("Bert", server.Invitation);
            await friend.HandOverKey();
        }
    }

    /// <summary>What a server does first after a start begins its log anew.</summary>
    [Fact]
    public async Task Teams_outlive_a_closed_window_and_a_kill()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "No program can close the window of another one there.");
        server.CloseWindow();
        Assert.False(File.Exists(In("friends.db-wal")));
        server.Start();
        await FoundTeam();
        server.Kill();
        server.Start();
        Assert.Equal("Back Row", await TeamOf(anna));
    }

    [Fact]
    public async Task Teams_outlive_damaged_files_whose_remains_are_kept()
    {
        await FoundTeam();
        var invitation = server.Invitation;
        // Each start makes a copy.
        server.Kill();
        server.Start();
        for (var times = 1; times <= 2; times++)
        {
            server.Kill();
            Damage("friends.db", "friends.db-wal");
            server.Start();
            Assert.Contains("restored from the backup", server.Said);
            Assert.Equal((invitation, "Back Row"), (server.Invitation, await TeamOf(anna)));
            Assert.Equal(2 * times, Directory.GetFiles(server.Folder, "*damaged*").Length);
        }

        server.Kill();
        Damage("friends.db", "friends.db-wal", "friends.db.copy");
        server.Start();
        Assert.Contains("starts from scratch", server.Said);
        Assert.Null(await TeamOf(anna));
    }

    /// <summary>Cloud drives and backups bring it. The last copy knows nothing of the team yet, and then as much as the file.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Teams_outlive_a_log_from_another_day(bool isCopied)
    {
        server.Kill();
        var log = File.ReadAllBytes(In("friends.db-wal"));
        server.Start();
        await FoundTeam();
        server.Kill();
        if (isCopied)
            server.Start();
        else
            TakeInLog();
        server.Kill();
        File.WriteAllBytes(In("friends.db-wal"), log);

        for (var start = 1; start <= 2; start++)
        {
            server.Start();
            Assert.Equal(start == 1, server.Said.Contains("goes on without its log"));
            Assert.Equal("Back Row", await TeamOf(anna));
            server.Kill();
        }
    }

    /// <summary>Backups of a running server copy both one after the other.</summary>
    [Fact]
    public async Task Teams_outlive_a_log_that_is_some_moments_older_than_its_file()
    {
        File.Copy(In("friends.db-wal"), In("early"));
        await FoundTeam();
        server.Kill();
        TakeInLog();
        File.Move(In("early"), In("friends.db-wal"));
        server.Start();
        Assert.Equal("Back Row", await TeamOf(anna));
    }

    /// <summary>The log may be lost, or a cloud drive may bring the file from another day. Then the log adds to what the file never had.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Teams_outlive_a_file_that_is_older_than_its_copy(bool hasLog)
    {
        server.Kill();
        TakeInLog();
        var early = File.ReadAllBytes(In("friends.db"));
        server.Start();
        await FoundTeam();
        server.Kill();
        TakeInLog();
        server.Start();
        await Meet(server, friends: 1);
        server.Kill();
        if (!hasLog)
            File.Delete(In("friends.db-wal"));
        File.WriteAllBytes(In("friends.db"), early);
        server.Start();
        Assert.Equal("Back Row", await TeamOf(anna));
    }

    /// <summary>Whoever takes only the teams along to a computer on which he has tried a server finds its copy there, which may know more changes.</summary>
    [Fact]
    public async Task Teams_outlive_the_copy_of_another_server()
    {
        await FoundTeam();
        server.Kill();
        TakeInLog();
        using var tried = new RunningServer();
        await Meet(tried, friends: 10);
        tried.Kill();
        tried.Start();
        File.Copy(Path.Combine(tried.Folder, "friends.db.copy"), In("friends.db.copy"), overwrite: true);
        var copy = File.ReadAllBytes(In("friends.db.copy"));

        server.Start();
        Assert.Equal("Back Row", await TeamOf(anna));
        Assert.Equal(copy, File.ReadAllBytes(In("friends.db.copy.other")));
    }

    [Fact]
    public async Task Teams_outlive_a_damaged_copy()
    {
        await FoundTeam();
        server.Kill();
        Damage("friends.db.copy");
        server.Start();
        Assert.Equal("Back Row", await TeamOf(anna));
    }

    [Fact]
    public async Task With_another_certificate_friends_come_back_into_their_teams()
    {
        await FoundTeam();
        server.Kill();
        File.Move(In("certificate.pfx"), In("old.pfx"));
        server.Start();
        // Their games make another secret for each certificate.
        Assert.Equal("Back Row", await TeamOf(anna with { Secret = new('b', 64) }));

        server.Kill();
        File.Move(In("old.pfx"), In("certificate.pfx"), overwrite: true);
        server.Start();
        Assert.Equal("Back Row", await TeamOf(anna));
    }

    /// <summary>Older servers didn't note for which certificate their keys are.</summary>
    [Fact]
    public async Task Friends_stay_known_while_the_server_is_updated()
    {
        await FoundTeam();
        server.Kill();
        using (var storage = new Storage(In("friends.db")))
            storage.Run("DROP TABLE certificate");
        server.Start();
        using var friend = new Friend("Anna", server.Invitation, anna);
        await friend.Ask("/player");
        Assert.Equal(200, friend.Status);
    }

    [Fact]
    public void A_damaged_certificate_is_left_alone_and_an_empty_code_is_made_anew()
    {
        server.Kill();
        var certificate = File.ReadAllBytes(In("certificate.pfx"));
        File.WriteAllBytes(In("certificate.pfx"), certificate[..^100]);
        File.WriteAllText(In("code.txt"), "");
        var invitation = server.Invitation;
        Assert.StartsWith($"{In("certificate.pfx")} is damaged. ", Assert.Throws<IOException>(server.Start).Message);
        Assert.Equal(certificate[..^100], File.ReadAllBytes(In("certificate.pfx")));

        File.WriteAllBytes(In("certificate.pfx"), certificate);
        server.Start();
        Assert.Equal(invitation[..^24], server.Invitation[..^24]);
        Assert.Matches("^[0-9a-f]{24}$", server.Invitation.Split('/')[2]);
    }

    /// <summary>As a running server does now and then, and one that ends in peace.</summary>
    void TakeInLog()
    {
        using var file = Database.ConnectionTo(In("friends.db"));
        file.Open();
        using var command = new SqliteCommand("PRAGMA wal_checkpoint(TRUNCATE)", file);
        command.ExecuteNonQuery();
    }

    void Damage(params string[] files)
    {
        foreach (var file in files)
            File.WriteAllText(In(file), new('x', 10_000));
    }
}
