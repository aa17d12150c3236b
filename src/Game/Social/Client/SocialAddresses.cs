using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// Addresses of the social services. They end in ".invalid", which doesn't exist on the internet, so that no request gets there by mistake.
/// `Web.Handler` decides where requests really go.
/// </summary>
public sealed class SocialAddresses
{
    /// <summary>The address for everything except teams and chat.</summary>
    public string Api = "https://social.coach-hop.invalid";

    /// <summary>Replaces <see cref="Api"/> in debug mode, so that the publisher can try out what players don't see yet.</summary>
    public string DevelopmentApi = "https://social-dev.coach-hop.invalid";

    /// <summary>The address for teams; null while no friends' server is in use.</summary>
    public string? TeamApi;

    public string Chat = "wss://chat.coach-hop.invalid";

    const string Path = "/proxy/api/v1";

    public static SocialAddresses Current => World.Current.Shared<SocialAddresses>();

    /// <summary>The address of an operation, such as "/tournament/all".</summary>
    public string AddressOf(string operation) => (RemoteValues.IsDebugActive ? DevelopmentApi : Api) + Path + operation;

    public string TeamAddressOf(string operation) => TeamApi == null ? AddressOf(operation) : TeamApi + Path + operation;
}
