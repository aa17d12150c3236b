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
        page.AddText(() => !FriendServerClient.IsJoined ? "No server"
            : Teams.Mine is { } team ? $"{team.Name}: {team.Size} members" : "No team");
        page.AddText(() =>
            $"{(TeamChat.IsConnected ? "Connected" : "Not connected")}, {TeamChat.Lines.Count} lines, {TeamChat.UnreadCount} new");
        page.AddButton("Break the chat's line", TeamChat.Disconnect, Tone.Red);
        page.AddButton("Lose all lives", () =>
        {
            var hearts = NoADSControl.instance?.heartControl;
            while (hearts is { Count: > 0 })
            {
                hearts.RemoveHeart();
                hearts.ForfeitRefund();
            }
        });
        page.AddButton("Ask for lives again", TeamHelp.ForgetPause);
        page.AddButton("Win a level for the team", () =>
        {
            Teams.OnLevelWon();
            Teams.RefreshAndReport();
        }, Tone.Green);
    }
}
