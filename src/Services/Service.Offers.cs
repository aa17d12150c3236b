using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// Special offers that the publisher designs outside the game. `Offers.json` has their layouts, and says at which moment of the game each
// offer is shown.
public sealed partial class Service
{
    const string PicturePath = "/pictures/";

    /// <summary>Returns the picture with the given name, or null if there is none.</summary>
    public Func<string, byte[]?> Pictures { get; init; } = _ => null;

    /// <summary>Answers with what the game loads in advance: the addresses of all pictures, and everything that is for sale.</summary>
    Answer OfferAssets(Call call)
    {
        var all = Read("Offers");
        return Json(new
        {
            image_urls = all.SelectTokens("$..url").Distinct(JToken.EqualityComparer), anim_urls = new JArray(),
            purchase_options = all["purchase_options"]
        });
    }

    Answer Offer(Call call)
    {
        var offer = Read("Offers")["offers"]!.FirstOrDefault(offer => (string?)offer["trigger_point"] == call.Get<string>("trigger_point"));
        if (offer == null)
            return Json(new { show = false });
        offer["show"] = true;
        offer["timestamp"] = UnixMilliseconds;
        return Json(offer);
    }
}
