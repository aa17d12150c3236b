using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>
/// A hand that shows one move, in the level that introduces colour tiles. Until the player has made that very move, no other counts.
/// </summary>
public sealed class HandTutorial : Component
{
    HandHint? hint;

    public static HandTutorial? instance => World.Current.Instance<HandTutorial>();

    public bool isTutorialActive => hint != null;

    public static void Build() => Ui.Canvas("Hand", Layer.Hints).Add<HandTutorial>();

    public void PlayAnimation()
    {
        if (hint != null || Assets.HandTutorial.handTutorialDataList is not [var move, ..])
            return;
        hint = HandHint.Build(Owner, (move.startTile, move.endTile));
        (hint.Glide, hint.IsStrict) = (move.duration, true);
    }

    public void StopAnimation()
    {
        hint?.Owner.Destroy();
        hint = null;
    }
}

/// <summary>The move that the hand shows.</summary>
public sealed class HandTutorialTable
{
    public List<HandTutorialData> handTutorialDataList = [];
}

public sealed class HandTutorialData
{
    /// <summary>The cells from which and to which the seat goes.</summary>
    public int startTile, endTile;

    /// <summary>Seconds of one drag.</summary>
    public float duration;
}
