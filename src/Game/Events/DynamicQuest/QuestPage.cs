using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>Shows the dynamic quest in the menu: the bar with the player's tickets, the introduction, and the list of steps.</summary>
static class QuestPage
{
    static string Title => DynamicQuest.IsForAll ? "Ticket rush" : "Ticket hunt";
    static Tone Frame => IsProgressive ? Tone.Teal : DynamicQuest.IsForAll ? Tone.Orange : Tone.Blue;

    /// <summary>The icon of the quest's tickets. They are golden when all passengers bring them.</summary>
    public static Icon Ticket => DynamicQuest.IsForAll ? Icon.GoldenTicket : Icon.Ticket;

    /// <summary>The colour of the quest's progress bars.</summary>
    public static Tone Filling => IsProgressive ? Tone.Purple : Tone.Orange;

    static bool IsProgressive => GameController.instance is { CanShowProgressive: true };

    /// <summary>The rule of the quest, in two sentences on two lines.</summary>
    static string Rule => DynamicQuest.IsForAll
        ? "Every passenger brings a ticket.\nThose who board in a row bring more!" : "Passengers in blue bring tickets.\nWin levels to keep them!";

    public static void InMenu()
    {
        var gain = DynamicQuest.Settle();
        if (gain != null && (gain.IsPast || !DynamicQuest.IsRunning))
        {
            RewardPage.InTurn(gain.Prizes, "Your last tickets earned you this.");
            gain = null;
        }
        // After the last step, the quest isn't on any more, but its prizes are still to be shown.
        if (!DynamicQuest.IsOn && gain == null)
            return;
        var bar = QuestBar.Build(MenuPage.instance!.MakeRoomForBar(), Open, gain);
        if (gain != null)
            Show(bar, gain);
        if (!DynamicQuest.IsIntroduced)
            MainAnimation.instance!.AddFunction(Introduce, MenuTurn.Quest);
    }

    static void Show(QuestBar bar, QuestGain gain)
    {
        var (animation, steps) = (MainAnimation.instance!, gain.ToStep - gain.FromStep);
        animation.AddAnimation(() =>
        {
            bar.Play(gain);
            animation.Hold(QuestBar.Length(gain));
        });
        // The page with the prizes is queued immediately, not when the bar is full. Otherwise, a quick tap on "Play" would skip the page.
        var (filled, name) = (steps == 1 ? "a step" : $"{steps} steps", Title.ToLowerInvariant());
        if (steps > 0)
            animation.AddFunction(
                () => RewardPage.Open(gain.Prizes, reason: $"Your tickets completed {filled} of the {name}."), MenuTurn.Gift);
    }

    static void Introduce()
    {
        var page = MakePage();
        page.Closed += () => DynamicQuest.IsIntroduced = true;
        Ui.Button(page.Body, "Play", Tone.Green, () => MainControl.instance!.PlayFrom(page), 560, 168, Icon.Play);
        page.Open();
    }

    /// <summary>Makes a page with a picture of a bus that throws tickets, the time that is left, and the quest's rule.</summary>
    static Page MakePage()
    {
        var page = Ui.Page(Title, Frame);
        TicketBus.Build(page, Title, Filling, DynamicQuest.IsForAll ? Tone.Passengers : [Tone.Blue], Ticket);
        PageScene.Time(page, () => DynamicQuest.Left);
        var rule = Ui.Row(page.Body, 24);
        if (!DynamicQuest.IsForAll && StoredPreferencesManager.HasSymbols)
            Ui.Picture(rule, WidgetPictures.ColorSymbol(SeatColorEnum.Blue, 92));
        Ui.Label(rule, Rule, 44, widest: 830);
        return page;
    }

    static void Open()
    {
        var (steps, present) = (DynamicQuest.Steps, DynamicQuest.Step);
        var page = MakePage();
        Ui.List(page.Body, 800, 690, 176, steps.Count, (row, i) => Fill(row, i, steps[i], present)).JumpTo(present);
        page.Open();
    }

    static void Fill(SceneObject row, int number, QuestStep step, int present)
    {
        var state = number < present ? RewardState.Taken : number == present ? RewardState.Ready : RewardState.Locked;
        var place = Ui.Element(row, "Number", 92, 92).At(66, 0, 0);
        place.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, state == RewardState.Locked ? Tone.Navy : Tone.Green));
        Ui.Label(place, $"{number + 1}", style: Letters.On(Tone.Navy, 48)).In(80, 60).At(0, 1);
        var count = number == present ? DynamicQuest.Count : number < present ? step.Tickets : 0;
        Ui.Label(Ui.Bar(row, 400, count / (float)step.Tickets, Filling, 60).At(336, 0, 0), $"{count}/{step.Tickets}");
        var prizes = Ui.Row(row, 14).At(-112, 0, 1);
        Rewards.ShowShort(prizes, step.Prizes, QuestStep.ChestKindOf(number), state == RewardState.Ready ? RewardState.Plain : state);
    }
}
