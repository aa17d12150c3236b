namespace CoachHop.Game.PublisherSdk;

public sealed partial class HadrixCore
{
    /// <summary>When the last session began that counts as one of its own.</summary>
    public long realSessionId;

    /// <summary>Numbers the records of such a session.</summary>
    public int eventOrder;

    SessionData? currentSession;

    /// <summary>The time for which the game has been in front without a break.</summary>
    public SessionData GetCurrentSession()
    {
        if (currentSession != null)
            return currentSession;
        HadrixLog.LogError("SESSION", "Current session was null when accessed");
        return StartSession();
    }

    /// <summary>Begins a new one.</summary>
    public SessionData StartSession() => currentSession = SessionData.CreateSessionData();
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
