using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>What stands behind the boards of the menu. The wall is there already.</summary>
static class BoardScenes
{
    /// <summary>Behind the podium.</summary>
    public static void Feast(SceneObject scene)
    {
        AddGround(scene);
        Stand(scene, Honours.Bunting);
        Stand(scene, Honours.Confetti(0));
    }

    /// <summary>In a wide window the vehicle stands on a street, whose houses nobody would see.</summary>
    static void AddGround(SceneObject scene)
    {
        Stand(scene, Honours.Light);
        Ui.Element(scene, "Street", 0, 0).At(0, 150, 0.5f, 0).While(() => BoardView.IsWide)
            .Add<StreetStrip>(strip => strip.Picture = Town.Ground(SeasonAir.Now));
    }

    static SceneObject Stand(SceneObject scene, Picture picture, float x = 0, float y = 0) => Ui.Figure(scene, picture).At(x, y, 0.5f, 0);
}
