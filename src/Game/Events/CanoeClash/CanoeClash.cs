using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;

namespace CoachHop.Game.Events;

/// <summary>What the canoe clash has for the player right now.</summary>
public enum CanoeState
{
    /// <summary>Nothing at this time or for this player.</summary>
    None,

    /// <summary>A race can be joined.</summary>
    Offered,
    Racing,

    /// <summary>The player has arrived among the first three, and a chest waits.</summary>
    Won,

    /// <summary>Three rivals were faster, or the time is up.</summary>
    Lost,
}

/// <summary>
/// A weekly race of canoes in three stages, each to a number of won levels. Only the winner of a stage moves up to the next one. A race
/// ends at the latest when the last day of the event begins; that day has races of its own, from the first stage on.
/// </summary>
public static partial class CanoeClash
{
    public const int Stages = 3;

    /// <summary>Those who get a chest.</summary>
    public const int Places = 3;

    /// <summary>The place of those who get none.</summary>
    const int Lost = -1;

    /// <summary>Minutes of unlimited lives for the first race of a round.</summary>
    public const int Gift = 30;

    static readonly TimeSpan lastDay = TimeSpan.FromHours(24);

    static EventManager? Events => EventManager.instance;

    static bool IsOn => Settings is { isActive: true } settings && LevelManager.CurrentLevel >= settings.startLevel;

    public static CanoeState State
    {
        get
        {
            if (!IsOn || !IsOpen)
                return CanoeState.None;
            if (!IsJoined)
                return Stage < Stages && Window.Holds(Now) ? CanoeState.Offered : CanoeState.None;
            return HasFinished ? CanoeState.Won : IsOver(Racers) ? CanoeState.Lost : CanoeState.Racing;
        }
    }

    /// <summary>Until the race or the chance to join one ends.</summary>
    public static TimeSpan Left => RoundEnd - Now;

    /// <summary>Levels to win in this stage.</summary>
    public static int Goal => Settings.levels[Math.Min(Stage, Stages - 1)];

    /// <summary>What this stage asks for.</summary>
    public static string Task => (Stage switch
    {
        0 => "Complete {0} levels first to advance.",
        1 => "Complete {0} levels to advance.",
        _ => "Complete {0} levels first to win it all.",
    }).Replace("{0}", $"{Goal}");

    /// <summary>The player's place as it was last seen, from 1.</summary>
    public static int Place => Racers is { Count: > 0 } racers ? PlaceOf(racers, racers[0]) + 1 : 0;

    /// <summary>What the first three of this stage get.</summary>
    public static IReadOnlyList<AnimationElement> Chests
    {
        get
        {
            var chests = PipeEvent.Record<CanoeClashChests>("CanoeClashRewards", "CanoeClashRewards_FlowControl", it => it.MakesSense);
            var stage = chests.rewardsList.ElementAtOrDefault(Math.Min(Stage, Stages - 1)) ?? new();
            return [.. stage.eventRewards.Take(Places).Select(it => Rewards.Sum(it.rewards))];
        }
    }

    /// <summary>The end of the round to which a race belongs, or would belong.</summary>
    static DateTime RoundEnd => IsLastDay ? Window.End : Window.End - lastDay;

    /// <summary>Ends a window that is over and begins the new one, unless the player has yet to see how a race has ended.</summary>
    public static void Settle()
    {
        if (!IsOn)
            return;
        if (IsJoined && Racers.Count == 0)
            Restore();
        if (IsJoined)
        {
            // It was joined ahead of now, so it has seen a wrong clock: it begins again with the wins it has.
            if (!HasFinished && Joined - Now is { Ticks: > 0 } ahead)
                MoveBack(ahead);
            Advance();
            return;
        }
        if (IsOpen && !Window.Holds(Now))
        {
            IsOpen = false;
            Events?.CanoeClashEnd(LastPlace);
        }
        if (!IsOpen && Week is var week && week.Holds(Now))
        {
            IsOpen = true;
            Window = week;
            IsLastDay = false;
            LastPlace = Lost;
            BeginRound();
            Events?.CanoeClashStart();
        }
        if (IsOpen && !IsLastDay && Stage < Stages && Now >= RoundEnd)
        {
            IsLastDay = true;
            BeginRound();
        }
    }

    /// <summary>Whether the player is to be invited at this visit to the menu.</summary>
    public static bool CountVisit()
    {
        if (Visits >= Settings.joinReminderLevel)
            return true;
        Visits++;
        return false;
    }

    /// <summary>The player has seen the invitation.</summary>
    public static void Invited() => Visits = 0;

    /// <summary>Begins a race, unless the time for it has run out meanwhile.</summary>
    public static void Join()
    {
        Settle();
        if (State != CanoeState.Offered)
            return;
        (IsJoined, Joined, HasFinished) = (true, Now, false);
        var bands = Remote.GetRecord<CanoeClashRivals>("CanoeClashRivalData", it => it.MakesSense).Of(Stage);
        var faces = Portrait.Shuffled(World.Current.Random);
        Racers =
        [
            new() { isPlayer = true },
            .. Rivals.Finishes(bands, LevelManager.CurrentLevel, Now).Select((finish, i) =>
                new CanoeRacer { playerAvatarId = faces[i], playerName = Portrait.Of(faces[i]).Name, endDate = DateTimeHelper.WriteMoment(finish) }),
        ];
        if (HasGift)
            Rewards.Grant(new() { heartTime = Gift }, "CanoeClash");
        HasGift = false;
        Events?.CanoeStageJoin(Stage, IsLastDay ? 1 : 0);
    }

