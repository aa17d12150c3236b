using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// A session lasts as long as the game is in front. Whoever was away for longer begins a new one that also counts.
/// </summary>
public sealed partial class HadrixCore
{
    const string PlayTimeFile = "Time_Spend", StateTag = "APP STATE";

    /// <summary>When the last session began that counts as one of its own.</summary>
    public long realSessionId;

    /// <summary>Numbers the records of such a session.</summary>
    public int eventOrder;

    /// <summary>Milliseconds played in all sessions that are over.</summary>
    public long timeSpend;

    SessionData? currentSession;
    double sessionBegan, awaySince;
    bool isConnected = true;

    /// <summary>Somebody can be reached again, or nobody any more.</summary>
    public static event Action<bool>? OnInternetConnectionChanged
    {
        add => Instance!.connectionChanged += value;
        remove => Instance?.connectionChanged -= value;
    }

    Action<bool>? connectionChanged;

    public MonitoringUtils Monitoring { get; private set; } = null!;

    /// <summary>The time for which the game has been in front without a break.</summary>
    public SessionData GetCurrentSession() => currentSession ?? StartSession();

    /// <summary>Begins a new record, under which everything is sent from now on.</summary>
    public SessionData StartSession()
    {
        sessionBegan = World.Clock.RealTime;
        Monitoring.BeginSession();
        return currentSession = SessionData.CreateSessionData();
    }

    /// <summary>Begins one that counts, with its numbers at 0.</summary>
    public SessionData StartRealSession()
    {
        eventOrder = 0;
        var session = StartSession();
        session.real_session_id = realSessionId = session.start_time;
        return session;
    }

    protected override void OnFocus(bool hasFocus)
    {
        if (hasFocus)
            Return(World.Clock.RealTime - awaySince);
        else
            Leave(secondsAgo: 0);
    }

    /// <summary>The computer slept while the game was in front: nobody has played since then.</summary>
    protected override void OnResumed(double secondsAway)
    {
        if (!processQueues || secondsAway >= World.Clock.RealTime - sessionBegan)
            return;
        Leave(secondsAway);
        Return(secondsAway);
    }

    void Leave(double secondsAgo)
    {
        HadrixLog.Log(StateTag, "Focus Lost - Flow Start");
        awaySince = World.Clock.RealTime - secondsAgo;
        processQueues = false;
        var session = GetCurrentSession();
        timeSpend += (long)((awaySince - sessionBegan) * 1000);
        World.Run(Utils.SaveLater(PlayTimeFile, () => $"{timeSpend}"));
        TamberEventUtils.GetInstance().SendTimeSpendEvents(timeSpend / 60_000);

        session.RefreshBaseData();
        session.end_time = Utils.Timestamp() - (long)(secondsAgo * 1000);
        AddToQueue("/v3/session", session);
        var monitoring = Monitoring.Flush();
        monitoring.FillBaseData(session.start_time);
        AddToQueue("/v3/monitoring", monitoring);
        ProcessQueues(force: true);
        SaveQueues();
        HadrixLog.Log(StateTag, "Focus Lost Flow End");
    }

    void Return(double secondsAway)
    {
        Hadrix.TellFocusGained();
        HadrixLog.LogCustomKey("total_time_spent", $"{timeSpend}");
        if (secondsAway > openResponse.internal_config.focus_interval)
        {
            MetaDataUtils.BeginSession();
            StartRealSession();
            HadrixLog.LogCustomKey("current_session_count", $"{MetaDataUtils.GetTotalSessionCount()}");
        }
        else
            StartSession();
        HadrixLog.Log(StateTag, "Focus Gained");
        processQueues = true;
    }

    /// <summary>Once a frame; it must not cost anything.</summary>
    void Monitor()
    {
        var config = openResponse.internal_config;
        if (!sdkIsReady || !config.monitoring_enabled)
            return;
        if (isConnected != Utils.IsConnected())
        {
            isConnected = !isConnected;
            HadrixLog.Log("INTERNET CONNECTION", $"Connection State Changed: {(isConnected ? "Connected" : "Disconnected")}");
            connectionChanged?.Invoke(isConnected);
        }
        if (config.memory_usage_enabled)
            Monitoring.NoteMemory();
        // Behind other windows no session runs.
        if (processQueues)
            Monitoring.NoteFrame(World.Clock);
    }
}

/// <summary>One session; its start is its id.</summary>
public sealed class SessionData : BaseData
{
    public long start_time, end_time;

    public static SessionData CreateSessionData()
    {
        var session = new SessionData { start_time = Utils.Timestamp() };
        session.FillBaseData(session.start_time);
        return session;
    }
}
