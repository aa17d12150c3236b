using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>Keeps players under 18 out of the menu, if the remote settings ask for that. By default they don't.</summary>
static class AgeGate
{
    const int Adult = 18;

    static readonly (string Name, int Age)[] groups = [("Under 13", 12), ("13 to 17", 17), ("18 and older", 18)];

    static DateTime Now => World.Current.Clock.Now;
    static int Age => StoredPreferencesManager.GetAgeGateCurrentAge();

    /// <summary>Time until a player under 18 may change the chosen age. Zero if the clock was turned back.</summary>
    static TimeSpan Locked
    {
        get
        {
            var day = TimeSpan.FromDays(1);
            var passed = Now - StoredPreferencesManager.GetAgeGateDate();
            return passed < TimeSpan.Zero || passed >= day ? TimeSpan.Zero : day - passed;
        }
    }

    public static void InMenu()
    {
        if (RemoteValues.IsAgeGateActive && Age < Adult)
            MainAnimation.instance!.AddFunction(Age < 0 ? Ask : Refuse, MenuTurn.Gift);
    }

    static void Ask()
    {
        int? chosen = null;
        var page = Ui.Page("How old are you?", closes: false);
        foreach (var (name, age) in groups)
        {
            var button = Ui.Button(page.Body, name, Tone.Blue, () =>
            {
                chosen = age;
                EventManager.instance?.AgeGateAgeSelected(name);
            }, 560);
            Ui.Tick(button.Owner, 84).At(-20, -10, 1, 1).While(() => chosen == age);
        }
        var place = Ui.Element(page.Body, "Continue place", 560, 168);
        Ui.Button(place, "Continue", Tone.Grey, () => { }, 560, 168).At(0, 0).While(() => chosen == null).Interactable = false;
        Ui.Button(place, "Continue", Tone.Green, () =>
        {
            page.Close();
            Choose(chosen!.Value);
        }, 560, 168).At(0, 0).While(() => chosen != null);
        page.Open();
    }

    static void Choose(int age)
    {
        StoredPreferencesManager.SetAgeGateCurrentAge(age);
        StoredPreferencesManager.SetAgeGateDate(Now);
        EventManager.instance?.AgeGateContinueClicked(age < Adult);
        if (age < Adult)
            Refuse();
    }

    static void Refuse()
    {
        var page = Ui.Page("See you later!", closes: false);
        Ui.Icon(page.Body, Icon.Lock, 200);
        Ui.Label(page.Body, "Here, Coach Hop is only for players aged 18 and older.", widest: 700);
        Button change = null!;
        change = Ui.Button(page.Body, "Change age", Tone.Blue, () =>
        {
            if (Locked > TimeSpan.Zero)
            {
                var wait = $"{Math.Ceiling(Locked.TotalHours)} {(Locked.TotalHours <= 1 ? "hour" : "hours")}";
                Ui.Bubble(change.Owner, bubble => Ui.Label(bubble, $"You can change your age after {wait}."));
                return;
            }
            page.Close();
            EventManager.instance?.AgeGateUpdateClicked();
            Ask();
        }, 560);
        var ways = Ui.Row(page.Body, 24);
        if (HelpDesk.IsOpen)
            Ui.Button(ways, "Help", Tone.Blue, Hadrix.ShowFAQ, 368, icon: Icon.Question);
        Ui.Button(ways, "Privacy", Tone.Blue, Hadrix.ShowSettingsView, 368, icon: Icon.Person);
        if (HadrixCore.Instance is { userId: { Length: > 0 } id })
            Ui.Label(page.Body, $"Player {id}", style: Letters.Plain(32, Letters.Pale));
        page.Open();
    }
}
