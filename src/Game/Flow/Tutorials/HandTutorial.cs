using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Play;

namespace CoachHop.Game.Flow;

/// <summary>A hand that shows one move, in the level that introduces colour tiles. Until the player has made that very move, no other counts.</summary>
public sealed class HandTutorial : Component
{
    HandHint? hint;

    public static HandTutorial? instance => World.Current.Instance<HandTutorial>();

    public bool isTutorialActive => hint != null;

    public static void Build() => Ui.Canvas("Hand", 10).Add<HandTutorial>();

    public void PlayAnimation()
    {
        if (Manager.instance?.levelDesign is not { } design || HandHint.FirstMove(design.ID) is not { } move)
            return;
        hint = HandHint.Build(Owner, move);
        hint.IsStrict = true;
    }

    public void StopAnimation()
    {
        hint?.Owner.Destroy();
        hint = null;
    }
}
