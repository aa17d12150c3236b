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
        owed = new(() => key + "_Owed", async parts =>
            await tell(parts[0].count, parts[0].time) is { IsSuccess: false, IsRefused: false } ? null : () => { });
    }

    static Preferences Stored => World.Current.Preferences;

    public void Add() => Stored.Increment(key);

    public Task<bool> Report()
    {
        if (Stored.GetInt(key) is > 0 and var wins && owed.All.Count == 0)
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
