using CoachHop.Game.Economy;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>One run of a contest. `id` is the number of the contest, and `schedule_id` the number of the run.</summary>
/// <param name="start_date">When the run begins, in seconds since 1970 by the services' clock.</param>
/// <param name="end_date">When the run ends, in seconds since 1970 by the services' clock.</param>
public sealed record ContestRun(int id, int schedule_id, long start_date, long end_date, ContestStage state)
{
    [JsonIgnore] public DateTime Start => DateTime.UnixEpoch.AddSeconds(start_date);
    [JsonIgnore] public DateTime End => DateTime.UnixEpoch.AddSeconds(end_date);

    /// <summary>Identifies the run among those of all contests.</summary>
    [JsonIgnore] public string Name => $"{id}-{schedule_id}";
}

public enum ContestStage { Pending, Running, Completed }

/// <summary>Further details about a run, for the report about the player's result.</summary>
/// <param name="hours">Hours until the end of the run when the player joined it.</param>
/// <param name="wins">
/// Number of levels that the player won in the run. It's 0 in the weekly contest, where the points already say the same.
/// </param>
public sealed record ContestRunDetails(float hours, int wins = 0);

/// <summary>The player's result in a run that is over. It's kept until the services have confirmed the claim.</summary>
public sealed class ContestResult
{
    public ContestRun run = new(0, 0, 0, 0, ContestStage.Completed);

    /// <summary>The player's place, from 1; 0 if the player isn't on the leaderboard.</summary>
    public int place;

    public int points;

    /// <summary>The prize. It's empty for most places.</summary>
    public AnimationElement prize = new();

    /// <summary>
    /// Details for reports. Null if the contest has none, or if they were lost, for example together with the player's progress.
    /// </summary>
    public ContestRunDetails? course;

    [JsonIgnore] public bool HasPrize => Rewards.Any(prize);
}
