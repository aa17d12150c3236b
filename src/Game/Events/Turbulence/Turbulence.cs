using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>What the turbulence has for the player right now.</summary>
public enum TurbulenceState
{
    /// <summary>Nothing, today or for this player.</summary>
    None,

    /// <summary>The player can set off.</summary>
    Offered,
    Running,

    /// <summary>After a fall the next one comes in a while.</summary>
    Waiting,
}

/// <summary>
/// Fifty set off together. With every level that the player wins some of the others fall out, and a lost one throws the player out. Who is
/// still there after seven wins gets a share of the prize.
/// </summary>
public static partial class Turbulence
{
    public const int Road = 7, Racers = 50;

    /// <summary>Coins for all who arrive, together.</summary>
    public const int Prize = 10_000;

    /// <summary>So many others ride in front, where the player can see them.</summary>
    public const int Riders = 10;

    static EventManager? Events => EventManager.instance;

    public static TurbulenceState State
    {
        get
        {
            if (!IsActive || LevelManager.CurrentLevel < Settings.turbulanceStartingLevel)
                return TurbulenceState.None;
            if (IsRunning)
                return TurbulenceState.Running;
            return IsWaiting ? TurbulenceState.Waiting : HasArrived ? TurbulenceState.None : TurbulenceState.Offered;
        }
    }

    /// <summary>The player can win in it, today.</summary>
    public static bool IsOn => State != TurbulenceState.None;

    /// <summary>Until the player can set off again.</summary>
    public static TimeSpan Pause => IsWaiting ? WaitingEnd - World.Current.Clock.UtcNow : HasArrived ? NextDay - Now : default;

    /// <summary>The player hasn't seen yet what the last levels have brought.</summary>
    public static bool HasNews => IsActive && (HasFailed || IsRunning && (Seen < Step || Step == Road));

    /// <summary>The player's place is lost with this level.</summary>
    public static bool IsAtStake => IsActive && IsRunning && !HasGivenUp && Step < Road;

    /// <summary>What each of those who are still there would get.</summary>
    public static int Share => Prize / (Field.Count + 1);

    static bool CanWin => IsActive && IsRunning && !HasFailed && Step < Road;

    /// <summary>Ends a race that the player has lost, and pauses that are over.</summary>
    public static void Settle()
    {
        HasGivenUp = false;
        if (!IsActive)
            return;
        if (IsRunning && HasFailed)
        {
            Events?.TubulenceFailed(Step);
            (IsRunning, IsWaiting, WaitingEnd) = (false, true, LatestWaitingEnd);
        }
        // A pause that ends later than one which begins now has seen a wrong clock.
        if (IsWaiting && WaitingEnd > LatestWaitingEnd)
            WaitingEnd = LatestWaitingEnd;
        if (HasArrived && NextDay > Tomorrow)
            NextDay = Tomorrow;
        if (Pause > TimeSpan.Zero)
            return;
        if (IsWaiting)
            IsWaiting = false;
        if (HasArrived)
            HasArrived = false;
    }

    /// <summary>The player sets off, together with others whom nobody knows before.</summary>
    public static TurbulenceField Join()
    {
        (Step, Seen, HasFailed, IsRunning, Field) = (0, 0, false, true, Gather());
        Events?.TubulenceStart();
        return Field;
    }

    /// <summary>
    /// The player looks at the race. Who has fallen out since the last time is decided and stored now, so that it stays the same whatever
    /// becomes of the showing.
    /// </summary>
    public static TurbulenceNews TakeNews()
    {
        var (before, after) = (Field, Field);
        if (HasFailed && !IsRunning)
        {
            var fall = new TurbulenceNews(Seen, Seen, before, before, HasFallen: true);
            (HasFailed, Step, Seen, Field) = (false, 0, 0, new());
            return fall;
        }
        var from = Math.Min(Seen, Step);
        if (from < Step)
        {
            for (var step = from; step < Step; step++)
                after = Thin(after, Percents[step]);
            (Seen, Field) = (Step, after);
        }
        return new(from, Step, before, after, HasFallen: false);
    }

