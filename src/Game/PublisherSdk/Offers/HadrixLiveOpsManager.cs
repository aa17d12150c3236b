using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Gets offers that the publisher designs outside the game. All pictures and prices are loaded in advance. At moments that the game
/// chooses, the services then select the offer that suits the player.
/// </summary>
public sealed partial class HadrixLiveOpsManager
{
    internal const string OfferPath = "/api/v2/offers";

    const string Tag = "OFFERUI";

    readonly Dictionary<string, LocalPrice> localPricingCache = [];
    PurchaseOption[] purchaseOptions = [];
    bool isOfferAssetsReady, isOfferProductsReady;

    public static HadrixLiveOpsManager GetInstance() => World.Current.Shared<HadrixLiveOpsManager>();

    internal static bool IsActive => RemoteConfig.GetInstance().GetBool("live_ops_tool_enabled", false);

    /// <summary>Whether pictures and prices are loaded, so that offers can be requested.</summary>
    public bool IsReady => isOfferAssetsReady && isOfferProductsReady;

    static HadrixThirdPartyIds Addresses => HadrixThirdPartyIds.Current;

    /// <summary>Loads the pictures and prices of all offers. Nothing happens if the remote settings don't allow such offers.</summary>
    public void RetrieveOfferAssetUrls()
    {
        if (!IsActive || HadrixCore.Instance is not { } core)
            return;
        core.StartRoutine(new GenericNetworkManager<OfferUiUrls>().PostWithResponse(Addresses.LiveOpsAddress + OfferPath + "/assets",
            core.Filled(new BaseData()).Wrap(), response =>
            {
                if (response.data is { image_urls: not null } assets)
                    World.Current.FireAndForget(Prepare(assets));
            }, error => HadrixLog.Log(Tag, $"Could not retrieve URL's: {error}")));
    }

    /// <summary>Asks the services for an offer that suits the player now, and shows it if there is one.</summary>
    /// <param name="callback">
    /// Called with the services' answer, or with null if the request fails. If the answer is empty, it isn't called.
    /// </param>
    internal void OfferGenerateRequest(HadrixCore core, OfferMetaData situation, Action<DesignedOffer?> callback)
    {
        situation.Complete(core);
        var address = Addresses.LiveOpsAddress + OfferPath;
        var question = core.Filled(situation).Wrap();
        var timeout = RemoteConfig.GetInstance().GetFloat("offer_time_out", 3);
        core.StartRoutine(new GenericNetworkManager<DesignedOffer>()
            .PostWithResponse(address, question, Receive, _ => callback(null), timeout));

        void Receive(GenericResponse<DesignedOffer> response)
        {
            if (response.data is not { } offer)
                return;
            callback(offer);
            if (offer.show)
                World.Current.FireAndForget(Show(offer, situation.trigger_point));
        }
    }

    /// <summary>
    /// Receives the store's prices. Entries are separated by ";". Each consists of the product, its price as text, the amount and the
    /// currency, separated by ":".
    /// </summary>
    internal void ReceiveLocalizedPrice(string concatenatedPrices)
    {
        foreach (var entry in concatenatedPrices.Split(';'))
            if (entry.Split(':') is [var product, var price, var amount, var currency])
                localPricingCache[product] = new(price, $"{amount} {currency}");
        isOfferProductsReady = true;
        NotifyReady();
    }

    async Task Prepare(OfferUiUrls assets)
    {
        isOfferAssetsReady = isOfferProductsReady = false;
        purchaseOptions = assets.purchase_options ?? [];
        foreach (var option in purchaseOptions.Where(option => option.TypeEnum == PurchaseType.unknown))
            HadrixLog.LogError(Tag, $"Purchase option type not defined: {option.name}");
        var products = purchaseOptions.Where(option => option.TypeEnum == PurchaseType.iap).Select(option => option.value);
        HadrixAndroid.requestLocalizedPrice(string.Join(';', products));
        WebPictures.KeepOnly([.. assets.image_urls!, .. assets.anim_urls ?? []]);
        var missing = assets.image_urls!.Where(url => !WebPictures.Has(url));
        await Task.WhenAll([Task.Run(WarmUpJson), .. missing.Select(Fetch)]);
        isOfferAssetsReady = true;
        NotifyReady();
    }

    /// <summary>Downloads a picture. If that fails, offers with this picture can't be shown, but others can.</summary>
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

    /// <summary>
    /// Writes and reads some records of the types that offers use. This is slow the first time, so it's done in advance, on another thread,
    /// where it doesn't hold up the game.
    /// </summary>
    static void WarmUpJson()
    {
        ObjectJson.Write(new OfferMetaData());
        var offer = new DesignedOffer { template = new() { components = [new()] }, template_fields = [new()] };
        ObjectJson.Read<DesignedOffer>(ObjectJson.Write(offer));
    }

    void NotifyReady()
    {
        if (IsReady)
            Hadrix.OfferListener?.OnLiveOpsReady();
    }

    /// <param name="Text">The price as the store writes it.</param>
    /// <param name="Plain">The price with a currency code such as "EUR", for typefaces without the currency's symbol.</param>
    internal sealed record LocalPrice(string Text, string Plain);

    /// <summary>The pictures and purchase options that offers use.</summary>
    sealed record OfferUiUrls(string[]? image_urls, string[]? anim_urls, PurchaseOption[]? purchase_options);
}
