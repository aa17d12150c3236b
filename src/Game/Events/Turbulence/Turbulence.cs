using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>Whether the player can join a race of the turbulence event, is in one, or has to wait.</summary>
public enum TurbulenceState
{
    /// <summary>
    /// No race can be joined: the event is off, the player's level is too low, or a prize was claimed and the next race begins on the
    /// following day.
    /// </summary>
    None,

    /// <summary>A race can be joined.</summary>
    Offered,
    Running,

    /// <summary>The player has lost a race, and the next one can't be joined yet.</summary>
    Waiting,
}

/// <summary>
/// The rules of the turbulence event, a race between the player and 49 rivals. With each level that the player wins, some rivals drop out
/// at random. A player who loses a level and doesn't go on with it drops out, too. The people who are left after seven wins share the
/// prize.
/// </summary>
public static partial class Turbulence
{
    public const int Goal = 7, RacerCount = 50;

    /// <summary>Coins that all winners of a race share.</summary>
    public const int Prize = 10_000;

    /// <summary>Number of rivals who ride in the player's cart, as long as that many are left.</summary>
    public const int CartRivalCount = 10;

    static EventManager? Events => EventManager.instance;

    public static TurbulenceState State
    {
        get
        {
            if (!IsActive || LevelManager.CurrentLevel < Settings.turbulanceStartingLevel)
                return TurbulenceState.None;
            if (IsRunning)
                return TurbulenceState.Running;
            if (IsWaiting)
                return TurbulenceState.Waiting;
            return HasClaimed ? TurbulenceState.None : TurbulenceState.Offered;
        }
    }

    /// <summary>Whether the player is in a race of the turbulence event, can join one, or has to wait after a lost one.</summary>
    public static bool IsOn => State != TurbulenceState.None;

    /// <summary>Time until the next race can be joined. Zero or negative if the player needn't wait.</summary>
    public static TimeSpan WaitTimeLeft => IsWaiting ? WaitingEnd - World.Current.Clock.UtcNow
        : HasClaimed ? NextDay - Now
        : default;

    /// <summary>
    /// Whether there is something to show: a lost race, levels won since the player last saw the race, or a prize to claim.
    /// </summary>
    public static bool HasNews => IsActive && (HasFailed || (IsRunning && (SeenWins < Wins || Wins == Goal)));

    /// <summary>Whether losing the current level would throw the player out of the race of the turbulence event.</summary>
    public static bool IsAtStake => IsActive && IsRunning && !HasGivenUp && Wins < Goal;

    /// <summary>Coins for each winner if the race ended now.</summary>
    public static int Share => Prize / (Field.Count + 1);

    static bool CanWin => IsActive && IsRunning && !HasFailed && Wins < Goal;

    /// <summary>Ends a race that the player has lost. Also ends the wait for the next race when its time is up.</summary>
    public static void Settle()
    {
        HasGivenUp = false;
        if (!IsActive)
            return;
        if (IsRunning && HasFailed)
        {
            Events?.TubulenceFailed(Wins);
            IsRunning = false;
            IsWaiting = true;
            WaitingEnd = LatestWaitingEnd;
        }
        // If the clock was ahead when the player began to wait for the next race, the wait would be too long. So it never ends later than a
        // wait that begins now.
        if (IsWaiting && WaitingEnd > LatestWaitingEnd)
            WaitingEnd = LatestWaitingEnd;
        if (HasClaimed && NextDay > Tomorrow)
            NextDay = Tomorrow;
        if (WaitTimeLeft > TimeSpan.Zero)
            return;
        if (IsWaiting)
            IsWaiting = false;
        if (HasClaimed)
            HasClaimed = false;
    }

    /// <summary>Begins a new race against rivals who are chosen at random.</summary>
    public static TurbulenceField Join()
    {
        var field = Gather();
        Wins = 0;
        SeenWins = 0;
        HasFailed = false;
        IsRunning = true;
        Field = field;
        Events?.TubulenceStart();
        return Field;
    }

    /// <summary>
    /// Returns what has happened since the player last saw the race. The rivals who drop out are chosen and stored here, so closing the
    /// game while the race is shown doesn't change the result.
    /// </summary>
    public static TurbulenceNews TakeNews()
    {
        var before = Field;
        if (HasFailed && !IsRunning)
        {
            var fall = new TurbulenceNews(SeenWins, SeenWins, before, before, HasFallen: true);
            HasFailed = false;
            Wins = 0;
            SeenWins = 0;
            Field = new();
            return fall;
        }
        var after = before;
        var from = Math.Min(SeenWins, Wins);
        if (from < Wins)
        {
            for (var win = from; win < Wins; win++)
                after = DropRivals(after, Percents[win]);
            SeenWins = Wins;
            Field = after;
        }
        return new(from, Wins, before, after, HasFallen: false);
    }

