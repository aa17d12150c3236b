using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>
/// Lets a designer play the level that is being edited, even if it's unfinished. There is no clock, and the result doesn't count.
/// </summary>
public sealed class LevelTrial : Component
{
    public const string SceneName = "Level trial";

    /// <summary>The level's number during the trial. No other level has it, so the trial replaces none of the game's levels.</summary>
    const int Id = 1_000_000;

    SceneObject canvas = null!;
    SceneObject? edges;
    Vector2 window;
    bool hasLeft;

    protected override void OnCreate()
    {
        var design = LevelEditor.CurrentDraft.Read();
        design.ID = Id;
        LevelManager.instance!.Add(design);
        LevelManager.instance.SetAdminPanelLevelID(Id);
        StagedLevelControl.instance!.SetGameData([Id], 600);

        canvas = Ui.Canvas("Trial");
    }

    /// <summary>Makes the vehicle drive off when it's full.</summary>
    protected override void OnFrame()
    {
        if (window != World.View.Size)
            MakeButtons();
        if (hasLeft || Manager.instance is not { gameEnd: true, seatPanel: { } full })
            return;
        hasLeft = true;
        full.BusMove();
        Ui.Note(canvas, "Everyone has a seat!").At(0, 0).PopUp(1.2);
    }

    /// <summary>Creates the buttons, whose positions depend on the size of the window.</summary>
    void MakeButtons()
    {
        window = World.View.Size;
        edges?.Destroy();
        edges = Ui.Edges(canvas, "Edges", isWide: true);
        Workbench.PlayButton(edges, "Edit", Icon.Edit, () => World.Scenes.Load(LevelEditor.SceneName));
        Ui.Button(edges, Icon.Reload, Tone.Blue, World.Scenes.Reload, 112).At(72, -68, 0, 1).Owner.Name = "Again";
    }
}
