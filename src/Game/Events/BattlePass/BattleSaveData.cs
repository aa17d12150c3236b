namespace CoachHop.Game.Events;

/// <summary>The state of each prize of the battle pass: 0 locked, 1 unlocked, 2 claimed.</summary>
public sealed class BattleSaveData
{
    public const int CellCount = 40;

    public List<int> freeItems = [], premiumItems = [];
}
