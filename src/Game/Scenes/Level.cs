using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;

namespace CoachHop.Game.Scenes;

/// <summary>
/// The scene in which a level is played. The order matters: <see cref="Manager"/> builds the level. The objects that it needs for this must
/// be created before it, and the objects that show the built level after it.
/// </summary>
static class Level
{
    public static void Build()
    {
        BuildGround();
        var display = Ui.Canvas("Display");
        var stages = StageLevelUI.Build(display);
        new SceneObject("Books").Add<GameManager>();
        BuildPlay();
        display.Add<UIManager>(ui =>
        {
            ui.stageLevelUI = stages;
            ui._inGameUpperPanel = InGameUpperPanel.Build(display);
            ui.freezeLook = FreezeLook.Build();
        });
        LevelTickets.Build(display);
        BoosterBubble.Build(display);
        BoosterButtonControl.Build(display);
        new SceneObject("Introduction").Add<IntroductionPage>();
        TutorialManager.Build();
        HandTutorial.Build();
        BackrestHint.Build();
    }

    /// <summary>Builds only street, vehicle and passengers: a board that can be played without a clock, coins or lives.</summary>
    public static void BuildBoard()
    {
        BuildGround();
        BuildPlay();
    }

    public static void BuildGround()
    {
        new SceneObject("Camera").Add<Camera>();
        new SceneObject("Street").Add<Street>().Owner.Add<GroundSkinManager>();
    }

    static void BuildPlay()
    {
        new SceneObject("Highlight").Add<Seat_highlight>();
        new SceneObject("Passengers").Add<CustomerControl>();
        new SceneObject("Manager").Add<Manager>();
        new SceneObject("Aim").Add<BoosterAim>();
        new SceneObject("Jump arcs").Add<JumpArcs>();
    }
}
