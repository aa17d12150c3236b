using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>A panel that comes down from the upper edge of the window, ticks off a finished mission, and goes up again.</summary>
public sealed class MissionToast : Component
{
    const float Width = 900, Height = 170;

    /// <summary>
    /// Seconds for which no page opens by itself because the panel shows a mission. This is a little longer than the panel is visible.
    /// </summary>
    const double PopupDelay = 3;

    /// <summary>Shows finished missions one after another.</summary>
    /// <param name="seen">Called for each mission as soon as the player can read its panel.</param>
    public static void Show(IReadOnlyList<(MissionID ID, int Count)> missions, Tone tone, Action<(MissionID, int)>? seen = null)
    {
        if (missions.Count == 0)
            return;
        var canvas = Ui.Canvas("Finished missions", Layer.Flights);
        canvas.Add<MissionToast>(toast => toast.StartRoutine(toast.Play(missions, tone, seen)));
    }

    // The panel goes away when a page opens. Otherwise, it would cover the title of the page, which may show the same missions.
    protected override void OnFrame()
    {
        if (!Ui.IsAnyPageOpen)
            return;
        IsEnabled = false;
        StopRoutines();
        Owner.Add<Group>().FadeTo(0, 0.15).RealTime().OnEnd(Owner.Destroy);
    }

    IEnumerator<Wait> Play(IReadOnlyList<(MissionID ID, int Count)> missions, Tone tone, Action<(MissionID, int)>? seen)
    {
        var edges = Ui.Edges(Owner, "Edges");
        foreach (var (id, count) in missions)
        {
            MainAnimation.instance?.DelayPopups(PopupDelay);
            var it = Ui.Element(edges, "Mission", Width, Height).At(0, Height, 0.5f, 1);
            it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Panel(w, h, tone));
            MissionText.Show(Ui.Element(it, "Sign", 0, 0).At(100, 0, 0), id, 120);
            var title = Ui.Label(it, MissionText.TitleOf(id, count), 46, TextStyles.On(tone, 46)).In(564, 60).At(8, 34);
            var bar = Ui.Bar(it, 564, 1, tone == Tone.Pink ? Tone.Purple : Tone.Green, 50).At(8, -32);
            Ui.Label(bar, $"{count} / {count}");
            var done = Ui.CheckMark(it, 104).At(-88, 0, 1);
            done.LocalScale = default;

            it.Box!.MoveYTo(-Height / 2 - 24, 0.5).Ease(Ease.OutBack).RealTime();
            yield return Wait.RealSeconds(0.6);
            seen?.Invoke((id, count));
            bar.Owner.ScaleTo(0, 0.3).Ease(Ease.InBack).RealTime();
            title.Owner.Box!.MoveYTo(0, 0.3).Delay(0.2).RealTime();
            yield return Wait.RealSeconds(0.3);
            done.PopUp(0, 0.3);
            SoundManager.instance?.RewardLands();
            yield return Wait.RealSeconds(1.3);
            it.Box!.MoveYTo(Height, 0.5).Ease(Ease.InBack).OnEnd(it.Destroy).RealTime();
            yield return Wait.RealSeconds(0.55);
        }
        Owner.Destroy();
    }
}
