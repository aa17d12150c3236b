using CoachHop.Engine;

namespace CoachHop.Game.Scenes;

/// <summary>The scenes of the game.</summary>
public static class AllScenes
{
    /// <summary>The scene the program starts with.</summary>
    public const string First = "Launch";

    /// <summary>Some scenes are loaded by their number, which is their place in this list.</summary>
    static readonly (string Name, Action Build)[] all =
    [
        ("Launch", Launch.Build),
        ("Boot", Boot.Build),
        ("Main", Main.Build),
        ("Game", Level.Build),
        ("Showcase", Showcase.Build),
        (GalleryScene.Name, GalleryScene.Build),
        (Boards.Name, Boards.Build),
        (CrowdScene.Name, CrowdScene.Make),
    ];

    public static IEnumerable<string> Names => all.Select(scene => scene.Name);

    public static void Register(World world)
    {
        foreach (var (name, build) in all)
            world.Scenes.Register(name, build);
    }
}
