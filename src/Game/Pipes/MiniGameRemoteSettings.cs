namespace CoachHop.Game.Pipes;

/// <summary>Who can play the pipe game, and what won levels pay for it.</summary>
public sealed class MiniGameRemoteSettings
{
    public const string Key = "WaterConnectSettings";

    public bool isActive;
    public int startLevel = 100;

    /// <summary>The stages of a run. There are never more than <see cref="PipeEvent.MostStages"/>.</summary>
    public int maxLevel = PipeEvent.MostStages;

    /// <summary>Moves for a won level, before the multiplier.</summary>
    public int basePoint = 1;

    /// <summary>The factors of won levels in a row.</summary>
    public List<int> multiplierList = [];

    public IReadOnlyList<int> Multipliers => multiplierList.Count > 0 ? multiplierList : [2, 3, 5];

    internal bool MakesSense => maxLevel > 0 && basePoint is >= 0 and <= 1000 && multiplierList.TrueForAll(factor => factor is >= 0 and <= 1000);
}
