using System.Web;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Takes the place of the web page on which players would pay the publisher. This page opens inside the game, and sends the services the
/// same requests as a browser would.
/// </summary>
static class CheckoutPage
{
    const string Path = "/checkout-v3";

    /// <summary>Whether this page opens for an address. All other addresses lead to the web.</summary>
    public static bool Handles(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.AbsolutePath == Path
            && address.Host.EndsWith(".invalid", StringComparison.Ordinal);

    /// <param name="closed">Called once, with the reason, when the checkout is over.</param>
    public static void Open(string url, Action<string> closed)
    {
        var address = new Uri(url);
        var request = new CheckoutRequest { code = HttpUtility.ParseQueryString(address.Query)["code"] ?? "" };
        var site = address.GetLeftPart(UriPartial.Authority) + Path;
        Ask<HadrixProduct>(site, request, goods => Sell(goods!), _ => End("Please try again later."));

        void Sell(HadrixProduct goods) =>
            PaymentPage.Open("Web checkout", goods.product_id, PracticeMoney.Dollars((decimal)goods.price), [], canPay: true, Close);

        void Close(bool isPaid)
        {
            if (isPaid)
                Ask<object>(site + "/pay", request, _ => closed("paid"), _ => End("If you've paid, you'll still get it."));
            else
                closed("closed");
        }

        void End(string text)
        {
            Links.ShowMessage("Store not responding", text);
            closed("error");
        }
    }

    static void Ask<T>(string url, CheckoutRequest request, Action<T?> answered, Action<string> failed)
    {
        var core = HadrixCore.Instance!;
        core.StartRoutine(new GenericNetworkManager<T>()
            .PostWithResponse(url, core.Filled(request).Wrap(), response => answered(response.data), failed, timeout: 10));
    }

    sealed class CheckoutRequest : BaseData
    {
        /// <summary>The code that the services returned when the checkout was started.</summary>
        public string code = "";
    }
}
