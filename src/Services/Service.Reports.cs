namespace CoachHop.Services;

public sealed partial class Service
{
    const int ReportsBetweenClearings = 500;

    int reports;

    /// <summary>How many reports stay: the newest ones.</summary>
    public int KeptReports { get; init; } = 10_000;

    /// <summary>Keeps what the game tells of the player. One that comes twice, because its answer was lost, is the same text and stays one.</summary>
    Answer Report(Call call)
    {
        storage.Run(
            """
            INSERT INTO events (id, user_id, type, body, time) VALUES (@id, @user_id, @type, @body, @time) ON CONFLICT (id) DO NOTHING
            """, ("id", Hash(call.Text)), ("user_id", call.Player), ("type", call.Get<string>("type")), ("body", call.Text), ("time", Milliseconds));
        if (Interlocked.Increment(ref reports) % ReportsBetweenClearings == 0)
            storage.Run("DELETE FROM events WHERE time < (SELECT time FROM events ORDER BY time DESC LIMIT 1 OFFSET @kept)", ("kept", KeptReports));
        return new(200);
    }
}
