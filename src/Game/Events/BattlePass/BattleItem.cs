namespace CoachHop.Game.Events;

/// <summary>A prize of the battle pass or of <see cref="Race"/>: the number of its kind, and the amount.</summary>
public sealed class BattleItem
{
    public int id;
    public float count;
}

/// <summary>
/// The prizes of one stage of the battle pass, for everybody and for owners of the pass. <see cref="Race"/> uses only those for everybody,
/// as the contents of a chest.
/// </summary>
public sealed class BattleItemList
{
    /// <summary>Keys that complete the stage.</summary>
    public int keyCount = 1;

    public List<BattleItem> battleItemListFree = [], battleItemListPass = [];
}

/// <summary>The stages of the battle pass, as the settings list them.</summary>
public sealed class BattleItemListDatas
{
    public List<BattleItemList> battleItemListData = [];
}
