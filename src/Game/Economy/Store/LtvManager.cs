using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>What the player has been worth so far, in US dollars: by purchases and by watched ads.</summary>
public sealed class LtvManager
{
    const string AllKey = "LtvManagerltv_storage_key", PurchasesKey = "LtvManageriap_ltv_storage_key", ConversionKey = "LtvManagercv_history";

    static Preferences Stored => World.Current.Preferences;

    public float LifeTimeRevenue => Stored.GetFloat(AllKey);

    /// <summary>The part of it that came from purchases.</summary>
    public float IapLifetimeRevenue => Stored.GetFloat(PurchasesKey);

    /// <summary>The player has paid for something.</summary>
    public bool IsBuyer => IapLifetimeRevenue > 0;

    /// <summary>The last value told to whoever has brought the player here; -1 before the first.</summary>
    public int ConversionValue => Stored.GetInt(ConversionKey, -1);

    public static LtvManager GetInstance() => World.Current.Shared<LtvManager>();

    /// <summary>Adds what an ad or a purchase has earned.</summary>
    public void UpdateRevenue(float revenue)
    {
        Stored.SetFloat(AllKey, LifeTimeRevenue + revenue);
        TamberEventUtils.GetInstance().SendRevenueEvents(revenue);
    }

    /// <summary>Adds what came from a purchase. <see cref="UpdateRevenue"/> has to hear of it, too.</summary>
    public void UpdateIAPRevenue(float revenue) => Stored.SetFloat(PurchasesKey, IapLifetimeRevenue + revenue);

    public void UpdateConversionValue(int value) => Stored.SetInt(ConversionKey, value);
}
