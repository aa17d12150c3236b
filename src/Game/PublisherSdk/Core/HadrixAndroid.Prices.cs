using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.PublisherSdk;

public static partial class HadrixAndroid
{
    /// <summary>
    /// Passes the store's prices to <see cref="HadrixLiveOpsManager"/> as soon as the store is ready. Products that the store doesn't sell
    /// are left out.
    /// </summary>
    /// <param name="ids">The ids of the products, separated by ";".</param>
    public static void requestLocalizedPrice(string ids) => HadrixCore.Instance?.StartRoutine(FetchPrices(ids.Split(';')));

    static IEnumerator<Wait> FetchPrices(string[] ids)
    {
        yield return Wait.Until(() => VeskoPurchasing.Instance is { isInitialized: true });
        var store = VeskoPurchasing.Instance!.Store;
        var entries = new List<string>();
        foreach (var id in ids)
            if (store.PriceOf(id) is { } price)
                entries.Add($"{id}:{price.Text}:{price.Amount.ToString("0.00", CultureInfo.InvariantCulture)}:{price.Currency}");
        HadrixLiveOpsManager.GetInstance().ReceiveLocalizedPrice(string.Join(';', entries));
    }
}
