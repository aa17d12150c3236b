/*
 * Fills a debug page whose buttons call the same WinStreak methods that real play uses, so a
 * tester's steps change the stored streak itself. Wins and losses go through Play, which makes up
 * a whole level.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Scenes;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>Lets testers move up and down the road of the win streak without playing.</summary>
static class WinStreakTools
{
    public static void Fill(DebugPage page)
    {
        page.AddText(() => WinStreak.IsOn ? $"Wins: {WinStreak.Step}, chests: {WinStreak.ChestsReached}" : "It isn't on");
        page.AddButton("Start the streak", () =>
        {
            Assets.WinStreak._isActive = true;
            page.ShowInMenu();
        });
        page.AddButton("One more win", () => Play(WinStreak.OnLevelWon), Tone.Green);
        page.AddButton("Give a level up", () => Play(WinStreak.OnLevelGivenUp), Tone.Red);
        page.AddButton("See it in the menu", page.ShowInMenu);
        page.AddButtonToGame("The older one, which wipes this one", () => World.Current.Scenes.Load(OlderStreak.Name), Tone.Red);
    }

    /// <summary>
    /// The first move must come before the end, because both ends return at once unless a level has
    /// begun. From step 4 the move leaves 3, and a win makes it 5, which reaches chest 1.
    /// </summary>
    static void Play(Action end)
    {
        WinStreak.OnFirstMove();
        end();
    }
}
