using System.Globalization;
using SkiaSharp;

namespace CoachHop.Game.PublisherSdk;

/// <summary>An offer that the publisher has designed, as the services send it.</summary>
public sealed class DesignedOffer
{
    public bool show;
    public int pop_up_type;
    public string offer_name = "";

    /// <summary>The group of players for whom the offer is meant.</summary>
    public string segment = "";

    public string status = "";
    public long timestamp;
    public OfferUIData? template;

    /// <summary>
    /// Values for components of the layout, each under the component's name: a text to show, or the name of a purchase option.
    /// </summary>
    public Pair[]? template_fields;

    /// <summary>Returns the last value under a key, or null if there is none.</summary>
    internal string? Field(string key) => template_fields?.LastOrDefault(field => field.key == key)?.value;

    /// <summary>Returns a copy for the stored list of offers, without the layout and its values.</summary>
    internal DesignedOffer WithoutLook()
    {
        var copy = (DesignedOffer)MemberwiseClone();
        (copy.template, copy.template_fields) = (null, null);
        return copy;
    }
}

public sealed class Pair
{
    public string key = "", value = "";
}

/// <summary>The layout of an offer: pictures, buttons and texts, the last one in front.</summary>
public sealed class OfferUIData
{
    public ContainerData container = new();
    public ComponentData[] components = [];
}

/// <summary>The size for which a layout was designed.</summary>
public sealed class ContainerData
{
    public float width, height;
}

public sealed class ComponentData
{
    public string type = "", name = "";

    /// <summary>The address of the component's picture, if it has one.</summary>
    public string url = "";

    /// <summary>The distance of the component's upper left corner from that of the layout.</summary>
    public float x, y;

    public float width, height;
    public string? characters;

    /// <summary>What a button does: "purchase" or "close".</summary>
    public string action = "";

    public int font_size;
    public string? fill, stroke;
    public float stroke_weight;

    /// <summary>The rotation of a text, clockwise, in radians.</summary>
    public float rotation;

    public string text_align_horizontal = "", text_align_vertical = "";

    /// <summary>The width and height of the area for a text. Its middle is the middle of the component's box.</summary>
    public float real_w, real_h;

    /// <summary>Reads a colour of the form "RRGGBB" or "RRGGBBAA". Null becomes black, and any other text transparent.</summary>
    internal static SKColor ColorOf(string? text)
    {
        if (text == null)
            return SKColors.Black;
        if (text.Length is not (6 or 8)
            || !uint.TryParse(text.PadRight(8, 'F'), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var rgba))
            return SKColors.Transparent;
        var argb = (rgba >> 8) | (rgba << 24);
        return new(argb);
    }
}

/// <summary>Something that an offer sells: its price, and the products that the player gets.</summary>
public sealed class PurchaseOption
{
    public string name = "", type = "", value = "";
    public OfferProduct[] offer_products = [];

    internal PurchaseType TypeEnum =>
        Enum.TryParse<PurchaseType>(type, ignoreCase: true, out var known) && Enum.IsDefined(known) ? known : PurchaseType.unknown;

    /// <summary>The price as a number of coins or rewarded ads; null if the value isn't a number.</summary>
    internal int? Cost => int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var count) ? count : null;
}

public enum PurchaseType { soft_currency, hard_currency, rewarded, iap, unknown }

public sealed class OfferProduct
{
    public string name = "";
    public int amount;
}

/// <summary>
/// Receives the events of the publisher's offers. When the player wants to buy something, the listener handles the purchase, and then calls
/// `Hadrix.OfferAcceptedEvent` or `Hadrix.OfferCanceledEvent`.
/// </summary>
public interface IOfferListener
{
    void OnLiveOpsOfferPurchaseRequested(PurchaseOption purchaseOption);
    void OnLiveOpsOfferShown(IReadOnlyList<PurchaseOption> purchaseOptions);
    void OnLiveOpsOfferDismissed(IReadOnlyList<PurchaseOption> purchaseOptions);

    /// <summary>Called when pictures and prices are loaded, so that offers can be requested.</summary>
    void OnLiveOpsReady();
}
