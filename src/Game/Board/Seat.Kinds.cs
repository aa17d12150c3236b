using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

// How the scene shows the special features of a seat, and what boosters do to it.
partial class Seat
{
    /// <summary>Rattles the lock, because the player has tried to use a locked seat.</summary>
    public void ShakeLock()
    {
        look.ShakeLock();
        SoundManager.instance?.SeatRefuses();
    }

    /// <summary>
    /// Shakes the seat, because the player has tried to pick it up or to use a booster on it, and that isn't possible.
    /// </summary>
    public void Refuse()
    {
        Owner.ShakeTurn(4, 0.35, 6);
        SoundManager.instance?.SeatRefuses();
    }

    /// <summary>Shakes the backrest, to show that passengers don't climb over it.</summary>
    public void ShakeBackrest()
    {
        look.ShakeBackrest();
        SoundManager.instance?.SeatRefuses();
    }

    /// <summary>Gives the seat an armrest on one side, or none.</summary>
    public void SeatArmControl(Armrest arm) => Armrest = arm;

    /// <summary>Gives the seat a base or removes it.</summary>
    public void SeatAltControl(bool isOn)
    {
        hasBase = isOn;
        wasGrey = isGrey;
    }

    /// <summary>Makes the brush booster paint this grey seat.</summary>
    public void ColorChange()
    {
        Panel.State.Paint(Number);
        look.BeginPainting();
    }

    /// <summary>
    /// Turns this into a rocket seat, because the rocket of the rocket booster has landed on it. If the seat is full, it flies off a moment
    /// later.
    /// </summary>
    public void SetRocketSeat()
    {
        Panel.State.MakeRocketSeat(Number);
        Bounce(0.1f);
    }

    /// <summary>Tosses the seat up for a moment, because a rocket has landed on it.</summary>
    internal void TossUp()
    {
        look.DrawLayer = 1;
        Owner.JumpLocalTo(Home, 0.7f, 1, 0.45).OnEnd(Rest);
    }

    /// <summary>Marks the seat as one on which the player can use a booster.</summary>
    public void OpenGosterge() => look.ShowOutline(true);

    /// <summary>Removes the mark that <see cref="OpenGosterge"/> has put on the seat.</summary>
    public void CloseGosterge() => look.ShowOutline(false);

    /// <summary>Makes the seat visible when it comes up from under a hatch.</summary>
    internal void RiseFromHatch() => look.Rise();

    /// <summary>Shows an event that concerns this seat, for example that its lock has broken.</summary>
    internal void Show(in BoardEvent happened)
    {
        switch (happened.Kind)
        {
            case BoardEventKind.PutBack:
                Deselected();
                break;
            case BoardEventKind.Unlocked:
                look.BreakLock();
                SoundManager.instance?.LockBreaks();
                break;
            case BoardEventKind.IceCountChanged when look.IsSeen:
                look.Thaw(happened.Count);
                if (happened.Count == 0)
                    SoundManager.instance?.IceBreaks();
                break;
            case BoardEventKind.Unzipping:
                look.Unzip(happened.Seconds);
                break;
            case BoardEventKind.Launched:
                Vanishing();
                break;
            case BoardEventKind.Gone:
                Manager.instance?.ForgetUndo();
                break;
            case BoardEventKind.Colored or BoardEventKind.Painted:
                Bounce();
                break;
        }
    }

    /// <summary>Makes the seat fly off towards the front of the vehicle, with everybody on it.</summary>
    void Vanishing()
    {
        SoundManager.instance?.SeatTakesOff();
        StopMoving();
        look.DrawLayer = 2;
        look.Ignite();
        Owner.MoveLocalYTo(14, 1.6).Ease(Ease.InCubic);
        Owner.MoveLocalZTo(Owner.LocalPosition.Z + 14, 1.6).Ease(Ease.InCubic).OnEnd(Owner.Destroy);
        Owner.ScaleTo(1.35f, 1.6).Ease(Ease.InQuad);
    }
}
