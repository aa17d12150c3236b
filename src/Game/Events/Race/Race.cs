using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>What the race has for the player right now.</summary>
public enum RaceState
{
    /// <summary>Nothing, today or for this player.</summary>
    None,

    /// <summary>It can be joined.</summary>
    Offered,
    Running,

    /// <summary>It's over, and the player hasn't taken the result yet.</summary>
    Finished,

    /// <summary>The next one comes tomorrow.</summary>
    Waiting,
}

/// <param name="Number">0 is the player, then come the rivals.</param>
/// <param name="Place">From 1.</param>
public sealed record Racer(int Number, int Wins, int Place);

/// <summary>
/// A race to a number of won levels, once a day. It ends with the player's arrival, with that of a third rival, or when the time runs out.
/// </summary>
public static partial class Race
{
    public const int Goal = 15;

    /// <summary>Prizes that a chest has room for.</summary>
    const int Most = 4;

    static EventManager? Events => EventManager.instance;

    static List<RaceStartingElement> Week =>
        Remote.GetRecord<RaceStartingElementListWrapper>("RaceStartData", it => it.MakesSense).raceStartingElementList;

    static bool IsOn => Remote.GetBool("Race", true) && LevelManager.CurrentLevel >= RemoteManager.instance!.RaceStartingLevel()
        && Week.Count == 7;

    public static RaceState State
    {
        get
        {
            if (!IsOn)
                return RaceState.None;
            if (IsRunning)
                return RaceState.Running;
            if (IsOpen)
                return RaceState.Finished;
            if (Joined == Today)
                return DayOf(Today.AddDays(1)).dayOn ? RaceState.Waiting : RaceState.None;
            return DayOf(Today).dayOn ? RaceState.Offered : RaceState.None;
        }
    }

    /// <summary>Until the time runs out.</summary>
    public static TimeSpan Left => End - Now;

    /// <summary>Until it is over, which the third rival can bring about earlier.</summary>
    public static TimeSpan ToEnd => IsOver - Now;

    /// <summary>Until the next day.</summary>
    public static TimeSpan Pause => Today.AddDays(1) - World.Current.Clock.Now;

    /// <summary>The player and the rivals, by their numbers.</summary>
    public static IReadOnlyList<Racer> Racers
    {
        get
        {
            var moment = IsRunning && Now < IsOver ? Now : IsRunning ? IsOver : End;
            var all = Enumerable.Range(0, Rivals.Count + 1).Select(racer => (Racer: racer, Wins: WinsOf(racer, moment))).ToList();
            var order = all.OrderByDescending(it => it.Wins)
                .ThenBy(it => it.Wins < Goal ? default : it.Racer == 0 ? End : ArrivalOf(it.Racer))
                .ThenBy(it => it.Racer).Select(it => it.Racer).ToList();
            return [.. all.Select(it => new Racer(it.Racer, it.Wins, order.IndexOf(it.Racer) + 1))];
        }
    }

    /// <summary>The player's own place.</summary>
    public static int Place => Racers[0].Place;

    /// <summary>The chests of the race: those of the day on which it was joined.</summary>
    public static IReadOnlyList<AnimationElement> Chests =>
        [.. DayOf(IsRunning || IsOpen ? Joined : Today).priceList.Select(chest =>
            Rewards.Sum(chest.battleItemListFree.Take(Most).Select(item => Rewards.OfPass(item.id, (int)item.count))))];

    /// <summary>Minutes of endless lives for joining today.</summary>
    public static int Gift => Math.Min(DayOf(Today).startHeartTime_minute, Rewards.Most);

    /// <summary>The player has a chest to open.</summary>
    public static bool HasWon => Wins == Goal && Place <= Chests.Count;

    static DateTime IsOver
    {
        get
        {
            var third = Enumerable.Range(1, Rivals.Count).Select(ArrivalOf).Order().ElementAt(2);
            return third < End ? third : End;
        }
    }

    /// <summary>Ends a race that is over.</summary>
    public static void Settle()
    {
        if (!IsOn || !IsRunning)
            return;
        // It began ahead of now, so it has seen a wrong clock: it begins again with the wins it has.
        if (Start - Now is { Ticks: > 0 } ahead)
            MoveBack(ahead);
        if (Now >= IsOver)
            Finish(IsOver);
    }

    public static AnimationElement Join()
    {
        var day = DayOf(Today);
        Start = Now;
        End = Now.AddHours(day.raceTime_hours);
        var bands = Remote.GetRecord<RaceRivalListWrapper>("RaceRivalData").rivalData;
        foreach (var (rival, finish) in Rivals.Finishes(bands, LevelManager.CurrentLevel, Now).Index())
            Stored.SetMoment($"Rival_{rival}", finish);
        for (var racer = 0; racer <= Rivals.Count; racer++)
            Stored.SetInt(SeenKey(racer), 0);
        (Wins, IsRunning, IsOpen) = (0, true, true);
        var lives = new AnimationElement { heartTime = Gift };
        Rewards.Grant(lives, "Race");
        Events?.StartRace();
        return lives;
    }

    public static void Won()
    {
        if (!IsOn || !IsRunning || Now >= IsOver)
            return;
        Wins++;
        if (Wins == Goal)
            Finish(Now);
    }

    /// <summary>Takes the result, and with it what lies in the chest that was won.</summary>
    public static AnimationElement Claim()
    {
        if (State != RaceState.Finished)
            return new();
        var prize = HasWon ? Chests[Place - 1] : new();
        IsOpen = false;
        Rewards.Grant(prize, "Race");
        return prize;
    }

    /// <summary>Wins with which the player has last seen a racer. From now on it's seen with those it has.</summary>
    public static int MarkSeen(Racer racer)
    {
        var seen = Stored.GetInt(SeenKey(racer.Number));
        Stored.SetInt(SeenKey(racer.Number), racer.Wins);
        return Math.Clamp(seen, 0, racer.Wins);
    }

    static RaceStartingElement DayOf(DateTime date) => Week.ElementAtOrDefault((int)date.DayOfWeek) ?? new();

    static void Finish(DateTime moment)
    {
        (End, IsRunning) = (moment, false);
        Events?.EndRace(Place - 1);
        if (HasWon)
            MissionManager.AddMissionCount(MissionID.RaceClaimChest, 1);
        if (HasWon && Place == 1)
            MissionManager.AddMissionCount(MissionID.RaceWin, 1);
    }

    static void MoveBack(TimeSpan by)
    {
        (Start, End) = (Start - by, End - by);
        for (var rival = 0; rival < Rivals.Count; rival++)
            if (Stored.GetMoment($"Rival_{rival}", DateTime.MinValue) is { Ticks: > 0 } finish)
                Stored.SetMoment($"Rival_{rival}", finish - by);
    }
}
