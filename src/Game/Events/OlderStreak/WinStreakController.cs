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
    /// <summary>Seconds that the buddy walks for one win.</summary>
    const double Pace = 0.75;

    public Bar Bar { get; set; } = null!;
    public SceneObject Buddy { get; set; } = null!;

    /// <summary>Called when the buddy has arrived and when a chest was opened.</summary>
    public Action? Changed { get; set; }

    public bool IsMoving { get; private set; }

    /// <summary>The state of a chest. It's locked while the player has fewer wins than it needs.</summary>
    public static RewardState StateOf(int chest) => chest > WinStreak.Count / WinStreak.Leg ? RewardState.Locked : WinStreak.StateOf(chest);

    public void IncreaseWinStreak() => Move(Math.Min(WinStreak.Count + 1, WinStreak.Steps));

    public void ReturnLastCheckPoint() => Move(Math.Max(1, WinStreak.Chests * WinStreak.Leg));

    /// <summary>
    /// Opens a chest that the player has reached. Of its prizes, the player gets only the kinds that the earlier version of the win streak
    /// had.
    /// </summary>
    public void ClaimRewards(StreakChest chest)
    {
        if (IsMoving || StateOf(chest.Number) != RewardState.Ready)
            return;
        EventManager.instance?.WinStreakCliamChest(chest.Number);
        WinStreak.NoteOpen(chest.Number);
        var all = chest.Prizes;
        var prizes = new AnimationElement { money = all.money, freeze = all.freeze, area = all.area, jump = all.jump };
        Rewards.Grant(prizes, "WinStreakChestPrize");
        RewardPage.Open(prizes, chest.Kind);
        Changed?.Invoke();
    }

    protected override void OnCreate()
    {
        WinStreak.Count = WinStreak.Seen = 1;
        WinStreak.Chests = 0;
        WinStreak.ShutAll();
        WinStreak.ReportFirst();
    }

    protected override void OnFrame() => Buddy.At((Bar.Value - 0.5f) * Bar.Owner.Box!.Size.X, 40);

    void Move(int to)
    {
        if (IsMoving || to == WinStreak.Count)
            return;
        var (from, isNew) = (WinStreak.Count, to % WinStreak.Leg == 0 && to / WinStreak.Leg > WinStreak.Chests);
        WinStreak.Count = WinStreak.Seen = to;
        if (isNew)
            WinStreak.Chests = to / WinStreak.Leg;
        IsMoving = true;
        Bar.GoTo(to / (float)WinStreak.Steps, Math.Abs(to - from) * Pace).Ease(Ease.InCubic).OnEnd(() =>
        {
            IsMoving = false;
            if (isNew)
                Buddy.PunchScale(0.3f, 0.5).RealTime();
            Changed?.Invoke();
        });
    }
}
