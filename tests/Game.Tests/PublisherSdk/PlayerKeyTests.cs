using System.Threading;
using CoachHop.Services;

namespace CoachHop.Game.Tests.PublisherSdk;

public sealed class PlayerKeyTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("key").FullName;

    string File => Path.Combine(folder, "player.key");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Friends' servers know the player by it. Backups and virus scanners may be looking at it when the game starts.</summary>
    [Theory]
    [InlineData(100)]
    [InlineData(1500)]
    public void A_key_that_others_hold_is_never_replaced(int milliseconds)
    {
        var key = PlayerKeys.OfInstallation(File);
        var held = new FileStream(File, FileMode.Open, FileAccess.Read, FileShare.None);
        // All threads of the pool may be busy with other tests.
        var release = new Thread(() =>
        {
            Thread.Sleep(milliseconds);
            held.Dispose();
        });
        release.Start();
        Assert.Equal(milliseconds < 500, PlayerKeys.OfInstallation(File) == key);
        release.Join();
        Assert.Equal(key, PlayerKeys.OfInstallation(File));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"GameId\":\"short\"}")]
    public void A_damaged_key_is_replaced_for_good(string text)
    {
        System.IO.File.WriteAllText(File, text);
        var key = PlayerKeys.OfInstallation(File);
        Assert.Equal(key, PlayerKeys.OfInstallation(File));
    }
}
