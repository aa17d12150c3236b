namespace CoachHop.Game.Pipes;

/// <summary>When the pipe game runs and what won levels pay for it.</summary>
public sealed class MiniGameRemoteSettings
{
    public const string Key = "WaterConnectSettings";

    public bool isActive;
    public int startLevel;
    public int maxLevel = 15;

    /// <summary>Moves for a won level, before the multiplier.</summary>
    public int basePoint;

    /// <summary>The factors of won levels in a row.</summary>
    public List<int> multiplierList = [];

    public IReadOnlyList<int> Multipliers => multiplierList.Count > 0 ? multiplierList : [2, 3, 5];
}
