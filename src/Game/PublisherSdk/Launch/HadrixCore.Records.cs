namespace CoachHop.Game.PublisherSdk;

public sealed partial class HadrixCore
{
    /// <summary>Fills in the general data of a record, such as the player and the session, and returns the record.</summary>
    public T Filled<T>(T record) where T : BaseData
    {
        record.FillBaseData(GetCurrentSession().start_time);
        return record;
    }
}
