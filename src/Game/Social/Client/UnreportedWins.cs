using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>
/// Won levels that the services or the friends' server haven't counted yet. One report contains all wins since the previous one, and a
/// timestamp. If a report has to be sent again, its timestamp stays the same, so that the wins aren't counted twice.
/// </summary>
public sealed class UnreportedWins
{
    readonly string key;
    readonly Outbox<Part> owed;

    /// <param name="tell">
    /// Sends a report. The parameters are the number of wins and their timestamp, which becomes the `request_id` of the report.
    /// </param>
    public UnreportedWins(string key, Func<int, long, Task<Answer<object>>> tell)
    {
        this.key = key;
        owed = new(() => key + "_Owed", Send);

        async Task<Action?> Send(IReadOnlyList<Part> parts)
        {
            var answer = await tell(parts[0].count, parts[0].time);
            return answer.IsSuccess || answer.IsRefused ? () => { } : null;
        }
    }

    static Preferences Stored => World.Current.Preferences;

    public void Add() => Stored.Increment(key);

    public Task<bool> Report()
    {
        var wins = Stored.GetInt(key);
        if (wins > 0 && owed.All.Count == 0)
        {
            owed.Add(new(Utils.Timestamp(), wins));
            Stored.SetInt(key, 0);
        }
        return owed.Send();
    }

    public void Forget()
    {
        Stored.Delete(key);
        owed.Forget();
    }

    sealed record Part(long time, int count);
}
