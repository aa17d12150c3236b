/*
 * The page stores the tester's choice of a sample offer and of a trouble, each as an index, and
 * Begin reads both when the button is tapped. Begin registers the shared seller as the offer
 * listener and starts loading the pictures. Only when the seller reports that it is ready is the
 * trouble arranged and the offer requested, so a trouble acts on what has been loaded.
 */
using System.Diagnostics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tools;

/// <summary>
/// The debug page for offers that the publisher designs. Testers can request a sample offer there, and simulate problems with it.
/// </summary>
static class DesignedOfferTools
{
    const string SampleKey = "debug_offer", TroubleKey = "debug_offer_trouble";
    const string KilledWhileLoading = "killed while loading";

    /// <summary>
    /// Each name must equal a "trigger_point" in services/Offers, or SetSampleOffer throws.
    /// </summary>
    static readonly string[] samples = ["Road trip", "Coffee break", "Night line"];

    /// <summary>
    /// The stored choice is an index into this list, so a new order changes what it selects. The
    /// price entry needs exactly one field whose key ends in "price".
    /// </summary>
    static readonly (string Name, Action<string> Arrange)[] troubles =
    [
        ("none", _ => { }),
        ("a missing picture", _ =>
            World.Current.Files.Delete(WebPictures.NameOf(HadrixThirdPartyIds.Current.LiveOpsAddress + "/pictures/close.png"))),
        ("a missing field", sample => SetSampleOffer(sample, offer => offer["template_fields"]!.First!.Remove())),
        ("an unknown price", sample =>
            SetSampleOffer(sample, offer => offer.SelectToken("template_fields[?(@.key =~ /price$/)]")!["value"] = "Sold out")),
        ("silence", _ => World.Current.Web.Trouble.SetNext(HadrixLiveOpsManager.OfferPath, CallOutcome.Late)),
        ("a second offer", sample => Seller.Shown = () => Seller.Ask(SampleAfter(sample))),
        (KilledWhileLoading, _ => { })
    ];

    /// <summary>
    /// Wraps around: after "Night line", index 2, comes (2 + 1) % 3 = 0, "Road trip".
    /// </summary>
    static string SampleAfter(string sample) => samples[(Array.IndexOf(samples, sample) + 1) % samples.Length];

    static OfferSeller Seller => World.Current.Shared<OfferSeller>();

    public static void Fill(DebugPage page)
    {
        page.AddChoice("Offer", SampleKey, samples);
        page.AddChoice("With", TroubleKey, [.. troubles.Select(trouble => trouble.Name)]);
        page.AddText(() => Seller.StatusText);
        page.AddButtonToGame("Make the offer", Begin, Tone.Green);
    }

    /// <summary>Loads the pictures and prices of the offers, and then requests the chosen one.</summary>
    static void Begin()
    {
        var stored = World.Current.Preferences;
        var sample = samples[stored.GetInt(SampleKey)];
        var (trouble, arrange) = troubles[stored.GetInt(TroubleKey)];
        RemoteConfig.GetInstance().Set("live_ops_tool_enabled", "true");
        // Drops callbacks of an earlier run; otherwise a leftover Shown from "a second offer"
        // would request another offer.
        Seller.Ready = Seller.Shown = null;
        Hadrix.SetOfferListener(Seller);
        Seller.Ready = () =>
        {
            // Clears itself first, so that one tap makes one request.
            Seller.Ready = null;
            // Has to precede Ask, because some troubles replace the answer to the next request.
            arrange(sample);
            Seller.Ask(sample);
        };
        if (trouble == KilledWhileLoading)
        {
            // Without stored pictures there is something to load when the process ends 0.1 seconds
            // later.
            WebPictures.KeepOnly([]);
            World.Current.Find<HadrixCore>()!.After(0.1, () => Process.GetCurrentProcess().Kill());
        }
        HadrixLiveOpsManager.GetInstance().RetrieveOfferAssetUrls();
    }

    /// <summary>Prepares the answer to the next request for an offer: a changed copy of the sample offer.</summary>
    static void SetSampleOffer(string sample, Action<JToken> change)
    {
        // Parsed anew each time, so changes from earlier runs don't add up.
        var offers = JObject.Parse(World.Current.Content.ReadText("services/Offers")!)["offers"]!;
        var offer = offers.First(offer => (string?)offer["trigger_point"] == sample);
        offer["show"] = true;
        change(offer);
        World.Current.Web.Trouble.SetNext(HadrixLiveOpsManager.OfferPath, new Reply(200, offer.ToString()));
    }
}
