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
        page.Text(() => WinStreak.IsOn ? $"Wins: {WinStreak.Count}, chests: {WinStreak.Chests}" : "It isn't on");
        page.Button("Start the streak", () =>
        {
            Assets.WinStreak._isActive = true;
            page.ShowInMenu();
        });
        page.Button("One more win", () => Play(WinStreak.Won), Tone.Green);
        page.Button("Give a level up", () => Play(WinStreak.GaveUp), Tone.Red);
        page.Button("See it in the menu", page.ShowInMenu);
        page.ButtonToGame("The older one, which wipes this one", () => World.Current.Scenes.Load(OlderStreak.Name), Tone.Red);
    }

    static void Play(Action end)
    {
        WinStreak.FirstMove();
        end();
    }
}
