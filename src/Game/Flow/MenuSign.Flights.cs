using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

// Animations of a sign: icons of things that were won leap into it, and a short text slides out from behind it.
partial class MenuSign
{
    const int MaxCopies = 5;
    const float CopySize = 96, CopySpacing = 80;

    /// <summary>Shows icons beside the sign for things that were won. They leap into the sign one by one, while popups wait.</summary>
    /// <param name="copies">How many things were won. At most five are shown.</param>
    /// <param name="text">The sum of what was won, such as "+3".</param>
    /// <param name="then">Called when the last has landed.</param>
    public void Collect(Icon icon, int copies, string text, Action? then = null)
    {
        // The sign may have disappeared while the animation waited for its turn.
        if (!IsAlive)
            return;
        copies = Math.Min(copies, MaxCopies);
        MainAnimation.instance!.DelayPopups(copies * 0.2 + 0.9);
        StartRoutine(Leap(icon, copies, text, then));
    }

    /// <summary>Makes a short text slide out from behind the sign, and back again.</summary>
    public void SlideOutText(string text)
    {
        if (!IsAlive)
            return;
        MainAnimation.instance!.DelayPopups(1);
        var side = Math.Sign(-Owner.Position.X);
        var it = Ui.Element(Owner, "Whisper", 170, 76).At(0, 12);
        it.SiblingIndex = 0;
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h, Tone.Purple));
        Ui.Label(it, text, style: TextStyles.Prize(52)).In(130, 64).At(side * 12, 0);
        new Sequence(it).Append(it.MoveLocalXTo(side * 130, 0.5).Ease(Ease.OutBack)).Wait(1)
            .Append(it.MoveLocalXTo(0, 0.5).Ease(Ease.InBack)).Call(it.Destroy).RealTime();
    }

    IEnumerator<Wait> Leap(Icon icon, int copies, string text, Action? then)
    {
        // The copies have the same parent as the sign, so that they stay behind popups that a quick player opens meanwhile.
        var street = Owner.Parent!;
        var side = Math.Sign(-Owner.Position.X);
        var landed = 0;
        var sum = Ui.Label(street, text, style: TextStyles.Prize(84)).Owner;
        sum.Position = Owner.Position + new System.Numerics.Vector3(side * (100 + copies * CopySpacing + 60), 20, 0);
        sum.PopUp();
        var all = new SceneObject[copies];
        for (var i = 0; i < copies; i++)
        {
            all[i] = Ui.Icon(street, icon, CopySize).Owner;
            all[i].Position = Owner.Position + new System.Numerics.Vector3(side * (100 + i * CopySpacing), 20 + i % 2 * 24, 0);
            all[i].PopUp(0, 0.15);
            SoundManager.instance?.RewardPops();
            World.Sound.Haptics.Play(HapticPreset.SoftImpact);
            yield return Wait.RealSeconds(0.1);
        }
        yield return Wait.RealSeconds(0.25);
        foreach (var copy in all)
        {
            copy.JumpTo(IconElement.Position, 150, 1, 0.5).Ease(Ease.Linear).RealTime().OnEnd(() =>
            {
                copy.Destroy();
                landed++;
                SoundManager.instance?.RewardLands();
                World.Sound.Haptics.Play(HapticPreset.SoftImpact);
                IconElement.PunchScale(0.1f, 0.15, 1).RealTime();
            });
            yield return Wait.RealSeconds(0.1);
        }
        yield return Wait.Until(() => landed == copies);
        Burst.Sparkle(street, Owner.Position);
        sum.ScaleTo(0, 0.2).Ease(Ease.InBack).RealTime().OnEnd(sum.Destroy);
        then?.Invoke();
    }
}
