using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;

namespace CoachHop.Game.Events;

/// <summary>Whether the player can join a canoe race, is in one, or has finished one.</summary>
public enum CanoeState
{
    /// <summary>No race can be joined: the event isn't running, the player's level is too low, or all stages are won.</summary>
    None,

    /// <summary>A race can be joined.</summary>
    Offered,
    Racing,

    /// <summary>The player has arrived among the first three and can claim a chest.</summary>
    Won,

    /// <summary>The player has lost the race: three rivals were faster, or the time is up.</summary>
    Lost,
}

/// <summary>
/// The rules of the canoe clash, a weekly event with three stages. In each stage, the player and four rivals race to win a number of
/// levels, and only the winner moves up to the next stage. When the last day of the event begins, the current race ends. A new round then
/// begins with the first stage, unless the player has already won all stages.
/// </summary>
public static partial class CanoeClash
{
    public const int StageCount = 3, PrizePlaces = 3;

    /// <summary>The place of a player who has won no chest.</summary>
    const int NoPlace = -1;

    /// <summary>Minutes of unlimited lives that the player gets with the first canoe race of a round.</summary>
    public const int GiftMinutes = 30;

    static readonly TimeSpan lastDay = TimeSpan.FromHours(24);

    static EventManager? Events => EventManager.instance;

    static bool IsUnlocked => Settings is { isActive: true } settings && LevelManager.CurrentLevel >= settings.startLevel;

    public static CanoeState State
    {
        get
        {
            if (!IsUnlocked || Window is not { } window)
                return CanoeState.None;
            if (CurrentRace is { } race)
                return race.StateAt(Now);
            return Stage < StageCount && window.Contains(Now) ? CanoeState.Offered : CanoeState.None;
        }
    }

    /// <summary>Time left to finish the current canoe race or, if there is none, to join one.</summary>
    public static TimeSpan TimeLeft => RoundEnd - Now;

    /// <summary>Levels that the player has to win in the race of this stage.</summary>
    public static int Goal => Settings.levels[Math.Min(Stage, StageCount - 1)];

    public static string TaskText => Stage switch
    {
        0 => $"Complete {Goal} levels first to advance.",
        1 => $"Complete {Goal} levels to advance.",
        _ => $"Complete {Goal} levels first to win it all.",
    };

    /// <summary>
    /// The player's place in the canoe race when it was last updated. 1 is the first place, and 0 means that there is no race.
    /// </summary>
    public static int Place => CurrentRace is { } race ? race.Place + 1 : 0;

    /// <summary>The contents of the chests for the first three places of this stage.</summary>
    public static IReadOnlyList<AnimationElement> Chests
    {
        get
        {
            var chests = PipeEvent.GetSettings<CanoeClashChests>("CanoeClashRewards", "CanoeClashRewards_FlowControl", it => it.IsValid);
            var stage = chests.rewardsList.ElementAtOrDefault(Math.Min(Stage, StageCount - 1)) ?? new();
            return [.. stage.eventRewards.Take(PrizePlaces).Select(it => Rewards.Sum(it.rewards))];
        }
    }

    static EventWindow Week => EventWindow.Weekly(Now, Settings.startDay, Settings.startHour, Settings.eventHourDuration);

    /// <summary>When the current round ends, and with it any canoe race. The current time if the event isn't running.</summary>
    static DateTime RoundEnd => Window is not { } window ? Now
        : Round == 0 ? window.End - lastDay
        : window.End;

    /// <summary>
    /// Begins and ends the canoe clash event and its rounds when it is time. While the player is in a race or hasn't taken its result, this
    /// waits, and only the rivals move on.
    /// </summary>
    public static void Settle()
    {
        if (!IsUnlocked)
            return;
        if (IsJoined && CurrentRace == null)
            Restore();
        if (CurrentRace is { } race)
        {
            // If the race began later than now, the clock was ahead when the player joined. The race is moved back to begin now, and all
            // wins stay.
            if (!race.You.HasArrived && race.Start > Now)
                ShiftToNow(race);
            Advance();
            return;
        }
        if (Window is { } last && !last.Contains(Now))
        {
            Window = null;
            Events?.CanoeClashEnd(LastPlace);
        }
        if (Window == null)
            BeginIfDue();
        if (Window != null && Round == 0 && Stage < StageCount && Now >= RoundEnd)
            BeginRound(1);
    }

    static void BeginIfDue()
    {
        var week = Week;
        if (!week.Contains(Now))
            return;
        Window = week;
        LastPlace = NoPlace;
        BeginRound(0);
        Events?.CanoeClashStart();
    }

