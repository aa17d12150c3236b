using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Addresses of the publisher's services, and the key by which they know this installation. The services are inside the game:
/// `Web.Handler` passes the requests to them. The addresses end in ".invalid", so that no request reaches the internet by mistake.
/// </summary>
public sealed class HadrixThirdPartyIds
{
    public string ApiAddress = "https://api.coach-hop.invalid";
    public string CheckoutAddress = "https://checkout.coach-hop.invalid";

    /// <summary>An address for trying out changes that players don't see yet.</summary>
    public string DevelopmentApiAddress = "https://api-dev.coach-hop.invalid";

    /// <inheritdoc cref="DevelopmentApiAddress"/>
    public string DevelopmentCheckoutAddress = "https://checkout-dev.coach-hop.invalid";

    public string LiveOpsAddress = "https://live-ops.coach-hop.invalid";
    public string NotificationAddress = "https://notification.coach-hop.invalid";
    public string BundleName = "coach-hop";

    /// <summary>
    /// The id by which the services recognise this installation of the game. The program sets it when it starts, together with
    /// <see cref="GameSecret"/>.
    /// </summary>
    public string GameId = "";

    /// <summary>Signs requests. It must stay on this computer and out of every log.</summary>
    public string GameSecret = "";

    public static HadrixThirdPartyIds Current => World.Current.Shared<HadrixThirdPartyIds>();
}
