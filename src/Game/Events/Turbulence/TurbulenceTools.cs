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
        page.Text(() => $"{Turbulence.State}, {Turbulence.Step} of {Turbulence.Road} wins");
        page.Button("Set off", () =>
        {
            RemoteConfig.GetInstance().Set("TurbulenceChallange", "true");
            Turbulence.Join();
            page.ShowInMenu();
        });
        page.Button("One more win", Turbulence.Won, Tone.Green);
        page.Button("Give a level up", Turbulence.GaveUp, Tone.Red);
        page.Button("See it in the cart", () => Show(page, "cart"));
        page.Button("See it in the plane", () => Show(page, "plane"));
    }

    static void Show(DebugPage page, string view)
    {
        RemoteConfig.GetInstance().Set("TurbulenceView", view);
        page.ShowInMenu();
    }
}
