namespace CoachHop.Game.Board;

/// <summary>The ordinary level table: row k is what a player plays after winning k levels.</summary>
public sealed class TimerDatas
{
    public List<TimerData> timerDataList = [];
}

public sealed class TimerData
{
    /// <summary>For the reader's eye only; rows count by their position.</summary>
    public int level;

    /// <summary>The design to play.</summary>
    public int orjinalLevelID;

    /// <summary>Its time limit in seconds.</summary>
    public int _time;
}
