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
        var ads = AdManager.instance!;
        var units = TMBAdvertisementManager.Instance!;
        page.AddSwitch("Banner, ads between levels", Icon.Video, AdManager.ForceAdsKey);
        page.AddChoice("Service", HouseAds.BehaviourKey, Enum.GetNames<AdBehaviour>());
        page.AddText(() => $"Next between levels: {ads.InterstitialBlockReason ?? "now"}");
        page.AddText(() => State("Between", units.Interstitials));
        page.AddText(() => State("Paying", units.Rewardeds));
        page.AddNumber("Earns", "cents each", cents => World.Current.Preferences.SetInt(HouseAds.CentsKey, Math.Max(0, cents)));
        page.AddText(() => $"Player's worth: {LtvManager.GetInstance().LifeTimeRevenue:0.00} $, first days {ads.FirstDaysRevenue:0.00} $");
        page.AddButton("No more waiting", ads.EndInterstitialPause);
        page.AddButton("Fetch ads anew", () =>
        {
            units.Interstitials?.Request();
            units.Rewardeds?.Request();
        });
        page.AddButtonToGame("Watch a video", () => ads.Event(_ => { }, "Debug", 0, prize: new(Icon.Gift, "Nothing at all")));
    }

    /// <summary>Returns a text with the state of each ad unit: it has an ad, it waits after a failure, or neither.</summary>
    static string State(string name, AdUnits? units)
    {
        if (units == null)
            return $"{name}: none";
        return $"{name}: " + string.Join(", ", units.All.Select(unit => $"{unit.Split('-')[^1]} {StateOf(unit)}"));

        string StateOf(string unit)
        {
            if (units.IsLoaded(unit))
                return "ready";
            return units.CurrentPause is { } it && it.Unit == unit ? $"waits {it.Pause} s" : "-";
        }
    }
}
