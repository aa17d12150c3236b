using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Events;

/// <summary>The quest in the menu: its bar, what begins it, and the list of its steps.</summary>
static class QuestPage
{
    static string Title => DynamicQuest.IsForAll ? "Ticket rush" : "Ticket hunt";
    static Tone Frame => IsProgressive ? Tone.Teal : DynamicQuest.IsForAll ? Tone.Orange : Tone.Blue;

    /// <summary>The colour of full bars.</summary>
    public static Tone Filling => IsProgressive ? Tone.Purple : Tone.Orange;

    static bool IsProgressive => GameController.instance is { CanShowProgressive: true };

    static string Rule => DynamicQuest.IsForAll
        ? "Every passenger brings a ticket. Those who board in a row bring more!" : "Passengers in blue bring tickets. Win levels to keep them!";

    public static void InMenu()
    {
        var gain = DynamicQuest.Settle();
        if (gain != null && (gain.IsPast || !DynamicQuest.IsRunning))
        {
            RewardPage.InTurn(gain.Prizes, "Your last tickets have still brought this.");
            gain = null;
        }
        if (!DynamicQuest.IsRunning)
            return;
        var bar = QuestBar.Build(MenuPage.instance!.MakeRoomForBar(), Open, gain);
        Tween.Call(DynamicQuest.Left.TotalSeconds, MainAnimation.instance!.OpenAnew, bar).RealTime();
        if (gain != null)
            MainAnimation.instance!.AddGauge(() => Show(bar, gain));
        if (!DynamicQuest.IsIntroduced)
            MainAnimation.instance!.AddFunction(Introduce, MenuTurn.Quest);
    }

    static void Show(QuestBar bar, QuestGain gain)
    {
        bar.Play(gain);
        MainAnimation.instance!.Hold(QuestBar.Length(gain) + 0.1);
        if (gain.ToStep > gain.FromStep)
            Tween.Call(QuestBar.Length(gain), () => RewardPage.Open(gain.Prizes, reason: "Your tickets have filled a step of the quest."), bar).RealTime();
    }

    static void Introduce()
    {
        var page = Ui.Page(Title, Frame);
        page.Closed += () => DynamicQuest.IsIntroduced = true;
        Ui.Time(page.Body, () => DynamicQuest.Left);
        Ui.Icon(page.Body, Icon.Ticket, 280).Owner.ShakeTurn(10, 0.8, 5).Delay(0.5).RealTime();
        Ui.Label(page.Body, Rule, widest: 720);
        Ui.Button(page.Body, "Play", Tone.Green, () =>
        {
            page.Close();
            MainControl.instance!.PlayButton();
        }, 560, 168, Icon.Play);
        page.Open();
    }

    static void Open()
    {
        var (steps, present) = (DynamicQuest.Steps, DynamicQuest.Step);
        var page = Ui.Page(Title, Frame);
        Ui.Time(page.Body, () => DynamicQuest.Left);
        Ui.Label(page.Body, Rule, 42, widest: 760);
        Ui.List(page.Body, 800, 820, 176, steps.Count, (row, i) => Fill(row, i, steps[i], present)).JumpTo(present);
        page.Open();
    }

    static void Fill(SceneObject row, int number, QuestStep step, int present)
    {
        var state = number < present ? RewardState.Taken : number == present ? RewardState.Ready : RewardState.Locked;
        var place = Ui.Element(row, "Number", 92, 92).At(66, 0, 0);
        place.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, state == RewardState.Locked ? Tone.Navy : Tone.Green));
        Ui.Label(place, $"{number + 1}", style: Letters.On(Tone.Navy, 48)).In(80, 60).At(0, 1);
        var count = number == present ? DynamicQuest.Count : number < present ? step.Tickets : 0;
        Ui.Label(Ui.Bar(row, 310, count / (float)step.Tickets, Filling, 60).At(290, 0, 0), $"{count}/{step.Tickets}");
        var prizes = Ui.Row(row, 14).At(-200, 0, 1);
        Rewards.ShowShort(prizes, step.Prizes, QuestStep.ChestOf(number), state == RewardState.Ready ? RewardState.Plain : state);
    }
}