    /// <summary>Counts at once, against the rivals as they stand at this moment.</summary>
    public static void Won()
    {
        if (!IsOn || !IsJoined || HasFinished || Racers.Count == 0)
            return;
        var racers = Advance();
        if (IsOver(racers))
            return;
        var you = racers[0];
        you.playerLevel++;
        if (you.playerLevel >= Goal)
        {
            you.rank = racers.Count(it => it.HasArrived);
            HasFinished = true;
        }
        Racers = racers;
    }

    /// <summary>
    /// Lets the rivals paddle on until now, or until the race has ended. Those who arrive between two looks take their places in the order of
    /// the list.
    /// </summary>
    /// <returns>All crews, the player's first.</returns>
    public static IReadOnlyList<CanoeRacer> Advance()
    {
        var racers = Racers;
        if (!IsJoined || HasFinished || racers.Skip(1).Count(it => it.HasArrived) >= Places)
            return racers;
        var (moment, place) = (Now < RoundEnd ? Now : RoundEnd, racers.Count(it => it.HasArrived));
        foreach (var rival in racers.Skip(1).Where(it => !it.HasArrived))
        {
            var steps = DateTimeHelper.CalculateProgress(Joined, DateTimeHelper.ReadMoment(rival.endDate, DateTime.MaxValue), moment, Goal);
            rival.playerLevel = Math.Max(rival.playerLevel, steps);
            if (rival.playerLevel >= Goal)
                rival.rank = place++;
        }
        return Racers = racers;
    }

    /// <summary>The place of a crew, from 0. Among equals the player is ahead.</summary>
    public static int PlaceOf(IReadOnlyList<CanoeRacer> racers, CanoeRacer racer) => racers
        .OrderBy(it => it.HasArrived ? it.rank : int.MaxValue).ThenByDescending(it => it.playerLevel).ToList().IndexOf(racer);

    /// <summary>From now on the crews are seen with the wins they have.</summary>
    public static void Seen()
    {
        var racers = Racers;
        foreach (var racer in racers)
            racer.lastLevel = racer.playerLevel;
        Racers = racers;
    }

    /// <summary>Takes the chest that the player has won, and ends the race.</summary>
    public static AnimationElement Claim()
    {
        if (State != CanoeState.Won)
            return new();
        var (place, day) = (Racers[0].rank, IsLastDay ? 1 : 0);
        var prize = Chests.ElementAtOrDefault(place) ?? new();
        Rewards.Grant(prize, "CanoeClash");
        MissionManager.AddMissionCount(MissionID.RaceClaimChest, 1);
        if (place == 0)
        {
            MissionManager.AddMissionCount(MissionID.RaceWin, 1);
            Events?.CanoeClashStage(0, Stage, day);
        }
        else
            Events?.CanoeClashStageFail(place, Stage, day);
        Events?.CanoeClashChestClaimed(place, Stage, day);
        End(place);
        return prize;
    }

    /// <summary>Ends a lost race, which the player has seen.</summary>
    public static void Leave()
    {
        if (State != CanoeState.Lost)
            return;
        Events?.CanoeClashStageFail(Lost, Stage, IsLastDay ? 1 : 0);
        End(Lost);
    }

    /// <summary>Ends everything without a result and opens the present window at one of its stages.</summary>
    public static void BeginAnew(int stage)
    {
        End(Lost);
        IsOpen = false;
        Settle();
        Stage = stage;
    }

    /// <summary>Takes a rival a level ahead, from 1 to <see cref="Rivals.Count"/>.</summary>
    public static void Push(int rival)
    {
        if (State != CanoeState.Racing || rival < 1 || Racers is not { } racers || rival >= racers.Count || racers[rival].HasArrived)
            return;
        racers[rival].playerLevel++;
        Racers = racers;
        Advance();
    }

    static EventWindow Week => Settings is var it ? EventWindow.Weekly(Now, it.startDay, it.startHour, it.eventHourDuration) : default;

    static bool IsOver(IReadOnlyList<CanoeRacer> racers) =>
        Now >= RoundEnd || racers.Skip(1).Count(it => it.HasArrived) >= Places;

    static void BeginRound() => (Stage, HasGift, Visits) = (0, true, Settings.joinReminderLevel);

    static void End(int place)
    {
        if (place == 0)
            Stage++;
        (IsJoined, HasFinished, LastPlace) = (false, false, place);
        Stored.Delete("CanoeClashRacers");
        CanoeFiles.Delete();
    }

    static void MoveBack(TimeSpan by)
    {
        (Joined, Window) = (Joined - by, Week);
        IsLastDay = Now >= Window.End - lastDay;
        var racers = Racers;
        foreach (var rival in racers.Skip(1))
            rival.endDate = DateTimeHelper.WriteMoment(DateTimeHelper.ReadMoment(rival.endDate, Now + by) - by);
        Racers = racers;
    }

    /// <summary>The player's progress has come without the race. If the files don't have it either, another one can be joined.</summary>
    static void Restore()
    {
        if (CanoeFiles.LoadRacers() is { Count: > Rivals.Count } racers && CanoeFiles.LoadState() is { joined: true } state)
        {
            (Stage, HasFinished, IsLastDay, Joined) = (state.stageLevel, state.playerFinished, state.day == 1, DateTimeHelper.ReadMoment(state.joinDate, Now));
            Racers = racers;
        }
        else
            End(Lost);
    }
}
