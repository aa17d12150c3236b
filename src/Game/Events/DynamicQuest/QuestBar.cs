/*
 * Draws the quest's progress in the menu and animates a gain that DynamicQuest.Settle has already
 * stored. OnCreate makes the parts of the bar, and Show draws one fixed state of them. Play runs
 * the routine Add, which goes from the gain's old step and count to the new ones, with a call of
 * Show before each step fills and one at the end.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// The bar below the player's coins that shows the current step of the quest. New tickets fly into the bar and fill one step after another.
/// </summary>
public sealed class QuestBar : Component
{
    const float Width = 640;
    /// <summary>
    /// Add spends both times on each step that it fills, and DurationOf reckons with them. A gain
    /// from step 2 to step 4 takes at most 1.1 + 3 * 1.05 = 4.25 seconds.
    /// </summary>
    const double FillSeconds = 0.75, PauseSeconds = 0.3;

    IReadOnlyList<QuestStep> steps = [];
    SceneObject ticket = null!, prize = null!;
    Bar bar = null!;
    Label text = null!;

    /// <param name="gain">Newly won tickets that are still to be shown. Until then, the bar shows the progress without them.</param>
    public static QuestBar Build(SceneObject place, Action open, QuestGain? gain)
    {
        var it = Ui.Element(place, "Tickets", Width, 96).At(0, 0);
        it.Add<Button>(button =>
        {
            button.Tapped = open;
            button.TapRunner = MainAnimation.RunTapAction;
        });
        var bar = it.Add<QuestBar>();
        // OnCreate has drawn the stored progress, which includes the new tickets already, so the
        // bar is set back.
        if (gain != null)
            bar.Show(gain.FromStep, gain.FromCount);
        return bar;
    }

    /// <summary>Seconds that the bar needs at most to show newly won tickets.</summary>
    public static double DurationOf(QuestGain gain) => 1.1 + (gain.ToStep - gain.FromStep + 1) * (FillSeconds + PauseSeconds);

    public void Show(int step, int count)
    {
        var isFinished = step >= steps.Count;
        // After the last step, `step` equals the number of steps. The last step's prizes stay
        // visible then. The list must not be empty.
        var (needed, prizes) = steps[Math.Min(step, steps.Count - 1)];
        bar.Value = isFinished ? 1 : count / (float)needed;
        text.Text = isFinished ? "Finished" : $"{count}/{needed}";
        prize.DestroyChildren();
        var kinds = RewardInfo.All.Where(reward => reward.AmountIn(prizes) > 0).ToList();
        if (kinds is [var only])
        {
            Ui.Icon(prize, only.Icon, 84).At(0, 8);
            Ui.Label(prize, only.Text(only.AmountIn(prizes)), style: TextStyles.On(Tone.Blue, 36)).In(120, 44).At(0, -36);
        }
        else
            Ui.Icon(prize, Rewards.ChestIconsOf(QuestStep.ChestKindOf(step)).Shut, 96).At(0, 0);
    }

    public void Play(QuestGain gain) => StartRoutine(Add(gain));

    IEnumerator<Wait> Add(QuestGain gain)
    {
        Show(gain.FromStep, gain.FromCount);
        var sign = Ui.Element(Owner, "Gain", 0, 0).At(0, -560);
        Ui.Icon(sign, QuestPage.TicketIcon, 250).At(0, 0);
        Ui.Label(sign, $"+{gain.Tickets}", style: TextStyles.Prize(130)).At(0, -150);
        sign.PopUp();
        yield return Wait.Seconds(0.6);
        sign.ScaleTo(0.3f, 0.5).Ease(Ease.InQuad);
        sign.MoveTo(ticket.Position, 0.5).Ease(Ease.InBack).OnEnd(sign.Destroy);
        // Lasts as long as the ticket's flight, so the bar begins to fill when it lands. With the
        // 0.6 seconds before, this makes the 1.1 in DurationOf.
        yield return Wait.Seconds(0.5);
        // If steps need 10 and 20 tickets, 15 new ones on top of 7 fill step 0 from 7 to 10, then
        // step 1 from 0 to 12. The second condition matters when all steps are complete, as ToStep
        // is then past the end of the list.
        for (var step = gain.FromStep; step <= gain.ToStep && step < steps.Count; step++)
        {
            var from = step == gain.FromStep ? gain.FromCount : 0;
            var needed = steps[step].Tickets;
            var to = step < gain.ToStep ? needed : gain.ToCount;
            Show(step, from);
            SoundManager.instance?.RewardLands();
            ticket.PunchScale(0.25f, 0.3);
            bar.GoTo(to / (float)needed, FillSeconds).Ease(Ease.Linear)
                .OnUpdate(() => text.Text = $"{MathF.Round(bar.Value * needed)}/{needed}");
            yield return Wait.Seconds(FillSeconds);
            // Only a completed step gets here, because the count left over for ToStep is less than
            // that step needs.
            if (to == needed)
                prize.PunchScale(0.35f, PauseSeconds);
            yield return Wait.Seconds(PauseSeconds);
        }
        // Needed after the last step, where the loop stops at a full bar and this changes the text
        // to "Finished".
        Show(gain.ToStep, gain.ToCount);
    }

    protected override void OnCreate()
    {
        steps = DynamicQuest.Steps;
        bar = Ui.Bar(Owner, Width - 130, 0, QuestPage.BarTone, 64).At(0, 0);
        text = Ui.Label(bar);
        ticket = Ui.Icon(Owner, QuestPage.TicketIcon, 104).At(46, 2, 0).Owner;
        var plate = Ui.Element(Owner, "Prize", 104, 104).At(-46, 2, 1);
        plate.Add<Plate>(it => it.Make = (w, h) => WidgetPictures.Badge(w, h, Tone.Blue));
        prize = Ui.Element(plate, "Picture", 0, 0).At(0, 2);
        var time = Ui.Element(Owner, "Time", 190, 44).At(0, -52);
        time.Add<Plate>(it => it.Make = (w, h) => WidgetPictures.Pill(w, h, Tone.Navy));
        Ui.Label(time, " ", style: TextStyles.On(Tone.Navy, 32)).In(170, 42).At(0, 1)
            .BindText(() => TimeLeftText.Format(DynamicQuest.TimeLeft));
        Show(DynamicQuest.Step, DynamicQuest.Tickets);
    }
}