    /// <summary>Takes the player's share at the end of the road.</summary>
    /// <returns>Coins.</returns>
    public static int Claim()
    {
        if (!IsRunning || Seen < Road)
            return 0;
        var share = Share;
        (IsRunning, HasArrived, NextDay) = (false, true, Tomorrow);
        (Step, Seen, Field) = (0, 0, new());
        Rewards.Grant(new() { money = share }, "Turbulence");
        Events?.TubulenceWin(share);
        return share;
    }

    public static void Won()
    {
        if (!CanWin)
            return;
        Step++;
        if (Step == Road)
            MissionManager.AddMissionCount(MissionID.TurbulenceWin, 1);
        Events?.TubulenceStep(Step);
    }

    public static void Lost()
    {
        if (CanWin)
            HasFailed = true;
    }

    /// <summary>Takes back only the loss that it pays for.</summary>
    public static void Continued()
    {
        if (IsAtStake)
            HasFailed = false;
    }

    public static void GaveUp()
    {
        if (IsAtStake)
            (HasFailed, HasGivenUp) = (true, true);
    }

    /// <summary>Lets a share of all fall out, a few of them from among those in front. Others take their places there.</summary>
    static TurbulenceField Thin(TurbulenceField field, (int Min, int Max) percent)
    {
        var random = World.Current.Random;
        var (riders, rest) = (field.racingAvatarList, field.avatarList);
        var fall = (field.Count + 1) * random.Next(percent.Min, Math.Max(percent.Min + 1, percent.Max)) / 100;
        var inFront = Math.Min(fall, rest.Count == 0 ? riders.Count : Math.Min(random.Next(2, 5), riders.Count));
        var behind = Math.Min(fall - inFront, rest.Count);
        // Where too few are left behind, more fall from the front.
        inFront = Math.Min(fall - behind, riders.Count);
        var (left, waiting) = (riders.Skip(inFront).ToList(), rest.Skip(behind).ToList());
        var joining = Math.Min(Riders - left.Count, waiting.Count);
        return new()
        {
            racingAvatarList = [.. left, .. waiting.Take(joining)], avatarList = [.. waiting.Skip(joining)], seatList = field.seatList,
        };
    }

    static TurbulenceField Gather()
    {
        var seats = Portrait.Shuffled(World.Current.Random).Take(Racers - 1).ToList();
        seats.Insert(World.Current.Random.Next(Racers), TurbulenceField.You);
        var others = seats.Where(who => who != TurbulenceField.You).ToList();
        return new() { racingAvatarList = others[..Riders], avatarList = others[Riders..], seatList = seats };
    }
}

/// <summary>Who is still in the race, by the numbers of their portraits.</summary>
public sealed class TurbulenceField
{
    /// <summary>Stands for the player where everybody has a place.</summary>
    public const int You = -1;

    /// <summary>Those behind, and those who ride in front.</summary>
    public List<int> avatarList = [], racingAvatarList = [];

    /// <summary>Where each of the fifty has sat down at the start, the player as well.</summary>
    public List<int> seatList = [];

    /// <summary>The others who are still there.</summary>
    [Newtonsoft.Json.JsonIgnore] public int Count => avatarList.Count + racingAvatarList.Count;

    public bool Has(int who) => who == You || racingAvatarList.Contains(who) || avatarList.Contains(who);
}

/// <summary>What has happened since the player last looked.</summary>
/// <param name="From">Levels won until then, and until now.</param>
/// <param name="HasFallen">A lost level has thrown the player out.</param>
public sealed record TurbulenceNews(int From, int To, TurbulenceField Before, TurbulenceField After, bool HasFallen)
{
    public bool HasArrived => To == Turbulence.Road && !HasFallen;
}
