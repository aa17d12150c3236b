using CoachHop.Art;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>
/// Lets testers win and lose levels of the turbulence event without playing, and choose whether a cart or an aeroplane shows the race.
/// </summary>
static class TurbulenceTools
{
    public static void Fill(DebugPage page)
    {
        page.AddText(() => $"{Turbulence.State}, {Turbulence.Wins} of {Turbulence.Goal} wins");
        page.AddButton("Set off", () =>
        {
            RemoteConfig.GetInstance().Set("TurbulenceChallange", "true");
            Turbulence.Join();
            page.ShowInMenu();
        });
        page.AddButton("One more win", Turbulence.OnLevelWon, Tone.Green);
        page.AddButton("Give a level up", Turbulence.OnLevelGivenUp, Tone.Red);
        page.AddButton("See it in the cart", () => Show(page, "cart"));
        page.AddButton("See it in the plane", () => Show(page, "plane"));
    }

    static void Show(DebugPage page, string view)
    {
        RemoteConfig.GetInstance().Set("TurbulenceView", view);
        page.ShowInMenu();
    }
}
