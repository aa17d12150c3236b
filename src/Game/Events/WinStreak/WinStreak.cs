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
    public const int StepCount = 50, StepsPerChest = 5;

    static EventManager? Events => EventManager.instance;

    static EventWindow Week => EventWindow.Weekly(Now, Settings.startDay, Settings.startHour, 24 * Settings.dayCount);

    public static TimeSpan TimeLeft => Week.End - Now;

    /// <summary>Whether the time of the player's streak is over. The next visit to the menu ends such a streak.</summary>
    public static bool IsTimeUp => !Week.Contains(Now) || !Week.Contains(RunStart);

    /// <summary>Steps that the player would lose with the current level: those since the last chest.</summary>
    public static int StepsAtStake => IsInLevel && !BeganAtFoot ? Math.Max(0, Step + 1 - ChestsReached * StepsPerChest) : 0;

    /// <summary>Whether every chest of the road is open.</summary>
    public static bool IsDone => Enumerable.Range(1, StepCount / StepsPerChest).All(chest => StateOf(chest) == RewardState.Taken);

    public static int ReadyChestCount => Enumerable.Range(1, ChestsReached).Count(chest => StateOf(chest) == RewardState.Ready);

    public static RewardState StateOf(int chest)
    {
        if (chest > ChestsReached)
            return RewardState.Locked;
        return OpenedChests[chest] == '1' ? RewardState.Taken : RewardState.Ready;
    }

    /// <summary>
    /// Ends a streak whose time is over and begins the next one. Gives and returns the prizes of chests that the player had reached but not
    /// opened.
    /// </summary>
    public static AnimationElement Settle()
    {
        if (!Settings._isActive || LevelManager.CurrentLevel < Settings.startLevel)
            return new();
        if (AllChests is not { Count: StepCount / StepsPerChest } road)
        {
            Settings._isActive = false;
            return new();
        }
        // A level is lost if the game was closed during it. Progress that was saved during a level and restored later lacks a step, which
        // can put the player below the last chest.
        if (IsInLevel || Step < ChestsReached * StepsPerChest)
            FallBack();
        IsOn = Week.Contains(Now);
        // If the stored start is in the future, the clock was wrong when the streak began. Such a streak ends like one whose time is over.
        var isSettled = IsOn ? Week.Contains(RunStart) : Step == 0;
        if (isSettled)
            return new();
        if (Step > 0)
            Events?.WinStreakEnded();
        var owed = Rewards.Sum(road.Select(GivePrizes), int.MaxValue);
        Step = SeenStep = ChestsReached = 0;
        ShutAllChests();
        HasNewChest = false;
        RunStart = Week.Start;
        return owed;
    }

    /// <summary>Notes that the player sees the road as it is now.</summary>
    /// <returns>The wins when the player last saw the road, and whether the streak has reached a new chest since.</returns>
    public static (int Seen, bool HasNewChest) MarkSeen()
    {
        ReportFirst();
        if (HasNewChest)
            Events?.WinStreakCheckPoint();
        var last = (Math.Clamp(SeenStep, 0, StepCount), HasNewChest);
        SeenStep = Step;
        HasNewChest = false;
        return last;
    }

    /// <summary>Reports to analytics that the player's very first streak has begun.</summary>
    internal static void ReportFirst()
    {
        if (Stored.TryMarkFirstTime("WinStreak_First"))
            Events?.WinStreakStart();
    }

    internal static void ShutAllChests() => OpenedChests = NoneOpen;

    /// <summary>Opens all chests that the player has reached, and returns their prizes.</summary>
    public static AnimationElement OpenAllChests() => Rewards.Sum([.. AllChests.Select(Open)], int.MaxValue);

    static AnimationElement Open(StreakChest chest)
    {
        if (StateOf(chest.Number) != RewardState.Ready)
            return new();
        Events?.WinStreakCliamChest(chest.Number);
        MissionManager.AddMissionCount(MissionID.BuddyClaimChest, 1);
        return GivePrizes(chest);
    }

    /// <summary>
    /// Takes a step on the road away at the first move of a level. A win gives the step back and adds another. If the player closes the
    /// game instead, the level is lost. At the end of the road, levels don't count any more.
    /// </summary>
    public static void OnFirstMove()
    {
        if (!IsOn || IsInLevel || Step >= StepCount)
            return;
        IsInLevel = true;
        BeganAtFoot = Step == 0;
        Step--;
    }

    public static void OnLevelWon()
    {
        if (!IsInLevel)
            return;
        IsInLevel = false;
        // At the foot of the road, the first move had no step to take away.
        Step += BeganAtFoot ? 1 : 2;
        var chests = Step / StepsPerChest;
        if (chests > ChestsReached)
        {
            ChestsReached = chests;
            HasNewChest = true;
        }
        MissionManager.AddMissionCount(MissionID.BuddyStreakCount, 1);
    }

    public static void OnLevelGivenUp()
    {
        if (!IsInLevel)
            return;
        if (StepsAtStake > 0)
            Events?.WinStreakLost(Step + 1);
        FallBack();
    }

    static void FallBack()
    {
        IsInLevel = false;
        Step = ChestsReached * StepsPerChest;
    }

    internal static void MarkOpened(int chest) => OpenedChests = OpenedChests.Remove(chest, 1).Insert(chest, "1");

    /// <summary>Gives the prizes of a chest that the player has reached and not opened yet.</summary>
    static AnimationElement GivePrizes(StreakChest chest)
    {
        if (StateOf(chest.Number) != RewardState.Ready)
            return new();
        MarkOpened(chest.Number);
        Rewards.Grant(chest.Prizes, "WinStreak", coins: "WinStreakChestPrize");
        return chest.Prizes;
    }
}
