using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>
/// Shows the vehicles of a level as a row of markers, with a tick on those that have left. A level with one vehicle has no row.
/// </summary>
public sealed class StageLevelUI : Component
{
    internal const float Step = 138;
    const float PlateRadius = 75, Scale = 0.58f, Margin = 16;

    readonly List<StageMiniUI> miniUIList = [];

    /// <summary>The row of markers, one for each vehicle of the level.</summary>
    public SceneObject mainParent { get; private set; } = null!;

    /// <summary>
    /// The size of the area at the upper right of the street that the pause button and the row of vehicle markers cover. If the row isn't
    /// shown, that's only the pause button.
    /// </summary>
    public Vector2 CornerSize => mainParent.IsActive
        ? new(2 * Margin + ((miniUIList.Count - 1) * Step + 2 * PlateRadius) * Scale, 244) : new(168, 124);

    public static StageLevelUI Build(SceneObject canvas)
    {
        var edges = Ui.Edges(canvas, "Stages");
        return edges.Add<StageLevelUI>(stages =>
        {
            stages.mainParent = Ui.Element(edges, "Row", 0, 0);
            stages.mainParent.LocalScale = new(Scale);
            stages.mainParent.IsActive = false;
        });
    }

    /// <param name="logoindexList">The numbers of the vehicles, in the order of play.</param>
    public void CreateStageMiniUI(List<int> logoindexList)
    {
        var length = (logoindexList.Count - 1) * Step;
        // The whole row of vehicle markers is over the pavement on the right. On the left there is no room, as long vehicles reach up to
        // the clock.
        mainParent.At(-Margin - (length + PlateRadius) * Scale, -212, 1, 1);
        Ui.Element(mainParent, "Plate", length + 2 * PlateRadius, 2 * PlateRadius).At(length / 2, 0)
            .Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Card(w, h, Tone.Navy));
        for (var i = 0; i < logoindexList.Count; i++)
        {
            var vehicle = LevelManager.instance!.Vehicles[logoindexList[i]];
            miniUIList.Add(StageMiniUI.Build(mainParent, vehicle, i * Step, hasNext: i + 1 < logoindexList.Count));
        }
        mainParent.IsActive = logoindexList.Count > 1;
        StageUIUpgrade(0);
    }

    /// <summary>Marks one vehicle as the one in play, and those before it as passed.</summary>
    public void StageUIUpgrade(int activeIndex)
    {
        foreach (var (i, marker) in miniUIList.Index())
        {
            var state = i < activeIndex ? StageState.Passed
                : i == activeIndex ? StageState.Playing
                : StageState.Waiting;
            marker.SetMini(state);
        }
    }

    /// <summary>Marks all vehicles as passed.</summary>
    public void WinGame() => StageUIUpgrade(miniUIList.Count);
}
