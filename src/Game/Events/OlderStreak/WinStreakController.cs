using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// The win streak as it once was, to compare it with today's: the buddy walks along a bar, past a chest at every fifth win. Both use the same
/// stored keys, and this one begins anew whenever it is made. So it stands only in a scene for testers.
/// </summary>
public sealed class WinStreakController : Component
{
    /// <summary>Seconds for a win.</summary>
    const double Pace = 0.75;

    const string Opened = "WinStreak_ButtonClaimed", Count = "WinStreak_Count", CheckPoint = "WinStreak_CheckPoint";

    public Bar Bar { get; set; } = null!;
    public SceneObject Buddy { get; set; } = null!;

    /// <summary>Called when the buddy has arrived and when a chest was opened.</summary>
    public Action? Changed { get; set; }

    /// <summary>It begins with one.</summary>
    public int Wins => Stored.GetInt(Count, 1);

    public bool IsMoving { get; private set; }

    Preferences Stored => World.Preferences;

    public RewardState StateOf(int chest) => chest > Wins / WinStreak.Leg ? RewardState.Locked
        : Stored.GetString(Opened)[chest] == '1' ? RewardState.Taken : RewardState.Ready;

    public void IncreaseWinStreak() => Move(Math.Min(Wins + 1, WinStreak.Steps));

    public void ReturnLastCheckPoint() => Move(Math.Max(1, Stored.GetInt(CheckPoint) * WinStreak.Leg));

    /// <summary>Gives what lies in a chest that was reached, as far as there were such prizes.</summary>
    public void ClaimRewards(StreakChest chest)
    {
        if (IsMoving || StateOf(chest.Number) != RewardState.Ready)
            return;
        EventManager.instance?.WinStreakCliamChest(chest.Number);
        Stored.SetString(Opened, Stored.GetString(Opened).Remove(chest.Number, 1).Insert(chest.Number, "1"));
        var all = chest.Prizes;
        var prizes = new AnimationElement { money = all.money, freeze = all.freeze, area = all.area, jump = all.jump };
        Rewards.Grant(prizes, "WinStreakChestPrize");
        RewardPage.Open(prizes, chest.Kind);
        Changed?.Invoke();
    }

    protected override void OnCreate()
    {
        Stored.SetInt(Count, 1);
        Stored.SetInt("WinStreak_Last", 1);
        Stored.SetInt(CheckPoint, 0);
        Stored.SetString(Opened, new('0', WinStreak.Steps / WinStreak.Leg + 1));
        if (Stored.IsFirst("WinStreak_First"))
            EventManager.instance?.WinStreakStart();
    }

    protected override void OnFrame() => Buddy.At((Bar.Value - 0.5f) * Bar.Owner.Box!.Size.X, 40);

    void Move(int to)
    {
        if (IsMoving || to == Wins)
            return;
        var (from, isNew) = (Wins, to % WinStreak.Leg == 0 && to / WinStreak.Leg > Stored.GetInt(CheckPoint));
        Stored.SetInt(Count, to);
        Stored.SetInt("WinStreak_Last", to);
        if (isNew)
            Stored.SetInt(CheckPoint, to / WinStreak.Leg);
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
