namespace CoachHop.Game.Pipes;

/// <summary>Settings that decide who can play the pipe game, how many stages it has, and how many moves won levels bring.</summary>
public sealed class MiniGameRemoteSettings
{
    public const string Setting = "WaterConnectSettings";

    public bool isActive;
    public int startLevel = 100;

    /// <summary>Number of stages in an event run. Values above <see cref="PipeEvent.MaxStages"/> count as that number.</summary>
    public int maxLevel = PipeEvent.MaxStages;

    /// <summary>Moves for a won level, before they are multiplied for wins in a row.</summary>
    public int basePoint = 1;

    /// <summary>
    /// The moves for a won level are multiplied by one of these numbers: the first one for the first win in a row, the second one for the
    /// second win, and so on. The last number also applies to all further wins.
    /// </summary>
    public List<int> multiplierList = [];

    public IReadOnlyList<int> Multipliers => multiplierList.Count > 0 ? multiplierList : [2, 3, 5];

    internal bool IsValid => maxLevel > 0 && basePoint is >= 0 and <= 1000 && multiplierList.TrueForAll(factor => factor is >= 0 and <= 1000);
}
