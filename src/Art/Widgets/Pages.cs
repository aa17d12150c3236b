using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Marks the canvas to which the pages of a scene belong.</summary>
sealed class Pages : Component
{
    public static SceneObject Canvas => (World.Current.Find<Pages>() ?? Ui.Canvas("Pages", Layer.Pages).Add<Pages>()).Owner;
}
