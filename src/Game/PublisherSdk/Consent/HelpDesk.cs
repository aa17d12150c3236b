using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Shows the answers to frequent questions, and prepares a mail to support for all other questions.</summary>
static class HelpDesk
{
    const float Width = 780, TextWidth = Width - 116, Height = 900;

    public static bool IsAvailable => HadrixCore.Instance is { openResponse.internal_config.help_desk_enabled: true };

    public static void ShowFAQs()
    {
        Hadrix.Event("helpdesk_show_FAQ", LevelManager.CurrentLevel, null);
        var page = Ui.Page("Help", banner: Tone.Blue);
        var list = Ui.ScrollCard(page.Body, Width, Height, 16);
        list.Get<Layout>()!.Padding = new(0, 14);
        SceneObject? open = null;
        foreach (var (question, answer) in Assets.Help.questions)
        {
            var row = Ui.Tile(list, Width - 48, 116);
            row.Name = question;
            Ui.Label(row, question, style: TextStyles.Plain(46) with { HorizontalAlign = TextAlign.Start }).In(Width - 208, 90).At(-46, 5);
            AddMark(row, Icon.Plus).ShowWhile(() => open != row);
            AddMark(row, Icon.Minus).ShowWhile(() => open == row);
            var text = Ui.Label(list, answer, style: TextStyles.Plain(42) with { HorizontalAlign = TextAlign.Start }, maxWidth: TextWidth);
            // All answers get the same width. Otherwise a short one would be centred.
            text.ShowWhile(() => open == row).In(TextWidth, text.Owner.Box!.Size.Y, wrap: true);
            row.Add<Button>(button => button.Tapped = () =>
            {
                open = open == row ? null : row;
                // An answer near the end of the list opens below the visible part, so the list scrolls to it.
                if (open == row)
                    text.After(0.05, () => list.GetAbove<ScrollView>()!.FocusOnItemRoutine(text.Owner.Box!, 0.25));
            });
        }
        Ui.Button(page.Body, "Write to us", Tone.Green, ShowConversation, 560, icon: Icon.Mail);
        page.Open();
    }

    static SceneObject AddMark(SceneObject row, Icon icon)
    {
        var it = Ui.Element(row, "Sign", 68, 68).At(-64, 4, 1);
        it.Add<Plate>(plate => plate.Make = (width, height) => WidgetPictures.Badge(width, height, Tone.Orange));
        Ui.Icon(it, icon, 44).At(0, 0);
        return it;
    }

    public static void ShowConversation()
    {
        Hadrix.Event("helpdesk_show_conversation", LevelManager.CurrentLevel, null);
        Links.Open(SupportMail.Link());
    }
}

/// <summary>Frequent questions about the game, with their answers.</summary>
public sealed class HelpTexts
{
    public List<HelpText> questions = [];
}

public sealed record HelpText(string question, string answer);
