using CoachHop.Engine;

namespace CoachHop.Game.Scenes;

/// <summary>The scenes of the game.</summary>
public static class AllScenes
{
    /// <summary>The scene the program starts with.</summary>
    public const string First = "Launch";

    /// <summary>Some scenes are loaded by their number, which is their place in this list.</summary>
    public static void Register(World world)
    {
        world.Scenes.Register("Launch", Launch.Build);
        world.Scenes.Register("Boot", Boot.Build);
        world.Scenes.Register("Main", Main.Build);
        world.Scenes.Register("Game", Level.Build);
        world.Scenes.Register("Showcase", Showcase.Build);
        world.Scenes.Register(GalleryScene.Name, GalleryScene.Build);
        world.Scenes.Register(Boards.Name, Boards.Build);
        world.Scenes.Register(CrowdScene.Name, CrowdScene.Make);
    }
}
