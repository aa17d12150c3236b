using CoachHop.Art;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>
/// Lets testers win levels for the race without playing. The debug page "Calendar" moves the rivals, as it changes the time.
/// </summary>
static class RaceTools
{
    public static void Fill(DebugPage page)
    {
        page.Text(() => $"{Race.State}, wins: {string.Join(' ', Race.Racers.Select(racer => racer.Wins))}");
        page.Button("One more win", Race.Won, Tone.Green);
        page.Button("See it in the menu", page.ShowInMenu);
    }
}
