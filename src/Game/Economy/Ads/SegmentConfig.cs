using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>The groups of players that the ad service is told about. <see cref="ExpressionParser"/> evaluates their conditions.</summary>
public sealed class SegmentConfig
{
    public List<SegmentGroup> segments = [];

    /// <summary>Returns the groups that the services sent at the start, or else those of <see cref="RemoteConfig"/>.</summary>
    public static SegmentConfig Get() =>
        HadrixCore.Instance?.openResponse.segment_config ?? RemoteConfig.GetInstance().GetRecord<SegmentConfig>("segment_config");
}

public sealed class SegmentGroup
{
    public string name = "";
    public int segmentId;
    public List<SegmentCategory> categories = [];
}

public sealed class SegmentCategory
{
    public string name = "";
    public int categoryId;

    /// <summary>The condition for players to belong to the category. If empty, all players do.</summary>
    public string condition = "";
}
