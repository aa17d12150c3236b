using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

/// <summary>What the special kinds of seats do.</summary>
partial class Seat
{
    /// <summary>A tap on a locked seat: the lock holds.</summary>
    public void ShakeLock()
    {
        look.Shake();
        SoundManager.instance?.SeatHolds();
    }

    /// <summary>Somebody tried to pick up a seat that stays where it is, for good or until those who are walking to it have sat down.</summary>
    public void Refuse()
    {
        Owner.ShakeTurn(4, 0.35, 6);
        SoundManager.instance?.SeatHolds();
    }

    /// <summary>Nobody climbs over its backrest.</summary>
    public void ShakeBack()
    {
        look.ShakeBack();
        SoundManager.instance?.SeatHolds();
    }

    /// <summary>Gives it an armrest at one of its ends.</summary>
    public void SeatArmControl(Armrest arm) => Armrest = arm;

    /// <summary>Gives it a base or takes it away.</summary>
    public void SeatAltControl(bool isOn) => (hasBase, wasGrey) = (isOn, isGrey);

    /// <summary>The brush booster paints a grey seat.</summary>
    public void ColorChange()
    {
        Panel.State.Paint(Number);
        look.BeginPainting();
    }

    /// <summary>The rocket booster's rocket has come down on it. It starts at once if the seat is full.</summary>
    public void SetRocketSeat()
    {
        Panel.State.MakeRocket(Number);
        Bounce(0.1f);
    }

    /// <summary>A rocket has come down on it and heaves it up for a moment.</summary>
    internal void Lift()
    {
        look.DrawLayer = 1;
        Owner.JumpLocalTo(Home, 0.7f, 1, 0.45).OnEnd(Rest);
    }

    /// <summary>Shows that it can be chosen.</summary>
    public void OpenGosterge() => look.Mark(true);

    public void CloseGosterge() => look.Mark(false);

    /// <summary>It comes up out of the pit under a hatch, and is seen from now on.</summary>
    internal void RiseFromHatch() => look.Rise();

    /// <summary>Shows what happened to this seat on the board.</summary>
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
            case BoardEventKind.IceCounted when look.IsSeen:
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

    /// <summary>Flies off to the front with everybody on it.</summary>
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
