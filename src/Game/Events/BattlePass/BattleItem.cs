namespace CoachHop.Game.Events;

/// <summary>A prize of the battle pass or of the daily race: `id` is the number of the kind of prize, and `count` the amount.</summary>
public sealed class BattleItem
{
    public int id;
    public float count;
}

/// <summary>
/// The prizes of one stage of the battle pass. One list is for everybody, the other only for owners of the pass. The daily race uses the
/// list for everybody as the contents of a chest.
/// </summary>
public sealed class BattleItemList
{
    /// <summary>Keys that the player needs to complete the stage.</summary>
    public int keyCount = 1;

    public List<BattleItem> battleItemListFree = [], battleItemListPass = [];
}

/// <summary>The stages of the battle pass, as the settings list them.</summary>
public sealed class BattleItemListDatas
{
    public List<BattleItemList> battleItemListData = [];
}
