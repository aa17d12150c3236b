using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Scenes;

/// <summary>The main menu.</summary>
static class Main
{
    public static void Build()
    {
        new SceneObject("Animation").Add<MainAnimation>();
        var economy = new SceneObject("Economy");
        var hearts = economy.Add<HeartControl>();
        economy.Add<NoADSControl>(control => control.heartControl = hearts);
        economy.Add<IAPController>();
    }
}
