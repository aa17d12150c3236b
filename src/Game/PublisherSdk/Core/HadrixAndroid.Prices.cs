using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.PublisherSdk;

public static partial class HadrixAndroid
{
    /// <summary>Asks the store what products cost here. It answers when it is ready, and leaves out what it doesn't sell.</summary>
    /// <param name="ids">With ";" between them.</param>
    public static void requestLocalizedPrice(string ids) => HadrixCore.Instance?.Start(Ask(ids.Split(';')));

    static IEnumerator<Wait> Ask(string[] ids)
    {
        yield return Wait.Until(() => VeskoPurchasing.Instance is { isInitialized: true });
        var store = VeskoPurchasing.Instance!.Store;
        HadrixLiveOpsManager.GetInstance().ReceiveLocalizedPrice(string.Join(';', ids.Where(id => store.PriceOf(id) != null).Select(id =>
        {
            var price = store.PriceOf(id)!;
            return $"{id}:{price.Text}:{price.Amount.ToString("0.00", CultureInfo.InvariantCulture)}:{price.Currency}";
        })));
    }
}
