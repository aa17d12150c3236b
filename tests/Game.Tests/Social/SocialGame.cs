using CoachHop.Engine;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tests.PublisherSdk;
using CoachHop.Services;

namespace CoachHop.Game.Tests.Social;

/// <summary>
/// Runs a game whose menu is open, connected to services that know the player. Tests can disturb the services' answers with <see
/// cref="Trouble"/>.
/// </summary>
sealed class SocialGame : IDisposable
{
    readonly int level;
    readonly Action? prepare;

    /// <param name="prepare">Called at each start of the game, before the menu opens.</param>
    public SocialGame(int level = 2, string moment = "2026-03-03 12:00", Action? prepare = null)
    {
        (this.level, this.prepare) = (level, prepare);
        TestServices.NamePlayer(Test);
        Open(moment);
    }

    public MenuWorld Menu { get; private set; } = new();
    public Storage Storage { get; } = new();
    public TestWorld Test => Menu.Test;
    public Preferences Stored => Menu.Stored;
    public Trouble Trouble => Test.World.Web.Trouble;

    /// <summary>Starts the game again, as after a killed program.</summary>
    /// <param name="isReinstalled">Whether the game's stored values are lost, as after a new installation.</param>
    public void Restart(string? moment = null, bool isReinstalled = false)
    {
        var now = $"{Test.World.Clock.UtcNow:s}";
        var stored = Stored.All.ToList();
        Menu.Dispose();
        Menu = new();
        if (!isReinstalled)
            MenuWorld.Fill(Stored, stored);
        Open(moment ?? now);
    }

    public void Dispose()
    {
        Menu.Dispose();
        Storage.Dispose();
    }

    void Open(string moment)
    {
        TestServices.Connect(Test, Storage);
        prepare?.Invoke();
        Menu.MoveTo(moment);
        Menu.OpenMenu(level);
        Test.Run(1);
    }
}
