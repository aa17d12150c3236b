using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Adds up the revenue from the player's purchases and from ads, in US dollars.</summary>
public sealed class LtvManager
{
    const string AllKey = "LtvManagerltv_storage_key", PurchasesKey = "LtvManageriap_ltv_storage_key",
        ConversionKey = "LtvManagercv_history";

    static Preferences Stored => World.Current.Preferences;

    public float LifeTimeRevenue => Stored.GetFloat(AllKey);

    /// <summary>US dollars that the player has brought in by purchases.</summary>
    public float IapLifetimeRevenue => Stored.GetFloat(PurchasesKey);

    /// <summary>Whether the player has ever bought something.</summary>
    public bool IsBuyer => IapLifetimeRevenue > 0;

    /// <summary>The last conversion value for the attribution service. -1 if there is none yet.</summary>
    public int ConversionValue => Stored.GetInt(ConversionKey, -1);

    public static LtvManager GetInstance() => World.Current.Shared<LtvManager>();

    /// <summary>Adds what an ad or a purchase has earned.</summary>
    public void UpdateRevenue(float revenue)
    {
        Stored.SetFloat(AllKey, LifeTimeRevenue + revenue);
        TamberEventUtils.GetInstance().SendRevenueEvents(revenue);
    }

    /// <summary>
    /// Adds the revenue of a purchase to that of all purchases. Call <see cref="UpdateRevenue"/> as well, which adds it to the total.
    /// </summary>
    public void UpdateIAPRevenue(float revenue) => Stored.SetFloat(PurchasesKey, IapLifetimeRevenue + revenue);

    public void UpdateConversionValue(int value) => Stored.SetInt(ConversionKey, value);
}
