using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>Shows the dynamic quest in the menu: the bar with the player's tickets, the introduction, and the list of steps.</summary>
static class QuestPage
{
    static string Title => DynamicQuest.CountsAllColors ? "Ticket rush" : "Ticket hunt";
    static Tone FrameTone => IsProgressive ? Tone.Teal : DynamicQuest.CountsAllColors ? Tone.Orange : Tone.Blue;

    public static Icon TicketIcon => DynamicQuest.CountsAllColors ? Icon.GoldenTicket : Icon.Ticket;
    public static Tone BarTone => IsProgressive ? Tone.Purple : Tone.Orange;

    static bool IsProgressive => GameController.instance is { CanShowProgressive: true };

    /// <summary>The rule of the quest, in two sentences on two lines.</summary>
    static string Rule => DynamicQuest.CountsAllColors
        ? "Every passenger brings a ticket.\nThose who board in a row bring more!"
        : "Passengers in blue bring tickets.\nWin levels to keep them!";

    public static void OnMenuBuilt()
    {
        var gain = DynamicQuest.Settle();
        if (gain != null && (gain.IsPast || !DynamicQuest.IsRunning))
        {
            RewardPage.Enqueue(gain.Prizes, "Your last tickets earned you this.");
            gain = null;
        }
        // After the last step, the quest isn't on any more, but its prizes are still to be shown.
        if (!DynamicQuest.IsOn && gain == null)
            return;
        var bar = QuestBar.Build(MenuPage.instance!.MakeRoomForBar(), Open, gain);
        if (gain != null)
            Show(bar, gain);
        if (!DynamicQuest.IsIntroduced)
            MainAnimation.instance!.AddFunction(Introduce, PopupOrder.Quest);
    }

    static void Show(QuestBar bar, QuestGain gain)
    {
        var animation = MainAnimation.instance!;
        animation.AddAnimation(() =>
        {
            bar.Play(gain);
            animation.DelayPopups(QuestBar.DurationOf(gain));
        });
        var steps = gain.ToStep - gain.FromStep;
        if (steps <= 0)
            return;
        var completed = steps == 1 ? "a step" : $"{steps} steps";
        var reason = $"Your tickets completed {completed} of the {Title.ToLowerInvariant()}.";
        // The page with the prizes is queued immediately, not when the bar is full. Otherwise, a quick tap on "Play" would skip the page.
        animation.AddFunction(() => RewardPage.Open(gain.Prizes, reason: reason), PopupOrder.Gift);
    }

    static void Introduce()
    {
        var page = MakePage();
        page.Closed += () => DynamicQuest.IsIntroduced = true;
        Ui.Button(page.Body, "Play", Tone.Green, () => MainControl.instance!.CloseAndPlay(page), 560, 168, Icon.Play);
        page.Open();
    }

    /// <summary>Makes a page with a picture of a bus that throws tickets, the time that is left, and the quest's rule.</summary>
    static Page MakePage()
    {
        var page = Ui.Page(Title, FrameTone);
        TicketBus.Build(page, Title, BarTone, DynamicQuest.CountsAllColors ? Tone.Passengers : [Tone.Blue], TicketIcon);
        PageScene.AddCountdown(page, () => DynamicQuest.TimeLeft);
        var rule = Ui.Row(page.Body, 24);
        if (!DynamicQuest.CountsAllColors && StoredPreferencesManager.HasSymbols)
            Ui.Picture(rule, WidgetPictures.ColorSymbol(SeatColorEnum.Blue, 92));
        Ui.Label(rule, Rule, 44, maxWidth: 830);
        return page;
    }

    static void Open()
    {
        var steps = DynamicQuest.Steps;
        var present = DynamicQuest.Step;
        var page = MakePage();
        Ui.List(page.Body, 800, 690, 176, steps.Count, (row, i) => Fill(row, i, steps[i], present)).JumpTo(present);
        page.Open();
    }

    static void Fill(SceneObject row, int number, QuestStep step, int present)
    {
        var (state, count) = number < present ? (RewardState.Taken, step.Tickets)
            : number == present ? (RewardState.Ready, DynamicQuest.Tickets)
            : (RewardState.Locked, 0);
        var place = Ui.Element(row, "Number", 92, 92).At(66, 0, 0);
        place.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, state == RewardState.Locked ? Tone.Navy : Tone.Green));
        Ui.Label(place, $"{number + 1}", style: TextStyles.On(Tone.Navy, 48)).In(80, 60).At(0, 1);
        var bar = Ui.Bar(row, 400, count / (float)step.Tickets, BarTone, 60).At(336, 0, 0);
        Ui.Label(bar, $"{count}/{step.Tickets}");
        var prizes = Ui.Row(row, 14).At(-112, 0, 1);
        Rewards.ShowShort(prizes, step.Prizes, QuestStep.ChestKindOf(number), state == RewardState.Ready ? RewardState.Plain : state);
    }
}
