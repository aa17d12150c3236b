/*
 * Asks for the player's age group and holds those under 18 on a page that they can't close.
 * OnMenuBuilt queues either the question or the refusal, depending on the stored age. Choose
 * stores the answer with its time, and leads to Refuse if the age is too low. From there AskAgain
 * returns to Ask, but only once a day has passed since the last answer.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>Keeps players under 18 out of the menu, if the remote settings ask for that. By default they don't.</summary>
static class AgeGate
{
    const int Adult = 18;

    /// <summary>
    /// Each group is stored as one age, its highest below 18 or 18 itself, so that a comparison
    /// with Adult is enough to tell who may play.
    /// </summary>
    static readonly (string Name, int Age)[] groups = [("Under 13", 12), ("13 to 17", 17), ("18 and older", 18)];

    static DateTime Now => World.Current.Clock.Now;
    static int Age => StoredPreferencesManager.GetAgeGateCurrentAge();

    /// <summary>Time until a player under 18 may change the chosen age. Zero if the clock was turned back.</summary>
    static TimeSpan LockTimeLeft
    {
        get
        {
            var day = TimeSpan.FromDays(1);
            var passed = Now - StoredPreferencesManager.GetAgeGateDate();
            // Five hours after the choice, 19 are left. A negative span means that the clock is
            // now behind the stored date, and unlocks at once instead of stretching the wait.
            return passed < TimeSpan.Zero || passed >= day ? TimeSpan.Zero : day - passed;
        }
    }

    public static void OnMenuBuilt()
    {
        // A negative age counts as not chosen yet and leads to the question. A stored 12 or 17
        // leads straight to the refusal, and 18 to neither.
        if (RemoteValues.IsAgeGateActive && Age < Adult)
            MainAnimation.instance!.AddFunction(Age < 0 ? Ask : Refuse, PopupOrder.Gift);
    }

    static void Ask()
    {
        // Shared by the buttons below. A tap on a group only changes this, and nothing is stored
        // before Continue.
        int? chosen = null;
        var page = Ui.Page("How old are you?", canClose: false);
        foreach (var (name, age) in groups)
        {
            var button = Ui.Button(page.Body, name, Tone.Blue, () =>
            {
                chosen = age;
                EventManager.instance?.AgeGateAgeSelected(name);
            }, width: 560);
            Ui.CheckMark(button.Owner, 84).At(-20, -10, 1, 1).ShowWhile(() => chosen == age);
        }
        var place = Ui.Element(page.Body, "Continue place", 560, 168);
        // Two buttons lie on the same place, and just one shows at a time. The green one appears
        // only after a choice, so chosen has a value when it is pressed.
        Ui.Button(place, "Continue", Tone.Grey, () => { }, 560, 168).At(0, 0).ShowWhile(() => chosen == null).IsInteractable = false;
        Ui.Button(place, "Continue", Tone.Green, () =>
        {
            page.Close();
            Choose(chosen!.Value);
        }, 560, 168).At(0, 0).ShowWhile(() => chosen != null);
        page.Open();
    }

    static void Choose(int age)
    {
        StoredPreferencesManager.SetAgeGateCurrentAge(age);
        // Starts the day's wait that LockTimeLeft measures.
        StoredPreferencesManager.SetAgeGateDate(Now);
        EventManager.instance?.AgeGateContinueClicked(age < Adult);
        if (age < Adult)
            Refuse();
    }

    static void Refuse()
    {
        var page = Ui.Page("See you later!", canClose: false);
        Ui.Icon(page.Body, Icon.Lock, 200);
        Ui.Label(page.Body, "Here, Coach Hop is only for players aged 18 and older.", maxWidth: 700);
        // Set in advance because AskAgain, which the button itself calls, uses it to place the
        // bubble.
        Button change = null!;
        change = Ui.Button(page.Body, "Change age", Tone.Blue, AskAgain, 560);
        var links = Ui.Row(page.Body, 24);
        if (HelpDesk.IsAvailable)
            Ui.Button(links, "Help", Tone.Blue, Hadrix.ShowFAQ, 368, icon: Icon.Question);
        Ui.Button(links, "Privacy", Tone.Blue, Hadrix.ShowSettingsView, 368, icon: Icon.Person);
        if (HadrixCore.Instance is { userId: { Length: > 0 } id })
            Ui.Label(page.Body, $"Player {id}", style: TextStyles.Plain(32, TextStyles.Pale));
        page.Open();

        void AskAgain()
        {
            if (LockTimeLeft > TimeSpan.Zero)
            {
                // Rounded up, so that 40 minutes read as 1 hour and 18 hours 20 minutes as 19
                // hours, never as less than the real wait.
                var hours = Math.Ceiling(LockTimeLeft.TotalHours);
                var wait = hours <= 1 ? $"{hours} hour" : $"{hours} hours";
                Ui.Bubble(change.Owner, bubble => Ui.Label(bubble, $"You can change your age after {wait}."));
                return;
            }
            page.Close();
            EventManager.instance?.AgeGateUpdateClicked();
            Ask();
        }
    }
}
