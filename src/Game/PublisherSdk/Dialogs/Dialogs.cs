using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Opens pages with questions and messages from the publisher. A page closes before the player's answer is handled, so that the next page
/// can open. Only <see cref="ShowUpdateNeeded"/> stays open.
/// </summary>
public static class Dialogs
{
    /// <summary>Texts that are higher than this scroll.</summary>
    const float MaxTextHeight = 820;

    const float Width = 780;

    /// <summary>Shows the terms. The player can't go on without accepting them.</summary>
    public static void ShowTerms(string title, string text, string button, Action accepted)
    {
        var page = HadrixPopupManager.Make(TextOrDefault(title, "Welcome aboard!"), Tone.Blue);
        AddIcon(page, Icon.Bus, Tone.Yellow);
        AddText(page.Body, text);
        AddAnswer(page, button, accepted);
        page.Open();
    }

    /// <summary>Shows a notice about the player's privacy when watching videos. The player can't go on without accepting it.</summary>
    public static void ShowVideoNotice(string title, string text, string button, Action accepted)
    {
        var page = HadrixPopupManager.Make(TextOrDefault(title, "About videos"), Tone.Purple);
        AddIcon(page, Icon.Video, Tone.Purple);
        AddText(page.Body, text);
        AddAnswer(page, TextOrDefault(button, "Accept"), accepted);
        page.Open();
    }

    /// <param name="canClose">Whether the player may close the page without answering.</param>
    public static void AskAboutPersonalAds(string title, string text, Action<bool> answered, bool canClose = false)
    {
        var page = HadrixPopupManager.Make(TextOrDefault(title, "Your ads"), Tone.Orange, canClose);
        AddText(page.Body, text);
        var choice = Ui.Switch(Ui.Card(page.Body), "Ads that suit me", Icon.Person, true, _ => { });
        AddAnswer(page, "Submit", () => answered(choice.Value));
        page.Open();
    }

    /// <summary>Says that the player's account is locked. The only way to go on is a new account.</summary>
    public static void ShowAccountLocked(string title, string text, string warning, string button, Action answered)
    {
        var page = HadrixPopupManager.Make(TextOrDefault(title, "Account locked"), Tone.Red);
        Ui.Icon(page.Body, Icon.Lock, 190);
        AddText(page.Body, text);
        if (warning != "")
            Ui.Label(Ui.Card(page.Body), warning, 40, TextStyles.Plain(40, TextStyles.Strong), Width - 80);
        AddAnswer(page, TextOrDefault(button, "New account"), answered);
        page.Open();
    }

    /// <summary>
    /// Says that this version of the game is too old. A button opens the store with the update, but the page stays open, so the player
    /// can't go on with the old version.
    /// </summary>
    /// <param name="help">Called to open the help desk; null if there is none.</param>
    public static void ShowUpdateNeeded(string text, string button, Action update, string helpText, Action? help, string userId)
    {
        var page = HadrixPopupManager.Make("Update needed", Tone.Green);
        Ui.Icon(page.Body, Icon.Rocket, 200);
        AddText(page.Body, text);
        Ui.Button(page.Body, button, Tone.Green, update, 600, 168);
        if (help != null)
            Ui.Button(page.Body, helpText, Tone.Blue, help, 480, 120);
        if (userId != "")
            Ui.Label(page.Body, $"UserID: {userId}", style: TextStyles.Plain(34, TextStyles.Pale));
        page.Open();
    }

    public static void ShowNetworkOffline(string text, string button, Action again)
    {
        var page = HadrixPopupManager.Make("No connection", Tone.Blue);
        SleepingPassenger.Build(page.Body);
        AddText(page.Body, text);
        AddAnswer(page, button, again);
        page.Open();
    }

    /// <summary>Shows which data about the player is kept, with links to request it.</summary>
    public static void ShowPrivacyNotice(string text, string button)
    {
        var page = HadrixPopupManager.Make("Your data", Tone.Blue, canClose: true);
        AddIcon(page, Icon.Person, Tone.Blue);
        AddText(page.Body, text);
        AddAnswer(page, button);
        page.Open();
    }

    /// <summary>Shows that something is being loaded. The page closes after some seconds, even if nothing has arrived.</summary>
    public static void ShowLoading(string text = "Loading...", double seconds = 5)
    {
        var page = HadrixPopupManager.Make("One moment", Tone.Blue);
        SleepingPassenger.Build(page.Body);
        Ui.Label(page.Body, text);
        page.Open();
        page.After(seconds, page.Close);
    }

    public static void ShowError(string text = "An error occurred. Please try again.", string button = "OK") =>
        ShowMessage("Sorry!", text, button);

    public static void ShowMessage(string title, string text, string button = "OK")
    {
        var page = HadrixPopupManager.Make(title, Tone.Orange, canClose: true);
        AddText(page.Body, text);
        AddAnswer(page, button);
        page.Open();
    }

    /// <summary>Adds a text whose links can be tapped. If it's too long for the page, it scrolls above the buttons.</summary>
    public static void AddText(SceneObject body, string text)
    {
        var lines = HyperlinkUtils.CleanText(text).Split('\n');
        var style = TextStyles.Plain(42) with { MinSize = null };
        var isLong = lines.Sum(line => TextLayout.Measure(line, style, Width).Height) > MaxTextHeight;
        if (isLong)
        {
            body = Ui.ScrollCard(body, Width, MaxTextHeight, 6);
            body.Get<Layout>()!.Padding = new(30, 30);
            body.Get<Layout>()!.Align = new(0, 1);
            style = style with { Size = 38, HorizontalAlign = TextAlign.Start };
        }
        else
            body = Ui.Column(body, 0);
        foreach (var line in lines)
        {
            var label = Ui.Label(body, line == "" ? " " : line, style: style, maxWidth: isLong ? Width - 80 : Width);
            if (line.Contains("<link="))
                label.Owner.Add<TextLinks>(links => links.Tapped = link => Links.Open(link));
        }
    }

    static void AddIcon(Page page, Icon icon, Tone tone) => Ui.Token(page.Body, icon, tone, 180);

    static void AddAnswer(Page page, string text, Action? answered = null) => Ui.Button(page.Body, text, Tone.Green, () =>
    {
        page.Close();
        answered?.Invoke();
    }, 600, 168);

    /// <summary>Returns the publisher's text or, if that is empty, the game's own text.</summary>
    internal static string TextOrDefault(string text, string usual) => string.IsNullOrWhiteSpace(text) ? usual : text;
}
