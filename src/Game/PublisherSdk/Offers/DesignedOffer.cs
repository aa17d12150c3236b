using System.Globalization;
using SkiaSharp;

namespace CoachHop.Game.PublisherSdk;

/// <summary>An offer as the publisher's services make it, with its look.</summary>
public sealed class DesignedOffer
{
    public bool show;
    public int pop_up_type;
    public string offer_name = "";

    /// <summary>The group of players for whom it is.</summary>
    public string segment = "";

    public string status = "";
    public long timestamp;
    public OfferUIData? template;

    /// <summary>What the layout leaves open: texts, and the names of what is for sale.</summary>
    public Pair[]? template_fields;

    /// <summary>The last value of a key, or none.</summary>
    internal string? Field(string key) => template_fields?.LastOrDefault(field => field.key == key)?.value;

    /// <summary>What the game remembers of it.</summary>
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

/// <summary>A layout: pictures, buttons and texts, the last one in front.</summary>
public sealed class OfferUIData
{
    public ContainerData container = new();
    public ComponentData[] components = [];
}

/// <summary>The size for which it was designed.</summary>
public sealed class ContainerData
{
    public float width, height;
}

public sealed class ComponentData
{
    public string type = "", name = "";

    /// <summary>The address of its picture.</summary>
    public string url = "";

    /// <summary>The upper left corner of its box, from that of the layout.</summary>
    public float x, y;

    public float width, height;
    public string? characters;

    /// <summary>What a button does: "purchase" or "close".</summary>
    public string action = "";

    public int font_size;
    public string? fill, stroke;
    public float stroke_weight;

    /// <summary>Clockwise, in radians.</summary>
    public float rotation;

    public string text_align_horizontal = "", text_align_vertical = "";

    /// <summary>The room that a text has, around the middle of its box.</summary>
    public float real_w, real_h;

    /// <summary>Reads "RRGGBB" or "RRGGBBAA". What is no colour can't be seen.</summary>
    internal static SKColor ColorOf(string? text) =>
        text == null ? SKColors.Black
        : text.Length is not (6 or 8)
            || !uint.TryParse(text.PadRight(8, 'F'), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var all)
            ? SKColors.Transparent : new SKColor((all >> 8) | (all << 24));
}

/// <summary>A way to get something: what it costs, and what it brings.</summary>
public sealed class PurchaseOption
{
    public string name = "", type = "", value = "";
    public OfferProduct[] offer_products = [];

    internal PurchaseType TypeEnum =>
        Enum.TryParse<PurchaseType>(type, ignoreCase: true, out var known) && Enum.IsDefined(known) ? known : PurchaseType.unknown;

    /// <summary>So many coins, or so many films.</summary>
    internal int? Count => int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var count) ? count : null;
}

public enum PurchaseType { soft_currency, hard_currency, rewarded, iap, unknown }

public sealed class OfferProduct
{
    public string name = "";
    public int amount;
}

/// <summary>Told of what becomes of an offer. It sells, and says with what success.</summary>
public interface IOfferListener
{
    void OnLiveOpsOfferPurchaseRequested(PurchaseOption purchaseOption);
    void OnLiveOpsOfferShown(IReadOnlyList<PurchaseOption> purchaseOptions);
    void OnLiveOpsOfferDismissed(IReadOnlyList<PurchaseOption> purchaseOptions);

    /// <summary>Pictures and prices are there: offers can be asked for.</summary>
    void OnLiveOpsReady();
}
