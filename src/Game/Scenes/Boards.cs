using CoachHop.Engine;

namespace CoachHop.Game.Scenes;

/// <summary>Every special kind of seat and floor as a small board of its own, to be chosen and played.</summary>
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
