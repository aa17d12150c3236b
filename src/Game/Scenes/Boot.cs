using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Scenes;

/// <summary>Makes what lives as long as the program, and waits until it is ready.</summary>
static class Boot
{
    public static void Build()
    {
        Managers.Build();
        new SceneObject("Load").Add<Load>();
    }
}
