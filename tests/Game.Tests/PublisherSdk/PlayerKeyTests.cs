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
    [InlineData(true)]
    [InlineData(false)]
    public void A_key_that_others_hold_is_never_replaced(bool isShort)
    {
        var key = PlayerKeys.OfInstallation(File);
        using (var held = new FileStream(File, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            // While many tests run, a task would begin too late.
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
    public void A_damaged_key_is_replaced_for_good(string text)
    {
        System.IO.File.WriteAllText(File, text);
        var key = PlayerKeys.OfInstallation(File);
        Assert.Equal(key, PlayerKeys.OfInstallation(File));
    }
}
