using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>What the player can do in the daily race right now.</summary>
public enum RaceState
{
    /// <summary>There is no race to join, to follow or to wait for.</summary>
    None,

    /// <summary>The player can join today's race.</summary>
    Offered,
    Running,

    /// <summary>The race is over, and the player hasn't taken the result yet.</summary>
    Finished,

    /// <summary>The player has taken part in today's race, and the next one comes tomorrow.</summary>
    Waiting,
}

/// <param name="Number">0 for the player. The rivals are numbered from 1.</param>
/// <param name="Place">The racer's place in the race, from 1.</param>
public sealed record Racer(int Number, int Wins, int Place);

/// <summary>
/// The rules of the daily race, in which the player and the rivals try to win <see cref="Goal"/> levels. The race ends when the player or
/// the third rival reaches the goal, or when the time runs out.
/// </summary>
public static partial class Race
{
    public const int Goal = 15;

    /// <summary>Prizes that a chest has room for. Further ones in the settings are left out.</summary>
    const int MaxPrizes = 4;

    static EventManager? Events => EventManager.instance;

    static List<RaceStartingElement> Week =>
        Remote.GetRecord<RaceStartingElementListWrapper>("RaceStartData", it => it.IsValid).raceStartingElementList;

    static bool IsUnlocked => Remote.GetBool("Race", true) && LevelManager.CurrentLevel >= RemoteManager.instance!.RaceStartingLevel()
        && Week.Count == 7;

    public static RaceState State
    {
        get
        {
            if (!IsUnlocked)
                return RaceState.None;
            if (IsRunning)
                return RaceState.Running;
            if (IsJoined)
                return RaceState.Finished;
            if (JoinDate == Today)
                return DayOf(Today.AddDays(1)).dayOn ? RaceState.Waiting : RaceState.None;
            return DayOf(Today).dayOn ? RaceState.Offered : RaceState.None;
        }
    }

    public static TimeSpan MaxTimeLeft => End - Now;

    /// <summary>
    /// The time that is left until the race ends, which is shorter than <see cref="MaxTimeLeft"/> if the third rival arrives earlier.
    /// </summary>
    public static TimeSpan TimeLeft => ActualEnd - Now;

    /// <summary>The time that is left until the next day begins.</summary>
    public static TimeSpan WaitTimeLeft => Today.AddDays(1) - World.Current.Clock.Now;

    /// <summary>The player and the rivals, in the order of their numbers.</summary>
    public static IReadOnlyList<Racer> Racers
    {
        get
        {
            var moment = !IsRunning ? End
                : Now < ActualEnd ? Now
                : ActualEnd;
            var all = Enumerable.Range(0, Rivals.Count + 1).Select(racer => (Racer: racer, Wins: WinsOf(racer, moment))).ToList();
            var order = all.OrderByDescending(it => it.Wins).ThenBy(it => it.Wins == Goal ? FinishOf(it.Racer) : default)
                .ThenBy(it => it.Racer).Select(it => it.Racer).ToList();
            return [.. all.Select(it => new Racer(it.Racer, it.Wins, order.IndexOf(it.Racer) + 1))];

            static DateTime FinishOf(int racer) => racer == 0 ? End : ArrivalOf(racer);
        }
    }

    /// <summary>The player's place in the race, from 1.</summary>
    public static int Place => Racers[0].Place;

    /// <summary>
    /// The chests for the first places, which can differ from day to day. From the start of a race until the player takes its result, they
    /// are those of the day on which the race began.
    /// </summary>
    public static IReadOnlyList<AnimationElement> Chests
    {
        get
        {
            var day = DayOf(IsRunning || IsJoined ? JoinDate : Today);
            return [.. day.priceList.Select(PrizesOf)];
        }
    }

    static AnimationElement PrizesOf(BattleItemList chest) =>
        Rewards.Sum(chest.battleItemListFree.Take(MaxPrizes).Select(item => Rewards.FromPassItem(item.id, (int)item.count)));

    /// <summary>Minutes of endless lives that the player gets for joining today's race.</summary>
    public static int GiftMinutes => Math.Min(DayOf(Today).startHeartTime_minute, Rewards.MaxAmount);

    /// <summary>Whether the player has reached the goal early enough to win a chest.</summary>
    public static bool HasWon => Wins == Goal && Place <= Chests.Count;

    static DateTime ActualEnd
    {
        get
        {
            var third = Enumerable.Range(1, Rivals.Count).Select(ArrivalOf).Order().ElementAt(2);
            return third < End ? third : End;
        }
    }

    /// <summary>Ends the race if it's over.</summary>
    public static void Settle()
    {
        if (!IsUnlocked || !IsRunning)
            return;
        // If the stored start is in the future, the clock was wrong when the race began. The race then starts over now, but the player
        // keeps the wins.
        var ahead = Start - Now;
        if (ahead > TimeSpan.Zero)
            ShiftEarlier(ahead);
        if (Now >= ActualEnd)
            Finish(ActualEnd);
    }

    public static AnimationElement Join()
    {
        var day = DayOf(Today);
        Start = Now;
        End = Now.AddHours(day.raceTime_hours);
        var bands = Remote.GetRecord<RaceRivalListWrapper>("RaceRivalData").rivalData;
        foreach (var (rival, finish) in Rivals.ChooseFinishTimes(bands, LevelManager.CurrentLevel, Now).Index())
            Stored.SetMoment($"Rival_{rival}", finish);
        for (var racer = 0; racer <= Rivals.Count; racer++)
            Stored.SetInt(SeenKey(racer), 0);
        Wins = 0;
        IsRunning = true;
        IsJoined = true;
        var lives = new AnimationElement { heartTime = GiftMinutes };
        Rewards.Grant(lives, "Race");
        Events?.StartRace();
        return lives;
    }

    public static void OnLevelWon()
    {
        if (!IsUnlocked || !IsRunning || Now >= ActualEnd)
            return;
        Wins++;
        if (Wins == Goal)
            Finish(Now);
    }

    /// <summary>Takes the result of the race, and gives the prizes of the chest if the player has won one.</summary>
    public static AnimationElement Claim()
    {
        if (State != RaceState.Finished)
            return new();
        var prize = HasWon ? Chests[Place - 1] : new();
        IsJoined = false;
        Rewards.Grant(prize, "Race");
        return prize;
    }

    /// <summary>
    /// Returns the wins that a racer had when the player last saw the track, and notes that the player now sees the current ones.
    /// </summary>
    public static int MarkSeen(Racer racer)
    {
        var seen = Stored.GetInt(SeenKey(racer.Number));
        Stored.SetInt(SeenKey(racer.Number), racer.Wins);
        return Math.Clamp(seen, 0, racer.Wins);
    }

    static RaceStartingElement DayOf(DateTime date) => Week.ElementAtOrDefault((int)date.DayOfWeek) ?? new();

    static void Finish(DateTime moment)
    {
        End = moment;
        IsRunning = false;
        Events?.EndRace(Place - 1);
        if (!HasWon)
            return;
        MissionManager.AddMissionCount(MissionID.RaceClaimChest, 1);
        if (Place == 1)
            MissionManager.AddMissionCount(MissionID.RaceWin, 1);
    }

    static void ShiftEarlier(TimeSpan by)
    {
        (Start, End) = (Start - by, End - by);
        for (var rival = 0; rival < Rivals.Count; rival++)
        {
            var finish = Stored.GetMoment($"Rival_{rival}", DateTime.MinValue);
            if (finish > DateTime.MinValue)
                Stored.SetMoment($"Rival_{rival}", finish - by);
        }
    }
}
