using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>Where the social services are. Like those of the publisher, the addresses lead nowhere by themselves.</summary>
public sealed class SocialAddresses
{
    /// <summary>Players, boards and contests.</summary>
    public string Api = "https://social.coach-hop.invalid";

    /// <summary>Where the publisher tries out what others don't see yet.</summary>
    public string DevelopmentApi = "https://social-dev.coach-hop.invalid";

    public static SocialAddresses Current => World.Current.Shared<SocialAddresses>();

    /// <summary>The address of an operation, such as "/tournament/all".</summary>
    public string Of(string operation) => (RemoteValues.IsDebugActive ? DevelopmentApi : Api) + "/proxy/api/v1" + operation;
}
