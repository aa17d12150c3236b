using CoachHop.Engine;

namespace CoachHop.Game.Scenes;

/// <summary>All scenes of the game, by name and number.</summary>
public static class SceneList
{
    /// <summary>The scene the program starts with.</summary>
    public const string First = CrowdScene.Name;

    public static void Register(World world)
    {
        world.Scenes.Register(CrowdScene.Name, CrowdScene.Make);
    }
}
