using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Tools;

// The questions that editors ask.
partial class Workbench
{
    /// <summary>
    /// Asks the designer before an action that can't be undone. If nothing can be lost, the action runs without a question.
    /// </summary>
    public static void AskFirst(bool isSafe, string question, string yes, Action go)
    {
        if (isSafe)
        {
            go();
            return;
        }
        var page = Ui.Page(null);
        page.IsQuestion = true;
        Ui.Label(page.Body, question, 50, maxWidth: 720);
        Ui.Button(page.Body, yes, Tone.Red, () =>
        {
            page.Close();
            go();
        }, 620).NeedsDeliberateTap = true;
        Ui.Button(page.Body, "Go back", Tone.Blue, page.Close, 620);
        page.Open();
    }

    /// <summary>Opens a page on which the designer types a whole number, such as the number of a level.</summary>
    /// <param name="current">The number in the field at first, or null for an empty field.</param>
    /// <param name="tryAccept">
    /// Called with the number, or with null if something else was typed. Returns what is wrong with it, or null if it's accepted.
    /// </param>
    public static void AskForNumber(string title, string confirmText, int? current, Func<int?, string?> tryAccept)
    {
        var page = Ui.Page(title, banner: Tone.Blue);
        var input = Ui.Input(page.Body, "Number", $"{current}", _ => { }, 6, 420);
        var errorLabel = Ui.Label(page.Body, " ", style: TextStyles.Plain(42, Tone.Red.Side)).In(760, 56);
        Ui.Button(page.Body, confirmText, Tone.Green, Submit);
        input.Submitted = Submit;
        page.Open();
        input.SelectAll();
        page.Appeared += input.Focus;

        void Submit()
        {
            var isNumber = int.TryParse(input.Text, NumberStyles.None, CultureInfo.InvariantCulture, out var number);
            if (tryAccept(isNumber ? number : null) is { } fault)
            {
                errorLabel.Text = fault;
                input.Owner.Shake(12, 0.3).RealTime();
                // The text is selected, so that the next number replaces it.
                input.SelectAll();
                input.Focus();
            }
            else
                page.Close();
        }
    }
}
