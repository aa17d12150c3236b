using CoachHop.Art;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>
/// Lets testers win levels for the race without playing. To make the rivals drive on, testers change the time on the debug page "Calendar".
/// </summary>
static class RaceTools
{
    public static void Fill(DebugPage page)
    {
        page.AddText(() => $"{Race.State}, wins: {string.Join(' ', Race.Racers.Select(racer => racer.Wins))}");
        page.AddButton("One more win", Race.OnLevelWon, Tone.Green);
        page.AddButton("See it in the menu", page.ShowInMenu);
    }
}
