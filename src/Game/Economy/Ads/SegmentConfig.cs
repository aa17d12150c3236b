using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Groups of players that get ads of their own, each with conditions that <see cref="ExpressionParser"/> understands.</summary>
public sealed class SegmentConfig
{
    public List<SegmentGroup> segments = [];

    /// <summary>What the services have said, or what ships with the game.</summary>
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

    /// <summary>Without one, everybody belongs to it.</summary>
    public string condition = "";
}
