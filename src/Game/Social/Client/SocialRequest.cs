using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>The fields that every request to the social services has. Requests with more fields derive from this class.</summary>
public class SocialRequest : BaseData
{
    public long request_id = Utils.Timestamp();

    public SocialRequest() => FillBaseData(HadrixCore.Instance?.GetCurrentSession().start_time ?? 0);
}
