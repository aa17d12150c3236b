using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// A race that the player has joined. The player comes ahead with each won level, the rivals by the clock alone. It ends when the player or
/// three rivals have arrived, at the latest at its <paramref name="End"/>.
/// </summary>
/// <param name="Goal">Levels to win.</param>
/// <param name="Crews">The player's first.</param>
sealed record JoinedRace(DateTime Start, DateTime End, int Goal, IReadOnlyList<CanoeRacer> Crews)
{
    public CanoeRacer You => Crews[0];

    IEnumerable<CanoeRacer> Rivals => Crews.Skip(1);

    public int RivalsArrived => Rivals.Count(it => it.HasArrived);

    public CanoeState StateAt(DateTime now) =>
        You.HasArrived ? CanoeState.Won : now >= End || RivalsArrived >= CanoeClash.Places ? CanoeState.Lost : CanoeState.Racing;

    /// <summary>The place of the player, from 0. Among equals the player is ahead.</summary>
    public int Place => Crews.OrderBy(it => it.HasArrived ? it.rank : int.MaxValue).ThenByDescending(it => it.playerLevel).ToList().IndexOf(You);

    /// <summary>
    /// Lets the rivals paddle on until now, or until the race has ended. Those who arrive between two looks take their places in the order of
    /// the list.
    /// </summary>
    public void Advance(DateTime now)
    {
        if (You.HasArrived || RivalsArrived >= CanoeClash.Places)
            return;
        var place = RivalsArrived;
        foreach (var rival in Rivals.Where(it => !it.HasArrived))
        {
            var arrival = DateTimeHelper.ReadMoment(rival.endDate, DateTime.MaxValue);
            rival.playerLevel = Math.Max(rival.playerLevel, DateTimeHelper.CalculateProgress(Start, arrival, now < End ? now : End, Goal));
            if (rival.playerLevel >= Goal)
                rival.rank = place++;
        }
    }

    /// <summary>The player has won a level.</summary>
    public void Win()
    {
        You.playerLevel++;
        if (You.playerLevel >= Goal)
            You.rank = RivalsArrived;
    }

    /// <summary>The same race, so much earlier.</summary>
    public JoinedRace Earlier(TimeSpan by)
    {
        foreach (var rival in Rivals)
            rival.endDate = DateTimeHelper.WriteMoment(DateTimeHelper.ReadMoment(rival.endDate, Start) - by);
        return this with { Start = Start - by };
    }
}
