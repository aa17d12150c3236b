using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// What a tap on a booster's button does.
partial class BoosterButtonControl
{
    public void BoosterButton(int slot)
    {
        if (Manager.instance is not { readyEnding: false, busMoving: false, gameEnd: false } level
            || HandTutorial.instance is { isTutorialActive: true })
        {
            Refuse(slot);
            return;
        }
        VeskoEvent.CrashReportSetKey("BoosterButton", $"_boosterNumber:{slot}");
        tutorialActive = false;
        StopPulsing();
        // If the player taps a booster that is about to be explained, the explanation comes first. Otherwise the free use might be wasted.
        if (slot == acilacakPanel && (slot != Booster.Freeze || UIManager.instance is { oyunBasladi: true }))
        {
            secondsPlayed = FreezeWait;
            return;
        }
        // While the player has to choose a seat for a booster, a second tap on the booster's button cancels it. If it's the jump booster, a
        // tap on the brush booster cancels it, too.
        if (level.ArmedBooster == slot || (level.jump && slot == Booster.Brush))
        {
            level.Disarm();
            return;
        }
        if (level.IsPausedFor(PauseReason.ExpanderOpening))
            return;
        if (slot == Booster.Area && level.IsAreaEarned)
            return;
        switch (StateOf(slot))
        {
            case BoosterState.Free or BoosterState.Owned:
                Use(level, slot);
                break;
            case BoosterState.ForSale when slot != Booster.Freeze || !level.freezing:
                BoosterOffer.Open(slot);
                break;
            default:
                Refuse(slot);
                break;
        }
    }

    /// <summary>
    /// Called when the player has bought a single booster. Uses it immediately, because the player wants it now. A freeze booster bought
    /// before the first move is kept, because the clock doesn't run yet.
    /// </summary>
    public void UseBought(int slot)
    {
        if (slot != Booster.Freeze || UIManager.instance is { oyunBasladi: true })
            BoosterButton(slot);
    }

    void Use(Manager level, int slot)
    {
        if (level.BoosterApply(slot))
        {
            SoundManager.instance?.Selection();
            return;
        }
        Refuse(slot);
        if (slot == Booster.Jump)
            ShowJumpCannotUse(FindObstacle(level));
        else if (slot == Booster.Freeze && !level.freezing)
            ShowTip(slot, "The clock starts with your first move");
    }

    void Refuse(int slot)
    {
        SoundManager.instance?.Error();
        buttons.GetValueOrDefault(slot)?.Refuse();
    }

    /// <summary>Tells the player why the jump booster can't be used.</summary>
    public void ShowJumpCannotUse(JumpObstacle obstacle)
    {
        if (obstacle != JumpObstacle.None)
            ShowTip(Booster.Jump, obstacle switch
            {
                JumpObstacle.Locked => "Nobody can jump onto a locked seat",
                JumpObstacle.Frozen => "Nobody can jump onto a frozen seat",
                _ => "A glass seat needs a colour first"
            });
    }

    /// <summary>Returns what keeps the first passenger in line from jumping onto a free seat.</summary>
    static JumpObstacle FindObstacle(Manager level)
    {
        if (level.JumpDoor < 0)
            return JumpObstacle.None;
        var color = level.customerControl.FirstInLine(level.JumpDoor)!.colorNumber;
        var seen = level.sceneSeatList.Where(seat => !seat.isHidden).ToList();
        var free = seen.FindAll(seat => seat.colorNumber == color && seat.State.TakenPlaces == 0);
        return free.Exists(seat => seat.isLocked) ? JumpObstacle.Locked
            : free.Exists(seat => seat.iceSeat) ? JumpObstacle.Frozen
            : seen.Exists(seat => seat.colorNumber < 0) ? JumpObstacle.Colorless
            : JumpObstacle.None;
    }

    /// <summary>Whether a speech bubble is telling the player why a booster can't be used.</summary>
    public bool ShowsTip => tip is { IsAlive: true };

    /// <summary>Shows a speech bubble above a booster's button. It disappears after a moment or at the next touch.</summary>
    void ShowTip(int slot, string text)
    {
        tip?.Destroy();
        var button = buttons[slot].Owner;
        var middle = button.Box!.Offset.X;
        var x = Math.Clamp(middle, -260, 260);
        tip = Ui.Speech(Owner, text, width: 520, height: 180, shift: middle - x).Owner.Parent!;
        tip.At(x, TipY, 0.5f, 0).AutoDismiss();
        tip.PunchScale(0.15f, 0.5, 1).RealTime();
        Tween.Call(1.75, tip.Destroy, tip).RealTime();
    }
}
