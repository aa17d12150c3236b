using CoachHop.Engine;
using CoachHop.Game.Play;

namespace CoachHop.Game.Scenes;

/// <summary>The scene in which a level is played.</summary>
static class Level
{
    public static void Build()
    {
        new SceneObject("Camera").Add<Camera>();
        new SceneObject("Street").Add<Street>();
        new SceneObject("Highlight").Add<Seat_highlight>();
        new SceneObject("Passengers").Add<CustomerControl>();
        new SceneObject("Manager").Add<Manager>();
    }
}
