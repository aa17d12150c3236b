using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// A canoe race that the player has joined. The player moves ahead with each won level, and the rivals as time passes. The race ends when
/// the player or three rivals have finished, and at <paramref name="End"/> at the latest.
/// </summary>
/// <param name="Goal">Levels to win.</param>
/// <param name="Crews">All crews in the race, beginning with the player's.</param>
sealed record JoinedRace(DateTime Start, DateTime End, int Goal, IReadOnlyList<CanoeRacer> Crews)
{
    public CanoeRacer You => Crews[0];

    IEnumerable<CanoeRacer> Rivals => Crews.Skip(1);

    public int ArrivedRivalCount => Rivals.Count(it => it.HasArrived);

    public CanoeState StateAt(DateTime now)
    {
        if (You.HasArrived)
            return CanoeState.Won;
        var isOver = now >= End || ArrivedRivalCount >= CanoeClash.PrizePlaces;
        return isOver ? CanoeState.Lost : CanoeState.Racing;
    }

    /// <summary>The player's place, from 0. Rivals with the same number of wins are behind the player.</summary>
    public int Place =>
        Crews.OrderBy(it => it.HasArrived ? it.rank : int.MaxValue).ThenByDescending(it => it.playerLevel).ToList().IndexOf(You);

    /// <summary>
    /// Moves the rivals to where they are at this time or, if the race has already ended, at its end. If several rivals have finished since
    /// the last call, they take their places in the order of the list.
    /// </summary>
    public void Advance(DateTime now)
    {
        if (You.HasArrived || ArrivedRivalCount >= CanoeClash.PrizePlaces)
            return;
        var moment = now < End ? now : End;
        var place = ArrivedRivalCount;
        foreach (var rival in Rivals.Where(it => !it.HasArrived))
        {
            var arrival = DateTimeHelper.ReadMoment(rival.endDate, DateTime.MaxValue);
            var wins = DateTimeHelper.CalculateProgress(Start, arrival, moment, Goal);
            rival.playerLevel = Math.Max(rival.playerLevel, wins);
            if (rival.playerLevel < Goal)
                continue;
            rival.rank = place;
            place++;
        }
    }

    public void CountWin()
    {
        You.playerLevel++;
        if (You.playerLevel >= Goal)
            You.rank = ArrivedRivalCount;
    }

    /// <summary>Returns the same race as if it had begun earlier by this much time.</summary>
    public JoinedRace ShiftEarlier(TimeSpan by)
    {
        foreach (var rival in Rivals)
            rival.endDate = DateTimeHelper.WriteMoment(DateTimeHelper.ReadMoment(rival.endDate, Start) - by);
        return this with { Start = Start - by };
    }
}
