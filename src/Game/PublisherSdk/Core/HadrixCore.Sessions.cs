using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

// A session lasts as long as the game is in front. If the player was away for longer than `focus_interval`, the next one is a "real"
// session, which counts as a visit of its own.
public sealed partial class HadrixCore
{
    const string PlayTimeFile = "Time_Spend", StateTag = "APP STATE";

    /// <summary>The id of the current real session: the time when it began, in milliseconds since 1970.</summary>
    public long realSessionId;

    /// <summary>The number that the next record gets. Records are numbered from 0 in each real session.</summary>
    public int eventOrder;

    /// <summary>Milliseconds played in finished sessions, including those of earlier runs.</summary>
    public long timeSpend;

    SessionData? currentSession;
    double sessionBegan, awaySince;
    bool isConnected = true;

    /// <summary>Raised with false when the services can no longer be reached, and with true when they can be reached again.</summary>
    public static event Action<bool>? OnInternetConnectionChanged
    {
        add => Instance!.connectionChanged += value;
        remove => Instance?.connectionChanged -= value;
    }

    Action<bool>? connectionChanged;

    public MonitoringUtils Monitoring { get; private set; } = null!;

    /// <summary>Returns the current session. If there is none, one begins.</summary>
    public SessionData GetCurrentSession() => currentSession ?? StartSession();

    /// <summary>Begins a session. From now on, requests carry its id.</summary>
    public SessionData StartSession()
    {
        sessionBegan = World.Clock.RealTime;
        Monitoring.BeginSession();
        currentSession = SessionData.CreateSessionData();
        return currentSession;
    }

    /// <summary>Begins a real session, in which records are numbered from 0.</summary>
    public SessionData StartRealSession()
    {
        eventOrder = 0;
        var session = StartSession();
        realSessionId = session.start_time;
        session.real_session_id = realSessionId;
        return session;
    }

    protected override void OnFocus(bool hasFocus)
    {
        if (hasFocus)
            StartNextSession(World.Clock.RealTime - awaySince);
        else
            EndSession(secondsAgo: 0);
    }

    /// <summary>
    /// Ends the session if the computer has slept while the game was in front, and begins a new one. The time asleep doesn't count as
    /// played.
    /// </summary>
    protected override void OnResumed(double secondsAway)
    {
        if (!processQueues || secondsAway >= World.Clock.RealTime - sessionBegan)
            return;
        EndSession(secondsAway);
        StartNextSession(secondsAway);
    }

    void EndSession(double secondsAgo)
    {
        HadrixLog.Log(StateTag, "Focus Lost - Flow Start");
        awaySince = World.Clock.RealTime - secondsAgo;
        processQueues = false;
        var session = GetCurrentSession();
        timeSpend += (long)((awaySince - sessionBegan) * 1000);
        World.FireAndForget(Utils.SaveLater(PlayTimeFile, () => $"{timeSpend}"));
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

    void StartNextSession(double secondsAway)
    {
        Hadrix.RaiseFocusGained();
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

    /// <summary>Watches the connection, the memory and the frame rate. This runs in every frame, so it has to be fast.</summary>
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
        // While the game is behind other windows, there is no session to measure.
        if (processQueues)
            Monitoring.NoteFrame(World.Clock);
    }
}

/// <summary>A session. Its start, in milliseconds since 1970, is also its id.</summary>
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
