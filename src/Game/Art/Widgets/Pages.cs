using CoachHop.Engine;

namespace CoachHop.Game.Art;

/// <summary>The canvas that all pages of a scene share. The newest lies in front, and the keys are for it alone.</summary>
sealed class Pages : Component
{
    public static SceneObject Canvas => (World.Current.Find<Pages>() ?? Ui.Canvas("Pages", Layer.Pages).Add<Pages>()).Owner;
}
