using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>Offers that are designed from afar. "Offers" holds their layouts, and at which moment of the game each is made.</summary>
public sealed partial class Service
{
    const string PicturePath = "/pictures/";

    /// <summary>Where the pictures of offers come from, by their names.</summary>
    public Func<string, byte[]?> Pictures { get; init; } = _ => null;

    /// <summary>What the game fetches beforehand: all pictures, and everything that is for sale.</summary>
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
        (offer["show"], offer["timestamp"]) = (true, Milliseconds);
        return Json(offer);
    }
}
