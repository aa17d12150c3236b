using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Events;

/// <summary>The bar with the points of a stage, between the icon of the points and the chest that they open.</summary>
sealed class MissionPoints
{
    readonly Bar bar;
    readonly Label label;
    readonly SceneObject pointIcon;

    /// <summary>The jar of sweets that shows the same points as the bar. Null if the event has no jars.</summary>
    readonly CandyJar? jar;

    public MissionPoints(SceneObject row, MissionEvent missionEvent, MissionStage stage, CandyJar? jar)
    {
        this.jar = jar;
        pointIcon = Ui.Icon(row, missionEvent.PointIconOf(stage.Number), 110).At(70, 0, 0).Owner;
        bar = Ui.Bar(row, 480, ProgressOf(stage), missionEvent.BannerTone, 66).At(-10, 0);
        label = Ui.Label(bar, TextOf(stage));
        MissionPage.ShowChest(row, stage).At(-78, 0, 1);
    }

    /// <summary>Makes new points fly to the icon beside the bar.</summary>
    public void Fly(Page page, Icon icon, Vector3 from) => Ui.Fly(page.Owner, icon, from, pointIcon, 3);

    /// <summary>Moves the bar to the stage's new points, once the flying icons have arrived.</summary>
    public void CountTo(MissionStage stage) => bar.GoTo(ProgressOf(stage), 0.25).Delay(0.7).OnEnd(() =>
    {
        label.Text = TextOf(stage);
        jar?.FillTo(ProgressOf(stage));
        pointIcon.PunchScale(0.2f, 0.3).RealTime();
    });

    static float ProgressOf(MissionStage stage) => stage.Points / (float)stage.Target;

    static string TextOf(MissionStage stage) => $"{stage.Points} / {stage.Target}";
}
