using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

// Extra seconds that the clock gets as a gift at the beginning of a level.
partial class UIManager
{
    const int SuperBoosterSeconds = 15;

    IEnumerator<Wait> AddBonusTime()
    {
        if (ExtraSeconds.IsOn)
            yield return Wait.For(FlyToClock(Icon.Clock, ExtraSeconds.PerLevel));
        if (!WinReward.ExtraTime.IsActive)
            yield break;
        var manager = Manager.instance!;
        yield return Wait.Until(() => !manager.isTutorialPlaying);
        yield return Wait.RealSeconds(manager.LevelDifficulty == LevelDifficulty.Normal ? 0.5 : 2);
        // The extra seconds pause the level, and a pause puts back a seat that the player holds. So they wait until the player holds none.
        yield return Wait.Until(() => manager.IsHandEmpty);
        yield return Wait.For(FlyToClock(Icon.Hourglass, SuperBoosterSeconds));
    }

    /// <summary>Shows extra seconds that fly to the clock, and adds them to it. The level is paused meanwhile.</summary>
    internal IEnumerator<Wait> FlyToClock(Icon icon, int seconds)
    {
        Manager.instance!.Pause(PauseReason.BonusTime);
        var veil = Ui.Element(Owner, "Veil", 0, 0);
        veil.Box!.Fill(-2000);
        veil.Add<TouchBlocker>();
        var gift = Ui.Element(veil, "Bonus", 0, 0).At(0, 0);
        Ui.Picture(gift, WidgetPictures.Halo(230, Tone.Yellow.Light)).At(0, 0);
        var sign = Ui.Icon(gift, icon, 250).At(0, 0).Owner;
        Ui.Label(gift, $"+{seconds} s", style: TextStyles.On(Tone.Navy, 110)).In(500, 140).At(0, -150);
        gift.PopUp();
        sign.TurnTo(new(0, 0, icon == Icon.Hourglass ? -180 : 0), 0.5).Ease(Ease.InOutCubic).Delay(0.35);
        yield return Wait.Seconds(1);

        var target = _inGameUpperPanel.Timer.Position;
        gift.MoveXTo(target.X, 0.7).Ease(Ease.InOutSine);
        gift.MoveYTo(target.Y, 0.7).Ease(Ease.InQuad);
        gift.ScaleTo(0.25f, 0.7).Ease(Ease.InQuad);
        yield return Wait.Seconds(0.7);
        veil.Destroy();
        AddSeconds(seconds);
        Manager.instance!.Resume(PauseReason.BonusTime);
    }

    /// <summary>Adds seconds to the clock immediately. Only the digits take a moment to count up to the new time.</summary>
    void AddSeconds(int seconds)
    {
        Manager.instance!.eklenenZaman += seconds;
        SetStartTimer(totalSeconds + seconds);
        _inGameUpperPanel.TimerTextScaleAnimation(1.2f);
        // The clock may already be running, so each step counts back from the seconds that are left at that moment.
        Tween.Value(seconds, 0, 1, missing =>
            _inGameUpperPanel.SetTimer(totalSeconds - (int)MathF.Round(missing), timerTotalSecondsStart), this);
    }
}
