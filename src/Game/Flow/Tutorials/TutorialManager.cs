using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;

namespace CoachHop.Game.Flow;

/// <summary>
/// Teaches the player to drag a seat. In the very first level, a hand shows a helpful move until the player has moved that seat. In later
/// levels this object removes itself.
/// </summary>
public sealed class TutorialManager : Component
{
    public static TutorialManager? instance => World.Current.Instance<TutorialManager>();

    public static void Build() => Ui.Canvas("First level", Layer.Hints).Add<TutorialManager>();

    /// <summary>Removes the hand and the text, because the player knows how to drag.</summary>
    public void CloseTutorial() => Owner.Destroy();

    protected override void OnCreate()
    {
        if (LevelManager.CurrentLevel > 1)
            CloseTutorial();
    }

    // The Manager was created earlier, so its OnStart has already built the level.
    protected override void OnStart()
    {
        if (Manager.instance?.levelDesign is not { } design || HandHint.ReadFirstMove(design.ID) is not { } move)
        {
            CloseTutorial();
            return;
        }
        HandHint.Build(Owner, move);
        Ui.Note(Owner, "Drag the seat to make way!").At(0, -606).PopUp(0.6);
    }
}
