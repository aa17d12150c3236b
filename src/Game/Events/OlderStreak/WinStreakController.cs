using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// An earlier version of the win streak event, which testers can compare with today's. The player's buddy walks along a bar and passes a
/// chest at every fifth win. Both versions use the same stored keys, and creating this one resets the streak. So it's only used in a scene
/// for testers.
/// </summary>
public sealed class WinStreakController : Component
{
    const double SecondsPerWin = 0.75;

    public Bar Bar { get; set; } = null!;
    public SceneObject Buddy { get; set; } = null!;

    /// <summary>Called when the buddy has arrived and when a chest was opened.</summary>
    public Action? Changed { get; set; }

    public bool IsMoving { get; private set; }

    /// <summary>The state of a chest. It's locked while the player has fewer wins than it needs.</summary>
    public static RewardState StateOf(int chest) =>
        chest > WinStreak.Step / WinStreak.StepsPerChest ? RewardState.Locked : WinStreak.StateOf(chest);

    public void IncreaseWinStreak() => Move(Math.Min(WinStreak.Step + 1, WinStreak.StepCount));

    public void ReturnLastCheckPoint() => Move(Math.Max(1, WinStreak.ChestsReached * WinStreak.StepsPerChest));

    /// <summary>
    /// Opens a chest that the player has reached. Of its prizes, the player gets only the kinds that the earlier version of the win streak
    /// had.
    /// </summary>
    public void ClaimRewards(StreakChest chest)
    {
        if (IsMoving || StateOf(chest.Number) != RewardState.Ready)
            return;
        EventManager.instance?.WinStreakCliamChest(chest.Number);
        WinStreak.MarkOpened(chest.Number);
        var all = chest.Prizes;
        var prizes = new AnimationElement { money = all.money, freeze = all.freeze, area = all.area, jump = all.jump };
        Rewards.Grant(prizes, "WinStreakChestPrize");
        RewardPage.Open(prizes, chest.Kind);
        Changed?.Invoke();
    }

    protected override void OnCreate()
    {
        WinStreak.Step = WinStreak.SeenStep = 1;
        WinStreak.ChestsReached = 0;
        WinStreak.ShutAllChests();
        WinStreak.ReportFirst();
    }

    protected override void OnFrame() => Buddy.At((Bar.Value - 0.5f) * Bar.Owner.Box!.Size.X, 40);

    void Move(int to)
    {
        if (IsMoving || to == WinStreak.Step)
            return;
        var from = WinStreak.Step;
        var chests = to / WinStreak.StepsPerChest;
        var isNew = to % WinStreak.StepsPerChest == 0 && chests > WinStreak.ChestsReached;
        WinStreak.Step = WinStreak.SeenStep = to;
        if (isNew)
            WinStreak.ChestsReached = chests;
        IsMoving = true;
        Bar.GoTo(to / (float)WinStreak.StepCount, Math.Abs(to - from) * SecondsPerWin).Ease(Ease.InCubic).OnEnd(() =>
        {
            IsMoving = false;
            if (isNew)
                Buddy.PunchScale(0.3f, 0.5).RealTime();
            Changed?.Invoke();
        });
    }
}
