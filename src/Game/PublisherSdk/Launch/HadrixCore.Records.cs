namespace CoachHop.Game.PublisherSdk;

public sealed partial class HadrixCore
{
    /// <summary>Fills in what every record says of the player and the running session.</summary>
    public T Filled<T>(T record) where T : BaseData
    {
        record.FillBaseData(GetCurrentSession().start_time);
        return record;
    }
}
