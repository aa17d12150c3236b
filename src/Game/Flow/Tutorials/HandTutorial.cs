using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>
/// Shows one move with a hand, in the level that introduces colour tiles. The player can't make any other move before it.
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
        hint.DragSeconds = move.duration;
        hint.IsStrict = true;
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
    /// <summary>The cells between which the seat is dragged.</summary>
    public int startTile, endTile;

    /// <summary>Seconds that one drag takes.</summary>
    public float duration;
}
