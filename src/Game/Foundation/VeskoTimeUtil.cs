using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>
/// The time at the services, for events that a player must not reach by turning the computer's clock. It's asked for once and then counted
/// on.
/// </summary>
public sealed class VeskoTimeUtil : Component
{
    /// <summary>Testers can go by the computer's clock.</summary>
    public const string LocalKey = "special_local_time";

    double answeredAt;
    DateTime answer;

    public static VeskoTimeUtil? Instance => World.Current.Instance<VeskoTimeUtil>();

    /// <summary>The earliest date there is, until the services have answered.</summary>
    public DateTime currentDate => answer == default ? answer : answer.AddSeconds(World.Clock.RealTime - answeredAt);

    public DateTime GetCurrentDate() =>
        RemoteValues.IsDebugActive && World.Preferences.GetFlag(LocalKey) ? World.Clock.Now : currentDate;

    protected override void OnCreate()
    {
        if (StayAlone())
            World.Run(Ask());
    }

    async Task Ask()
    {
        var reply = await World.Web.Send(new(HttpMethod.Get, HadrixThirdPartyIds.Current.ApiAddress + "/v3/time"));
        var time = JSON.FromJson<OnLineTime>(reply.IsSuccess ? reply.Text : null).time;
        if (time <= 0)
            HadrixLog.Log("time", $"HTTP Error: {reply.Status}");
        else
            (answer, answeredAt) = (DateTime.UnixEpoch.AddMilliseconds(time), World.Clock.RealTime);
    }
}

/// <summary>What the time service says.</summary>
public sealed class OnLineTime
{
    /// <summary>Milliseconds since 1970 in UTC.</summary>
    public long time;
}
