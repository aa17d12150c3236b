using CoachHop.Engine;

namespace CoachHop.Game.Scenes;

/// <summary>A scene in which special kinds of seats and floors have small boards of their own, to be chosen and played.</summary>
static class Boards
{
    public const string Name = "Boards";

    public static void Build()
    {
        Managers.BuildMissing();
        Level.BuildBoard();
        new SceneObject("Chooser").Add<BoardChooser>();
    }
}
