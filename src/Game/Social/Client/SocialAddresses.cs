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

    /// <summary>Teams, where they are somewhere else than all the rest.</summary>
    public string? TeamApi;

    public string Chat = "wss://chat.coach-hop.invalid";

    const string Path = "/proxy/api/v1";

    public static SocialAddresses Current => World.Current.Shared<SocialAddresses>();

    /// <summary>The address of an operation, such as "/tournament/all".</summary>
    public string Of(string operation) => (RemoteValues.IsDebugActive ? DevelopmentApi : Api) + Path + operation;

    public string OfTeams(string operation) => TeamApi == null ? Of(operation) : TeamApi + Path + operation;
}
