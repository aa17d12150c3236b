namespace CoachHop.Game.Board;

/// <summary>The ordinary level table. Row k, counted from 0, is usually what a player plays after winning k levels.</summary>
public sealed class TimerDatas
{
    public List<TimerData> timerDataList = [];
}

public sealed class TimerData
{
    /// <summary>Number of the row for readers and tools. The game goes by the row's position.</summary>
    public int level;

    /// <summary>The design to play.</summary>
    public int orjinalLevelID;

    /// <summary>The level's time limit in seconds.</summary>
    public int _time;
}
