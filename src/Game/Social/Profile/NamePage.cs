using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Social;

/// <summary>Asks the player for a name.</summary>
public static class NamePage
{
    const int Shortest = 3, Longest = 20;

    /// <summary>
    /// Seconds for which the page waits until the services accept or refuse a new name. If they refuse it later, a message says so wherever
    /// the player is in the game.
    /// </summary>
    const double Patience = 1;

    /// <summary>Seconds for which the message about a refused name is visible.</summary>
    const double Shown = 2;

    public static void Open()
    {
        var page = Ui.Page("Your name", banner: Tone.Blue);
        if (UserProfileManager.IsNamedOnce)
            Ui.Label(page.Body, "You can choose it only once.", 42);
        var input = Ui.Input(page.Body, "Name", UserProfileManager.HasChosenName ? UserProfileManager.Name : "", _ => { }, Longest);
        var done = Ui.Button(page.Body, "Done", Tone.Green, () => World.Current.Run(Take(page, input)), 560, 150);
        (input.Changed, input.Entered) = (_ => Look(), Enter);
        Look();
        // With the old name selected, typing replaces it.
        input.SelectAll();
        page.Appeared += input.Focus;
        page.Open();

        void Look() => done.Interactable = new StringInfo(input.Text.Trim()).LengthInTextElements >= Shortest;

        void Enter()
        {
            if (done.Interactable)
            {
                done.TapFromKey();
                return;
            }
            page.Body.Shake(12, 0.3).RealTime();
            input.Focus();
        }
    }

    static async Task Take(Page page, TextInput input)
    {
        var asked = UserProfileManager.ChangeName(input.Text.Trim());
        // The new name applies immediately, so the page closes after a moment even without an answer. If the services refuse the name
        // before that, the player can correct it here.
        Tween.Call(Patience, page.Close, page).RealTime();
        if (await asked == NameAnswer.Refused)
        {
            World.Current.Tweens.Kill(page);
            input.Text = "";
            input.Changed?.Invoke("");
            if (page.IsOpen)
                input.Focus();
            Tell("Incorrect username.");
            return;
        }
        page.Close();
    }

    static void Tell(string word)
    {
        var canvas = Ui.Canvas("Word", Layer.Flights);
        var it = Ui.Note(canvas, word, 700).At(0, 620);
        it.PopUp();
        Tween.Call(Shown, canvas.Destroy, canvas).RealTime();
    }
}
