using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Social;

/// <summary>Asks the player for a name.</summary>
public static class NamePage
{
    const int MinLength = 3, MaxLength = 20;

    /// <summary>
    /// Seconds for which the page waits until the services accept or refuse a new name. If they refuse it later, a message says so wherever
    /// the player is in the game.
    /// </summary>
    const double AnswerTimeout = 1;

    const double MessageSeconds = 2;

    public static void Open()
    {
        var page = Ui.Page("Your name", banner: Tone.Blue);
        if (UserProfileManager.AllowsOneNameOnly)
            Ui.Label(page.Body, "You can choose it only once.", 42);
        var input = Ui.Input(page.Body, "Name", UserProfileManager.HasChosenName ? UserProfileManager.Name : "", _ => { }, MaxLength);
        var done = Ui.Button(page.Body, "Done", Tone.Green, () => World.Current.FireAndForget(Submit(page, input)), 560, 150);
        input.Changed = _ => UpdateButton();
        input.Submitted = Enter;
        UpdateButton();
        // With the old name selected, typing replaces it.
        input.SelectAll();
        page.Appeared += input.Focus;
        page.Open();

        void UpdateButton() => done.IsInteractable = new StringInfo(input.Text.Trim()).LengthInTextElements >= MinLength;

        void Enter()
        {
            if (done.IsInteractable)
            {
                done.TapFromKey();
                return;
            }
            page.Body.Shake(12, 0.3).RealTime();
            input.Focus();
        }
    }

    static async Task Submit(Page page, TextInput input)
    {
        var asked = UserProfileManager.ChangeName(input.Text.Trim());
        // The new name applies immediately, so the page closes after a moment even without an answer. If the services refuse the name
        // before that, the player can correct it here.
        Tween.Call(AnswerTimeout, page.Close, page).RealTime();
        if (await asked == NameAnswer.Refused)
        {
            World.Current.Tweens.Kill(page);
            input.Text = "";
            input.Changed?.Invoke("");
            if (page.IsOpen)
                input.Focus();
            ShowMessage("Incorrect username.");
            return;
        }
        page.Close();
    }

    static void ShowMessage(string word)
    {
        var canvas = Ui.Canvas("Word", Layer.Flights);
        var it = Ui.Note(canvas, word, 700).At(0, 620);
        it.PopUp();
        Tween.Call(MessageSeconds, canvas.Destroy, canvas).RealTime();
    }
}
