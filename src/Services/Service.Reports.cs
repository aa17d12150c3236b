namespace CoachHop.Services;

public sealed partial class Service
{
    /// <summary>How many reports stay: the newest ones, for some weeks of ordinary play. Each takes 4 KB.</summary>
    const int KeptReports = 1000;

    const int ReportsBetweenClearings = 500;

    int reports;

    Answer Report(Call call) => Report(call, type: null);

    /// <summary>Keeps what the game tells of the player. One that comes twice, because its answer was lost, is the same text and stays one.</summary>
    /// <param name="type">What it is about, if it doesn't say so itself.</param>
    Answer Report(Call call, string? type)
    {
        type ??= call.Get<string>("type");
        storage.InTransaction(() => storage.Run(
            """
            INSERT INTO events (id, user_id, type, body, time) VALUES (@id, @user_id, @type, @body, @time) ON CONFLICT (id) DO NOTHING
            """, ("id", Hash(call.Text)), ("user_id", call.Player), ("type", type), ("body", call.Text), ("time", Milliseconds)) > 0
            && type == "level_completed" && CountWin(call));
        // Most runs end long before there are so many, so the first one clears as well.
        if (Interlocked.Increment(ref reports) % ReportsBetweenClearings == 1)
            storage.Run("DELETE FROM events WHERE time < (SELECT time FROM events ORDER BY time DESC LIMIT 1 OFFSET @kept)", ("kept", KeptReports));
        return new(200);
    }
}
