namespace CoachHop.Game.EventsProgression;

/// <summary>A prize of the battle pass or the race, by the number that it has there.</summary>
public sealed class BattleItem
{
    public int id;
    public float count;
}

/// <summary>What one row of the pass gives to everybody and to those who have bought it. A chest of the race gives the free part.</summary>
public sealed class BattleItemList
{
    public List<BattleItem> battleItemListFree = [], battleItemListPass = [];
}
