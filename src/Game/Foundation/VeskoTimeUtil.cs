using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>
/// The current time according to the services. It is used for rules that players must not get round by changing the computer's clock. The
/// game asks the services once, when it starts, and then adds the time that has passed since their answer.
/// </summary>
public sealed class VeskoTimeUtil : Component
{
    /// <summary>The preference with which testers make the game use the computer's clock instead of the time from the services.</summary>
    public const string LocalKey = "special_local_time";

    double answeredAt;
    DateTime answer;

    public static VeskoTimeUtil? Instance => World.Current.Instance<VeskoTimeUtil>();

    /// <summary>The current time at the services, or <see cref="DateTime.MinValue"/> until they have answered.</summary>
    public DateTime currentDate => answer == default ? answer : answer.AddSeconds(World.Clock.RealTime - answeredAt);

    public DateTime GetCurrentDate() =>
        RemoteValues.IsDebugActive && World.Preferences.GetFlag(LocalKey) ? World.Clock.Now : currentDate;

    protected override void OnCreate()
    {
        if (TryBecomeSingleton())
            World.FireAndForget(AskForTime());
    }

    async Task AskForTime()
    {
        var reply = await World.Web.Send(new(HttpMethod.Get, HadrixThirdPartyIds.Current.ApiAddress + "/v3/time"));
        var time = JSON.FromJson<OnLineTime>(reply.IsSuccess ? reply.Text : null).time;
        if (time <= 0)
            HadrixLog.Log("time", $"HTTP Error: {reply.Status}");
        else
        {
            answer = DateTime.UnixEpoch.AddMilliseconds(time);
            answeredAt = World.Clock.RealTime;
        }
    }
}

/// <summary>The services' answer to the request for the time.</summary>
public sealed class OnLineTime
{
    /// <summary>Milliseconds since 1970 in UTC.</summary>
    public long time;
}
