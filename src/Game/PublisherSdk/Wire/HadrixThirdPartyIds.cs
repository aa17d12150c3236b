using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Where the publisher's services are, and who this installation is to them. The addresses lead nowhere: whoever starts the game connects
/// it with the services.
/// </summary>
public sealed class HadrixThirdPartyIds
{
    public string ApiAddress = "https://api.coach-hop.invalid";
    public string CheckoutAddress = "https://checkout.coach-hop.invalid";

    /// <summary>Where the publisher tries out what others don't see yet.</summary>
    public string DevelopmentApiAddress = "https://api-dev.coach-hop.invalid";

    /// <inheritdoc cref="DevelopmentApiAddress"/>
    public string DevelopmentCheckoutAddress = "https://checkout-dev.coach-hop.invalid";

    public string LiveOpsAddress = "https://live-ops.coach-hop.invalid";
    public string NotificationAddress = "https://notification.coach-hop.invalid";
    public string BundleName = "coach-hop";

    /// <summary>Given by the program at its start; see <see cref="GameSecret"/>.</summary>
    public string GameId = "";

    /// <summary>Signs every request. It stays on this computer and out of every log.</summary>
    public string GameSecret = "";

    public static HadrixThirdPartyIds Current => World.Current.Shared<HadrixThirdPartyIds>();
}
