using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Pipes;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Scenes;

/// <summary>The scenes of the game.</summary>
public static class AllScenes
{
    public const string DefaultStartScene = "Launch";

    static readonly (string Name, Action Build)[] all =
    [
        ("Launch", Launch.Build),
        ("Boot", Boot.Build),
        ("Main", Main.Build),
        ("Game", Level.Build),
        (CanoePage.SceneName, CanoeRace.Build),
        (PipePage.SceneName, PipeLock.Build),
        ("Showcase", Showcase.Build),
        (GalleryScene.Name, GalleryScene.Build),
        (Boards.Name, Boards.Build),
        (CrowdScene.Name, CrowdScene.Make),
        (OlderStreak.Name, OlderStreak.Build),
        (LevelEditor.SceneName, Editors.BuildLevelEditor),
        (PipeEditor.SceneName, Editors.BuildPipeEditor),
        (LevelTrial.SceneName, Editors.BuildLevelTrial),
    ];

    /// <summary>The scenes in which the program can begin. The others depend on what the player does before.</summary>
    public static IEnumerable<string> StartScenes =>
        all.Select(scene => scene.Name).Except(["Main", "Game", CanoePage.SceneName, PipePage.SceneName]);

    /// <summary>Whether the player is in the menu or a level, and touches work there.</summary>
    public static bool CanBeTouched => World.Current.Scenes.Active.Name is "Main" or "Game" && World.Current.Touch.IsEnabled
        && LoadingControl.instance is not { IsActiveInTree: true };

    /// <summary>Whether the game is still starting, and its first menu doesn't exist yet.</summary>
    public static bool IsLaunching(World world) => world.Scenes.Active.Name is "Launch" or "Boot";

    public static void Register(World world)
    {
        foreach (var (name, build) in all)
            world.Scenes.Register(name, build);
    }
}
