using CoachHop.Engine;

namespace CoachHop.Game.Scenes;

/// <summary>A scene with small boards, on which testers can try out special kinds of seats and floors.</summary>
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
