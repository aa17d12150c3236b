using CoachHop.Engine;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Scenes;

/// <summary>Where designers work, and where they try what they have made.</summary>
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

    /// <summary>The trial prepares the level, so it comes before all that builds one.</summary>
    public static void BuildLevelTrial()
    {
        Managers.BuildMissing();
        new SceneObject("Trial").Add<LevelTrial>();
        Level.BuildBoard();
    }
}
