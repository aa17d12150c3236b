using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Pipes;

/// <summary>The sign in the menu that leads to the pipe game.</summary>
public static class PipePage
{
    /// <summary>The scene in which a stage is played.</summary>
    public const string SceneName = "ConnectPipes";

    public static void OnMenuBuilt()
    {
        if (!PipeEvent.IsRunning)
            return;
        var sign = MenuSigns.Add("pipes", Icon.Bend, Tone.Orange, Open).WithTitle("Open the gate")
            .WithTimeLeft(PipeEvent.TimeLeft).WithFactor(PipeEvent.Multiplier)
            .Introduce("FlowControlTutorial", "Let the water run, and open the gate!");
        MainAnimation.instance!.Flights[RewardKind.FlowControlTurn] = new(sign.IconElement);
    }

    static void Open()
    {
        EventManager.instance?.FlowControlOpened(PipeEvent.MovesLeft);
        MainAnimation.OpenSideScene(SceneName);
    }
}
