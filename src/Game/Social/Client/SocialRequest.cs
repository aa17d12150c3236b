using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>What every question to the social services says. Those that ask for more add their own fields.</summary>
public class SocialRequest : BaseData
{
    public long request_id = Utils.Timestamp();

    public SocialRequest() => FillBaseData(HadrixCore.Instance?.GetCurrentSession().start_time ?? 0);
}
