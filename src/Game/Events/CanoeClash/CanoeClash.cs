using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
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
    const int NoPlace = -1;

    /// <summary>Minutes of unlimited lives for the first race of a round.</summary>
    public const int Gift = 30;

    static readonly TimeSpan lastDay = TimeSpan.FromHours(24);

    static EventManager? Events => EventManager.instance;

    static bool IsOn => Settings is { isActive: true } settings && LevelManager.CurrentLevel >= settings.startLevel;

    public static CanoeState State => !IsOn || Window is not { } window ? CanoeState.None
        : Joined is { } race ? race.StateAt(Now)
        : Stage < Stages && window.Holds(Now) ? CanoeState.Offered : CanoeState.None;

    /// <summary>Until the race or the chance to join one ends.</summary>
    public static TimeSpan Left => RoundEnd - Now;

    /// <summary>Levels to win in this stage.</summary>
    public static int Goal => Settings.levels[Math.Min(Stage, Stages - 1)];

    /// <summary>What this stage asks for.</summary>
    public static string Task => Stage switch
    {
        0 => $"Complete {Goal} levels first to advance.",
        1 => $"Complete {Goal} levels to advance.",
        _ => $"Complete {Goal} levels first to win it all.",
    };

    /// <summary>The player's place as it was last seen, from 1.</summary>
    public static int Place => Joined is { } race ? race.Place + 1 : 0;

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

    static EventWindow Week => EventWindow.Weekly(Now, Settings.startDay, Settings.startHour, Settings.eventHourDuration);

    /// <summary>The end of the round to which a race belongs, or would belong.</summary>
    static DateTime RoundEnd => Window is not { } window ? Now : Round == 0 ? window.End - lastDay : window.End;

    /// <summary>Ends a window that is over and begins the new one, unless the player has yet to see how a race has ended.</summary>
    public static void Settle()
    {
        if (!IsOn)
            return;
        if (IsJoined && Joined == null)
            Restore();
        if (Joined is { } race)
        {
            // It was joined ahead of now, so it has seen a wrong clock: it begins again with the wins it has.
            if (!race.You.HasArrived && race.Start > Now)
                MoveBack(race);
            Advance();
            return;
        }
        if (Window is { } last && !last.Holds(Now))
        {
            Window = null;
            Events?.CanoeClashEnd(LastPlace);
        }
        if (Window == null && Week is var week && week.Holds(Now))
        {
            (Window, LastPlace) = (week, NoPlace);
            BeginRound(0);
            Events?.CanoeClashStart();
        }
        if (Window != null && Round == 0 && Stage < Stages && Now >= RoundEnd)
            BeginRound(1);
    }

    /// <summary>Whether the player is to be invited at this visit to the menu. One that is only made anew is no other visit.</summary>
    public static bool CountVisit()
    {
        if (!MainAnimation.IsFirst("CanoeClash"))
            return false;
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
        var bands = Remote.GetRecord<CanoeClashRivals>("CanoeClashRivalData", it => it.MakesSense).Of(Stage);
        var faces = Portrait.Shuffled(World.Current.Random);
        Joined = new(Now, RoundEnd, Goal,
        [
            new() { isPlayer = true },
            .. Rivals.Finishes(bands, LevelManager.CurrentLevel, Now).Select((finish, i) =>
                new CanoeRacer { playerAvatarId = faces[i], playerName = Portrait.Of(faces[i]).Name, endDate = DateTimeHelper.WriteMoment(finish) }),
        ]);
        if (HasGift)
            Rewards.Grant(new() { heartTime = Gift }, "CanoeClash");
        HasGift = false;
        Events?.CanoeStageJoin(Stage, Round);
    }

    /// <summary>Counts at once, against the rivals as they stand at this moment.</summary>
    public static void Won()
    {
        if (State != CanoeState.Racing)
            return;
        Change(race =>
        {
            race.Advance(Now);
            if (race.StateAt(Now) == CanoeState.Racing)
                race.Win();
        });
    }

    /// <summary>Lets the rivals paddle on until now.</summary>
    /// <returns>All crews, the player's first.</returns>
    public static IReadOnlyList<CanoeRacer> Advance() => Change(race => race.Advance(Now))?.Crews ?? [];

    /// <summary>From now on the crews are seen with the wins they have.</summary>
    public static void Seen() => Change(race =>
    {
        foreach (var crew in race.Crews)
            crew.lastLevel = crew.playerLevel;
    });

    /// <summary>Takes the chest that the player has won, and ends the race.</summary>
    public static AnimationElement Claim()
    {
        if (State != CanoeState.Won || Joined is not { You.rank: var place })
            return new();
        var prize = Chests.ElementAtOrDefault(place) ?? new();
        Rewards.Grant(prize, "CanoeClash");
        MissionManager.AddMissionCount(MissionID.RaceClaimChest, 1);
        if (place == 0)
        {
            MissionManager.AddMissionCount(MissionID.RaceWin, 1);
            Events?.CanoeClashStage(0, Stage, Round);
        }
        else
            Events?.CanoeClashStageFail(place, Stage, Round);
        Events?.CanoeClashChestClaimed(place, Stage, Round);
        End(place);
        return prize;
    }

    /// <summary>Ends a lost race, which the player has seen.</summary>
    public static void Leave()
    {
        if (State != CanoeState.Lost)
            return;
        Events?.CanoeClashStageFail(NoPlace, Stage, Round);
        End(NoPlace);
    }

    /// <summary>Ends everything without a result and opens the present window at one of its stages.</summary>
    public static void BeginAnew(int stage)
    {
        End(NoPlace);
        Window = null;
        Settle();
        Stage = stage;
    }

    /// <summary>Takes a rival a level ahead, from 1 to <see cref="Rivals.Count"/>.</summary>
    public static void Push(int rival)
    {
        if (State != CanoeState.Racing)
            return;
        Change(race =>
        {
            if (rival < 1 || rival >= race.Crews.Count || race.Crews[rival].HasArrived)
                return;
            race.Crews[rival].playerLevel++;
            race.Advance(Now);
        });
    }

    static void BeginRound(int round) => (Round, Stage, HasGift, Visits) = (round, 0, true, Settings.joinReminderLevel);

    static void End(int place)
    {
        if (place == 0)
            Stage++;
        (Joined, LastPlace) = (null, place);
    }

    static void MoveBack(JoinedRace race)
    {
        Window = Week;
        Round = Now >= Week.End - lastDay ? 1 : 0;
        Joined = race.Earlier(race.Start - Now);
    }

    /// <summary>The player's progress has come without the race. If the files don't have it either, another one can be joined.</summary>
    static void Restore()
    {
        if (CanoeFiles.LoadRacers() is { Count: > Rivals.Count } crews && CanoeFiles.LoadState() is { joined: true } state)
        {
            (Stage, Round) = (state.stageLevel, state.day);
            Joined = new(DateTimeHelper.ReadMoment(state.joinDate, Now), RoundEnd, Goal, crews);
        }
        else
            End(NoPlace);
    }
}