    /// <summary>
    /// Counts a visit to the menu, and returns whether to invite the player to a canoe race now. Rebuilding the menu doesn't count as a
    /// visit.
    /// </summary>
    public static bool CountVisit()
    {
        if (!MainAnimation.TryMarkFirstTime("CanoeClash"))
            return false;
        if (Visits >= Settings.joinReminderLevel)
            return true;
        Visits++;
        return false;
    }

    /// <summary>Begins to count visits to the menu from 0 again, because the player has just been invited.</summary>
    public static void MarkInvited() => Visits = 0;

    /// <summary>Begins a canoe race, unless the time to join one has run out.</summary>
    public static void Join()
    {
        Settle();
        if (State != CanoeState.Offered)
            return;
        CurrentRace = new(Now, RoundEnd, Goal, [new() { isPlayer = true }, .. ChooseRivals()]);
        if (HasGift)
            Rewards.Grant(new() { heartTime = GiftMinutes }, "CanoeClash");
        HasGift = false;
        Events?.CanoeStageJoin(Stage, Round);
    }

    static IEnumerable<CanoeRacer> ChooseRivals()
    {
        var bands = Remote.GetRecord<CanoeClashRivals>("CanoeClashRivalData", it => it.IsValid).Of(Stage);
        var faces = Portrait.Shuffled(World.Current.Random);
        var finishTimes = Rivals.ChooseFinishTimes(bands, LevelManager.CurrentLevel, Now);
        return finishTimes.Select((finish, i) => new CanoeRacer
        {
            playerAvatarId = faces[i], playerName = Portrait.Of(faces[i]).Name, endDate = DateTimeHelper.WriteMoment(finish),
        });
    }

    /// <summary>
    /// Counts a won level for the canoe race. The rivals are moved to their current positions first, because the race may already be over.
    /// </summary>
    public static void OnLevelWon()
    {
        if (State != CanoeState.Racing)
            return;
        Change(race =>
        {
            race.Advance(Now);
            if (race.StateAt(Now) == CanoeState.Racing)
                race.CountWin();
        });
    }

    /// <summary>Moves the rivals to where they are by now.</summary>
    /// <returns>All crews in the race, beginning with the player's. Empty if there is no race.</returns>
    public static IReadOnlyList<CanoeRacer> Advance() => Change(race => race.Advance(Now))?.Crews ?? [];

    /// <summary>
    /// Stores that the player has seen the current positions of all canoes. Next time, the canoes are shown moving on from there.
    /// </summary>
    public static void MarkSeen() => Change(race =>
    {
        foreach (var crew in race.Crews)
            crew.lastLevel = crew.playerLevel;
    });

    /// <summary>Gives the player the chest that was won, and ends the race.</summary>
    public static AnimationElement Claim()
    {
        if (State != CanoeState.Won || CurrentRace is not { } race)
            return new();
        var place = race.You.rank;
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

    /// <summary>Ends the canoe race if the player has lost it. Call this when the player leaves the scene of the race.</summary>
    public static void LeaveLostRace()
    {
        if (State != CanoeState.Lost)
            return;
        Events?.CanoeClashStageFail(NoPlace, Stage, Round);
        End(NoPlace);
    }

    /// <summary>Ends the current race without a result and starts the event over at this stage, for testers.</summary>
    public static void RestartAt(int stage)
    {
        End(NoPlace);
        Window = null;
        Settle();
        Stage = stage;
    }

    /// <summary>Gives a rival one more win, for testers. Rivals are numbered from 1 to <see cref="Rivals.Count"/>.</summary>
    public static void AdvanceRival(int rival)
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

    static void BeginRound(int round)
    {
        Round = round;
        Stage = 0;
        HasGift = true;
        Visits = Settings.joinReminderLevel;
    }

    static void End(int place)
    {
        if (place == 0)
            Stage++;
        CurrentRace = null;
        LastPlace = place;
    }

    static void ShiftToNow(JoinedRace race)
    {
        Window = Week;
        Round = Now >= Week.End - lastDay ? 1 : 0;
        CurrentRace = race.ShiftEarlier(race.Start - Now);
    }

    /// <summary>
    /// If the preferences lack the crews of the player's race, reads the race from its backup files. If that fails, too, the player can
    /// join another race.
    /// </summary>
    static void Restore()
    {
        if (CanoeFiles.LoadRacers() is { Count: > Rivals.Count } crews && CanoeFiles.LoadState() is { joined: true } state)
        {
            Stage = state.stageLevel;
            Round = state.day;
            CurrentRace = new(DateTimeHelper.ReadMoment(state.joinDate, Now), RoundEnd, Goal, crews);
        }
        else
            End(NoPlace);
    }
}
