using CoachHop.Game.Economy;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>One run of a contest. The same contest comes again under another number of its schedule.</summary>
/// <param name="start_date">In seconds of the services' clock, like the end.</param>
public sealed record ContestRun(int id, int schedule_id, long start_date, long end_date, ContestStage state)
{
    [JsonIgnore] public DateTime Start => DateTime.UnixEpoch.AddSeconds(start_date);
    [JsonIgnore] public DateTime End => DateTime.UnixEpoch.AddSeconds(end_date);

    /// <summary>Which contest and which of its runs.</summary>
    [JsonIgnore] public string Name => $"{id}-{schedule_id}";
}

public enum ContestStage { Pending, Running, Completed }

/// <summary>What reports say of a run besides its end.</summary>
/// <param name="hours">That were left when the player joined.</param>
/// <param name="wins">Levels won in it, where its points don't say that.</param>
public sealed record ContestCourse(float hours, int wins = 0);

/// <summary>A run that is over, and what it has brought the player. It waits until he has taken it.</summary>
public sealed class ContestEnd
{
    public ContestRun run = new(0, 0, 0, 0, ContestStage.Completed);

    /// <summary>From 1; 0 for whoever isn't on the board.</summary>
    public int place;

    public int points;

    /// <summary>Nothing, for most places.</summary>
    public AnimationElement prize = new();

    /// <summary>None where an older game has stored this, or the progress was lost meanwhile.</summary>
    public ContestCourse? course;

    [JsonIgnore] public bool HasPrize => Rewards.Any(prize);
}