    /// <summary>Gives the player a share of the prize for a won race, and ends the race.</summary>
    /// <returns>The coins given, or 0 if there is no prize to claim.</returns>
    public static int Claim()
    {
        if (!IsRunning || SeenWins < Goal)
            return 0;
        var share = Share;
        IsRunning = false;
        HasClaimed = true;
        NextDay = Tomorrow;
        Wins = 0;
        SeenWins = 0;
        Field = new();
        Rewards.Grant(new() { money = share }, "Turbulence");
        Events?.TubulenceWin(share);
        return share;
    }

    public static void OnLevelWon()
    {
        if (!CanWin)
            return;
        Wins++;
        if (Wins == Goal)
            MissionManager.AddMissionCount(MissionID.TurbulenceWin, 1);
        Events?.TubulenceStep(Wins);
    }

    public static void OnTimeUp()
    {
        if (CanWin)
            HasFailed = true;
    }

    /// <summary>
    /// Keeps the player in the race, because the player goes on with the lost level. If the player has given up a level since the last
    /// visit to the menu, the race stays lost.
    /// </summary>
    public static void OnContinued()
    {
        if (IsAtStake)
            HasFailed = false;
    }

    public static void OnLevelGivenUp()
    {
        if (!IsAtStake)
            return;
        HasFailed = true;
        HasGivenUp = true;
    }

    /// <summary>
    /// Removes a random number of rivals from the race, a few of them from the player's cart. Other rivals move up to the free seats there.
    /// </summary>
    static TurbulenceField DropRivals(TurbulenceField field, (int Min, int Max) percent)
    {
        var random = World.Current.Random;
        var riders = field.racingAvatarList;
        var rest = field.avatarList;
        var fall = (field.Count + 1) * random.Next(percent.Min, Math.Max(percent.Min + 1, percent.Max)) / 100;
        var mostInFront = rest.Count == 0 ? riders.Count : random.Next(2, 5);
        var inFront = Math.Min(fall, Math.Min(mostInFront, riders.Count));
        var behind = Math.Min(fall - inFront, rest.Count);
        // If too few are left in the other carts, more drop out of the player's cart.
        inFront = Math.Min(fall - behind, riders.Count);
        var left = riders.Skip(inFront).ToList();
        var waiting = rest.Skip(behind).ToList();
        var joining = Math.Min(CartRivalCount - left.Count, waiting.Count);
        return new()
        {
            racingAvatarList = [.. left, .. waiting.Take(joining)], avatarList = [.. waiting.Skip(joining)], seatList = field.seatList,
        };
    }

    static TurbulenceField Gather()
    {
        var seats = Portrait.Shuffled(World.Current.Random).Take(RacerCount - 1).ToList();
        seats.Insert(World.Current.Random.Next(RacerCount), TurbulenceField.You);
        var others = seats.Where(who => who != TurbulenceField.You).ToList();
        return new() { racingAvatarList = others[..CartRivalCount], avatarList = others[CartRivalCount..], seatList = seats };
    }
}

/// <summary>
/// The people in a race of the turbulence event, and which of them haven't dropped out yet. Each rival is stored as the number of a
/// portrait, and the player as <see cref="You"/>.
/// </summary>
public sealed class TurbulenceField
{
    /// <summary>Stands for the player in the lists of people.</summary>
    public const int You = -1;

    /// <summary>Rivals who are still in the race, but not in the player's cart.</summary>
    public List<int> avatarList = [];

    /// <summary>Rivals who ride in the player's cart.</summary>
    public List<int> racingAvatarList = [];

    /// <summary>
    /// Everybody in the order of their seats in the aeroplane, including the player and people who have dropped out of the race.
    /// </summary>
    public List<int> seatList = [];

    /// <summary>The number of rivals who are still in the race.</summary>
    [Newtonsoft.Json.JsonIgnore] public int Count => avatarList.Count + racingAvatarList.Count;

    public bool Has(int who) => who == You || racingAvatarList.Contains(who) || avatarList.Contains(who);
}

/// <summary>What has happened in the race of the turbulence event since the player last saw it.</summary>
/// <param name="From">Levels won when the player last saw the race.</param>
/// <param name="To">Levels won by now. After a lost race, the same as <paramref name="From"/>.</param>
/// <param name="HasFallen">Whether the player has dropped out of the race by losing a level.</param>
public sealed record TurbulenceNews(int From, int To, TurbulenceField Before, TurbulenceField After, bool HasFallen)
{
    public bool HasArrived => To == Turbulence.Goal && !HasFallen;
}
