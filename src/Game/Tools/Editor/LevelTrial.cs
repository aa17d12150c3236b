using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>Plays the level in work, finished or not: a board without clock and books, on which nothing can be earned or lost.</summary>
public sealed class LevelTrial : Component
{
    public const string Scene = "Level trial";

    /// <summary>No level has this number, so the game's own of the same name stays as it is.</summary>
    const int Id = 1_000_000;

    SceneObject canvas = null!;
    SceneObject? edges;
    Vector2 window;
    bool hasLeft;

    protected override void OnCreate()
    {
        var design = LevelEditor.InWork.Read();
        design.ID = Id;
        LevelManager.instance!.Add(design);
        LevelManager.instance.SetAdminPanelLevelID(Id);
        StagedLevelControl.instance!.SetGameData([Id], 600);

        canvas = Ui.Canvas("Trial");
    }

    /// <summary>A full vehicle drives off.</summary>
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

    /// <summary>They stand elsewhere in a wide window.</summary>
    void MakeButtons()
    {
        window = World.View.Size;
        edges?.Destroy();
        edges = Ui.Edges(canvas, "Edges", isWide: true);
        Workbench.PlayButton(edges, "Edit", Icon.Edit, () => World.Scenes.Load(LevelEditor.Scene));
        Ui.Button(edges, Icon.Reload, Tone.Blue, World.Scenes.Reload, 112).At(72, -68, 0, 1).Owner.Name = "Again";
    }
}
