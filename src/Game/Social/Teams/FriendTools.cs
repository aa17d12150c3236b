using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Social;

/// <summary>
/// Fills the debug page for playing with friends. There, testers can break the chat's connection, or remove all their lives so that they
/// can ask the team for new ones.
/// </summary>
static class FriendTools
{
    public static void Fill(DebugPage page)
    {
        page.Text(() => !FriendServer.IsJoined ? "No server" : Teams.Mine is { } team ? $"{team.Name}: {team.Size} members" : "No team");
        page.Text(() => $"{(TeamChat.IsConnected ? "Connected" : "Not connected")}, {TeamChat.Lines.Count} lines, {TeamChat.Unread} new");
        page.Button("Break the chat's line", TeamChat.Break, Tone.Red);
        page.Button("Lose all lives", () =>
        {
            for (var hearts = NoADSControl.instance?.heartControl; hearts is { Count: > 0 }; hearts.LoseHeart())
                hearts.RemoveHeart();
        });
        page.Button("Ask for lives again", TeamHelp.ForgetPause);
        page.Button("Win a level for the team", () =>
        {
            Teams.Won();
            Teams.InMenu();
        }, Tone.Green);
    }
}
