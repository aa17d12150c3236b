using System.Threading;
using CoachHop.Services;

namespace CoachHop.Game.Tests.PublisherSdk;

public sealed class PlayerKeyTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("key").FullName;

    string File => Path.Combine(folder, "player.key");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Backups and virus scanners may lock the key's file when the game starts. If the game then replaced the key, friends' servers would
    /// no longer know the player.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_key_in_a_locked_file_is_not_replaced(bool isShort)
    {
        var key = PlayerKeys.OfInstallation(File);
        using (var held = new FileStream(File, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            // This is a thread and not a task, because a task could begin too late while many tests are running.
            if (isShort)
                new Thread(() =>
                {
                    Thread.Sleep(100);
                    held.Dispose();
                }).Start();
            Assert.Equal(isShort, PlayerKeys.OfInstallation(File) == key);
        }
        Assert.Equal(key, PlayerKeys.OfInstallation(File));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"GameId\":\"short\"}")]
    public void A_damaged_key_is_replaced_by_a_new_one_that_stays(string text)
    {
        System.IO.File.WriteAllText(File, text);
        var key = PlayerKeys.OfInstallation(File);
        Assert.Equal(key, PlayerKeys.OfInstallation(File));
    }
}
