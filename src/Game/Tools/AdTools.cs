using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Tools;

/// <summary>
/// The debug page for ads. Testers can switch on banners and interstitials there, and make the ad service fail. The page also shows why no
/// interstitial can be shown yet.
/// </summary>
static class AdTools
{
    public static void Fill(DebugPage page)
    {
        var (ads, units) = (AdManager.instance!, TMBAdvertisementManager.Instance!);
        page.Switch("Banner, ads between levels", Icon.Video, AdManager.FullKey);
        page.Choice("Service", HouseAds.MoodKey, Enum.GetNames<AdMood>());
        page.Text(() => $"Next between levels: {ads.HeldBackBy ?? "now"}");
        page.Text(() => State("Between", units.Interstitials));
        page.Text(() => State("Paying", units.Rewardeds));
        page.Number("Earns", "cents each", cents => World.Current.Preferences.SetInt(HouseAds.CentsKey, Math.Max(0, cents)));
        page.Text(() => $"Player's worth: {LtvManager.GetInstance().LifeTimeRevenue:0.00} $, first days {ads.Revenue:0.00} $");
        page.Button("No more waiting", ads.EndWait);
        page.Button("Fetch ads anew", () =>
        {
            units.Interstitials?.Request();
            units.Rewardeds?.Request();
        });
        page.ButtonToGame("Watch a video", () => ads.Event(_ => { }, "Debug", 0, pays: new(Icon.Gift, "Nothing at all")));
    }

    /// <summary>Returns a text with the state of each ad unit: it has an ad, it waits after a failure, or neither.</summary>
    static string State(string name, AdUnits? units) => units == null ? $"{name}: none" : $"{name}: " + string.Join(", ", units.All.Select(unit =>
        unit.Split('-')[^1] + (units.IsLoaded(unit) ? " ready" : units.Waiting is { } it && it.Unit == unit ? $" waits {it.Pause} s" : " -")));
}
