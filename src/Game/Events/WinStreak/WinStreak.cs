using CoachHop.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>Wins in a row lead up a road with a chest at every fifth step. Every week it begins anew.</summary>
public static partial class WinStreak
{
    /// <summary>Steps of the road, and those from one chest to the next.</summary>
    public const int Steps = 50, Leg = 5;

    static EventManager? Events => EventManager.instance;

    static EventWindow Week => EventWindow.Weekly(Now, Settings.startDay, Settings.startHour, 24 * Settings.dayCount);

    public static TimeSpan Left => Week.End - Now;

    /// <summary>Steps that are lost with the level. A streak that stands right on a chest can't fall.</summary>
    public static int AtStake => InLevel && !IsFirst ? Math.Max(0, Count + 1 - Chests * Leg) : 0;

    /// <summary>Every chest of the road is open.</summary>
    public static bool IsDone => Enumerable.Range(1, Steps / Leg).All(chest => StateOf(chest) == RewardState.Taken);

    /// <summary>Chests that the player can open.</summary>
    public static int Waiting => Enumerable.Range(1, Chests).Count(chest => StateOf(chest) == RewardState.Ready);

    public static RewardState StateOf(int chest) =>
        chest > Chests ? RewardState.Locked : Opened[chest] == '1' ? RewardState.Taken : RewardState.Ready;

    /// <summary>Ends a week that is over, pays what it still owes, and begins the new one.</summary>
    public static AnimationElement Settle()
    {
        if (!Settings._isActive || LevelManager.CurrentLevel < Settings.startLevel)
            return new();
        if (Road is not { Count: Steps / Leg } road)
        {
            Settings._isActive = false;
            return new();
        }
        // Progress that was saved in the middle of a level lacks the step that this had taken.
        if (InLevel || Count < Chests * Leg)
            FallBack();
        IsOn = Week.Holds(Now);
        // A streak that began ahead of now has seen a wrong clock, and ends like one of an earlier week.
        if (IsOn ? Week.Holds(Begun) : Count == 0)
            return new();
        if (Count > 0)
            Events?.WinStreakEnded();
        var owed = Rewards.Sum(road.Select(Pay), int.MaxValue);
        Count = Seen = Chests = 0;
        ShutAll();
        HasNews = false;
        Begun = Week.Start;
        return owed;
    }

    /// <summary>The player sees the road.</summary>
    /// <returns>The wins with which it was last seen, and whether it has a new chest.</returns>
    public static (int Seen, bool HasNews) MarkSeen()
    {
        ReportFirst();
        if (HasNews)
            Events?.WinStreakCheckPoint();
        var last = (Math.Clamp(Seen, 0, Steps), HasNews);
        (Seen, HasNews) = (Count, false);
        return last;
    }

    /// <summary>The player's very first streak has begun.</summary>
    internal static void ReportFirst()
    {
        if (Stored.IsFirst("WinStreak_First"))
            Events?.WinStreakStart();
    }

    /// <summary>Shuts all chests.</summary>
    internal static void ShutAll() => Opened = NoneOpen;

    /// <summary>Opens every chest that waits.</summary>
    public static AnimationElement OpenAll() => Rewards.Sum([.. Road.Select(Open)], int.MaxValue);

    static AnimationElement Open(StreakChest chest)
    {
        if (StateOf(chest.Number) != RewardState.Ready)
            return new();
        Events?.WinStreakCliamChest(chest.Number);
        MissionManager.AddMissionCount(MissionID.BuddyClaimChest, 1);
        return Pay(chest);
    }

    /// <summary>Takes a step away, which a win gives back with another: a closed game has lost it.</summary>
    public static void FirstMove()
    {
        if (IsOn && !InLevel && Count < Steps)
            (InLevel, IsFirst, Count) = (true, Count == 0, Count - 1);
    }

    public static void Won()
    {
        if (!InLevel)
            return;
        (InLevel, Count) = (false, Count + (IsFirst ? 1 : 2));
        if (Count / Leg > Chests)
            (Chests, HasNews) = (Count / Leg, true);
        MissionManager.AddMissionCount(MissionID.BuddyStreakCount, 1);
    }

    public static void GaveUp()
    {
        if (!InLevel)
            return;
        if (AtStake > 0)
            Events?.WinStreakLost(Count + 1);
        FallBack();
    }

    static void FallBack() => (InLevel, Count) = (false, Chests * Leg);

    internal static void NoteOpen(int chest) => Opened = Opened.Remove(chest, 1).Insert(chest, "1");

    /// <summary>Gives what lies in a chest that waits for it, once.</summary>
    static AnimationElement Pay(StreakChest chest)
    {
        if (StateOf(chest.Number) != RewardState.Ready)
            return new();
        NoteOpen(chest.Number);
        Rewards.Grant(chest.Prizes, "WinStreak", coins: "WinStreakChestPrize");
        return chest.Prizes;
    }
}
