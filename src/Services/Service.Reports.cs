namespace CoachHop.Services;

public sealed partial class Service
{
    /// <summary>Number of reports from the game that are kept when older ones are deleted. On average, each takes 2 to 3 KB.</summary>
    const int KeptReports = 1000;

    const int ReportsBetweenClearings = 500;

    int reports;

    Answer Report(Call call) => Report(call, type: null);

    /// <summary>
    /// Stores a report from the game. If it is sent again because the answer was lost, its text is the same, and it isn't stored twice.
    /// </summary>
    /// <param name="type">The type of the report. Null if the report itself contains its type.</param>
    Answer Report(Call call, string? type)
    {
        type ??= call.Get<string>("type");
        storage.InTransaction(() =>
        {
            var added = storage.Run(
                """
                INSERT INTO events (id, user_id, type, body, time) VALUES (@id, @user_id, @type, @body, @time) ON CONFLICT (id) DO NOTHING
                """, ("id", Hash(call.Text)), ("user_id", call.Player), ("type", type), ("body", call.Text), ("time", UnixMilliseconds));
            var isNew = added > 0;
            if (isNew && type == "level_completed")
                CountWin(call);
            return isNew;
        });
        // Old reports are also deleted after the first report since the program started, because the program often ends before there are
        // `ReportsBetweenClearings`.
        var reportCount = Interlocked.Increment(ref reports);
        if (reportCount % ReportsBetweenClearings == 1)
            storage.Run("DELETE FROM events WHERE time < (SELECT time FROM events ORDER BY time DESC LIMIT 1 OFFSET @kept)", ("kept", KeptReports));
        return new(200);
    }
}
