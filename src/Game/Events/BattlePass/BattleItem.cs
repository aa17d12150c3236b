namespace CoachHop.Game.Events;

/// <summary>A prize of the battle pass or the race, by the number that it has there.</summary>
public sealed class BattleItem
{
    public int id;
    public float count;
}

/// <summary>What one stage of the pass gives to everybody and to those who have bought it. A chest of the race gives the free part.</summary>
public sealed class BattleItemList
{
    /// <summary>Keys that complete the stage.</summary>
    public int keyCount = 1;

    public List<BattleItem> battleItemListFree = [], battleItemListPass = [];
}

/// <summary>The road of the pass.</summary>
public sealed class BattleItemListDatas
{
    public List<BattleItemList> battleItemListData = [];
}
