namespace CoachHop.Game.Events;

/// <summary>The cells of the battle pass, one number each: 0 locked, 1 unlocked, 2 claimed.</summary>
public sealed class BattleSaveData
{
    public const int CellCount = 40;

    public List<int> freeItems = [], premiumItems = [];
}
