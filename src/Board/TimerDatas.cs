namespace CoachHop.Board;

/// <summary>The ordinary level table. Row k, counted from 0, is usually what a player plays after winning k levels.</summary>
public sealed class TimerDatas
{
    public List<TimerData> timerDataList = [];
}

public sealed class TimerData
{
    /// <summary>The row's number, only for people who read the table and for tools. The game uses the row's position instead.</summary>
    public int level;

    /// <summary>ID of the level design to play.</summary>
    public int orjinalLevelID;

    /// <summary>The level's time limit in seconds.</summary>
    public int _time;
}
