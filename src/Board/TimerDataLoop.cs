namespace CoachHop.Game.Board;

/// <summary>A table for players who have finished the ordinary one. It is played in a circle.</summary>
public sealed class TimerDataLoop
{
    public List<LoopTime> timerDataList = [];
}

public sealed class LoopTime
{
    /// <summary>For the reader's eye only; rows count by their position.</summary>
    public int level;

    /// <summary>One design for each vehicle of the level.</summary>
    public List<int> orjinalLevelID = [];

    /// <summary>The first entry is the time limit of the whole row in seconds.</summary>
    public List<int> _time = [];

    /// <summary>The time limit, or 0 in a row that names none.</summary>
    public int Seconds => _time.FirstOrDefault();
}
