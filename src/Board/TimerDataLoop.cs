namespace CoachHop.Game.Board;

/// <summary>
/// A level table that begins again after its last row: the one that follows the ordinary table, or that of the Champions League.
/// </summary>
public sealed class TimerDataLoop
{
    public List<LoopTime> timerDataList = [];
}

public sealed class LoopTime
{
    /// <summary>Number of the row for readers and tools. The game goes by the row's position.</summary>
    public int level;

    /// <summary>IDs of the designs, one for each vehicle. Outside the Champions League, only the first is played.</summary>
    public List<int> orjinalLevelID = [];

    /// <summary>The first entry is the time limit of the whole row in seconds.</summary>
    public List<int> _time = [];

    /// <summary>The time limit in seconds, or 0 if the row has none.</summary>
    public int Seconds => _time.FirstOrDefault();
}
