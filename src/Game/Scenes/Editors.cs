using CoachHop.Engine;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Scenes;

/// <summary>The scenes of the level editor and the pipe editor, and the one in which designers try out a level.</summary>
static class Editors
{
    public static void BuildLevelEditor()
    {
        Managers.BuildMissing();
        Level.BuildGround();
        new SceneObject("Editor").Add<LevelEditor>();
    }

    public static void BuildPipeEditor()
    {
        Managers.BuildMissing();
        new SceneObject("Editor").Add<PipeEditor>();
    }

    /// <summary>
    /// Builds the scene in which designers try out a level. LevelTrial must be created first, because it chooses the level that the other
    /// objects build.
    /// </summary>
    public static void BuildLevelTrial()
    {
        Managers.BuildMissing();
        new SceneObject("Trial").Add<LevelTrial>();
        Level.BuildBoard();
    }
}
