namespace CoachHop.Board;

/// <summary>
/// A table of levels that begins again after its last row. There is one for players who have won all levels of the ordinary table, and one
/// for the Champions League.
/// </summary>
public sealed class TimerDataLoop
{
    public List<LoopTime> timerDataList = [];
}

public sealed class LoopTime
{
    /// <summary>The row's number, only for people who read the table and for tools. The game uses the row's position instead.</summary>
    public int level;

    /// <summary>IDs of the level designs, one for each vehicle. Outside the Champions League, only the first is played.</summary>
    public List<int> orjinalLevelID = [];

    /// <summary>The first entry is the time limit of the whole row in seconds.</summary>
    public List<int> _time = [];

    /// <summary>The time limit in seconds, or 0 if the row has none.</summary>
    public int Seconds => _time.FirstOrDefault();
}
