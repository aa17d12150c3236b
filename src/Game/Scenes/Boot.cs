using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Scenes;

/// <summary>The scene that creates the managers, which live as long as the program, and waits until the menu can open.</summary>
static class Boot
{
    public static void Build()
    {
        Managers.Build();
        new SceneObject("Load").Add<Load>();
    }
}
