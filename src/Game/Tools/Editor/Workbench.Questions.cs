using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Tools;

/// <summary>What editors ask.</summary>
partial class Workbench
{
    /// <summary>Asks before something that can't be taken back, but only where there is something to lose.</summary>
    public static void AskFirst(bool isSafe, string question, string yes, Action go)
    {
        if (isSafe)
        {
            go();
            return;
        }
        var page = Ui.Page(null);
        page.IsQuestion = true;
        Ui.Label(page.Body, question, 50, widest: 720);
        Ui.Button(page.Body, yes, Tone.Red, () =>
        {
            page.Close();
            go();
        }, 620).NeedsDeliberateTap = true;
        Ui.Button(page.Body, "Go back", Tone.Blue, page.Close, 620);
        page.Open();
    }

    /// <summary>Asks for a whole number, such as an id.</summary>
    /// <param name="title">What it is.</param>
    /// <param name="yes">The words on the button.</param>
    /// <param name="now">What stands in the field at first.</param>
    /// <param name="take">Gets the number, or none if something else was typed, and says what is wrong with it.</param>
    public static void AskForNumber(string title, string yes, int? now, Func<int?, string?> take)
    {
        var page = Ui.Page(title, banner: Tone.Blue);
        var input = Ui.Input(page.Body, "Number", $"{now}", _ => { }, 6, 420);
        var wrong = Ui.Label(page.Body, " ", style: Letters.Plain(42, Tone.Red.Side)).In(760, 56);
        Ui.Button(page.Body, yes, Tone.Green, Take);
        input.Entered = Take;
        page.Open();
        input.SelectAll();
        page.Appeared += input.Focus;

        void Take()
        {
            var isNumber = int.TryParse(input.Text, NumberStyles.None, CultureInfo.InvariantCulture, out var number);
            if (take(isNumber ? number : null) is { } fault)
            {
                wrong.Text = fault;
                input.Owner.Shake(12, 0.3).RealTime();
                // The next number replaces this one.
                input.SelectAll();
                input.Focus();
            }
            else
                page.Close();
        }
    }
}
