using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Marks the canvas that all pages of a scene share, with the newest in front.</summary>
sealed class Pages : Component
{
    public static SceneObject Canvas => (World.Current.Find<Pages>() ?? Ui.Canvas("Pages", Layer.Pages).Add<Pages>()).Owner;
}
