using CoachHop.Disk;
using CoachHop.Services;
using Microsoft.Data.Sqlite;

namespace CoachHop.Server.Tests;

/// <summary>Checks what friends keep when a real server is killed, and when its files are damaged or lost.</summary>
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

    /// <summary>
    /// When its window is closed, the server deletes its write-ahead log. After the next start, it stores the team in a new log, which it
    /// must read after it was killed.
    /// </summary>
    [Fact]
    public async Task Teams_survive_a_closed_window_and_a_kill()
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
    public async Task Teams_are_restored_from_the_backup_and_the_damaged_files_are_kept()
    {
        await FoundTeam();
        var invitation = server.Invitation;
        // The server makes a backup at each start. So a new start is needed for a backup that contains the team.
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

    /// <summary>A cloud drive or a backup may restore an old write-ahead log of the server.</summary>
    /// <param name="isCopied">Whether the server's last backup already contains the team.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Teams_survive_a_write_ahead_log_from_another_day(bool isCopied)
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

    /// <summary>A backup of a running server may copy the write-ahead log a little earlier than the file with the teams.</summary>
    [Fact]
    public async Task Teams_survive_a_write_ahead_log_that_is_slightly_older_than_its_file()
    {
        File.Copy(In("friends.db-wal"), In("early"));
        await FoundTeam();
        server.Kill();
        TakeInLog();
        File.Move(In("early"), In("friends.db-wal"));
        server.Start();
        Assert.Equal("Back Row", await TeamOf(anna));
    }

    /// <summary>
    /// A cloud drive may restore an old file with the teams. The write-ahead log may then be missing, or build on changes that the old file
    /// doesn't have.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Teams_survive_a_file_that_is_older_than_its_backup(bool hasLog)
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

    /// <summary>
    /// Somebody may copy only the file with the teams to a computer on which another server was tried. The backup of that other server is
    /// still there, and may count more changes than the copied file.
    /// </summary>
    [Fact]
    public async Task Teams_survive_the_backup_of_another_server()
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
    public async Task Teams_survive_a_damaged_backup()
    {
        await FoundTeam();
        server.Kill();
        Damage("friends.db.copy");
        server.Start();
        Assert.Equal("Back Row", await TeamOf(anna));
    }

    [Fact]
    public async Task Friends_are_still_in_their_teams_when_the_server_has_another_certificate()
    {
        await FoundTeam();
        server.Kill();
        File.Move(In("certificate.pfx"), In("old.pfx"));
        server.Start();
        // A friend's game uses a different secret for each certificate of a server.
        Assert.Equal("Back Row", await TeamOf(anna with { Secret = new('b', 64) }));

        server.Kill();
        File.Move(In("old.pfx"), In("certificate.pfx"), overwrite: true);
        server.Start();
        Assert.Equal("Back Row", await TeamOf(anna));
    }

    /// <summary>Older versions of the server didn't store which certificate their friends' keys belong to.</summary>
    [Fact]
    public async Task Friends_are_still_known_after_the_server_was_updated()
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
    public void A_damaged_certificate_is_left_as_it_is_and_an_empty_invitation_code_is_replaced()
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

    /// <summary>
    /// Writes the write-ahead log into the file with the teams. A running server does this now and then, and so does one that is stopped
    /// properly.
    /// </summary>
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
