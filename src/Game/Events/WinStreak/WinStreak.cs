using CoachHop.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// The rules of the win streak: wins in a row lead up a road with a chest at every fifth step. Every week, a new streak begins.
/// </summary>
public static partial class WinStreak
{
    /// <summary>`Steps`: the number of steps on the road. `Leg`: the number of steps from one chest to the next.</summary>
    public const int Steps = 50, Leg = 5;

    static EventManager? Events => EventManager.instance;

    static EventWindow Week => EventWindow.Weekly(Now, Settings.startDay, Settings.startHour, 24 * Settings.dayCount);

    public static TimeSpan Left => Week.End - Now;

    /// <summary>Steps that the player would lose with the current level: those since the last chest.</summary>
    public static int AtStake => InLevel && !IsFirst ? Math.Max(0, Count + 1 - Chests * Leg) : 0;

    /// <summary>Whether every chest of the road is open.</summary>
    public static bool IsDone => Enumerable.Range(1, Steps / Leg).All(chest => StateOf(chest) == RewardState.Taken);

    /// <summary>Chests that the player can open.</summary>
    public static int Waiting => Enumerable.Range(1, Chests).Count(chest => StateOf(chest) == RewardState.Ready);

    public static RewardState StateOf(int chest) =>
        chest > Chests ? RewardState.Locked : Opened[chest] == '1' ? RewardState.Taken : RewardState.Ready;

    /// <summary>
    /// Ends a streak whose time is over and begins the next one. Gives and returns the prizes of chests that the player had reached but not
    /// opened.
    /// </summary>
    public static AnimationElement Settle()
    {
        if (!Settings._isActive || LevelManager.CurrentLevel < Settings.startLevel)
            return new();
        if (Road is not { Count: Steps / Leg } road)
        {
            Settings._isActive = false;
            return new();
        }
        // A level is lost if the game was closed during it. Progress that was saved during a level and restored later lacks a step, which
        // can put the player below the last chest.
        if (InLevel || Count < Chests * Leg)
            FallBack();
        IsOn = Week.Contains(Now);
        // If the stored start is in the future, the clock was wrong when the streak began. Such a streak ends like one whose time is over.
        if (IsOn ? Week.Contains(Begun) : Count == 0)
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

    /// <summary>Notes that the player sees the road as it is now.</summary>
    /// <returns>The wins when the player last saw the road, and whether the streak has reached a new chest since.</returns>
    public static (int Seen, bool HasNews) MarkSeen()
    {
        ReportFirst();
        if (HasNews)
            Events?.WinStreakCheckPoint();
        var last = (Math.Clamp(Seen, 0, Steps), HasNews);
        (Seen, HasNews) = (Count, false);
        return last;
    }

    /// <summary>Reports to analytics that the player's very first streak has begun.</summary>
    internal static void ReportFirst()
    {
        if (Stored.IsFirst("WinStreak_First"))
            Events?.WinStreakStart();
    }

    internal static void ShutAll() => Opened = NoneOpen;

    /// <summary>Opens all chests that the player has reached, and returns their prizes.</summary>
    public static AnimationElement OpenAll() => Rewards.Sum([.. Road.Select(Open)], int.MaxValue);

    static AnimationElement Open(StreakChest chest)
    {
        if (StateOf(chest.Number) != RewardState.Ready)
            return new();
        Events?.WinStreakCliamChest(chest.Number);
        MissionManager.AddMissionCount(MissionID.BuddyClaimChest, 1);
        return Pay(chest);
    }

    /// <summary>
    /// Takes a step on the road away at the first move of a level. A win gives the step back and adds another. If the player closes the
    /// game instead, the level is lost. At the end of the road, levels don't count any more.
    /// </summary>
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

    /// <summary>Gives the prizes of a chest that the player has reached and not opened yet.</summary>
    static AnimationElement Pay(StreakChest chest)
    {
        if (StateOf(chest.Number) != RewardState.Ready)
            return new();
        NoteOpen(chest.Number);
        Rewards.Grant(chest.Prizes, "WinStreak", coins: "WinStreakChestPrize");
        return chest.Prizes;
    }
}
