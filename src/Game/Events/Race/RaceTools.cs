using CoachHop.Art;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>Lets testers win without playing. The page "Calendar" moves the rivals.</summary>
static class RaceTools
{
    public static void Fill(DebugPage page)
    {
        page.Text(() => $"{Race.State}, wins: {string.Join(' ', Race.Racers.Select(racer => racer.Wins))}");
        page.Button("One more win", Race.Won, Tone.Green);
        page.Button("See it in the menu", page.ShowInMenu);
    }
}
