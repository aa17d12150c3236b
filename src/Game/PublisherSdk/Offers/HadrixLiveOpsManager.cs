using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Gets offers that the publisher designs from afar: first all their pictures and prices, then, at the moments that the game chooses, the
/// one that fits the player.
/// </summary>
public sealed partial class HadrixLiveOpsManager
{
    /// <summary>Where offers are asked for.</summary>
    internal const string OfferPath = "/api/v2/offers";

    const string Tag = "OFFERUI";

    readonly Dictionary<string, LocalPrice> localPricingCache = [];
    PurchaseOption[] purchaseOptions = [];
    bool isOfferAssetsReady, isOfferProductsReady;

    public static HadrixLiveOpsManager GetInstance() => World.Current.Shared<HadrixLiveOpsManager>();

    internal static bool IsActive => RemoteConfig.GetInstance().GetBool("live_ops_tool_enabled", false);

    /// <summary>Pictures and prices are there.</summary>
    public bool IsReady => isOfferAssetsReady && isOfferProductsReady;

    static HadrixThirdPartyIds Addresses => HadrixThirdPartyIds.Current;

    /// <summary>Fetches what offers are made of. Nothing happens while the publisher makes none.</summary>
    public void RetrieveOfferAssetUrls()
    {
        if (!IsActive || HadrixCore.Instance is not { } core)
            return;
        core.Start(new GenericNetworkManager<OfferUiUrls>().PostWithResponse(Addresses.LiveOpsAddress + OfferPath + "/assets",
            core.Filled(new BaseData()).Wrap(), response =>
            {
                if (response.data is { image_urls: not null } assets)
                    World.Current.Run(Prepare(assets));
            }, error => HadrixLog.Log(Tag, $"Could not retrieve URL's: {error}")));
    }

    /// <summary>Asks whether there is an offer for the player now, and shows it.</summary>
    /// <param name="callback">Told which, or of none. An answer that says nothing isn't told.</param>
    internal void OfferGenerateRequest(HadrixCore core, OfferMetaData situation, Action<DesignedOffer?> callback)
    {
        situation.Complete(core);
        var (address, question) = (Addresses.LiveOpsAddress + OfferPath, core.Filled(situation).Wrap());
        core.Start(new GenericNetworkManager<DesignedOffer>().PostWithResponse(address, question, response =>
        {
            if (response.data is not { } offer)
                return;
            callback(offer);
            if (offer.show)
                World.Current.Run(Show(offer, situation.trigger_point));
        }, _ => callback(null), RemoteConfig.GetInstance().GetFloat("offer_time_out", 3)));
    }

    /// <summary>The store's prices: entries between ";", each with product, price, amount and currency between ":".</summary>
    internal void ReceiveLocalizedPrice(string concatenatedPrices)
    {
        foreach (var entry in concatenatedPrices.Split(';'))
            if (entry.Split(':') is [var product, var price, var amount, var currency])
                localPricingCache[product] = new(price, $"{amount} {currency}");
        isOfferProductsReady = true;
        TellReady();
    }

    async Task Prepare(OfferUiUrls assets)
    {
        isOfferAssetsReady = isOfferProductsReady = false;
        purchaseOptions = assets.purchase_options ?? [];
        foreach (var option in purchaseOptions.Where(option => option.TypeEnum == PurchaseType.unknown))
            HadrixLog.LogError(Tag, $"Purchase option type not defined: {option.name}");
        HadrixAndroid.requestLocalizedPrice(string.Join(';',
            purchaseOptions.Where(option => option.TypeEnum == PurchaseType.iap).Select(option => option.value)));
        WebPictures.KeepOnly([.. assets.image_urls!, .. assets.anim_urls ?? []]);
        await Task.WhenAll([Task.Run(WriteAndReadOne), .. assets.image_urls!.Where(url => !WebPictures.Has(url)).Select(Fetch)]);
        isOfferAssetsReady = true;
        TellReady();
    }

    /// <summary>An offer whose picture can't be had isn't shown, but the others are.</summary>
    static async Task Fetch(string url)
    {
        try
        {
            await WebPictures.DownloadTexture(url);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or UriFormatException)
        {
            HadrixLog.Log(Tag, $"Could not download texture: {e.Message}");
        }
    }

    /// <summary>The first request and the first answer of their kind take long. Beside the game nobody waits for them.</summary>
    static void WriteAndReadOne()
    {
        ObjectJson.Write(new OfferMetaData());
        ObjectJson.Read<DesignedOffer>(ObjectJson.Write(new DesignedOffer { template = new() { components = [new()] }, template_fields = [new()] }));
    }

    void TellReady()
    {
        if (IsReady)
            Hadrix.OfferListener?.OnLiveOpsReady();
    }

    /// <param name="Text">As the store writes it.</param>
    /// <param name="Plain">For letters that lack the currency's sign.</param>
    internal sealed record LocalPrice(string Text, string Plain);

    /// <summary>What offers are made of.</summary>
    sealed record OfferUiUrls(string[]? image_urls, string[]? anim_urls, PurchaseOption[]? purchase_options);
}
