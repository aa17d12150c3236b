using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Pipes;

/// <summary>The sign in the menu that leads to the pipe game.</summary>
public static class PipePage
{
    /// <summary>The scene in which a stage is played.</summary>
    public const string Scene = "ConnectPipes";

    public static void InMenu()
    {
        if (!PipeEvent.IsRunning)
            return;
        var sign = MenuSigns.Add("pipes", Icon.Bend, Tone.Orange, Open).Named("Open the gate").Until(PipeEvent.Left).Multiplies(PipeEvent.Multiplier)
            .Introduce("FlowControlTutorial", "Let the water run, and open the gate!");
        MainAnimation.instance!.Flights[RewardKind.FlowControlTurn] = new(sign.Picture);
    }

    static void Open()
    {
        EventManager.instance?.FlowControlOpened(PipeEvent.Moves);
        World.Current.Scenes.Load(Scene);
    }
}
